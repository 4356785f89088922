#include "content/town/TownTraffic.h"

#include "content/town/Plan.h"
#include "content/town/traffic/Signals.h"
#include "driving/town/traffic/TrafficManager.h"
#include "driving/town/traffic/TrafficPath.h"
#include "engine/physics/BoxCollider.h"
#include "places/Layers.h"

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
        path.skipEndNodes = 6;  // room to brake: he may have to give way at once
        path.narrow = lane.piece >= 0 && Streets().Pieces()[lane.piece].kind == StreetKind::Lane;
        paths.push_back(&path);
    }
    for (size_t i = 0; i < lanes.size(); ++i) {
        for (const int next : lanes[i].next)
            paths[i]->nextPaths.push_back(paths[next]);
    }
}

// Before a zebra all drive a little slower.
void AddCrosswalk(Object& crossing, const StreetNet::Arm& arm) {
    constexpr float From = 0.6f, To = 15;  // metres from the crossing
    constexpr float Up = 1, High = 0.8f;   // over the road, or it would touch it all the time
    const float width = float(arm.profile.lanes) * arm.profile.laneWidth;
    Object& zebra = crossing.Add("Crosswalk");
    zebra.tag = "Crosswalk";
    zebra.SetLayer(Layers::Player);  // as what stops cars at red
    zebra.SetPose(
        arm.end + arm.out * ((From + To) / 2) + arm.right * (width / 2) + float3(0, Up, 0),
        LookAlong(arm.out));
    auto& box = zebra.Add<BoxCollider>();
    box.size = {width, High, To - From};
    box.trigger = true;
}

void AddSignals(Scene& scene) {
    Object& all = scene.Add("Traffic lights");
    auto& manager = all.Add<TrafficLightManager>();
    manager.rhdSet = all.Add("Keep left");
    for (const StreetNet::Junction& junction : Streets().Junctions()) {
        if (!junction.signals) continue;
        Object& crossing = manager.rhdSet->Add("Crossing");
        auto& signals = crossing.Add<TrafficLightController>();
        const auto add = [&](const StreetNet::Arm& arm) -> TrafficLightGroup& {
            AddCrosswalk(crossing, arm);
            // Seen from the junction, who comes keeps to the right.
            const float width = float(arm.profile.lanes) * arm.profile.laneWidth;
            return signals.lights.emplace_back(PlaceSignal(crossing,
                {arm.end + arm.out * StopsBefore + arm.right * (width / 2), -arm.out, width}));
        };
        std::vector<StreetNet::Arm> left = junction.arms;
        while (!left.empty()) {
            const StreetNet::Arm arm = left.front();
            left.erase(left.begin());
            add(arm);
            // Who comes along the same street from the other side has green at the same time.
            const auto opposite = std::ranges::find_if(left,
                [&](const StreetNet::Arm& other) { return glm::dot(arm.out, other.out) < -0.8f; });
            if (opposite == left.end()) continue;
            add(*opposite).withLast = true;
            left.erase(opposite);
        }
    }
}

}  // namespace

void AddTownTraffic(Scene& scene) {
    Object& traffic = scene.Add("Traffic");
    auto& manager = traffic.Add<TrafficManager>();
    manager.carCount = 7, manager.sedanCount = 5, manager.pickupCount = 3;
    manager.truckCount = manager.busesCount = manager.trailerCount = 2;
    AddLanes(traffic);
    AddSignals(scene);
}
