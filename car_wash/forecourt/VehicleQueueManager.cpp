/*
 * Moves customers from the pool into the queue, on to a hold place before a bay, into the bay, and
 * through leaving back to the pool. While a car is washed it is in none of these lists and belongs
 * to the bay's sequence, which calls HoldReady, TakeForBay and SendToExitFromBay in that order.
 * OnFrame drives all the rest. Places along a way are distances from its start, so a stop means
 * something only for the path it was set with.
 */
#include "car_wash/forecourt/VehicleQueueManager.h"

#include "car_wash/forecourt/WashSequenceController.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

void VehicleQueueManager::OnStart() {
    BuildPaths();
    for (const Ref<Car>& car : pool) {
        car->Init();
        car->Despawn();
    }
}

void VehicleQueueManager::BuildStraightPath() {
    const float3 centre{0, 0, bayCenterZ};
    ways[0].in = CarPath({{0, 0, spawnZ}, centre});
    ways[0].out = CarPath({centre, {0, 0, exitZ}});
}

void VehicleQueueManager::BuildPaths() {
    if (!useLot) return BuildStraightPath();
    constexpr float3 Right{1, 0, 0}, Ahead{0, 0, 1};
    constexpr float BeforeLane = 7, BeforeRoad = 9;
    for (int bay = 0; bay < Bays; ++bay) {
        const float x = bayX[bay];
        const float3 centre{x, 0, bayCenterZ}, before{x, 0, holdZ};

        std::vector<float3> in{{spawnX, 0, roadLaneZ}};
        AddArc(in, {gateX, 0, roadLaneZ}, Right, Ahead, 6);
        AddArc(in, {gateX, 0, distribZ}, Ahead, Right, 5);
        AddArc(in, {x, 0, distribZ}, Right, Ahead, 4.5f);
        in.insert(in.end(), {before, centre});

        std::vector<float3> out{centre};
        AddArc(out, {x, 0, exitLaneZ}, Ahead, Right, 5);
        AddArc(out, {exitX, 0, exitLaneZ}, Right, -Ahead, 5);
        AddArc(out, {exitX, 0, roadLaneZ}, -Ahead, Right, 6);
        out.push_back({despawnX, 0, roadLaneZ});

        BayWay& way = ways[bay];
        way.in = CarPath(in);
        way.out = CarPath(out);
        // The last piece is straight from before to centre, 12.5 long with the defaults, so holdS
        // is that much short of the end.
        way.holdS = way.in.Length() - glm::distance(before, centre);
        // The way out starts at the bay's centre and goes straight ahead, so a distance along it
        // is a difference in z: 20 - 7 - 0 = 13. That holds only as long as the stop lies before
        // the bend.
        way.laneS = exitLaneZ - BeforeLane - bayCenterZ;
        way.roadS = way.out.ProjectS({exitX, 0, roadLaneZ + BeforeRoad});
    }
    // All of them share the way up to there.
    dispatchS = ways[0].in.ProjectS({gateX, 0, dispatchZ});
}

std::vector<std::string> VehicleQueueManager::CarNames() const {
    std::vector<std::string> names;
    for (const Ref<Car>& car : pool) {
        if (!std::ranges::count(names, car->displayName)) names.push_back(car->displayName);
    }
    return names;
}

void VehicleQueueManager::SetRoute(int mode) {
    routeMode = mode;
    OnRoutingChanged();
}

// A car already sent to the bay still gets its wash there; closing only keeps PickBay from sending
// more.
void VehicleQueueManager::ToggleBayOpen(int bay) {
    bayOpen[bay] = !bayOpen[bay];
    OnRoutingChanged();
}

void VehicleQueueManager::OnFrame(float dt) {
    AwaitCustomers(dt);
    MoveQueue();
    SeeOff();
}

// Now and then three come together. Whoever meets traffic at the end of the road comes a moment
// later, and the next one is not late for that: adverts would bring nobody along a busy road.
void VehicleQueueManager::AwaitCustomers(float dt) {
    const float burstSeconds = useLot ? 3 : 2.2f;
    constexpr int BurstFollowers = 2;
    spawnTimer -= dt;
    if (spawnTimer > 0 || EntranceBlocked()) return;
    // The timer runs on below zero while the entrance is blocked. That delay, at most half an
    // interval, comes off the next wait: 5 seconds late with a wait of 24 leaves 19.
    const float late = std::max(spawnTimer, -spawnInterval / 2);
    spawnTimer = spawnInterval * Random::Float(0.8f, 1.2f);
    // The car that began the burst is the first of the three. The second brings burstLeft from 2
    // to 1 and a short wait, the third brings it to 0 and a full interval.
    if (burstLeft > 0) {
        --burstLeft;
        spawnTimer = burstLeft > 0 ? burstSeconds : spawnInterval;
    } else if (Random::Float() < burstChance && QueueCount() <= (useLot ? 1 : 0)) {
        burstLeft = BurstFollowers;
        spawnTimer = burstSeconds;
        OnBurst();
    }
    spawnTimer += late;
    LetIn();
}

