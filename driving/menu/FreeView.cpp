#include "driving/menu/FreeView.h"

#include "engine/device/Device.h"
#include "engine/drawing/Sky.h"
#include "engine/objects/Scene.h"

#include <algorithm>

void FreeView::OnLate(float dt) {
    constexpr float Wide = 16.0f / 9, PerSecond = 6;
    const float2 screen = Device::Now().screen;
    const float aspect = screen.x / std::max(screen.y, 1.0f);
    const float wider = std::max(width * Wide / (aspect * free.Width()), height / free.Height());
    const float angle = glm::degrees(
        2 * std::atan(wider * std::tan(glm::radians(fieldOfView / 2))));
    const float4 wanted(free.Centre() * 2.0f - 1.0f, angle, 1);
    shown = shown.w > 0 ? Blend(shown, wanted, PerSecond * dt) : wanted;
    auto& camera = *Get<Camera>();
    camera.shift = float2(shown);
    camera.fieldOfView = shown.z;
    // How far one sees and whether there is haze is the player's choice for the road. Here both
    // belong to the picture.
    camera.farthest = farthest;
    GetScene().Settings<SkySettings>().fog = true;
}
