/*
 * Opens and closes a door by the place of the current car, seen from the door itself.
 */
#include "car_wash/by_hand/RollerDoor.h"

void RollerDoor::OnFrame(float dt) {
    constexpr float Seconds = 0.8f, RolledUp = 0.05f, Beside = 2;
    bool wanted = false;
    if (jobs->CurrentCar && jobs->CurrentCar->Owner().Active()) {
        const float3 car = Owner().ToLocal(jobs->CurrentCar->Owner().Position());
        // At z = -5 the door opens, and beyond 2.9 it closes again.
        wanted = std::abs(car.x) < Beside && car.z > -opensBefore && car.z < staysBehind;
    }
    const float next = MoveTowards(open, wanted ? 1 : 0, dt / Seconds);
    if (next == open) return;
    open = next;
    // The leaf shrinks to a twentieth, not to nothing.
    leaf->SetLocalScale({1, std::lerp(1.0f, RolledUp, SmoothStep(open)), 1});
}
