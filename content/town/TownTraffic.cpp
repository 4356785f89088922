#include "content/town/TownTraffic.h"

#include "content/town/Plan.h"
#include "content/town/StreetSide.h"
#include "content/town/traffic/Signals.h"
#include "driving/town/traffic/CarController.h"
#include "driving/town/traffic/LockYPosition.h"
#include "driving/town/traffic/SignalSensors.h"
#include "driving/town/traffic/TrafficManager.h"
#include "driving/town/traffic/TrafficPath.h"
#include "engine/physics/BoxCollider.h"
#include "places/Layers.h"

namespace {

constexpr float StopsBefore = 4;  // the end of his lane: a lorry that turns needs the room
constexpr float RoadUp = 0.02f;

// A road without crossings is cut in stretches, and each begins with few cars. Else the first lane
// would take them all.
constexpr size_t Stretch = 44, EmptyAtStart = 30;  // points

// Before each shelter, on the lane that runs along it.
void AddBusStops(const std::vector<TrafficPath*>& paths) {
    constexpr float3 Kerb{0, 0, 2.3f};
    for (const mat4& shelter : PlacesOf(AddBusShelter)) {
        const float3 place = shelter * float4(Kerb, 1);
        TrafficPath* nearest = nullptr;
        int at = 0;
        float least = 5;
        for (TrafficPath* path : paths) {
            for (int i = 0; i < std::ssize(path->waypoints); ++i) {
                const float away = glm::distance(path->waypoints[i], place);
                if (away < least) least = away, nearest = path, at = i;
            }
        }
        if (nearest) nearest->busStops.push_back(at);
    }
    for (TrafficPath* path : paths)
        std::ranges::sort(path->busStops);
}

// Answers where each of the streets' lanes ends.
std::vector<TrafficPath*> AddLanes(Object& traffic) {
    const std::vector<StreetNet::Lane> lanes = Streets().Lanes();
    struct Ends {
        TrafficPath *first = nullptr, *last = nullptr;
    };
    std::vector<Ends> paths;
    for (const StreetNet::Lane& lane : lanes) {
        const size_t points = lane.nodes.size() - 1;
        const size_t parts = Regions::Now == Region::Mountains ? points / Stretch + 1 : 1;
        Ends& ends = paths.emplace_back();
        for (size_t part = 0; part < parts; ++part) {
            auto& path = traffic.Add(lane.name).Add<TrafficPath>();
            const auto at = [&](size_t of) {
                return lane.nodes.begin() + std::ptrdiff_t(points * of / parts);
            };
            path.waypoints.assign(at(part), at(part + 1) + 1);
            for (float3& point : path.waypoints)
                point.y += RoadUp;
            path.skipEndNodes = 6;  // room to brake: he may have to give way at once
            if (parts > 1) path.skipStartNodes = EmptyAtStart;
            path.narrow = lane.piece >= 0 &&
                          Streets().Pieces()[lane.piece].kind == StreetKind::Lane;
            if (ends.last) ends.last->nextPaths.push_back(&path);
            if (!ends.first) ends.first = &path;
            ends.last = &path;
        }
    }
    for (size_t i = 0; i < lanes.size(); ++i) {
        for (const int next : lanes[i].next)
            paths[i].last->nextPaths.push_back(paths[next].first);
    }
    AddBusStops(traffic.AllBelow<TrafficPath>(Find::All));
    std::vector<TrafficPath*> ends;
    for (const Ends& each : paths)
        ends.push_back(each.last);
    return ends;
}

std::vector<TrafficManager::NarrowBend> NarrowBends() {
    constexpr float Widest = 32, Beside = 6;  // metres: its radius, and from the street's middle
    std::vector<TrafficManager::NarrowBend> bends;
    for (const StreetNet::Piece& piece : Streets().Pieces()) {
        if (piece.kind != StreetKind::Pass) continue;
        for (size_t from = 0, to = 0; from < piece.line.size(); from = to + 1) {
            for (to = from; to < piece.line.size() && piece.RadiusAt(to) < Widest;)
                ++to;
            if (to == from) continue;
            const size_t apex = (from + to) / 2;
            const float radius = piece.RadiusAt(apex);
            const float3 right = piece.right[apex];
            const bool turnsRight = glm::dot(piece.line[to - 1] - piece.line[apex], right) > 0;
            bends.push_back(
                {piece.line[apex] + right * (turnsRight ? radius : -radius), radius + Beside});
        }
    }
    // And where one road ends at the end of another.
    for (const StreetNet::Junction& junction : Streets().Junctions()) {
        constexpr float Straight = -0.8f;  // a cosine
        constexpr float Longer = 6;        // metres, as lorries swing out there
        if (Regions::Now != Region::Mountains || junction.arms.size() != 2) continue;
        const StreetNet::Arm &one = junction.arms[0], &other = junction.arms[1];
        if (glm::dot(one.out, other.out) < Straight) continue;
        const float3 inside = Unit(one.out + other.out);
        const float cosine = glm::dot(inside, one.out),
                    away = glm::distance(one.end, junction.middle) / cosine,
                    radius = away * std::sqrt(1 - cosine * cosine);
        bends.push_back({junction.middle + inside * away, radius + Beside + Longer});
    }
    return bends;
}

// What the pool's cars need on these roads.
class FitsCars : public Component {
public:
    float lowest = 0;  // of all roads

