#pragma once

#include "engine/objects/Object.h"

#include <optional>

// Circles round what stands on the turntable: by itself, until somebody drags or zooms.
class TurntableCamera : public Component {
public:
    Ref<Object> focus;
    float distance = 16, nearest = 7, farthest = 18;
    float pitch = 6, yaw = 155;
    float aside = 2.6f;  // metres to the right, where a panel covers the picture

    // Turns there and stays, until somebody drags; none: it circles again.
    void LookFrom(std::optional<float> heading) { wantedYaw = heading; }

    // To another point of view at once. From then on it only turns when it is told to.
    struct View {
        float pitch, distance;
        std::optional<float> yaw;
        float aside = 0;
    };
    void Look(const View& view);

    void OnLate(float) override;

private:
    void Follow(float seconds);

    float2 speed{0};  // degrees a second, runs out after a drag
    float wantedDistance = 0;
    std::optional<float> wantedYaw;
    bool circles = true;
    bool dragged = false;
    float rests = 0;  // seconds until it circles by itself again
};
