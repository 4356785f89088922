#include "content/town_life/BusyHours.h"

#include "content/shapes/Line.h"
#include "driving/town/hours/DayNightManager.h"
#include "driving/town/traffic/TrafficManager.h"

void BusyHours::OnCreate() {
    clock = Get<DayNightManager>();
    Apply();
}

void BusyHours::Apply() {
    // Shares of the most that there can be.
    static const Line Cars{{0, 0.16f}, {3, 0.12f}, {5, 0.3f}, {6.5f, 1}, {8.5f, 1}, {10, 0.7f},
        {14, 0.65f}, {16, 1}, {18.5f, 1}, {20, 0.6f}, {22, 0.35f}, {24, 0.16f}};
    static const Line People{{0, 0.12f}, {3, 0.05f}, {5, 0.25f}, {6.5f, 0.9f}, {8, 1}, {10, 0.75f},
        {13, 0.7f}, {16, 1}, {20, 1}, {22, 0.5f}, {24, 0.12f}};
    if (TrafficManager::Instance) TrafficManager::Instance->share = Cars(clock->timeSlider);
    people->share = People(clock->timeSlider);
}
