#include "driving/delivery/tow/CraneManager.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/analytics/GameAnalytics.h"
#include "app/sound/SoundManager.h"
#include "app/wallet/CurrencyManager.h"
#include "driving/delivery/way/GPSManager.h"
#include "driving/delivery/way/GPSRoute.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/physics/BoxCollider.h"
#include "places/Layers.h"
#include "vehicles/driving/VehicleInput.h"

namespace {

float3 Level(float3 way) {
    return Unit({way.x, 0, way.z});
}

// On the ground, whatever drives there.
float3 GetGround(float3 place, const Object& without) {
    constexpr float Above = 4, Reach = 12;
    for (const Hit& hit : Physics::RayAll(place + float3(0, Above, 0), {0, -1, 0}, Reach,
             {.triggers = false, .without = &without})) {
        const auto* body = hit.object->Get<RigidBody>();
        if (!body || body->kinematic) return hit.point;
    }
    return place;
}

// Half as wide, high and long as it is.
float3 HalfSize(const Object& vehicle) {
    std::optional<Bounds> all;
    const mat4 toVehicle = glm::inverse(vehicle.World());
    for (const BoxCollider* part : vehicle.AllBelow<BoxCollider>()) {
        if (part->trigger) continue;
        const Bounds box = part->Local().MovedBy(toVehicle * part->Owner().World());
        if (all)
            all->Include(box);
        else
            all = box;
    }
    if (!all) return {1, 0.8f, 2.3f};
    const float3 half = all->Size() / 2.0f;
    return {half.x, std::clamp(half.y, 0.4f, 1.5f), half.z};
}

// The nearest point of the line, as seen from above.
struct Foot {
    size_t segment = 0;
    float share = 0, away = INFINITY;
};
Foot Project(const std::vector<float3>& line, float3 place) {
    constexpr float Shortest = 0.5f;
    Foot nearest;
    for (size_t i = 0; i + 1 < line.size(); ++i) {
        const float2 from{line[i].x, line[i].z}, to{line[i + 1].x, line[i + 1].z};
        const float2 along = to - from, point{place.x, place.z};
        if (glm::length(along) < Shortest) continue;
        const float share = Clamp01(glm::dot(point - from, along) / glm::dot(along, along));
        const float away = glm::distance(point, from + along * share);
        if (away < nearest.away) nearest = {i, share, away};
    }
    return nearest;
}

std::vector<float3> PlacesOf(const std::vector<GPSNode*>& path) {
    std::vector<float3> places;
    for (const GPSNode* node : path)
        places.push_back(node->Owner().Position());
    return places;
}

}  // namespace

// ---- The offer ----

void CraneManager::OnStart() {
    paths = FindAll<TrafficPath>();
    if (cranePanel) cranePanel->SetActive(false);
}

void CraneManager::OpenPanel() {
    if (busy) return;
    SoundManager::playClick();
    if (cranePanel) cranePanel->SetActive(true);
}

void CraneManager::ClosePanel() {
    SoundManager::playClick();
    if (cranePanel) cranePanel->SetActive(false);
}

void CraneManager::WatchAdButton() {
    if (busy) return;
    ClosePanel();
    lastCraneTest = CurrencyManager::Instance && CurrencyManager::Instance->setupAds;
    if (lastCraneTest) {
        pendingCrane = true;
    } else if (RewardedAdManager::Instance) {
        GameAnalytics::SetAdPlacement("crane");
        RewardedAdManager::Instance->ShowAd([self = Ref(this)] {
            if (self) self->pendingCrane = true;
        });
    }
}

// Nothing else happens from the offer until the vehicle stands on the road.
void CraneManager::OnFrame(float) {
    const bool offers = cranePanel && cranePanel->Active(),
               watches = RewardedAdManager::Instance && RewardedAdManager::Instance->IsShowing();
    if (!watches && !busy && std::exchange(pendingCrane, false)) Start(Tow());
    offers || watches || busy ? still.Hold() : still.LetGo();
}

Routine CraneManager::Tow() {
    busy = true;
    if (craneButton) craneButton->interactable = false;
    co_await Fade(0, 1, fadeInTime);
    const bool done = DoCrane();
    co_await RealSeconds(holdTime);
    co_await Fade(1, 0, fadeOutTime);
    if (done) GameAnalytics::CraneUse(lastCraneTest);
    if (craneButton) craneButton->interactable = true;
    busy = false;
}

