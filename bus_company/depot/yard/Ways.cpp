#include "bus_company/depot/yard/Ways.h"

#include <algorithm>

namespace {

using Yard = DepotYard;
using Corners = std::vector<float3>;

constexpr float YardSpeed = 7, RoadSpeed = 10, ArrivalSpeed = 9, ReverseSpeed = 2.2f;  // m/s
constexpr float BackingRadius = 5.5f;  // of the rear axle

float3 On(float x, float z) {
    return {x, Yard::Ground, z};
}

Leg Forward(const Corners& corners, float radius, float speed) {
    return {Yard::MakePhase(corners, radius, false, speed)};
}

Leg PullOut(const Corners& corners, float radius, float speed) {
    constexpr float PastTheRow = 9;
    Leg leg = Forward(corners, radius, speed);
    leg.claimLength = std::min(leg.Length(), glm::distance(corners[0], corners[1]) + PastTheRow);
    return leg;
}

// A bus that backs in swings its nose out over the aisle. It stands just so far on its own side of
// it that the nose misses those of the longest buses opposite.
float BacksInFrom(const Mover& bus, float3 facing) {
    constexpr float HalfWidth = 1.25f, RowANoses = 11.1f, RowBNoses = 20.9f, Spare = 0.2f;
    const float swing = std::hypot(BackingRadius + HalfWidth, (bus.length + bus.wheelbase) / 2) -
                        BackingRadius + Spare;
    return facing.z > 0 ? RowBNoses - swing : RowANoses + swing;
}

// Along the aisle from the west, and past the place until the rear wheels can turn into it.
void AddWayPast(Corners& corners, const Mover& bus, float3 place, float3 facing) {
    constexpr float Room = 9;  // for each bend
    const float z = BacksInFrom(bus, facing);
    const float until = place.x + BackingRadius + bus.wheelbase + 0.5f;
    for (const float3 corner : {On(until - 22, Yard::AisleZ), On(until - 11, z)}) {
        if (corner.x > corners.back().x + Room) corners.push_back(corner);
    }
    corners.push_back(On(until, z));
}

Leg BackInto(const Mover& bus, float3 place, float3 facing) {
    const float z = BacksInFrom(bus, facing);
    return {Yard::MakePhase({On(place.x + BackingRadius + 0.5f, z), On(place.x, z),
                                place - facing * (bus.wheelbase / 2)},
        BackingRadius, true, ReverseSpeed)};
}

// Buses in row A look north and so does its platform; the workshop's look south as row B does.
bool LooksNorth(const Mover& bus) {
    return bus.ahead.z > 0;
}

// Long buses must be further out before they turn, or their tail hits who stands beside them.
float PullOutRadius(const Mover& bus) {
    return bus.length > 13.5f ? 6 : 7.5f;
}

// A bus pulls out wide, and is back in the middle of the aisle only some way on.
Corners FromPlace(const Mover& bus) {
    constexpr float Wide = 1.8f, MiddleOfRows = 16;
    return {bus.FrontAxle(), On(bus.place.x, MiddleOfRows + (LooksNorth(bus) ? Wide : -Wide))};
}

void AddAisle(Corners& corners, float until) {
    constexpr float BackToMiddle = 20;
    const float x = corners.back().x + BackToMiddle;
    if (x < until - 9) corners.push_back(On(x, Yard::AisleZ));
}

}  // namespace

// Up the entry lane, west along one of the two lanes, north through the annex and back east along
// the aisle: the same for all, so that nobody meets anybody head on.
std::vector<Leg> WayFromRoad(const Mover& bus, float3 place, float3 facing) {
    Corners corners{On(WayInFromX, Yard::RoadZ), On(Yard::EntryLaneX, Yard::RoadZ),
        On(Yard::EntryLaneX, Yard::LoopZ)};
    if (bus.arrival.lane == 2) {
        corners.insert(
            corners.end(), {On(Yard::LaneSplitX0, Yard::LoopZ), On(Yard::LaneSplitX1, Yard::Lane2Z),
                               On(Yard::MergeX0, Yard::Lane2Z), On(Yard::MergeX1, Yard::LoopZ)});
    }
    corners.insert(
        corners.end(), {On(Yard::AnnexLaneX, Yard::LoopZ), On(Yard::AnnexLaneX, Yard::AisleZ)});
    AddWayPast(corners, bus, place, facing);
    Leg in = Forward(corners, 9, ArrivalSpeed);
    in.arrival = true;
    return {in, BackInto(bus, place, facing)};
}

std::vector<Leg> WayToPlatform(const Mover& bus, int platform) {
    const float3 place = Yard::PhysSlotPos(platform);
    Corners corners = FromPlace(bus);
    AddAisle(corners, place.x);
    AddWayPast(corners, bus, place, {0, 0, 1});
    return {PullOut(corners, PullOutRadius(bus), YardSpeed), BackInto(bus, place, {0, 0, 1})};
}

std::vector<Leg> WayToWorkshop(const Mover& bus, int bay) {
    const float3 place = Yard::BayPos(bay, bus.length);
    Corners corners = FromPlace(bus);
    AddAisle(corners, Yard::EntryLaneX);
    corners.insert(
        corners.end(), {On(Yard::EntryLaneX, Yard::AisleZ), On(Yard::EntryLaneX, Yard::LoopZ),
                           On(Yard::AnnexLaneX, Yard::LoopZ), On(Yard::AnnexLaneX, Yard::AisleZ)});
    AddWayPast(corners, bus, place, {0, 0, -1});
    Leg toBay = PullOut(corners, PullOutRadius(bus), 6);
    toBay.givesWayAt = OnEntryLane(toBay, Yard::LoopZ + 5 + bus.Overhang());
    return {toBay, BackInto(bus, place, {0, 0, -1})};
}

