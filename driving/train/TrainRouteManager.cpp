/*
 * Keeps the stations of the chosen trip in order, and the index of the one reached last. Creation
 * collects the tagged stations, reads the menu's choice from Preferences and builds the route;
 * ArriveAtStation then moves the index, and the next station is the one after it. Names come from
 * each station's StationSlotManager, which must have set them before the route is loaded.
 */
#include "driving/train/TrainRouteManager.h"

#include "driving/train/Stations.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"
#include "engine/objects/World.h"

void TrainRouteManager::OnCreate() {
    // A second manager removes its own object and leaves the first one's route alone.
    if (Instance && Instance != this) return Owner().Destroy();
    Instance = this;
    FindStations();
    LoadRoute();
}

void TrainRouteManager::FindStations() {
    stations.clear();
    for (Object* station : FindTagged("Station"))
        stations.push_back(station);
    Log::Info("[TrainRouteManager] Stations found: " + std::to_string(stations.size()));
}

void TrainRouteManager::LoadRoute() {
    startStationName = Preferences::GetText("Route_StartCity");
    endStationName = Preferences::GetText("Route_FinishCity");
    if (startStationName.empty() || endStationName.empty())
        return Log::Warning("[TrainRouteManager] Route belum dipilih dari menu.");

    const int start = Preferences::GetInt("Route_StartIndex", -1),
              finish = Preferences::GetInt("Route_FinishIndex", -1);
    // From 4 to 1 the direction is -1. Without saved indices both are -1, which gives 1.
    routeDirection = finish < start ? -1 : 1;
    startStation = FindStationByName(startStationName);
    // A missing end is logged but does not stop the loading; the route is built from what was
    // found.
    if (!startStation)
        Log::Error("[TrainRouteManager] Start station tidak ditemukan: " + startStationName);
    endStation = FindStationByName(endStationName);
    if (!endStation)
        Log::Error("[TrainRouteManager] End station tidak ditemukan: " + endStationName);
    BuildRoute(Preferences::GetText("Route_Path"));
    Log::Info("[TrainRouteManager] Route: " + startStationName + " → " + endStationName);
}

// Without a known station on the way it leads straight from the first to the last.
void TrainRouteManager::BuildRoute(const std::string& path) {
    routeStations.clear();
    if (!path.empty()) {
        // Unknown names are passed over: "A | X | C" without a station X gives A and C.
        for (const std::string& part : Split(path, '|')) {
            const std::string name = Trim(part);
            if (Object* station = FindStationByName(name))
                routeStations.push_back(station);
            else
                Log::Warning("[TrainRouteManager] Station tidak ditemukan: " + name);
        }
    }
    if (routeStations.empty()) {
        if (startStation) routeStations.push_back(startStation);
        // The same station at both ends is entered once, so the trip then has no next one.
        if (endStation && endStation != startStation) routeStations.push_back(endStation);
    }
    // Index 0 means that the train stands at the first station; -1 marks an empty route.
    currentRouteIndex = routeStations.empty() ? -1 : 0;
}

std::string TrainRouteManager::GetStationName(const Object* station) {
    if (!station) return "-";
    const auto* slots = station->Get<StationSlotManager>();
    return slots ? slots->stationName : station->name;
}

// The first station with the name wins, and empty references are passed over.
Object* TrainRouteManager::FindStationByName(const std::string& stationName) const {
    const auto found = std::ranges::find_if(stations, [&](const Ref<Object>& station) {
        return station && GetStationName(station.Get()) == stationName;
    });
    return found == stations.end() ? nullptr : found->Get();
}

Object* TrainRouteManager::GetNextStationTransform() const {
    // Without a route, -1 + 1 would ask for station 0, so that case is answered first.
    return currentRouteIndex < 0 ? nullptr : RouteStation(currentRouteIndex + 1);
}

void TrainRouteManager::ArriveAtStation(const Object* station) {
    const auto found = std::ranges::find_if(
        routeStations, [&](const auto& each) { return each == station; });
    if (!station || found == routeStations.end()) return;
    // Takes the station's place in the route instead of counting up by one, so reaching the third
    // straight from the first moves the index from 0 to 2. A station outside the route changes
    // nothing.
    currentRouteIndex = int(found - routeStations.begin());
    Log::Info("[TrainRouteManager] Arrived: " + GetStationName(station));
}
