/*
 * Tests the cheap things first: distance, then the camera's view, and only then a ray that
 * buildings can block.
 */
#include "driving/town/traffic/Sight.h"

#include "engine/drawing/Camera.h"
#include "engine/physics/Physics.h"
#include "places/Layers.h"

bool InSight(float3 place) {
    constexpr float Everywhere = 100, Ahead = 280;  // metres
    constexpr float3 Size{3, 3, 3};
    const Camera* camera = Camera::Main();
    if (!camera) return false;
    const float3 eye = camera->Owner().Position(), to = place + float3(0, Size.y / 2, 0) - eye;
    const float away = glm::length(to);
    if (away > Ahead) return false;
    // Up to 100 m the direction doesn't matter; from there to 280 m the camera must see the box
    // round the place.
    if (away > Everywhere && !camera->Sees({place - Size, place + Size})) return false;
    return !Physics::Ray(
        eye, to / away, away, {.layers = MaskOf(Layers::Building), .triggers = false});
}
