#pragma once

#include "engine/objects/Object.h"

#include <optional>

// Circles round what is on show: a vehicle, a character or a part of his outfit. One finger turns
// it, two bring it nearer, and from one thing to the next it glides.
//
// All speeds are degrees a frame: a finger moves the picture as far at any frame rate.
class CameraMenu : public Component {
public:
    Ref<Object> target;  // the vehicle until somebody looks at something else
    Ref<Object> SpawnPointCar, SpawnPointCharacter;
    float distance = 10, distanceMin = 5, distanceMax = 15;
    float rotationXAxis = 0, rotationYAxis = 0;  // pitch and heading; its own when it starts
    float aside = 0;  // so far to the right of it all, where a panel covers the picture
    float below = 0;  // and so far under it

    bool AutoRotate = false;
    float orbitingSpeed = 0.2f;
    float touchSensitivity = 0.15f;  // degrees a pixel
    float touchSmooth = 8, smoothTime = 2;
    float switchSmoothTime = 0.6f;  // seconds

    // Each begins to glide within the call: whoever then writes a distance or an angle has the last
    // word on where it ends.
    void TombolCameraCar();
    void TombolCameraCharacter();
    void FocusCharacterPart(float3 place, float newDistance, float least, float most, float pitch);

    void EnableAutoRotate() { AutoRotate = true; }
    void DisableAutoRotate();
    void ResetValues();  // as the camera looks now, and at rest
    bool IsSwitching() const { return glide.has_value(); }

    void OnStart() override;
    void OnLate(float dt) override;

protected:
    bool Turning() const { return finger != float2(0); }

private:
    struct Range {
        float distance, least, most;
    };
    void ForceSwitch(const Ref<Object>& to, Range range);
    void Glide(float dt);
    void ReadFingers();
    float3 PlaceAt(float away, quat turn) const;

    struct From {
        float3 place;
        quat turn;
        float distance;
        float passed = 0;  // share of the way
    };
    std::optional<From> glide;
    Range vehicleView{};
    float shownDistance = 0;  // follows `distance`
    float2 finger{0};         // what it asks for in this frame
    float2 speed{0};
    bool began = false, onPanel = false;  // the touch that is down
    std::optional<float> wantedPitch;
    Ref<Object> part;  // of the character
};
