/*
 * Each frame works out where the axle goes from its last place and the pin, sets it on the ground,
 * and points the trailer from there to the pin. The wheels then turn by the way the axle has
 * rolled, and that place is kept for the next frame.
 */
#include "driving/town/traffic/SwingingTrailer.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "places/Layers.h"

namespace {
constexpr float MostTurned = 75;  // degrees; beyond, it would stand in the cab
}

// The axle stays on the line that leads from where it was to the pin.
float3 SwingingTrailer::Follow(float3 pin) const {
    const float3 ahead = Owner().Forward();
    // Without a last place, or after a jump of more than twice the length (8 m by default), the
    // trailer starts straight behind the lorry.
    if (!axle || glm::distance(*axle, pin) > 2 * toAxle) return pin - ahead * toAxle;
    const float angle = SignedAngle(ahead, pin - *axle, {0, 1, 0});
    // An angle of 90 degrees becomes 75 to the same side.
    const float3 way = std::abs(angle) < MostTurned
                           ? Unit(pin - *axle)
                           : Euler(0, std::copysign(MostTurned, angle)) * ahead;
    return pin - way * toAxle;
}

float SwingingTrailer::GroundBelow(float3 place) const {
    constexpr float Above = 1.5f;
    const auto ground = Physics::Ray(place + float3(0, Above, 0), {0, -1, 0}, 2 * Above,
        {.layers = ~MaskOf(
             Layers::WithoutRays, Layers::Traffic, Layers::VehicleBody, Layers::Player),
            .triggers = false});
    return ground ? ground->point.y : place.y;
}

void SwingingTrailer::OnFrame(float) {
    if (!trailer) return;
    const float3 pin = trailer->Position();
    float3 next = Follow(pin);
    next.y = GroundBelow(next);
    trailer->SetRotation(LookAlong(pin - next));
    // Needs the old axle, so it comes before that is replaced. Backwards it is negative, and the
    // wheels turn back; 1 m on a radius of 0.5 m makes about 115 degrees.
    const float rolled = axle ? glm::dot(next - *axle, trailer->Forward()) : 0;
    turned = std::remainder(turned + glm::degrees(rolled / wheelRadius), 360.0f);
    for (const Ref<Object>& wheel : wheels)
        wheel->SetLocalRotation(Euler(turned, 0));
    axle = next;
    if (hull) Get<RigidBody>()->Shift(*hull);
}
