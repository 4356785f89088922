#include "content/bodies/Wipers.h"

#include "vehicles/parts/CorvaWiper.h"

WiperArms LayWipers(const BodySkin& skin, float edge, const std::array<float2, 2>& reach) {
    constexpr float OffTheGlass = 0.035f;
    const auto on = [&](float along, float height) {
        return skin.At(along, edge + height, OffTheGlass).place;
    };
    WiperArms arms;
    for (size_t i = 0; i < arms.size(); ++i) {
        WiperArm& arm = arms[i];
        const auto [hub, tip] = std::pair(reach[i].x, reach[i].y);
        arm.hub = on(hub, 0.05f);
        arm.tip = on(tip, 0.11f);
        arm.middle = on((hub + tip) / 2, 0.08f);
        const float3 lying = arm.tip - arm.hub,
                     standing = on(hub, 0.05f + glm::length(lying)) - arm.hub;
        arm.axis = Unit(glm::cross(lying, standing));
        arm.sweep = SignedAngle(lying, standing, arm.axis);
    }
    return arms;
}

void DrawWiper(const WiperArm& arm, Shape& shape) {
    constexpr float3 OverBlade{0, 0.023f, 0};
    shape.look = {.colour = 0x0B0C0E, .roughness = 0.5f};
    shape.Pipe({arm.hub, arm.middle + OverBlade, glm::mix(arm.middle, arm.tip, 0.4f) + OverBlade},
        0.012f, 6);
    shape.Pipe({glm::mix(arm.hub, arm.middle, 0.5f), arm.middle, arm.tip}, 0.009f, 6);
}

void HangWipers(Object& vehicle, Object& body, const WiperArms& arms) {
    auto& wiper = vehicle.Add<CorvaWiper>();
    for (size_t i = 0; i < arms.size(); ++i)
        wiper.arms[i] = {
            body.Child(i == 0 ? "Wiper_L" : "Wiper_R"), arms[i].hub, arms[i].axis, arms[i].sweep};
}
