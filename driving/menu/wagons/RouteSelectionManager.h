#pragma once

#include "driving/menu/MenuManager.h"
#include "driving/offers/RouteManager.h"

// Asks for the station where a train sets out, then for the one where it ends. Whoever comes back
// begins anew.
class RouteSelectionManager : public Component {
public:
    // What the scene sets.
    Ref<MenuManager> menuManager;
    Ref<RouteManager> routes;  // begins with what was chosen here

    std::vector<std::string> stations;
    std::string selectedOriginStation;  // none: it is asked for
    Event<> OnChange;

    void SelectOrigin(const std::string& stationName);
    void SelectDestination(const std::string& stationName);
    void ResetRouteState();

    void OnStart() override;

private:
    Subscription panels;
};