    void OnStart() override {
        constexpr float Pull = 2.2f;  // m/s², as in CarController
        constexpr float Below = 3;    // nobody who falls off a bridge falls for ever
        for (CarController* car : Owner().AllBelow<CarController>(Find::All)) {
            car->Owner().Add<LockYPosition>().minY = lowest - Below;
            // In a low gear every lorry gets up there.
            if (Regions::Now == Region::Mountains)
                car->fullTorque = std::max(
                    car->fullTorque, car->mass * Pull * car->wheels[0].radius);
        }
    }
};

// Before a zebra all drive a little slower.
void AddCrosswalk(Object& crossing, const StreetNet::Arm& arm) {
    constexpr float From = 0.6f, To = 15;  // metres from the crossing
    constexpr float Up = 1, High = 0.8f;   // over the road, or it would touch it all the time
    const float width = float(arm.profile.lanes) * arm.profile.laneWidth;
    Object& zebra = crossing.Add("Crosswalk");
    zebra.tag = "Crosswalk";
    zebra.SetPose(
        arm.end + arm.out * ((From + To) / 2) + arm.right * (width / 2) + float3(0, Up, 0),
        LookAlong(arm.out));
    auto& box = zebra.Add<BoxCollider>();
    box.size = {width, High, To - From};
    box.trigger = true;
}

// Before a crossing, on that arm.
StopLine LineOf(const StreetNet::Arm& arm) {
    // Seen from the junction, who comes keeps to the right.
    const float width = float(arm.profile.lanes) * arm.profile.laneWidth;
    return {arm.end + arm.out * StopsBefore + arm.right * (width / 2), -arm.out, width};
}

void AddSignals(Scene& scene, const std::vector<TrafficPath*>& paths) {
    const std::vector<StreetNet::Lane> lanes = Streets().Lanes();
    const auto belongsTo = [&](const StreetNet::Junction& junction, const StreetNet::Arm& arm,
                               Collider& blocker) {
        for (size_t i = 0; i < lanes.size(); ++i) {
            if (lanes[i].piece == arm.piece &&
                &Streets().Junctions()[lanes[i].junction] == &junction)
                paths[i]->signal = blocker;
        }
    };
    Object& all = scene.Add("Traffic lights");
    auto& manager = all.Add<TrafficLightManager>();
    manager.rhdSet = all.Add("Keep left");
    for (const StreetNet::Junction& junction : Streets().Junctions()) {
        if (!junction.signals && !HasSimpleLamps(junction)) continue;
        Object& crossing = manager.rhdSet->Add("Crossing");
        if (!junction.signals) {
            auto& lamps = crossing.Add<Perempatan>();
            for (size_t i = 0; i < junction.arms.size(); ++i) {
                AddCrosswalk(crossing, junction.arms[i]);
                lamps.ways[i] = PlaceSimpleSignal(crossing, LineOf(junction.arms[i]));
                belongsTo(
                    junction, junction.arms[i], *lamps.ways[i].merah->Below<Collider>(Find::All));
            }
            continue;
        }
        auto& signals = crossing.Add<TrafficLightController>();
        const auto add = [&](const StreetNet::Arm& arm) -> TrafficLightGroup& {
            AddCrosswalk(crossing, arm);
            TrafficLightGroup& lights = signals.lights.emplace_back(
                PlaceSignal(crossing, LineOf(arm)));
            belongsTo(junction, arm, *lights.trafficBlocker);
            return lights;
        };
        crossing.Add<SignalSensors>();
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
    manager.narrowBends = NarrowBends();
    AddSignals(scene, AddLanes(traffic));
    auto& fits = traffic.Add<FitsCars>();
    for (const TrafficPath* path : traffic.AllBelow<TrafficPath>(Find::All)) {
        for (const float3 point : path->waypoints)
            fits.lowest = std::min(fits.lowest, point.y);
    }
}
