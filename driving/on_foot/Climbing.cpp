#include "driving/on_foot/Climbing.h"

#include "engine/animation/Animator.h"
#include "people/Steps.h"
#include "vehicles/parts/CabDoor.h"

namespace {

constexpr float Beside = 0.28f;    // his middle, from the side of the cab, while he climbs
constexpr float Rise = 0.25f;      // he stands higher in the doorway than he would on the seat
constexpr float WorthIt = 0.3f;    // less is no climb, but a step
constexpr float LastStep = 0.45f;  // from there he steps down to where he stands then
constexpr float ClimbSpeed = 1.1f, WalkSpeed = 2.4f;  // metres a second

}  // namespace

void Climbing::Down(Object& vehicle, float3 seat, quat turn) {
    Begin(vehicle, seat, turn);
    const Stand ground = Here(), doorway = Doorway(from, ground.place.y);
    const float high = doorway.place.y - ground.place.y;
    legs = {{Does::Waits, from, 0.3f}, {Does::Rises, doorway, 0.5f}};
    if (high > LastStep) {
        const float3 last = doorway.place - float3(0, high - LastStep, 0);
        legs.push_back({Does::Climbs, {last, doorway.turn}, (high - LastStep) / ClimbSpeed});
    }
    legs.push_back({Does::Steps, ground, 0.4f});
    legs.push_back({Does::Stands, ground, 0.25f});  // until the door has passed him
    Do(legs.front());
}

void Climbing::Up(Object& vehicle, float3 ground, quat turn) {
    Begin(vehicle, ground, turn);
    const Stand seat = Here(), doorway = Doorway(seat, from.place.y);
    const float high = doorway.place.y - from.place.y;
    const Stand foot{doorway.place - float3(0, high, 0), doorway.turn};
    // From the other side he would walk through the cab.
    if (from.place.x < foot.place.x - Beside) from = foot;
    const float away = glm::distance(from.place, foot.place);
    legs = {{Does::Steps, foot, std::max(away / WalkSpeed, 0.35f)}};
    if (high > WorthIt) legs.push_back({Does::Climbs, doorway, high / ClimbSpeed});
    legs.push_back({Does::Sits, seat, 0.5f});
    Do(legs.front());
}

void Climbing::Begin(Object& vehicle, float3 place, quat turn) {
    cab = vehicle;
    const Object* part = vehicle.Child("Door");
    door = part ? part->Get<CabDoor>() : nullptr;
    if (door) door->SetOpen(true);
    from = {vehicle.ToLocal(place), glm::inverse(vehicle.Rotation()) * turn};
}

// Where he is for everybody else.
Climbing::Stand Climbing::Here() const {
    const Object& root = *Owner().Parent();
    return {cab->ToLocal(root.Position()), glm::inverse(cab->Rotation()) * root.Rotation()};
}

// He climbs with his face to the cab.
Climbing::Stand Climbing::Doorway(const Stand& seat, float ground) const {
    const float side = door ? door->hinge.x : seat.place.x + 0.5f, height = seat.place.y + Rise;
    const bool climbs = height - ground > WorthIt;
    return {{side + Beside, std::max(height, ground), seat.place.z},
        climbs ? LookAlong({-1, 0, 0}) : quat(1, 0, 0, 0)};
}

// ---- One after the other ----

void Climbing::Do(const Leg& leg) {
    constexpr float Fade = 0.15f;
    auto& body = *Get<Animator>();
    const bool sits = leg.does == Does::Waits || leg.does == Does::Sits;
    body.Set("Drive", sits);
    body.Set("Speed", leg.does == Does::Steps ? 0.5f : 0);
    body.speed = 1;
    share = 0;
    switch (leg.does) {
    case Does::Waits: break;
    case Does::Rises:
        body.CrossFade(leg.to.turn == quat(1, 0, 0, 0) ? "Locomotion" : "ClimbDown", leg.seconds);
        break;
    case Does::Climbs:
        body.CrossFade("ClimbDown", Fade);
        if (leg.to.place.y > from.place.y) body.speed = -1;
        break;
    case Does::Steps: body.CrossFade("Walk", Fade); break;
    case Does::Stands: body.CrossFade("Locomotion", Fade); break;
    case Does::Sits: body.CrossFade("Drive", leg.seconds); break;
    }
    if (door && leg.does == Does::Stands) door->SetOpen(false);
}

void Climbing::OnFrame(float dt) {
    constexpr float Hurry = 2.5f;
    if (!cab) return;
    share += dt * (hurries() ? Hurry : 1) / legs.front().seconds;
    if (share >= 1) {
        from = legs.front().to;
        legs.erase(legs.begin());
        if (legs.empty()) return End();
        Do(legs.front());
    }
    const Leg& leg = legs.front();
    const float soft = leg.does == Does::Climbs ? share : SmoothStep(share);
    float3 place = glm::mix(from.place, leg.to.place, soft);
    // He keeps his head low as long as he is inside.
    if (leg.does == Does::Rises)
        place.y = std::lerp(from.place.y, leg.to.place.y, SmoothStep(0.6f, 1, share));
    if (leg.does == Does::Sits)
        place.y = std::lerp(from.place.y, leg.to.place.y, SmoothStep(0, 0.4f, share));
    Owner().SetPose(
        cab->ToWorld(place), cab->Rotation() * glm::slerp(from.turn, leg.to.turn, soft));
}

void Climbing::End() {
    if (door) door->SetOpen(false);
    cab = nullptr;
    Owner().SetLocalPosition(float3(0));
    Owner().SetLocalRotation(quat(1, 0, 0, 0));
    auto& body = *Get<Animator>();
    body.speed = 1;
    body.Set("Speed", 0);
}

void Climbing::OnDisable() {
    if (cab) End();
}