float3 VehicleQueueManager::Entrance() const {
    return useLot ? float3(spawnX, 0, roadLaneZ) : float3(0, 0, spawnZ);
}

bool VehicleQueueManager::EntranceBlocked() const {
    constexpr float Room = 9;
    const float3 entrance = Entrance();
    return std::ranges::any_of(Car::Active, [&](const Ref<Car>& car) {
        return car->state != Car::QueueState::Pooled &&
               glm::distance(car->Owner().Position(), entrance) < Room;
    }) || std::ranges::any_of(Car::OnRoad, [&](const Car::Passing& other) {
        return glm::distance(other.place, entrance) < Room + other.halfLength;
    });
}

void VehicleQueueManager::LetIn() {
    constexpr float LightShare = 0.3f, MediumShare = 0.42f;
    constexpr uint32_t SeedsApart = 7919;
    if (QueueCount() >= (useLot ? lotCapacity : capacity)) {
        ++LostCustomers;
        OnCustomerLost();
        return;
    }
    Car* car = PickFromPool();
    if (!car) return;
    const float dirt = Random::Float();
    const Car::DirtLevel level = dirt < LightShare                 ? Car::DirtLevel::Light
                                 : dirt < LightShare + MediumShare ? Car::DirtLevel::Medium
                                                                   : Car::DirtLevel::Heavy;
    // The mask clears the top bit, so the number is never negative, even after the product wraps
    // round.
    const int customer = int(seed++ * SeedsApart & 0x7FFFFFFF);
    car->Spawn(Entrance(), level, customer);
    car->SetupCustomer(customer, vipChance, spotsPerCar);
    OnSpawned(*car);

    const auto firstBuilt = std::ranges::find(bayBuilt, true);
    const size_t bay = firstBuilt == bayBuilt.end() ? 0 : firstBuilt - bayBuilt.begin();
    // The bay is only provisional: the ways are the same up to dispatchS, and MoveQueue changes to
    // the right one from there. In the straight line the car's front, not its origin, stops at
    // queueHeadZ.
    if (useLot)
        car->SetPath(ways[bay].in, 0, dispatchS);
    else
        car->SetPath(ways[0].in, 0, queueHeadZ - car->FrontOffset() - spawnZ);
    queue.push_back(*car);
}

// Not the same car twice in a row, if there is another one.
VehicleQueueManager::Car* VehicleQueueManager::PickFromPool() {
    std::vector<int> parked;
    for (int i = 0; i < std::ssize(pool); ++i) {
        if (pool[i]->state == Car::QueueState::Pooled) parked.push_back(i);
    }
    if (parked.empty()) return nullptr;
    size_t pick = Random::Int(0, int(parked.size()) - 1);
    // With one car parked the remainder leads back to it, so it comes again.
    if (parked[pick] == lastPick) pick = (pick + 1) % parked.size();
    lastPick = parked[pick];
    return pool[lastPick].Get();
}

void VehicleQueueManager::MoveQueue() {
    const float near = useLot ? 9 : 0.5f;
    for (const Ref<Car>& car : queue) {
        if (car->state == Car::QueueState::Arriving && car->PathS() > car->StopS() - near)
            car->state = Car::QueueState::Waiting;
    }
    if (!useLot) return FreeStuck();
    if (queue.empty() || !queue.front()->AtStop()) return;
    const int bay = PickBay();
    if (bay < 0) return;
    Car& head = *queue.front();
    queue.erase(queue.begin());
    head.bayIndex = bay;
    head.state = Car::QueueState::Waiting;
    // PathS carries over because the head has not gone beyond the shared part.
    head.SetPath(ways[bay].in, head.PathS(), ways[bay].holdS);
    hold[bay] = head;
}

void VehicleQueueManager::FreeStuck() {
    for (size_t i = 0; i < queue.size(); ++i) {
        Car& car = *queue[i];
        if (car.StuckTime() <= stuckRecoverSeconds) continue;
        float place = car.StopS();
        // From front to back, so the car ahead has already been put right. With that one at 30,
        // its rear at -2, a gap of 1 and a front of 2, this one goes to 25 at most.
        if (i > 0) {
            const Car& ahead = *queue[i - 1];
            place = std::min(
                place, ahead.PathS() + ahead.RearOffset() - car.gap - car.FrontOffset());
        }
        car.SnapTo(place);
        Log::Warning("[CarWash] recovery: mobil antrean macet, dipindah");
    }
}

