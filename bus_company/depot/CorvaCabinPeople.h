#pragma once

#include "bus_company/sim/CorvaSim.h"
#include "engine/objects/Object.h"

// Fills the bus in front of the camera: with passengers by how many are aboard in the books, and
// with its second driver and its conductor while it is on its way. One cabin at a time, and the
// same figures serve for all.
class CorvaCabinPeople : public Component {
public:
    std::vector<std::string> bodies;  // templates of passengers

    void OnEnable() override;
    void OnLate(float) override;
    void OnDisable() override { Hide(); }

private:
    struct Cabin {
        int uid = -1;
        Ref<Object> bus;
        bool crew = false;  // is to be seen: it drives, and the door is shut
        bool operator==(const Cabin&) const = default;
    };
    static Cabin Nearest();
    void Show(const Cabin& next);
    void Hide();
    void ShowSeats(bool on);
    void SeatCrew(const BusState& bus, const Object& steer);
    void SeatPassengers(const BusState& bus, const Object& steer);
    void Seat(Ref<Object>& figure, const char* name, const std::string& body, Object& on,
        float3 hips, uint32_t person, bool lies = false);

    Cabin shown;
    Ref<Object> secondDriver, conductor;
    std::vector<Ref<Object>> passengers;
    bool hadSeats = true;  // lower tiers do without them
    double nextLook = 0;
    Subscription nights;
};
