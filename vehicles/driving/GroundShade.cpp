#include "vehicles/driving/GroundShade.h"

void GroundShade::OnCreate() {
    place = Owner().LocalPosition();
    turn = Owner().LocalRotation();
}

void GroundShade::OnLate(float) {
    constexpr float Above = 0.02f;
    float3 middle(0), ahead(0), right(0);
    for (const Ref<Wheel>& wheel : vehicle->Wheels()) {
        const float3 hub = wheel->Owner().LocalPosition();
        const float3 foot = wheel->look->Position() - vehicle->Owner().Up() * wheel->radius;
        middle += foot / float(vehicle->Wheels().size());
        ahead += foot * (hub.z > 0 ? 1.0f : -1.0f);
        right += foot * (hub.x > 0 ? 1.0f : -1.0f);
    }
    const float3 up = Unit(glm::cross(ahead, right));
    const float3 over = vehicle->Owner().ToWorld(place);
    Owner().SetPose(over - up * (glm::dot(over - middle, up) - Above), LookAlong(ahead, up) * turn);
}
