#include "vehicles/driving/GroundShade.h"

void GroundShade::OnCreate() {
    place = Owner().LocalPosition();
    turn = Owner().LocalRotation();
}

void GroundShade::OnLate(float) {
    constexpr float Above = 0.02f;
    // A vehicle may have more wheels at one end than at the other.
    struct Feet {
        float3 sum{0};
        float count = 0;
        void Add(float3 foot) { sum += foot, ++count; }
        float3 Middle() const { return sum / std::max(count, 1.0f); }
    } front, rear, left, right;
    for (const Ref<Wheel>& wheel : vehicle->Wheels()) {
        const float3 hub = wheel->Owner().LocalPosition();
        const float3 foot = wheel->look->Position() - vehicle->Owner().Up() * wheel->radius;
        (hub.z > 0 ? front : rear).Add(foot);
        (hub.x > 0 ? right : left).Add(foot);
    }
    const float3 middle = (front.Middle() + rear.Middle()) / 2.0f;
    const float3 ahead = front.Middle() - rear.Middle();
    const float3 up = Unit(glm::cross(ahead, right.Middle() - left.Middle()));
    const float3 over = vehicle->Owner().ToWorld(place);
    Owner().SetPose(over - up * (glm::dot(over - middle, up) - Above), LookAlong(ahead, up) * turn);
}
