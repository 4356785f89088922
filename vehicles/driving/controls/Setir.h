#pragma once

#include "engine/canvas/Pointer.h"

class Box;

// The steering wheel on the screen. A finger turns it round and round, up to its lock. The mouse
// needs only half a turn: it is no hand that can grip anew.
class Setir : public Component {
public:
    static constexpr float maxAngle = 540;  // degrees each way

    static inline float wheelAngle = 0;  // clockwise
    static inline bool heldByPlayer = false;

    // While nobody holds it, it can show what somebody else steers.
    static inline bool externalControl = false;
    static inline float externalAngle = 0;

    static float GetInput();  // -1 to 1, in thousandths

    Ref<Box> look;  // is turned, and has a group to fade it; the wheel's own box stays upright and
                    // takes the touches

    void OnCreate() override;
    void OnFrame(float) override;
    void OnDisable() override { heldByPlayer = false; }

private:
    void Hold(const PointerEvent& event);
    void TurnWith(float2 place);
    float2 FromCentre(float2 place) const;

    float2 finger{0};
    float fingerAngle = 0;
    float gain = 1;
};