// The first one whose machine has nothing to do, else the first that has a free place before it.
int VehicleQueueManager::PickBay() const {
    const auto takes = [this](int bay) { return bayBuilt[bay] && bayOpen[bay] && !hold[bay]; };
    // A fixed route does not fall back on another bay: -1 keeps the head waiting until that one
    // takes cars.
    if (routeMode >= 0) return routeMode < Bays && takes(routeMode) ? routeMode : -1;
    int first = -1;
    for (int bay = 0; bay < Bays; ++bay) {
        if (!takes(bay)) continue;
        const auto& machine = sequences[bay];
        if (machine && machine->Working() && !machine->Current) return bay;
        if (first < 0) first = bay;
    }
    return first;
}

VehicleQueueManager::Car* VehicleQueueManager::HoldReady(int bay) const {
    if (!useLot) return Head() && Head()->state == Car::QueueState::Waiting ? Head() : nullptr;
    Car* car = hold[bay].Get();
    return car && car->AtStop() ? car : nullptr;
}

// From here on neither queue nor hold refers to the car, so the caller has to keep it until
// SendToExitFromBay. Stopping at the end of the path brings it to the bay's centre.
VehicleQueueManager::Car* VehicleQueueManager::TakeForBay(int bay) {
    Car* car = HoldReady(bay);
    if (!car) return nullptr;
    if (useLot)
        hold[bay] = nullptr;
    else
        queue.erase(queue.begin());
    car->state = Car::QueueState::EnteringBay;
    car->SetStop(car->PathLength());
    return car;
}

void VehicleQueueManager::SendToExitFromBay(Car& car, int bay) {
    car.state = Car::QueueState::Exiting;
    car.SetPath(ways[bay].out, 0, useLot ? ways[bay].laneS : ways[bay].out.Length());
    leaving.push_back(car);
}

// They give way twice: to those who come along the exit lane, and to the road.
void VehicleQueueManager::SeeOff() {
    for (const Ref<Car>& car : leaving) {
        // The stop goes from laneS to roadS and then to the end. The exact comparison works
        // because the stop was set from the very same fields.
        if (useLot && MayGoOn(*car))
            car->SetStop(car->StopS() == ways[car->bayIndex].laneS ? ways[car->bayIndex].roadS
                                                                   : car->PathLength());
    }
    std::erase_if(leaving, [](const Ref<Car>& car) {
        if (car->PathS() < car->PathLength() - 1) return false;
        car->Despawn();
        return true;
    });
}

// Decides late enough to see who comes, and early enough not to stop on a free way.
bool VehicleQueueManager::MayGoOn(const Car& car) const {
    constexpr float AsksBefore = 9, DecidesBefore = 3, CrossesWithin = 12;
    const BayWay& way = ways[car.bayIndex];
    const float toStop = car.StopS() - car.PathS();
    if (car.StopS() == way.laneS) return toStop < DecidesBefore && ExitLaneFree(car);

    // The road is held from the moment when it asks until it drives along it.
    const float pastRoad = car.PathS() - way.roadS;
    // Asked before the return and not within it: once the car drives out its stop is no longer
    // roadS, but the calls must go on to keep the road held. At 6 before the stop it asks already
    // and still waits; at 20 before it does not ask.
    const bool free = !roadFree || pastRoad < -AsksBefore || pastRoad > CrossesWithin ||
                      roadFree(exitX);
    return car.StopS() == way.roadS && toStop < DecidesBefore && free;
}

// One after the other: whoever comes along the lane or still turns into it may have to stop there,
// and two who get into each other's way would wait for each other.
bool VehicleQueueManager::ExitLaneFree(const Car& joins) const {
    constexpr float TurnsWithin = 5;
    return std::ranges::none_of(leaving, [&](const Ref<Car>& other) {
        // The farther bay counts, whoever comes from it: with bays at 6 and 18 the lane is free
        // when the other has reached 23. SeeOff moves each stop at once, so of two that ask in the
        // same frame only the first goes.
        const float bay = std::max(bayX[joins.bayIndex], bayX[other->bayIndex]);
        return other != &joins && other->StopS() > ways[other->bayIndex].laneS &&
               other->Owner().Position().x < bay + TurnsWithin;
    });
}