// Also while the game is paused.
Routine CraneManager::Fade(float from, float to, float seconds) {
    if (!screenFade) co_return;
    screenFade->Owner().SetActive(true);
    for (float time = 0; time < seconds; time += Clock::RealFrameTime()) {
        screenFade->SetColor(screenFade->Color().WithAlpha(Blend(from, to, time / seconds)));
        co_await NextFrame();
    }
    screenFade->SetColor(screenFade->Color().WithAlpha(to));
    screenFade->Owner().SetActive(to > 0);
}

// ---- Where to ----

Vehicle* CraneManager::FindPlayer() const {
    const Object* player = GPSManager::Instance && GPSManager::Instance->Player
                               ? GPSManager::Instance->Player.Get()
                               : FirstTagged("Player");
    return player && player->ActiveInScene() ? player->Get<Vehicle>() : nullptr;
}

// As the navigation leads from here, once he is on the street.
std::optional<CraneManager::Way> CraneManager::GetRouteDirection(float3 place) const {
    const GPSManager* gps = GPSManager::Instance.Get();
    const Object* destination = gps ? gps->GetCurrentDestination() : nullptr;
    if (!destination) return {};
    const float3 there = destination->Position();
    std::vector<GPSNode*> path = gps->FindWay(place, float3(0), there).path;
    if (path.empty()) return {};
    const auto street = std::ranges::find_if(
        path, [](const GPSNode* node) { return node->outerLane > 0; });
    if (street != path.end()) path.erase(path.begin(), street);
    Way way{PlacesOf(path)};
    if (way.points.size() == 1) way.points.insert(way.points.begin(), place);
    way.points.push_back(there);
    const Foot foot = Project(way.points, place);
    if (foot.away == INFINITY) return {};
    way.segment = foot.segment;
    way.share = foot.share;
    way.ahead = Level(way.points[foot.segment + 1] - way.points[foot.segment]);
    return way;
}

std::optional<CraneManager::LanePosition> CraneManager::FindNearestLane(
    float3 place, float3 heading, bool strict) const {
    constexpr float Shortest = 0.5f, Never = 1'000;
    std::optional<LanePosition> nearest;
    float least = INFINITY;
    for (TrafficPath* lane : paths) {
        const std::vector<float3>& points = lane->waypoints;
        for (size_t i = 0; i + 1 < points.size(); ++i) {
            const float3 along = points[i + 1] - points[i];
            if (glm::length(along) < Shortest) continue;
            const float share = Clamp01(
                glm::dot(place - points[i], along) / glm::dot(along, along));
            float cost = glm::distance(place, points[i] + along * share);
            const float same = glm::dot(Level(along), heading);
            if (strict && same < routeDirMinDot) cost += Never;
            if (!strict && same < 0) cost += oppositeLanePenalty;
            if (cost >= least) continue;
            least = cost;
            nearest = {lane, i, share};
        }
    }
    return nearest;
}

CraneManager::Spot CraneManager::GetLanePoint(const LanePosition& at) {
    const float3 from = at.lane->waypoints[at.segment], to = at.lane->waypoints[at.segment + 1];
    return {Blend(from, to, at.share), Level(to - from)};
}

// On into the lanes that continue it.
bool CraneManager::Advance(LanePosition& at, float metres) {
    for (int steps = 0; steps < 200; ++steps) {
        const std::vector<float3>& points = at.lane->waypoints;
        const float length = glm::distance(points[at.segment], points[at.segment + 1]),
                    rest = length * (1 - at.share);
        if (metres < rest) {
            at.share += metres / length;
            return true;
        }
        metres -= rest;
        at.share = 0;
        if (++at.segment + 1 < points.size()) continue;
        const auto next = std::ranges::find_if(at.lane->nextPaths,
            [](const Ref<TrafficPath>& lane) { return lane && lane->waypoints.size() > 1; });
        if (next == at.lane->nextPaths.end()) return false;
        at = {next->Get(), 0, 0};
    }
    return false;
}