std::vector<Leg> WayOut(const Mover& bus, Leg::Exit gate) {
    constexpr float RoadToDrive = 170;
    const bool back = gate == Leg::Exit::Back;
    const float x = back ? Yard::BackGateX : Yard::ExitLaneX;
    const float gateZ = back ? Yard::BackWallZ - 4 : -54;
    const float roadZ = back ? Yard::BackRoadZ : Yard::RoadZ;

    Corners corners = FromPlace(bus);
    AddAisle(corners, x);
    corners.insert(corners.end(), {On(x, Yard::AisleZ), On(x, gateZ)});
    Leg toGate = PullOut(corners, PullOutRadius(bus), YardSpeed);
    const float away = back ? -RoadToDrive : RoadToDrive;  // they drive on the left
    Leg toRoad = Forward({On(x, gateZ), On(x, roadZ), On(x + away, roadZ)}, 7, RoadSpeed);
    toRoad.exit = gate;
    return {toGate, toRoad};
}

namespace {

constexpr float BranchIn = -45, BranchOut = 55, BranchGateZ = -40, BranchRoadEnd = 190;
constexpr float BranchRoadOut = -46.6f, BranchRoadIn = -51.4f;
constexpr float BranchSpeed = 5.5f, BranchRoadSpeed = 11;

}  // namespace

std::vector<Leg> WayOutOfBranch(const Mover& bus) {
    Corners corners = FromPlace(bus);
    AddAisle(corners, BranchOut);
    corners.insert(corners.end(), {On(BranchOut, Yard::AisleZ), On(BranchOut, BranchGateZ)});
    return {Forward(corners, PullOutRadius(bus), BranchSpeed),
        Forward({On(BranchOut, BranchGateZ), On(BranchOut, BranchRoadOut),
                    On(BranchRoadEnd, BranchRoadOut)},
            6, BranchRoadSpeed)};
}

std::vector<Leg> WayIntoBranch(const Mover& bus, float3 place, float3 facing) {
    Corners corners{On(BranchIn, BranchGateZ), On(BranchIn, Yard::AisleZ)};
    AddWayPast(corners, bus, place, facing);
    return {Forward({On(BranchRoadEnd, BranchRoadIn), On(BranchIn, BranchRoadIn),
                        On(BranchIn, BranchGateZ)},
                6, BranchRoadSpeed),
        Forward(corners, 9, BranchSpeed), BackInto(bus, place, facing)};
}

namespace {

using Legs = std::vector<Leg>;

bool PassesBy(const Leg& leg, float3 place) {
    constexpr float Beside = 2.8f;  // a bus, what it swings out in bends, and a step to spare
    for (size_t i = 0; i + 1 < leg.p.size(); ++i) {
        const float3 from = leg.p[i], way = leg.p[i + 1] - from, to = place - from;
        const float share = glm::dot(to, way) / std::max(glm::dot(way, way), 1e-6f);
        if (Flat(to - way * Clamp01(share)) < Beside) return true;
    }
    return false;
}

// Between the lanes all ground belongs to the two rows and their aisle.
bool InRows(float3 place, float west, float east) {
    constexpr float South = -3, North = 35;
    return place.x > west && place.x < east && place.z > South && place.z < North;
}

// Between the annex and the platform both rows leave some room, and only the aisle goes on.
bool BetweenPlaces(float3 place) {
    constexpr float FromPlace = 2.8f, South = 10.3f, North = 21.7f;
    const int annex = place.z < South ? 20 : 50;
    return (place.z < South || place.z > North) &&
           place.x > Yard::PhysSlotPos(annex).x + FromPlace &&
           place.x < Yard::PhysSlotPos(0).x - FromPlace;
}

Mover InRowA(float x) {
    Mover bus;
    bus.StandAt({x, Yard::Ground, Yard::PhysSlotPos(0).z}, {0, 0, 1});
    return bus;
}

std::vector<Legs> WaysAtHome() {
    Mover bus = InRowA(0);
    std::vector<Legs> ways{WayOut(bus, Leg::Exit::Front), WayOut(bus, Leg::Exit::Back)};
    for (int lane : {1, 2}) {
        bus.arrival.lane = lane;
        ways.push_back(WayFromRoad(bus, bus.place, bus.ahead));
    }
    return ways;
}

bool OnAny(const std::vector<Legs>& ways, float3 place) {
    return std::ranges::any_of(ways, [&](const Legs& legs) {
        return std::ranges::any_of(legs, [&](const Leg& leg) { return PassesBy(leg, place); });
    });
}

}  // namespace

bool BusesComeTo(float3 place) {
    static const std::vector<Legs> ways = WaysAtHome();
    return (InRows(place, Yard::AnnexLaneX, Yard::BackGateX) && !BetweenPlaces(place)) ||
           OnAny(ways, place);
}

bool BusesOfBranchComeTo(float3 place) {
    static const Mover bus = InRowA(0);
    static const std::vector<Legs> ways{
        WayOutOfBranch(bus), WayIntoBranch(bus, bus.place, bus.ahead)};
    return InRows(place, BranchIn, BranchOut) || OnAny(ways, place);
}

float OnEntryLane(const Leg& leg, float z) {
    const auto onLane = [](float3 point) { return std::abs(point.x - Yard::EntryLaneX) < 0.5f; };
    for (size_t i = 0; i + 1 < leg.p.size(); ++i) {
        const float3 from = leg.p[i], to = leg.p[i + 1];
        const auto [low, high] = std::minmax(from.z, to.z);
        if (onLane(from) && onLane(to) && low <= z && z <= high)
            return leg.cum[i] + std::abs(z - from.z);
    }
    return -1;
}
