#pragma once

#include "car_wash/dirt/CarWashQuality.h"
#include "engine/canvas/Text.h"

#include <array>

// A strip that says how smoothly the place is drawn, with a button for each quality to compare
// them. What it says also goes to a file, for those who report that the game is slow.
class CarWashPerfOverlay : public Component {
public:
    static constexpr const char* LogName = "carwash_perf.txt";

    bool show = false;
    Ref<CarWashQuality> quality;

    void Toggle();
    void Mark(const std::string& preset);  // from here on it counts anew
    std::string Build() const;

    void OnStart() override;
    void OnFrame(float) override;

private:
    static constexpr int N = 150;
    void Log(const std::string& text) const;
    void BuildStrip();

    std::array<float, N> times{};  // seconds from one picture to the next
    int idx = 0, count = 0;
    int drawn = 0;
    float sinceDrawn = 0, uiTimer = 0, logTimer = 0;
    double sessionStart = 0;
    std::string line;
    Ref<Object> strip;
    Text* label = nullptr;
};