bool CraneManager::DoCrane() {
    constexpr float Drops = 1.5f;  // onto whatever stands there
    Vehicle* vehicle = FindPlayer();
    if (!vehicle) {
        Log::Warning("[Tow] There is no vehicle");
        return false;
    }
    // Whoever has left his vehicle somewhere gets it brought to him.
    const Object* walker = GPSManager::Instance ? GPSManager::Instance->Walker.Get() : nullptr;
    const float3 place = (walker ? *walker : vehicle->Owner()).Position();
    const std::optional<Way> way = GetRouteDirection(place);
    const float3 heading = way ? way->ahead : Level(vehicle->Owner().Forward());
    if (walker) {
        if (const std::optional<Spot> spot = FindSpotFor(*vehicle, place, heading)) {
            Place(*vehicle, *spot, 0);
            if (onBrought) onBrought(spot->place);
            return true;
        }
    }
    const std::optional<LanePosition> nearest = FindNearestLane(place, heading, bool(way));
    if (way) {
        const Spot spot = nearest ? GetLanePoint(*nearest) : Spot{};
        if (!nearest || glm::distance(spot.place, place) > maxLaneDistance ||
            glm::dot(spot.ahead, heading) < routeDirMinDot)
            return PlaceOnRoute(*vehicle, *way);
    }
    if (!nearest) {
        Log::Warning("[Tow] There are no lanes");
        return false;
    }
    LanePosition at = *nearest;
    for (int step = 0; step <= maxSearchSteps; ++step) {
        const Spot spot = GetLanePoint(at);
        if (IsFree(*vehicle, spot)) {
            Place(*vehicle, spot, 0);
            return true;
        }
        if (!Advance(at, stepAlongLane)) break;
    }
    Place(*vehicle, GetLanePoint(*nearest), Drops);
    return true;
}

// As near as cars and lamp posts allow, before him or behind him, but never upon him.
std::optional<CraneManager::Spot> CraneManager::FindSpotFor(
    const Vehicle& vehicle, float3 walker, float3 heading) const {
    constexpr float Apart = 3, Farthest = 40, Beside = 1;  // metres
    const float nearest = HalfSize(vehicle.Owner()).z + Beside;
    std::vector<std::pair<float, Spot>> spots;
    for (const TrafficPath* lane : paths) {
        for (size_t i = 0; i + 1 < lane->waypoints.size(); ++i) {
            const float3 from = lane->waypoints[i], to = lane->waypoints[i + 1];
            const float length = glm::distance(from, to);
            for (float at = 0; at < length; at += Apart) {
                const Spot spot{Blend(from, to, at / length), Level(to - from)};
                const float away = glm::distance(spot.place, walker);
                if (away < nearest || away > Farthest) continue;
                const bool back = glm::dot(spot.ahead, heading) < 0;
                spots.emplace_back(away + (back ? oppositeLanePenalty : 0), spot);
            }
        }
    }
    std::ranges::sort(spots, {}, [](const auto& spot) { return spot.first; });
    for (const auto& [cost, spot] : spots)
        if (IsFree(vehicle, spot)) return spot;
    return {};
}

// Where no lane leads there, the line of the navigation does.
bool CraneManager::PlaceOnRoute(Vehicle& vehicle, const Way& way) {
    constexpr float Drops = 1.5f;
    const auto spotAt = [&](size_t segment, float share) {
        const float3 from = way.points[segment], to = way.points[segment + 1];
        return Spot{Blend(from, to, share), Level(to - from)};
    };
    size_t segment = way.segment;
    float share = way.share;
    for (int step = 0; step <= maxSearchSteps; ++step) {
        if (const Spot spot = spotAt(segment, share); IsFree(vehicle, spot)) {
            Place(vehicle, spot, 0);
            return true;
        }
        float left = stepAlongLane;
        for (;;) {
            const float length = glm::distance(way.points[segment], way.points[segment + 1]);
            if (left < length * (1 - share)) {
                share += left / length;
                break;
            }
            if (segment + 2 >= way.points.size()) break;
            left -= length * (1 - share);
            share = 0;
            ++segment;
        }
    }
    Place(vehicle, spotAt(way.segment, way.share), Drops);
    return true;
}

// ---- Putting it there ----

bool CraneManager::IsFree(const Vehicle& vehicle, const Spot& spot) const {
    constexpr float3 Room{0.3f, 0, 0.8f};
    constexpr float OverGround = 0.35f;
    const float3 half = HalfSize(vehicle.Owner());
    const float3 ground = GetGround(spot.place, vehicle.Owner());
    const auto there = Physics::Overlaps(Physics::Cuboid{ground + float3(0, half.y + OverGround, 0),
                                             (half + Room) * 2.0f, LookAlong(spot.ahead)},
        {.triggers = false, .without = &vehicle.Owner()});
    return std::ranges::all_of(there, [](const Collider* each) {
        const int layer = each->Owner().Layer();
        return layer == Layers::Terrain || layer == Layers::Road;
    });
}

void CraneManager::Place(Vehicle& vehicle, const Spot& spot, float higher) {
    const float3 ground = GetGround(spot.place, vehicle.Owner());
    vehicle.PutAt(ground + float3(0, spawnUpOffset + higher, 0), LookAlong(spot.ahead));
    if (auto* input = vehicle.Get<VehicleInput>()) input->Park();
    for (GPSRoute* route : FindAll<GPSRoute>())
        route->RequestPath();
}
