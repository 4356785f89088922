#pragma once

#include "engine/physics/Collider.h"

#include <optional>
#include <vector>

// A lorry's trailer, which is a part of its body and turns about a pin. It goes where the pin pulls
// it, as its wheels allow: so it cuts corners, and takes a while to stand behind the lorry again.
class SwingingTrailer : public Component {
public:
    Ref<Object> trailer;  // below the lorry, its origin on the ground below the pin
    Ref<Collider> hull;
    float toAxle = 4;  // metres behind the pin
    std::vector<Ref<Object>> wheels;
    float wheelRadius = 0.5f;

    void OnEnable() override { axle.reset(); }
    void OnFrame(float) override;

private:
    float3 Follow(float3 pin) const;
    float GroundBelow(float3 place) const;

    std::optional<float3> axle;  // its middle, on the ground; none before it has moved
    float turned = 0;            // degrees
};
