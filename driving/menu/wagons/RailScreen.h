#pragma once

#include "driving/menu/MenuScreen.h"
#include "driving/menu/wagons/RouteSelectionManager.h"
#include "driving/menu/wagons/WagonManager.h"

// What the menu shows of trains: their wagons in place of the garage, and the choice of stations.
class RailScreen : public Component, public MenuKit {
public:
    Ref<MenuScreen> menu;
    Ref<WagonManager> wagons;
    Ref<RouteSelectionManager> stations;

    void OnStart() override;
    void OnFrame(float) override;

private:
    void DrawWagons(const MenuScreen::Frame& frame);
    void DrawStations(const MenuScreen::Frame& frame);
    void Mark(int by);

    int marked = 0;  // the station that Enter would choose
    Subscription wagon, station;
};
