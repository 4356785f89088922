#pragma once

#include "car_wash/by_hand/WaterSprayController.h"
#include "engine/animation/Animator.h"

// The tools of whoever washes by hand. Each hangs at the wall until it is taken, and then lies in
// the right hand.
class WashToolController : public Component {
public:
    enum class Tool { None, PressureLance, FoamLance, Sponge, Microfiber };
    struct ToolEntry {
        Tool tool = Tool::None;
        Ref<Object> model;
        Ref<Object> socket;        // where it hangs
        float3 gripPos{0};         // in the hand: z along the fingers, y out of its back
        float3 gripEuler{0};       // degrees
        Ref<Object> leftHandGrip;  // what the other hand holds meanwhile
        Ref<WaterSprayController> spray;
        Ref<SoundSource> rubs;  // while it moves over the paint
    };
    std::vector<ToolEntry> tools;

    Tool Current = Tool::None;
    const ToolEntry* CurrentEntry() const { return Get(Current); }
    using Component::Get;
    const ToolEntry* Get(Tool tool) const;

    void Equip(Tool tool);
    void Unequip();
    void Park(const ToolEntry& entry);
    float3 SocketPosition(Tool tool) const;

    // The tool goes with the hand, as the figure holds it now.
    void FollowHand();

    void OnCreate() override;
    void OnStart() override;

private:
    void LayInPalm(Object& model);

    Ref<Object> hand;  // an object where the bone is
};
