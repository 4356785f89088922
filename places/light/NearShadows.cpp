#include "places/light/NearShadows.h"

#include "engine/drawing/Camera.h"
#include "engine/objects/Scene.h"

void NearShadows::OnStart() {
    for (const Object* root : GetScene().Roots()) {
        for (MeshRenderer* each : root->AllBelow<MeshRenderer>(Find::All)) {
            if (each->ReceivesShadow()) receivers.push_back({*each, each->WorldBox()});
        }
    }
}

void NearShadows::OnFrame(float) {
    constexpr float Stays = 15;
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const float3 eye = camera->Owner().Position();
    if (glm::distance(eye, appliedAt) < Stays) return;
    appliedAt = eye;
    for (const Receiver& each : receivers) {
        const float3 nearest = glm::clamp(eye, each.box.low, each.box.high);
        if (each.renderer)
            each.renderer->SetShadows(
                each.renderer->CastsShadow(), glm::distance(eye, nearest) < reach);
    }
}
