#include "vehicles/driving/GroundShade.h"

void GroundShade::OnLate(float) {
    float3 middle(0), ahead(0), right(0);
    for (const Ref<Wheel>& wheel : vehicle->Wheels()) {
        const float3 hub = wheel->Owner().LocalPosition();
        const float3 foot = wheel->look->Position() - vehicle->Owner().Up() * wheel->radius;
        middle += foot / float(vehicle->Wheels().size());
        ahead += foot * (hub.z > 0 ? 1.0f : -1.0f);
        right += foot * (hub.x > 0 ? 1.0f : -1.0f);
    }
    const float3 up = Unit(glm::cross(ahead, right));
    Owner().SetPose(middle + up * 0.02f, LookAlong(ahead, up) * Euler(90, 0));
}
