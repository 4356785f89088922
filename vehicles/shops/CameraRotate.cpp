#include "vehicles/shops/CameraRotate.h"

#include "engine/sequences/Waits.h"

Routine CameraRotate::Turn(float direction, bool away) {
    constexpr int Steps = 20;
    constexpr float Each = 2;  // degrees
    for (int step = 0; step < Steps; ++step) {
        // On the way back it stops where it began.
        if (!away && std::abs(AngleBetween(0, EulerOf(Owner().LocalRotation()).y)) < 1) co_return;
        Owner().SetLocalRotation(Owner().LocalRotation() * Euler(0, direction * Each));
        co_await NextFrame();
    }
}
