/*
 * Moves the tools' models between their sockets at the wall and an object that stands in for the
 * hand bone. Equip parks the old tool before it takes the new one, so one at most is held. The
 * hand object moves only when FollowHand is called, and the held model goes with it as its child.
 */
#include "car_wash/by_hand/WashToolController.h"

void WashToolController::OnCreate() {
    hand = Owner().Add("Right hand");
}

void WashToolController::OnStart() {
    for (const ToolEntry& entry : tools)
        Park(entry);
}

// Null if no entry has that tool, so callers have to check.
const WashToolController::ToolEntry* WashToolController::Get(Tool tool) const {
    const auto found = std::ranges::find(tools, tool, &ToolEntry::tool);
    return found == tools.end() ? nullptr : &*found;
}

void WashToolController::Park(const ToolEntry& entry) {
    if (entry.spray) {
        entry.spray->SetSpraying(false);
        // This comes before the model's new pose: where the spray sits on the model itself, a
        // later reset would put the grip's rotation over that of the wall.
        entry.spray->ResetAim();
    }
    if (entry.rubs) entry.rubs->Stop();
    if (!entry.model || !entry.socket) return;
    entry.model->SetParent(entry.socket.Get(), Pose::KeepLocal);
    entry.model->SetLocalPosition({0, 0, 0});
    entry.model->SetLocalRotation({1, 0, 0, 0});
}

void WashToolController::Equip(Tool tool) {
    Unequip();
    Current = tool;
    const ToolEntry* entry = CurrentEntry();
    if (!entry || !entry->model) return;
    // The hand has to be at the bone first. LayInPalm places the model in the world, and an old
    // hand pose would stay in it as a wrong offset.
    FollowHand();
    entry->model->SetParent(hand.Get(), Pose::KeepLocal);
    entry->model->SetLocalPosition(entry->gripPos);
    entry->model->SetLocalRotation(
        Euler(entry->gripEuler.x, entry->gripEuler.y, entry->gripEuler.z));
    if (tool == Tool::Sponge || tool == Tool::Microfiber) LayInPalm(*entry->model);
}

void WashToolController::Unequip() {
    if (const ToolEntry* entry = CurrentEntry()) Park(*entry);
    Current = Tool::None;
}

// Flat below the hand, between its wrist and the middle finger.
void WashToolController::LayInPalm(Object& model) {
    constexpr float AlongHand = 0.6f, BelowBones = 0.035f;
    const auto* figure = Get<Animator>();
    const auto place = [figure](Bone bone) { return float3(figure->Place(bone)[3]); };
    // The cross product gives the palm's direction in whatever pose the hand is; swapping its
    // factors would lay the sponge on the back.
    const float3 wrist = place(Bone::RightHand), knuckle = place(Bone::RightMiddle),
                 fingers = Unit(knuckle - wrist), thumb = Unit(place(Bone::RightThumb) - wrist),
                 palm = Unit(glm::cross(fingers, thumb));
    model.SetPose(
        wrist + (knuckle - wrist) * AlongHand + palm * BelowBones, LookAlong(fingers, -palm));
}

float3 WashToolController::SocketPosition(Tool tool) const {
    const ToolEntry* entry = Get(tool);
    // Without a socket the worker's own position serves.
    return entry && entry->socket ? entry->socket->Position() : Owner().Position();
}

void WashToolController::FollowHand() {
    const mat4 bone = Get<Animator>()->Place(Bone::RightHand);
    const glm::mat3 turn(bone);
    // The bone's -y runs along the fingers and its x out of the back, which become z and y of the
    // hand object.
    hand->SetPose(float3(bone[3]), LookAlong(turn * float3(0, -1, 0), turn * float3(1, 0, 0)));
}
