#include "content/town/TownTraffic.h"

#include "content/town/Plan.h"
#include "content/town/traffic/Signals.h"
#include "driving/town/traffic/TrafficManager.h"
#include "driving/town/traffic/TrafficPath.h"

namespace {

constexpr float StopsBefore = 4;  // the end of his lane: a lorry that turns needs the room
constexpr float RoadUp = 0.02f;

void AddLanes(Object& traffic) {
    const std::vector<StreetNet::Lane> lanes = Streets().Lanes();
    std::vector<TrafficPath*> paths;
    for (const StreetNet::Lane& lane : lanes) {
        auto& path = traffic.Add(lane.name).Add<TrafficPath>();
        path.waypoints = lane.nodes;
        for (float3& point : path.waypoints)
            point.y += RoadUp;
        paths.push_back(&path);
    }
    for (size_t i = 0; i < lanes.size(); ++i) {
        for (const int next : lanes[i].next)
            paths[i]->nextPaths.push_back(paths[next]);
    }
}

void AddSignals(Scene& scene) {
    Object& all = scene.Add("Traffic lights");
    auto& manager = all.Add<TrafficLightManager>();
    manager.rhdSet = all.Add("Keep left");
    for (const StreetNet::Junction& junction : Streets().Junctions()) {
        if (!junction.signals) continue;
        Object& crossing = manager.rhdSet->Add("Crossing");
        auto& signals = crossing.Add<TrafficLightController>();
        for (const StreetNet::Arm& arm : junction.arms) {
            // Seen from the junction, who comes keeps to the right.
            const float width = float(arm.profile.lanes) * arm.profile.laneWidth;
            signals.lights.push_back(PlaceSignal(crossing,
                {arm.end + arm.out * StopsBefore + arm.right * (width / 2), -arm.out, width}));
        }
    }
}

}  // namespace

void AddTownTraffic(Scene& scene) {
    Object& traffic = scene.Add("Traffic");
    auto& manager = traffic.Add<TrafficManager>();
    manager.carCount = 5, manager.sedanCount = 3, manager.pickupCount = 2;
    AddLanes(traffic);
    AddSignals(scene);
}
