/*
 * Keeps the player and the people on foot out of each other's middles. RoundPeople corrects a step
 * of the player, while PeopleStepAside shifts walkers who come towards him.
 */
#include "bus_company/depot/AmongPeople.h"

#include "people/Nearby.h"
#include "people/Walker.h"

namespace {

constexpr float Room = 0.55f;  // from the middle of one to that of another

}  // namespace

float3 RoundPeople(float3 from, float3 to, const OnFoot& walker) {
    if (from == to) return to;
    float3 beside = to;
    ForPeopleWithin(Room, to, [&](const Animator&, float3 way) {
        // Someone 0.2 m ahead moves the goal back by 0.35 m. Almost in the same place there is no
        // direction to take, so x serves.
        const float3 away = glm::length(way) > 0.01f ? -Unit(way) : float3(1, 0, 0);
        beside = to + way + away * Room;
    });
    // If he cannot stand beside them, he stays where he was.
    return beside == to || walker.CanStand(beside) ? beside : from;
}

void PeopleStepAside(float3 player, float dt) {
    constexpr float SeesHimFrom = 1.4f, Sidestep = 0.9f;  // metres, and a second
    ForPeopleWithin(SeesHimFrom, player, [&](const Animator& animator, float3 way) {
        Object& person = animator.Owner();
        const auto* walker = person.Get<Walker>();
        // `way` leads from the player to the person, so a positive product means walking away from
        // him.
        if (!walker || walker->Way().empty() || glm::dot(way, person.Forward()) > 0) return;
        const float aside = glm::dot(person.Position() - player, person.Right());
        if (std::abs(aside) > Room) return;
        // Each goes on to the side where he already is; straight ahead counts as right.
        const float side = aside < 0 ? -1 : 1;
        person.SetPosition(person.Position() + person.Right() * (side * Sidestep * dt));
    });
}
