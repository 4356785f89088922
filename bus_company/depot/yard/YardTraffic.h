#pragma once

#include "bus_company/depot/yard/Sensor.h"
#include "bus_company/depot/yard/YardPeople.h"
#include "bus_company/sim/CorvaSim.h"

// The buses of the home depot on their ways: in from the road, to platform and workshop, and out
// again. It hears from the company what each bus shall do, and tells it who is still in the yard.
//
// It needs no scene. Whoever has one fills in what is asked below, calls Open once and Frame in
// every frame, and shows each bus where its Mover is.
class YardTraffic {
public:
    struct Body {
        float length = 12;
        float Wheelbase() const { return std::clamp(length * 0.52f, 3.2f, 7.4f); }
    };
    std::function<Body(const BusState&)> bodyOf = [](const BusState&) { return Body(); };
    // Where the player looks no bus jumps.
    std::function<bool(float3 middle, float3 size)> inView = [](float3, float3) { return false; };
    std::function<bool(Leg::Exit)> roadClear = [](Leg::Exit) { return true; };
    CarAt carAt;
    YardPeople people;
    std::function<bool(const Mover&)> inWash = [](const Mover&) { return false; };

    explicit YardTraffic(CorvaSim& sim) : sim(sim) {}
    ~YardTraffic();
    YardTraffic(const YardTraffic&) = delete;
    YardTraffic& operator=(const YardTraffic&) = delete;

    void Open();
    void Frame(float dt);

    const Movers& Buses() const { return movers; }
    int Snaps() const { return snaps; }  // buses that were put where they should have been by now

    // What the company asks.
    bool InPool(int busUid) const;
    bool Arriving(int busUid) const;

private:
    // ---- Orders.cpp: what the company wants from a bus, and the ways that follow from it ----
    void Spawn(const BusState& bus, bool driveIn);
    void Sync(const BusState& bus);
    void Board(const BusState& bus);
    void Arrive(const BusState& bus);
    void StartService(Mover& bus);
    void Park(Mover& bus);
    void DriveIn(Mover& bus);
    void Depart(Mover& bus);
    bool ToPlatform(Mover& bus);
    void FromPlatform(Mover& bus);
    bool ToWorkshop(Mover& bus);
    void FromWorkshop(Mover& bus);
    int FreeWorkshopBay(const Mover& bus) const;
    int FreePlatform(const Mover& bus) const;
    float RoomBehindQueue(const Mover& bus) const;
    float SpeedOnRoad(const Mover& bus) const;
    void Next(Mover& bus, const Leg& done);

    // ---- YardTraffic.cpp: the frame ----
    void Pass(float dt);
    void CountCrowd();
    void KeepServiceWaiting();
    void FreeBays();
    void Move(Mover& bus, float dt);
    float Step(const Mover& bus, float dt) const;
    float TargetSpeed(Mover& bus, float step, float dt);

    // ---- Boarding.cpp ----
    void LetPeopleOn(Mover& bus, float dt);
    bool MayHold(const Mover& bus) const;

    // ---- Snaps.cpp: buses that have fallen behind the company's clock ----
    bool MustSnap(const Mover& bus) const;
    bool MaySnap(const Mover& bus, bool deadlock) const;
    bool RoomToSnap(const Mover& bus) const;
    void Snap(Mover& bus);

    Mover* Find(const BusState& bus);
    void Hide(Mover& bus);

    CorvaSim& sim;
    std::vector<Subscription> news;
    Movers movers;
    double time = 0;         // seconds
    double lastMinute = -1;  // of the company's clock
    std::map<int, double> serviceWaited;
    float toNextLook = 0;
    float clock = 1;  // how much faster than real time the yard should be: 1, 2 or 4
    float rush = 1;   // the same when many wait on the road
    bool crowded = false;
    int onRoad = 0;  // arrivals that are not in the yard yet
    int snaps = 0;
};
