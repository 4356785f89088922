#pragma once

#include "driving/train/TrainController.h"
#include "engine/particles/Particles.h"
#include "engine/sound/SoundSource.h"

// Engine, brakes and smoke follow what the locomotive does.
class TrainAudio : public Component {
public:
    Ref<TrainController> train;  // none is the one on this object
    Ref<SoundSource> Engine, Brake;
    float maxSpeedKph = 120;
    float engineIdleVolume = 0.35f, engineMaxVolume = 0.95f;
    float engineIdlePitch = 0.75f, engineMaxPitch = 1.25f;
    float brakeMinSpeedKph = 6, brakeMaxVolume = 0.9f;
    float brakeMinPitch = 0.9f, brakeMaxPitch = 1.2f;
    float volSmooth = 8, pitchSmooth = 8;  // how soon they follow, in each second

    Ref<Particles> smoke, fire;  // the second never burns
    float smokeIdleRate = 3, smokeMaxRate = 35, smokeSpeedDampen = 0.6f, smokeSmooth = 6;

    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float dt) override;

private:
    static void Prepare(SoundSource* source);
    void Follow(SoundSource* source, float volume, float pitch, float dt) const;

    float currentSmokeRate = 0;
};
