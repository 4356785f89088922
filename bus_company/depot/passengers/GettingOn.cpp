#include "app/graphics/CorvaGraphics.h"
#include "bus_company/bodywork/CorvaDoor.h"
#include "bus_company/depot/passengers/CorvaPassengerLife.h"
#include "bus_company/depot/passengers/FootWays.h"
#include "bus_company/depot/passengers/OnStairs.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Random.h"

#include <cmath>

namespace {

constexpr float FullCrowd = 0.6f;  // from this share of people on

// Real seconds until the bus leaves. While the clock is slow it waits for them a little longer.
float SecondsLeft(int busUid) {
    constexpr float PlatformStop = 8, Unknown = 8, Paused = 20, Patience = 8;
    const CorvaSim* sim = CorvaSim::I;
    const BusState* bus = sim ? sim->Bus(busUid) : nullptr;
    if (!bus) return Unknown;
    if (bus->status != BusStatus::Boarding)
        return PlatformStop + (sim->S.speed <= 1 ? Patience : 0);
    if (sim->S.speed == 0) return Paused;
    const float minutesPerSecond = sim->D->minutesPerRealSecond * sim->ClockRate();
    return std::clamp(float(bus->tripStart - sim->S.minute) / minutesPerSecond, 2.0f, 40.0f);
}

// Behind the bus, on the side of its door.
float3 BesideBus(const BoardingQueue& queue, float behindDoor) {
    return queue.bus->ToWorld({queue.door.x - 0.9f, 0, queue.door.z - behindDoor});
}

}  // namespace

void CorvaPassengerLife::Board(Object& bus, float3 door, int people, int busUid) {
    if (!Shows(bus)) return;
    BoardEnd(busUid);
    BoardingQueue& queue = queues.try_emplace(busUid, bus, door, busUid).first->second;

    const float share = CorvaGraphics::CrowdScale();
    const bool full = share >= FullCrowd;
    // When the clock is fast, fewer come, and nobody who would be too late.
    constexpr float WayToDoor = 3, ForEach = 1.6f, TimeForLatecomers = 12;  // seconds
    const float left = SecondsLeft(busUid);
    const int most = std::clamp(int((left - WayToDoor) / ForEach), 2, 6);
    const int waiting = std::clamp(int(std::nearbyint(people / 6.0f * share)), 2, most);
    const int coming = waiting == most ? 0 : full ? Random::Int(1, 2) : Random::Int(0, 1);
    const bool late = left > TimeForLatecomers && Random::Float() < (full ? 0.45f : 0.25f);
    const float apart = std::clamp((left - WayToDoor) / float(waiting + coming + late), 1.0f, 2.6f);
    queue.Open(std::max(CorvaDoor::OpenSec, std::min(apart, 1.2f)), apart);

    for (int i = 0; i < waiting; ++i)
        AddWaiting(queue);
    for (int i = 0; i < coming; ++i) {
        // From the benches it is far.
        constexpr float ManySeconds = 14;
        if (left > ManySeconds) {
            AddComing(queue, false);
        } else {
            After(Random::Float(1.5f, 4), [this, busUid] {
                const auto found = queues.find(busUid);
                if (found != queues.end() && found->second.bus) AddWaiting(found->second);
            });
        }
    }
    if (late) AddComing(queue, true);
}

// Nobody appears out of thin air: if the player looks there, they come round the back of the bus.
// Answers the way to the queue, beginning where they are first seen.
std::vector<float3> CorvaPassengerLife::HiddenWay(const BoardingQueue& queue) {
    constexpr float ShortWayBelow = 20;  // seconds until the bus leaves
    std::vector<float3> way{queue.NextPlace()};
    const float back = queue.door.z - 12.8f, side = -queue.door.x + 0.7f;
    std::vector<float2> corners{{-side, back}, {0, back}};
    // From its far side it is too long a way for a bus that leaves soon.
    if (SecondsLeft(queue.busUid) > ShortWayBelow)
        corners.insert(corners.end(), {{side, back}, {side, back + 2}});
    for (float2 corner : corners) {
        if (!OnStairs::InView(way.front())) break;
        way.insert(way.begin(), queue.bus->ToWorld({corner.x, 0, corner.y}));
    }
    // One behind the other.
    const float behind = 0.7f * float(queue.Members().size());
    if (way.size() > 1)
        way.front() += queue.bus->Rotation() * float3(Random::Float(-0.3f, 0.3f), 0, -behind);
    return way;
}

