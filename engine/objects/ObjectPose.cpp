#include "engine/objects/Object.h"

#include <utility>

namespace {

// Under a mirroring parent a thing turns the other way round. `side` is -1 on each mirrored axis.
quat Mirrored(quat turn, float3 side) {
    return {turn.w, turn.x * side.y * side.z, turn.y * side.x * side.z, turn.z * side.x * side.y};
}

float3 SideOf(float3 scale) {
    return {scale.x < 0 ? -1 : 1, scale.y < 0 ? -1 : 1, scale.z < 0 ? -1 : 1};
}

}  // namespace

void Object::SetLocalPosition(float3 place) {
    if (place == position) return;
    position = place;
    PoseChanged();
}

void Object::SetLocalRotation(quat turn) {
    if (turn == rotation) return;
    rotation = turn;
    PoseChanged();
}

void Object::SetLocalScale(float3 size) {
    if (size == scale) return;
    scale = size;
    PoseChanged();
}

void Object::SetPosition(float3 place) {
    SetLocalPosition(parent ? parent->ToLocal(place) : place);
}

void Object::SetRotation(quat turn) {
    if (parent) turn = Mirrored(glm::inverse(parent->Rotation()) * turn, parent->worldSide);
    SetLocalRotation(turn);
}

void Object::SetPose(float3 place, quat turn) {
    SetPosition(place);
    SetRotation(turn);
}

float3 Object::Scale() const {
    const glm::mat3 axes = glm::mat3_cast(glm::inverse(Rotation())) * glm::mat3(World());
    return {axes[0][0], axes[1][1], axes[2][2]};
}

void Object::SetScale(float3 size) {
    SetLocalScale(float3(1));
    const float3 ofParent = Scale();
    // Under a parent of size 0 no scale gives the wanted one.
    for (int axis = 0; axis < 3; ++axis) {
        if (ofParent[axis] == 0)
            size[axis] = 1;
        else
            size[axis] /= ofParent[axis];
    }
    SetLocalScale(size);
}

float3 Object::ToWorld(float3 localPoint) const {
    return float3(World() * float4(localPoint, 1));
}

float3 Object::ToLocal(float3 worldPoint) const {
    const glm::mat3 axes(World());
    // A panel that pops up grows from size 0. Dividing by it would leave NaN in its children for
    // good.
    if (glm::determinant(axes) == 0) return float3(0);
    return glm::inverse(axes) * (worldPoint - Position());
}

void Object::UpdatePose() const {
    mat4 local = glm::mat4_cast(rotation);
    for (int axis = 0; axis < 3; ++axis)
        local[axis] *= scale[axis];
    local[3] = float4(position, 1);

    world = local;
    worldRotation = rotation;
    worldSide = SideOf(scale);
    if (parent) {
        world = parent->World() * local;
        worldRotation = parent->worldRotation * Mirrored(rotation, parent->worldSide);
        worldSide *= parent->worldSide;
    }
    poseStale = false;
    ++poseStamp;
}

void Object::PoseChanged() {
    if (poseStale) return;
    poseStale = true;
    TellFollowers();
    for (Object* child : children)
        child->PoseChanged();
}

void Object::SetLayer(int newLayer) {
    layer = newLayer;
    TellFollowers();
}

void Object::TellFollowers() {
    for (Follower* each = followers; each; each = each->next)
        each->OnMove();
}

void Object::Follow(Follower& follower) {
    follower.next = std::exchange(followers, &follower);
}

void Object::Unfollow(Follower& follower) {
    for (Follower** each = &followers; *each; each = &(*each)->next) {
        if (*each != &follower) continue;
        *each = follower.next;
        return;
    }
}
