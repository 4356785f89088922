#include "driving/train/TrainVisualEffect.h"

#include "engine/base/Log.h"
#include "engine/objects/World.h"

void TrainVisualEffect::OnCreate() {
    constexpr float RuntimeYOffset = 0.14f;
    if (World::ActiveScene().name == "Menu") return SetEnabled(false);
    if (!loco3D) {
        Log::Error("TrainVisualEffect: VehicleGenerator atau PlayerModel tidak ditemukan!");
        return SetEnabled(false);
    }
    train = Get<TrainController>();
    startPos = smoothPos = loco3D->LocalPosition() + float3(0, RuntimeYOffset, 0);
    startRot = smoothRot = loco3D->LocalRotation();
    loco3D->SetLocalPosition(startPos);
}

void TrainVisualEffect::OnLate(float dt) {
    constexpr float MostShift = 0.01f, MostTurn = 0.28f;  // metres and degrees
    constexpr float Pace = 2, Least = 0.22f, Most = 0.85f, BrakeExtra = 0.45f;
    constexpr float Standing = 0.25f, BackInStation = 6, OnTheWay = 5;
    if (!train || !loco3D) return;
    float3 place = startPos;
    quat turn = startRot;
    const bool stands = train->currentSpeed <= Standing;
    if (!stands) {
        t += Pace * dt;
        const float fast = Clamp01(train->currentSpeed / train->speed);
        const float factor = std::lerp(Least, Most, fast) +
                             (train->brake > 0.01f ? BrakeExtra * train->brake : 0);
        const float aside = 2 * Noise({t, 0}) - 1, up = 2 * Noise({0, t}) - 1;
        place += float3(aside, up, 0) * (MostShift * factor);
        turn = startRot * Euler(MostTurn * up * factor, 0, MostTurn * aside * factor);
    }
    const float share = Clamp01((stands ? BackInStation : OnTheWay) * dt);
    smoothPos = Blend(smoothPos, place, share);
    smoothRot = glm::slerp(smoothRot, turn, share);
    loco3D->SetLocalPosition(smoothPos);
    loco3D->SetLocalRotation(smoothRot);
}
