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

void Hold(Leg::Exit exit) {
    if (exit == Leg::Exit::Front)
        CarWashTraffic::RequestGateHold(Yard::ExitLaneX);
    else
        CorvaRoadTraffic::RequestGateHold(BackGate);
}

}  // namespace

void OpenRoads(YardTraffic& yard) {
    if (CarWashTraffic::Instance)
        CarWashTraffic::Instance->minX = std::min(CarWashTraffic::Instance->minX, FarthestWest);
    yard.roadClear = [](Leg::Exit exit) {
        Hold(exit);
        return exit == Leg::Exit::Front ? CarWashTraffic::GateClear(Yard::ExitLaneX, Yard::RoadZ)
                                        : CorvaRoadTraffic::GateClear(BackGate);
    };
    yard.carAt = [](float3 place, float moreWidth, float moreLength) {
        return CarWashTraffic::BodyAt(place, moreWidth, moreLength) ||
               CorvaRoadTraffic::BodyAt(place, moreWidth, moreLength);
    };
}

void ShareRoads(const Movers& buses, int speed) {
    CarWashTraffic::SpeedMul = std::max(1.0f, float(speed) / 2);
    CarWashTraffic::Extra.clear();
    CorvaRoadTraffic::Extra.clear();
    for (const auto& [uid, bus] : buses) {
        if (!bus.shown || !bus.Driving()) continue;
        if (bus.place.z < FrontRoadFrom) {
            CarWashTraffic::Extra.push_back(bus.place);
            // As it turns in, its tail is the last to leave the road.
            const float3 tail = bus.place - bus.ahead * (bus.length / 2);
            if (bus.place.z > Yard::RoadZ + 2) CarWashTraffic::Extra.push_back(tail);
        }
        if (bus.place.z > BackRoadFrom) CorvaRoadTraffic::Extra.push_back(bus.place);
        const Leg& leg = bus.legs[0];
        if (leg.exit == Leg::Exit::Front && leg.s < FrontHoldEnds) Hold(leg.exit);
        if (leg.exit == Leg::Exit::Back && leg.s < BackHoldEnds) Hold(leg.exit);
    }
}