void CorvaPassengerLife::AddWaiting(BoardingQueue& queue) {
    constexpr float RunBelow = 12;  // seconds until the bus leaves
    Passenger* passenger = Next();
    if (!passenger) return;
    const std::vector<float3> way = HiddenWay(queue);
    passenger->Appear(way.front(), queue.bus->Rotation() * float3(0.6f, 0, 0.8f));
    queue.Join(*passenger);
    if (way.size() > 1 && SecondsLeft(queue.busUid) < RunBelow)
        passenger->GoTo(way, Passenger::RunSpeed * Random::Float(0.8f, 1), "Run");
    else
        passenger->GoTo(way, Passenger::WalkSpeed * Random::Float(1.1f, 1.35f));
    passenger->Rest();
}

// From the benches of the platform, or from behind the bus.
void CorvaPassengerLife::AddComing(BoardingQueue& queue, bool late) {
    Passenger* passenger = Next();
    if (!passenger) return;
    float3 from = BesideBus(queue, Random::Float(5.5f, late ? 10.0f : 8.5f));
    std::vector<float3> way;
    if (FootWays::AtPlatform(*queue.bus)) {
        const float x = queue.DoorX(), side = Random::Int(0, 1) ? 1 : -1;
        from = FootWays::OnPlatform(x, late ? side * Random::Float(10, 16) : Random::Float(-3, 3));
        way = FootWays::ToBus(from, x);
    }
    way.push_back(queue.NextPlace());
    if (OnStairs::InView(from)) {
        way = HiddenWay(queue);
        from = way.front();
    }
    passenger->Appear(from, queue.bus->Forward());
    passenger->late = late;
    queue.Join(*passenger);
    if (late)
        passenger->GoTo(way, Passenger::RunSpeed, "HelloRun");
    else
        passenger->GoTo(way, Passenger::WalkSpeed * Random::Float(1.05f, 1.25f));
    passenger->Rest();
}

void CorvaPassengerLife::BoardEnd(int busUid) {
    const auto found = queues.find(busUid);
    if (found == queues.end()) return;
    const BoardingQueue queue = std::move(found->second);
    queues.erase(found);

    for (Passenger* each : queue.Members()) {
        if (each->climbs) continue;
        each->busUid = -1;
        const float3 place = each->Owner().Position();
        std::vector<float3> away{place - float3(0, 0, 0.5f)};
        if (queue.bus) {
            const float3 door = queue.bus->ToWorld(queue.door);
            const float distance = glm::distance(place, door);
            const CorvaDoor* leaf = CorvaDoor::Of(queue.bus.Get());
            if (leaf && leaf->IsOpen() && distance < 1.4f) {
                each->Do(each->ClimbIn(queue.bus, true));
                continue;
            }
            if (each->late && distance < 7) {
                each->Do(RunForDoor(*each, queue.bus, queue.door));
                continue;
            }
            away = FootWays::AtPlatform(*queue.bus)
                       ? FootWays::BackToCounter(queue.DoorX())
                       : std::vector{BesideBus(queue, Random::Float(8.5f, 10))};
        }
        each->Do(each->WalkOff(away, Passenger::WalkSpeed * 0.9f));
    }
}

// The bus has begun to move. The driver may still see them.
Routine CorvaPassengerLife::RunForDoor(Passenger& passenger, Ref<Object> bus, float3 door) {
    constexpr float Near = 2.2f;
    co_await passenger.Walk(
        {bus->ToWorld(door - float3(0.55f, 0, 0))}, Passenger::RunSpeed * 0.85f);
    const float3 place = passenger.Owner().Position();
    const CorvaDoor* leaf = CorvaDoor::Of(bus.Get());
    if (leaf && leaf->IsOpen() && glm::distance(place, bus->ToWorld(door)) < Near)
        co_await passenger.ClimbIn(bus, true);
    else
        co_await passenger.WalkOff(FootWays::BackToCounter(place.x), Passenger::WalkSpeed * 0.9f);
}
