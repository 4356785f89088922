#include "driving/delivery/GameManager.h"

#include "app/analytics/GameAnalytics.h"
#include "app/loading/SceneLoading.h"
#include "app/sound/CorvaAudio.h"
#include "app/sound/SoundManager.h"
#include "driving/delivery/way/GPSManager.h"
#include "driving/offers/RouteManager.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Canvas.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sounds.h"
#include "places/Layers.h"

#include <map>

namespace {

void Switch(const Ref<Object>& panel, bool on) {
    if (panel) panel->SetActive(on);
}

}  // namespace

// ---- Where it begins ----

Object* GameManager::SpawnPlayerByRouteStartCity() {
    if (FirstTagged("Player")) return nullptr;
    const int start = Preferences::GetInt("Route_StartIndex"),
              finish = Preferences::GetInt("Route_FinishIndex"),
              pickup = Preferences::GetInt("Job_PickupIndex", -1);
    const Object* city = GetCitySpawn(start, finish);
    if (!city) {
        Log::Warning("[Driving] There is no place to begin at");
        return nullptr;
    }
    Pose pose{city->Position(), city->Rotation()};
    if (spawnNearPickup) pose = FindSpawnNearPickup(pickup, finish).value_or(pose);
    Player = placeVehicle(Preferences::GetInt("VehicleID"), pose.place, pose.turn);
    if (GPSManager::Instance) GPSManager::Instance->Player = Player;
    return Player.Get();
}

Object* GameManager::GetCitySpawn(int start, int finish) const {
    // A stored number may be older than the list.
    const bool known = start >= 0 && start < std::ssize(citySpawnPoints);
    Object* city = citySpawnPoints.empty() ? nullptr : citySpawnPoints[known ? start : 0].Get();
    if (!city || start == finish) return city;
    Object* side = city->Child(start < finish ? "Right" : "Left");
    return side ? side : city;
}

std::optional<GameManager::Pose> GameManager::FindSpawnNearPickup(int pickup, int delivery) const {
    constexpr size_t MostTried = 41;
    GPSManager* gps = GPSManager::Instance.Get();
    if (!gps || pickup < 0 || pickup >= std::ssize(citySpawnPoints) || !citySpawnPoints[pickup])
        return {};
    if (gps->nodes.empty()) gps->RefreshNodes();
    const float3 goal = citySpawnPoints[pickup]->Position();
    GPSNode* last = gps->GetNearestNode(goal);
    if (!last) return {};

    std::vector<GPSNode*> candidates;
    for (const Ref<GPSNode>& node : gps->nodes) {
        if (!node || node == last || node->isConnector) continue;
        const float3 way = node->Owner().Position() - goal;
        const float away = std::hypot(way.x, way.z);
        if (away >= 0.6f * pickupSpawnMin && away <= pickupSpawnMax)
            candidates.push_back(node.Get());
    }
    std::ranges::sort(candidates, {}, [&](const GPSNode* node) {
        return std::abs(glm::distance(node->Owner().Position(), goal) - 0.8f * pickupSpawnTarget);
    });
    if (candidates.size() > MostTried) candidates.resize(MostTried);

    // He leaves the yard as he came. Who comes to it on the other side of the street bars that
    // twice, so he does only if he would have to drive far round the houses otherwise.
    const Object* finish = gps->GetDestination(delivery);
    std::map<bool, float> onward;
    const auto detour = [&](const std::vector<GPSNode*>& way) {
        constexpr float Crossing = 800;
        const float3 door = way.back()->Owner().Position(),
                     along = Unit(door - way[way.size() - 2]->Owner().Position());
        const bool crosses = glm::dot(glm::cross(along, float3(0, 1, 0)), way.back()->toStreet) > 0;
        if (!onward.contains(crosses))
            onward[crosses] = finish ? gps->FindWay(door, along, finish->Position()).length : 0;
        return onward[crosses] + (crosses ? Crossing : 0);
    };
    std::vector<std::pair<float, std::vector<GPSNode*>>> ways;  // how far off each is
    for (GPSNode* node : candidates) {
        std::vector<GPSNode*> path = gps->FindPath(node, last);
        if (path.size() < 2) continue;
        const float length = GPSManager::LengthOf(path) +
                             glm::distance(last->Owner().Position(), goal);
        if (length >= pickupSpawnMin && length <= 1.5f * pickupSpawnMax)
            ways.emplace_back(std::abs(length - pickupSpawnTarget) + detour(path), std::move(path));
    }
    std::ranges::stable_sort(ways, {}, [](const auto& way) { return way.first; });
    const auto ahead = [](const std::vector<GPSNode*>& way) {
        const float3 next = way[1]->Owner().Position() - way[0]->Owner().Position();
        return Unit({next.x, 0, next.z});
    };
    // A way on which he would have to turn round is none: he would be led round the houses.
    const auto way = std::ranges::find_if(ways, [&](const auto& each) {
        const float3 from = each.second[0]->Owner().Position(), along = ahead(each.second);
        return along != float3(0) &&
               gps->FindWay(from, along, goal).length <= 1.5f * pickupSpawnMax;
    });
    if (way == ways.end()) return {};

    const float3 along = ahead(way->second);
    float3 place = way->second[0]->Owner().Position() +
                   glm::cross(along, float3(0, 1, 0)) * leftOfMiddle;
    constexpr float Above = 5, Reach = 20, Drop = 0.3f;
    const Among ground{
        .layers = MaskOf(Layers::Road, Layers::Terrain, Layers::Default), .triggers = false};
    if (const auto hit = Physics::Ray(place + float3(0, Above, 0), {0, -1, 0}, Reach, ground))
        place = hit->point;
    return Pose{place + float3(0, Drop, 0), LookAlong(along)};
}

// ---- Pause ----

void GameManager::OnStart() {
    Switch(pausePanel, false);
    Switch(controlPanel, true);
}

// Whoever else holds the game keeps it.
void GameManager::Rest(bool on) {
    on ? still.Hold() : still.LetGo();
    Sounds::SetVolume(on ? 0 : CorvaAudio::Master());
}

void GameManager::TombolPause() {
    SoundManager::playClick();
    Switch(pausePanel, true);
    Switch(controlPanel, false);
    Rest(true);
}

void GameManager::TombolResume() {
    SoundManager::playClick();
    Switch(pausePanel, false);
    Switch(controlPanel, true);
    Rest(false);
}

// Whoever presses twice goes once.
void GameManager::TombolGarage() {
    if (std::exchange(leaves, true)) return;
    Rest(false);
    SoundManager::playClick();
    GameAnalytics::RouteQuit();
    SceneLoading::LoadMenu();
}

void GameManager::TombolNextJob() {
    RouteManager::wantsNextJob = true;
    TombolGarage();
}

// Whoever knows where they are can still use them.
void GameManager::ButtonHideControl() {
    isKontrolHidden = !isKontrolHidden;
    controlPanel->GetOrAdd<Group>().opacity = isKontrolHidden ? 0.0f : 1.0f;
}
