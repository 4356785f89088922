#pragma once

#include "engine/canvas/Kit.h"

// The cities of the trip as a row of stations: those behind are green, the next one beckons.
class JourneyRouteUI : public Component {
public:
    float pulseSpeed = 3, pulseScale = 1.25f;
    float arrowSpeed = 1.5f;  // runs a second along the line to the next station

    void SetCurrentStation(int index);  // the last one that was reached; -1 before the first

    void OnStart() override;
    void OnFrame(float) override;

private:
    void GenerateRoute();
    void Refresh();

    std::vector<std::string> cities;
    int currentIndex = 0;
    struct Station {
        Ref<Image> circle, line;  // to the next one
        Ref<Text> text;
        Ref<Box> arrow;
    };
    std::vector<Station> stations;
};
