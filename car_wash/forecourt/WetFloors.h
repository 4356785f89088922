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

    void OnFrame(float dt) override;

private:
    struct Water {
        float south = 0, north = 0;  // how far it reaches; nowhere, if both are the same
        float sinceSpray = 0;
        bool operator==(const Water&) const = default;
    };
    void Spread(size_t bay, float dt);
    void Show() const;

    std::vector<Water> waters;
};
