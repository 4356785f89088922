#pragma once

#include "engine/objects/Object.h"

// Shows how somebody climbs into a cab and out of it, on the outside of its door. For everybody
// else he is where he goes already: who walks off at once jumps the last steps.
class Climbing : public Component {
public:
    void Down(Object& vehicle, float3 seat, float3 ground) { Begin(vehicle, seat, ground, false); }
    void Up(Object& vehicle, float3 seat, float3 ground) { Begin(vehicle, seat, ground, true); }
    bool Busy() const { return bool(cab); }

    void OnFrame(float dt) override;
    void OnDisable() override;

private:
    void Begin(Object& vehicle, float3 seat, float3 ground, bool goesUp);
    void End();

    Ref<Object> cab;
    float3 foot{0};  // of the ladder, in the vehicle's space
    float top = 0, height = 0;
    bool up = false;
};
