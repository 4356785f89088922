#include "people/PutDown.h"

#include "engine/physics/Physics.h"

namespace {

// From the seat, in metres.
constexpr float Beside = 0.38f, Near = 0.5f, Far = 0.98f;
constexpr float Apart = 0.44f;

std::vector<std::weak_ptr<const float3>> taken;

bool Free(float3 place, const Object& owner) {
    for (const auto& each : taken) {
        const auto other = each.lock();
        if (other && glm::distance(*other, place) < Apart) return false;
    }
    const Physics::Cuboid luggage{
        place + float3(0, 0.4f, 0), {0.24f, 0.5f, 0.4f}, owner.Rotation()};
    return Physics::Overlaps(luggage, {.triggers = false, .without = &owner}).empty();
}

std::shared_ptr<const float3> TakeRoom(const Animator& sitter) {
    std::erase_if(taken, [](const auto& each) { return each.expired(); });
    // Whoever sits down now has still to move back to the seat.
    const Motion* plays = sitter.Playing();
    const float back = plays && !plays->loops ? plays->speed * plays->seconds * (1 - sitter.Share())
                                              : 0;
    for (float ahead : {Near, Far}) {
        for (float side : {Beside, -Beside}) {
            const float3 place = sitter.Owner().ToWorld(float3(side, 0, ahead + back));
            if (!Free(place, sitter.Owner())) continue;
            const auto room = std::make_shared<const float3>(place);
            taken.push_back(room);
            return room;
        }
    }
    return nullptr;
}

}  // namespace

bool PutDown::Sits(const Animator& owner) {
    const std::string_view does = owner.State();
    return does.starts_with("Sit") || does == "StandUp";
}

void PutDown::Show(Object& luggage, const Animator& owner, float dt, float3 carried, quat turn) {
    constexpr float Seconds = 0.7f;
    const bool sits = Sits(owner);
    if (sits && !std::exchange(sat, sits)) room = TakeRoom(owner);
    sat = sits;
    down = down < 0 ? float(sits) : MoveTowards(down, float(sits), dt / Seconds);
    if (down == 0) room.reset();
    luggage.SetActive(!sits || room);
    if (!room) return luggage.SetPose(carried, turn);

    // Its long side along the legs, its bottom on the floor.
    const Ref<Mesh> mesh = luggage.Get<MeshRenderer>()->GetMesh();
    const Bounds box = mesh ? mesh->Box() : Bounds();
    const float3 middle = box.Centre(), size = box.Size();
    const quat stands = owner.Owner().Rotation() * Euler(0, size.x > size.z ? 90 : 0);
    const float3 place = *room - stands * float3(middle.x, box.low.y, middle.z);
    const float share = SmoothStep(down);
    luggage.SetPose(Blend(carried, place, share), glm::slerp(turn, stands, share));
}
