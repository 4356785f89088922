/*
 * Works out, in the bus's own space, where a person on foot can stand beside it. The constructor
 * takes the measures from the box collider and keeps the defaults without one; Door derives the
 * two door places from them, which AtDoor and FreeSpot share.
 */
#include "bus_company/test_drive/AroundBus.h"

#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "places/Layers.h"

#include <algorithm>

AroundBus::AroundBus(const Object& bus) : bus(bus) {
    const auto* hull = bus.Get<BoxCollider>();
    if (!hull) return;
    centre = hull->centre;
    halfWidth = hull->size.x / 2;
    halfLength = hull->size.z / 2;
}

float3 AroundBus::Door(float side) const {
    constexpr float Outside = 0.9f, BehindNose = 2.6f;
    // A hull 2.5 wide and 12 long, centred on the bus, puts the left door at x = -(1.25 + 0.9) =
    // -2.15 and z = 6 - 2.6 = 3.4.
    return At(centre.x + side * (halfWidth + Outside), centre.z + halfLength - BehindNose);
}

bool AroundBus::AtDoor(float3 feet) const {
    constexpr float Reach = 2.6f;
    const auto near = [&](float3 door) {
        return glm::distance(float2(door.x, door.z), float2(feet.x, feet.z)) < Reach;
    };
    return near(Door(-1)) || near(Door(1));
}

float3 AroundBus::FreeSpot() const {
    constexpr float Beyond = 1.2f;
    const float3 door = Door(-1);
    // Tried in order of preference. Each place is a copy that IsFree may lower or raise, so the
    // fallback door keeps its own height.
    for (float3 place : {door, door - bus.Right() * 0.8f, At(halfWidth + 0.9f, 2),
             At(centre.x, centre.z - halfLength - Beyond),
             At(centre.x, centre.z + halfLength + Beyond)}) {
        if (IsFree(place)) return place;
    }
    return door;
}

// Puts the place on the ground there.
bool AroundBus::IsFree(float3& place) const {
    constexpr float3 Up{0, 1, 0};
    constexpr float Above = 3, Reach = 10, Radius = 0.32f, HighestStep = 0.6f;
    const Among others{.triggers = false, .without = &bus};
    if (const auto ground = Physics::Ray(place + Up * Above, -Up, Reach, others)) {
        if (ground->point.y > place.y + HighestStep) return false;  // the top of a wall
        place = ground->point;
    }
    const auto touched = Physics::Overlaps(
        Physics::Capsule{place + Up * 0.35f, place + Up * 1.5f, Radius}, others);
    // Touching the terrain is allowed, since one stands on it.
    return std::ranges::all_of(
        touched, [](const Collider* each) { return each->Owner().Layer() == Layers::Terrain; });
}
