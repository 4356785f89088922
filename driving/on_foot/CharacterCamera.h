#pragma once

#include "engine/objects/Object.h"

class OwnEyes;
struct Touch;

// Shows whoever walks from behind, over his shoulder, or what he sees himself. A finger or the
// mouse turns it, two fingers or the wheel bring it nearer, and walls push it in front of them.
class CharacterCamera : public Component {
public:
    static constexpr int Order = 100;  // after he has moved

    enum class View { Behind, Shoulder, Eyes };

    Ref<Object> target;
    Ref<Object> body;  // his, which may still climb down while the target stands on the ground
    float distance = 3.4f, minDistance = 1.6f, maxDistance = 6;
    float pivotHeight = 1.45f;
    float yaw = 0, pitch = 14, minPitch = -20, maxPitch = 65;
    float touchSensitivity = 0.18f;  // degrees a pixel, where the screen is 1080 high
    float smooth = 12;               // a second
    float collisionRadius = 0.2f;

    View Now() const { return view; }
    void Next();
    void SnapBehind(const Object* who);
    void SnapDirection(float3 lookDir);

    void OnEnable() override;
    void OnLate(float dt) override;
    void OnDisable() override;

private:
    static constexpr int Nobody = -100;

    void Snap(float heading);
    void ReadFingers();
    bool MayDrag(const Touch& finger) const;
    void Place(float dt, bool atOnce);
    void LookThroughEyes(float dt, bool atOnce);

    View view = View::Behind;
    Ref<OwnEyes> sight;
    float eyeHeight = 0;  // of the ground under his eyes, which follows his feet softly
    int dragging = Nobody;
    float currentDistance = 3.4f, targetYaw = 0, targetPitch = 14;
};
