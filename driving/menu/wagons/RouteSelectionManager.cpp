/*
 * Runs a choice in two steps. The station names are copied from the routes' board at the start.
 * The origin is held both in memory and in the preferences, and choosing the destination hands
 * both stations to the routes as positions in that list. Each time the stations panel opens, the
 * earlier choice is thrown away.
 */
#include "driving/menu/wagons/RouteSelectionManager.h"

#include "app/sound/SoundManager.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"

namespace {

constexpr const char *StartStation = "StartStation", *EndStation = "EndStation";

void Keep(const char* key, const std::string& stationName) {
    Preferences::SetText(key, stationName);
    Preferences::Save();
}

}  // namespace

void RouteSelectionManager::OnStart() {
    for (const City& city : routes->board.cities)
        stations.push_back(city.name);
    // Returns before listening to the panels, so without stations no reset ever happens.
    if (stations.empty()) return Log::Error("[RouteSelectionManager] There are no stations");
    Log::Info("[RouteSelectionManager] Stations loaded from asset: " + Digits(stations.size()));
    panels = menuManager->OnPanel.Listen([this] {
        if (menuManager->Open() == MenuManager::Panel::Stations) ResetRouteState();
    });
}

void RouteSelectionManager::ResetRouteState() {
    selectedOriginStation.clear();
    Preferences::Delete(StartStation);
    Preferences::Delete(EndStation);
    Preferences::Save();
    Log::Info("[RouteSelectionManager] Route state reset");
    OnChange();
}

void RouteSelectionManager::SelectOrigin(const std::string& stationName) {
    selectedOriginStation = stationName;
    Keep(StartStation, stationName);
    SoundManager::playClick();
    OnChange();
}

void RouteSelectionManager::SelectDestination(const std::string& stationName) {
    Keep(EndStation, stationName);
    Log::Info(
        "[RouteSelectionManager] Route selected: " + selectedOriginStation + " → " + stationName);
    // A position in this list is also the city's index on the board, because OnStart copies the
    // names in the board's order. Of two equal names the first is found.
    const auto number = [this](const std::string& name) {
        return int(std::ranges::find(stations, name) - stations.begin());
    };
    routes->Choose(number(selectedOriginStation), number(stationName));
    menuManager->TombolScene();
}
