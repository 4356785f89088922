#pragma once

#include "car_wash/dirt/VehicleDirtController.h"
#include "engine/particles/Particles.h"
#include "engine/sound/SoundSource.h"

#include <optional>

// What comes out of a lance, and washes where it hits the car.
class WaterSprayController : public Component {
public:
    Ref<Object> nozzle;  // sprays along its z axis
    std::vector<Ref<Particles>> sprayFx, splashFx;
    DirtGrid::Brush brush = DirtGrid::Brush::PreWash;
    float range = 3.2f;     // metres
    float radius = 0.75f;   // of what it washes
    float strength = 1.6f;  // work a second, right at the nozzle
    uint32_t carMask = ~0u;
    Ref<SoundSource> loopAudio;

    bool Spraying = false;
    Ref<VehicleDirtController> Target;  // whose dirt it washes
    float3 LastHit{0};
    bool HasHit = false;
    float WorkDone = 0;

    void SetSpraying(bool on);
    // Turns towards that place, as far as the hand that holds it can follow.
    void AimAt(float3 place, float maxCorrectionDeg);
    void StoreGrip();  // as it lies in the hand, until ResetAim
    void ResetAim();

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    void Wash(float3 place, float distance, float dt);

    std::vector<std::pair<Ref<Particles>, float>> rates;  // of all effects, while they are on
    void Emit(const std::vector<Ref<Particles>>& effects, bool on);
    std::optional<quat> gripLocal;
};

// The same with foam, which leaves the lance slowly.
class FoamController : public WaterSprayController {
public:
    FoamController() {
        brush = DirtGrid::Brush::Foam;
        range = 2.6f;
        radius = 0.55f;
        strength = 0.7f;
    }
};
