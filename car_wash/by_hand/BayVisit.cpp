#include "car_wash/by_hand/BayVisit.h"

#include "engine/objects/World.h"

void BayVisit::OnCreate() {
    hud->onLeave = [this] { Leave(); };
}

void BayVisit::OnStart() {
    constexpr float MetresAUnit = 0.012f;
    constexpr float2 Size{270, 64};
    sign = Canvas::Make("Hand wash sign");
    sign->place = Canvas::Place::World;
    sign->Get<Box>()->SetSize(Size);
    sign->Owner().SetLocalScale(float3(MetresAUnit));
    AddButton(*sign->Get<Box>(), "HAND WASH",
        {.name = "Btn_HandWash",
            .pos = Size * float2(0.5f, -0.5f),
            .size = Size,
            .font = 30,
            .color = {0.1f, 0.55f, 0.68f, 0.95f},
            .corner = Size.y / 2,
            .translate = true},
        [this] { Enter(); });
    sign->SetEnabled(!Inside());
}

void BayVisit::OnLate(float) {
    const Camera* camera = Camera::Main();
    if (!Inside() && camera) {
        sign->Owner().SetPose(
            Owner().Position() + float3(0, signHeight, 0), camera->Owner().Rotation());
    }
}

void BayVisit::Enter() {
    if (Inside()) return;
    otherScreens.clear();
    for (Canvas* screen : FindAll<Canvas>()) {
        if (!screen->Enabled() || &screen->GetScene() != &GetScene()) continue;
        // Bills that fall due and machines that jam are still heard of.
        if (screen->Owner().name == "Toasts") continue;
        otherScreens.push_back(screen);
        screen->SetEnabled(false);
    }
    if (const Camera* camera = Camera::Main()) otherEye = camera->Owner();
    if (otherEye) otherEye->SetActive(false);
    eye->Owner().SetActive(true);
    hud->SetEnabled(true);
}

void BayVisit::Leave() {
    if (!Inside()) return;
    hud->SetEnabled(false);
    eye->Owner().SetActive(false);
    if (otherEye) otherEye->SetActive(true);
    for (const Ref<Canvas>& screen : otherScreens) {
        if (screen) screen->SetEnabled(true);
    }
    if (onLeft) onLeft();
}

void BayVisit::OnDestroy() {
    if (sign) sign->Owner().Destroy();
}
