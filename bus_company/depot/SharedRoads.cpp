#include "bus_company/depot/SharedRoads.h"

#include "places/traffic/CarWashTraffic.h"
#include "places/traffic/CorvaRoadTraffic.h"

namespace {

using Yard = DepotYard;

constexpr float FarthestWest = -490;  // where buses come in
constexpr float FrontRoadFrom = -55, BackRoadFrom = Yard::BackWallZ + 2;
constexpr float3 BackGate{Yard::BackGateX, 0, Yard::BackRoadZ};
// So far along its last leg a bus needs the road, in metres.
constexpr float FrontHoldEnds = 22, BackHoldEnds = 30;

}  // namespace

void SharedRoads::Hold(Leg::Exit exit) const {
    if (exit == Leg::Exit::Back)
        CorvaRoadTraffic::RequestGateHold(BackGate);
    else if (front)
        front->RequestGateHold(Yard::ExitLaneX);
}

void SharedRoads::Open(YardTraffic& yard) {
    front = FindOne<CarWashTraffic>();
    if (front) front->minX = std::min(front->minX, FarthestWest);
    yard.roadClear = [this](Leg::Exit exit) {
        Hold(exit);
        return exit == Leg::Exit::Back ? CorvaRoadTraffic::GateClear(BackGate)
                                       : !front || front->GateClear(Yard::ExitLaneX, Yard::RoadZ);
    };
    yard.carAt = [this](float3 place, float moreWidth, float moreLength) {
        return (front && front->BodyAt(place, moreWidth, moreLength)) ||
               CorvaRoadTraffic::BodyAt(place, moreWidth, moreLength);
    };
}

void SharedRoads::Share(const Movers& buses, int speed) {
    CarWashTraffic::SpeedMul = std::max(1.0f, float(speed) / 2);
    std::vector<float3> onFrontRoad;
    CorvaRoadTraffic::Extra.clear();
    for (const auto& [uid, bus] : buses) {
        if (!bus.shown || !bus.Driving()) continue;
        if (bus.place.z < FrontRoadFrom) {
            onFrontRoad.push_back(bus.place);
            // As it turns in, its tail is the last to leave the road.
            const float3 tail = bus.place - bus.ahead * (bus.length / 2);
            if (bus.place.z > Yard::RoadZ + 2) onFrontRoad.push_back(tail);
        }
        if (bus.place.z > BackRoadFrom) CorvaRoadTraffic::Extra.push_back(bus.place);
        const Leg& leg = bus.legs[0];
        if (leg.exit == Leg::Exit::Front && leg.s < FrontHoldEnds) Hold(leg.exit);
        if (leg.exit == Leg::Exit::Back && leg.s < BackHoldEnds) Hold(leg.exit);
    }
    if (front) front->Extra = std::move(onFrontRoad);
}
