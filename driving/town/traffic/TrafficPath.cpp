#include "driving/town/traffic/TrafficPath.h"

#include "driving/town/traffic/CarAIController.h"
#include "driving/town/traffic/Junctions.h"
#include "driving/town/traffic/TrafficManager.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/physics/Physics.h"
#include "engine/sequences/Waits.h"
#include "places/Layers.h"

namespace {

constexpr float MostSideways = 2.6f;  // m/s² in bends; a right angle is taken at 4 m/s
constexpr float BendLength = 10;      // metres over which a corner is driven, however sharp it is

constexpr float FreeSpeed = 90, StartSpeed = 11;  // m/s

constexpr float LinksWithin = 25;     // metres
constexpr float NearestAtStart = 50;  // nobody appears before the player's eyes
constexpr float NearestLater = 300, Farthest = 400;
constexpr float PlayerWithin = Farthest;  // of the lane, or it rests
constexpr float RoomAtStart = 35, RoomLater = 15;

// Who was put on his lane in this frame is not solid yet, so drivers are asked as well.
bool IsFree(float3 place, float radius) {
    for (const Ref<CarAIController>& car : CarAIController::activeCars) {
        if (glm::distance(car->Owner().Position(), place) < radius) return false;
    }
    return Physics::Overlaps(
        Physics::Sphere{place, radius}, {.layers = MaskOf(Layers::Traffic, Layers::VehicleBody)})
        .empty();
}

}  // namespace

void TrafficPath::OnStart() {
    if (!waypoints.empty()) {
        pathBounds = {waypoints[0], waypoints[0]};
        for (float3 point : waypoints)
            pathBounds.Include(point);
        pathBounds.low -= PlayerWithin;
        pathBounds.high += PlayerWithin;
    }
    MeasureBends();
    sinceSpawn = Random::Float(0, spawnInterval);  // lanes don't take turns in step
    if (autoNextPath) AutoFindNextPaths();
    Start(Begin());
}

// From the way before a point to the way behind it, however close the points lie.
void TrafficPath::MeasureBends() {
    const int count = int(waypoints.size());
    const auto away = [&](int at, int step) {
        const int from = at;
        while (at + step >= 0 && at + step < count &&
               glm::distance(waypoints[at], waypoints[from]) < BendLength)
            at += step;
        return Unit(waypoints[at] - waypoints[from]);
    };
    bendSpeeds.assign(count, FreeSpeed);
    for (int i = 0; i < count; ++i)
        lengths.push_back(i ? lengths.back() + glm::distance(waypoints[i - 1], waypoints[i]) : 0);
    for (int i = 1; i + 1 < count; ++i) {
        const float turn = std::acos(std::clamp(glm::dot(-away(i, -1), away(i, 1)), -1.0f, 1.0f));
        bendSpeeds[i] = std::min(FreeSpeed, std::sqrt(MostSideways * BendLength / turn));
    }
}

void TrafficPath::AutoFindNextPaths() {
    std::erase(nextPaths, nullptr);
    if (waypoints.empty()) return;
    for (TrafficPath* other : FindAll<TrafficPath>()) {
        if (other == this || other->Owner().name != Owner().name || other->waypoints.empty())
            continue;
        if (glm::distance(waypoints.back(), other->waypoints.front()) <= LinksWithin &&
            !std::ranges::count(nextPaths, Ref(other)))
            nextPaths.push_back(other);
    }
}

// When all lanes know where they go on.
Routine TrafficPath::Begin() {
    co_await NextFrame();
    player = FirstTagged("Player");
    // In the middle of a crossing nobody would expect a new car.
    spawns = TrafficManager::Instance && player && Junctions::Across(this).empty() &&
             Preferences::GetText("GameType", "Offline") != "Online";
    if (spawns) InitialSpawn();
}

void TrafficPath::InitialSpawn() {
    for (int i = 0; i < std::ssize(waypoints); ++i) {
        const float away = glm::distance(waypoints[i], TrafficManager::PlayersPlace(*player));
        if (IsSpawnableIndex(i) && away >= NearestAtStart && away <= Farthest &&
            IsFree(waypoints[i], RoomAtStart))
            TrySpawnCar(i);
    }
}

void TrafficPath::OnFrame(float dt) {
    if (!spawns || !player || dt == 0) return;
    const float3 place = TrafficManager::PlayersPlace(*player);
    if (glm::clamp(place, pathBounds.low, pathBounds.high) != place) return;
    sinceSpawn += dt;
    if (sinceSpawn < spawnInterval) return;
    sinceSpawn = 0;
    SpawnCarFromPool();
}

void TrafficPath::SpawnCarFromPool() {
    int nearest = -1;
    float least = Farthest;
    for (int i = 0; i < std::ssize(waypoints); ++i) {
        const float away = glm::distance(waypoints[i], TrafficManager::PlayersPlace(*player));
        if (IsSpawnableIndex(i) && away > NearestLater && away < least &&
            IsFree(waypoints[i], RoomLater)) {
            nearest = i;
            least = away;
        }
    }
    if (nearest >= 0) TrySpawnCar(nearest);
}

bool TrafficPath::IsSpawnableIndex(int index) const {
    const int last = int(waypoints.size()) - 1;
    if (!skipEndpoints) return index >= 0 && index <= last;
    return index >= std::clamp(skipStartNodes, 0, last) &&
           index <= last - std::clamp(skipEndNodes, 0, last);
}

float3 TrafficPath::DirectionAt(int index) const {
    const int last = int(waypoints.size()) - 1;
    return Unit(waypoints[std::min(index + 1, last)] - waypoints[std::max(index - 1, 0)]);
}

void TrafficPath::TrySpawnCar(int index) {
    const std::vector<std::string>& names = TrafficManager::Instance->GetAllTags();
    if (names.empty() || !TrafficManager::Instance->WantsMore()) return;
    Object* car = TrafficManager::Instance->GetPooledObject(
        names[Random::Int(0, int(names.size()) - 1)]);
    auto* driver = car ? car->Get<CarAIController>() : nullptr;
    if (!car || (driver && driver->isBigVehicle && LeadsIntoNarrow())) return;
    car->SetPose(waypoints[index], LookAlong(DirectionAt(index)));
    if (driver) driver->InitTrafficPath(*this, index);
    car->SetActive(true);
    // He has been driving for long, or who comes behind him would have to brake hard.
    if (auto* body = car->Get<RigidBody>())
        body->SetVelocity(DirectionAt(index) * std::min(StartSpeed, BendSpeedAt(index)));
}
