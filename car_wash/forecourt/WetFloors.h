#pragma once

#include "car_wash/forecourt/RolloverWashController.h"

#include <vector>

// The floors below the machines: water spreads as far as it sprays, and dries again from both ends.
// The scene's weather knows of ground that stays dry below a roof; here all is dry but for that.
class WetFloors : public Component {
public:
    std::vector<Ref<RolloverWashController>> machines;
    float halfWidth = 3.4f, halfLength = 6.8f;  // of one floor
    float staysSeconds = 25;                    // before it begins to dry

    // Other wet places: west, south, east and north of each.
    std::vector<std::function<float4()>> others;

    void OnFrame(float dt) override;

private:
    struct Water {
        float south = 0, north = 0;  // how far it reaches; nowhere, if both are the same
        float sinceSpray = 0;
    };
    void Spread(size_t bay, float dt);
    std::vector<float4> Wet() const;
    void Show();

    std::vector<Water> waters;
    std::vector<float4> shown;
};
