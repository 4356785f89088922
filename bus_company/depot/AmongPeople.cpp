#include "bus_company/depot/AmongPeople.h"

#include "people/Walker.h"

namespace {

constexpr float Room = 0.55f;  // from the middle of one to that of another

// Those on the same ground, not those who sit in a bus.
template <class Action> void ForAllWithin(float reach, float3 place, const Action& act) {
    constexpr float SameGround = 0.7f;
    for (const Animator* each : Animator::All()) {
        const float3 way = place - each->Owner().Position();
        const float far = std::hypot(way.x, way.z);
        if (far < reach && std::abs(way.y) < SameGround)
            act(each->Owner(), far > 0.01f ? float3(way.x, 0, way.z) / far : float3(1, 0, 0));
    }
}

}  // namespace

float3 RoundPeople(float3 from, float3 to, const OnFoot& walker) {
    if (from == to) return to;
    float3 beside = to;
    ForAllWithin(Room, to, [&](const Object& person, float3 away) {
        const float3 middle = person.Position();
        beside = float3(middle.x, to.y, middle.z) + away * Room;
    });
    return beside == to || walker.CanStand(beside) ? beside : from;
}

void PeopleStepAside(float3 player, float dt) {
    constexpr float SeesHimFrom = 1.4f, Sidestep = 0.9f;  // metres, and a second
    ForAllWithin(SeesHimFrom, player, [&](Object& person, float3 towards) {
        const auto* walker = person.Get<Walker>();
        if (!walker || walker->Way().empty() || glm::dot(towards, person.Forward()) < 0) return;
        const float aside = glm::dot(person.Position() - player, person.Right());
        if (std::abs(aside) > Room) return;
        const float side = aside < 0 ? -1 : 1;
        person.SetPosition(person.Position() + person.Right() * (side * Sidestep * dt));
    });
}
