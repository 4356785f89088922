#pragma once

#include "bus_company/depot/passengers/BoardingQueue.h"
#include "bus_company/depot/passengers/LoungeSeats.h"
#include "engine/base/Event.h"

#include <map>

// The depot's passengers: they queue where a bus takes people on, climb in and are gone; others get
// off, and walk home or sit down in the terminal for a while. All of them come from one pool, which
// is made once.
class CorvaPassengerLife : public Component {
public:
    std::vector<std::string> bodies;  // templates; those of women begin with "F"

    // So are those called who are only there to be seen.
    static constexpr const char* Bystander = "Bystander";

    static inline Ref<CorvaPassengerLife> I;

    // The player's switch.
    static bool Shown();
    static void Show(bool on);

    void OnEnable() override;
    void OnStart() override;
    void OnFrame(float dt) override;
    void OnDisable() override;

private:
    bool Shows(const Object& bus) const;
    Passenger* Next();  // out of the pool; none if enough are in the scene
    void ClearAll();
    static void ShowBystanders();

    // ---- GettingOn.cpp ----
    void Board(Object& bus, float3 door, int people, int busUid);
    void BoardEnd(int busUid);
    static std::vector<float3> HiddenWay(const BoardingQueue& queue);
    void AddWaiting(BoardingQueue& queue);
    void AddComing(BoardingQueue& queue, bool late);
    Routine RunForDoor(Passenger& passenger, Ref<Object> bus, float3 door);

    // ---- GettingOff.cpp ----
    void Unload(Object& bus, int people, float seconds);
    Routine GetOff(Passenger& passenger, Ref<Object> bus);
    Routine RestInTerminal(Passenger& passenger);
    LoungeSeats* Lounge();

    std::vector<Subscription> news;
    std::vector<Ref<Passenger>> pool;
    std::map<int, BoardingQueue> queues;  // by the bus's uid
    std::optional<LoungeSeats> lounge;
};
