#pragma once

#include "car_wash/forecourt/CustomerVehicleController.h"

class WashSequenceController;

// The stream of customers: they come along the road and in through the gate, wait in one line, are
// sent to a bay that is free, and leave behind the bays and back to the road.
class VehicleQueueManager : public Component {
public:
    using Car = CustomerVehicleController;
    static constexpr int Bays = 3;

    std::vector<Ref<Car>> pool;
    std::array<Ref<WashSequenceController>, Bays> sequences;  // the machines

    float spawnInterval = 24, burstChance = 0.12f, vipChance = 0.1f;
    int spotsPerCar = 3;
    int lotCapacity = 4;  // cars in the line; those that are sent to a bay do not count

    // Without a forecourt they stand in one straight line before a single bay, and drive on through
    // it. All of that lies on x = 0.
    bool useLot = true;
    int capacity = 3;
    float spawnZ = -46, queueHeadZ = -10.5f, exitZ = 44;
    float stuckRecoverSeconds = 6;  // then whoever stands in that line is put where he belongs

    // The forecourt. x runs along the road, the bays lie behind one another's side.
    float roadLaneZ = -63.5f, spawnX = -110, despawnX = 120;
    float gateX = -30, dispatchZ = -33;  // the line's head waits there
    float distribZ = -24;
    std::array<float, Bays> bayX{-6, 6, 18};
    float holdZ = -12.5f, bayCenterZ = 0;
    float exitLaneZ = 20, exitX = 34;

    std::array<bool, Bays> bayBuilt{true, false, false}, bayOpen{true, true, true};
    int routeMode = -1;  // -1 sends each car to a free bay, 0 to 2 all of them to that one

    // Asks for the road where one drives out onto it, and answers whether it is free.
    std::function<bool(float x)> roadFree;

    Event<Car&> OnSpawned;
    Event<> OnBurst, OnCustomerLost, OnRoutingChanged;

    std::vector<std::string> CarNames() const;  // of all that come here, each once
    int QueueCount() const { return int(queue.size()); }
    Car* Head() const { return queue.empty() ? nullptr : queue.front().Get(); }
    Car* SentTo(int bay) const { return hold[size_t(bay)].Get(); }  // and not in it yet
    int BuiltBays() const { return int(std::ranges::count(bayBuilt, true)); }
    bool EntranceBlocked() const;  // somebody is where cars come into view
    int LostCustomers = 0;
    void SetRoute(int mode);
    void ToggleBayOpen(int bay);

    // ---- For the machine of a bay ----
    Car* HoldReady(int bay) const;  // stands before it
    Car* TakeForBay(int bay);
    void SendToExitFromBay(Car& car, int bay);

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    void BuildPaths();
    void BuildStraightPath();
    void AwaitCustomers(float dt);
    void LetIn();
    float3 Entrance() const;
    Car* PickFromPool();
    void MoveQueue();
    void FreeStuck();
    int PickBay() const;
    void SeeOff();
    bool MayGoOn(const Car& car) const;
    bool ExitLaneFree(const Car& joins) const;

    struct BayWay {
        CarPath in, out;
        float holdS = 0;             // before the bay, on the way in
        float laneS = 0, roadS = 0;  // before the exit lane and the road, on the way out
    };
    std::array<BayWay, Bays> ways;
    float dispatchS = 0;

    std::vector<Ref<Car>> queue, leaving;
    std::array<Ref<Car>, Bays> hold;  // on their way to a bay, or before it
    float spawnTimer = 4;
    int burstLeft = 0;
    int lastPick = -1;
    uint32_t seed = 1;
};
