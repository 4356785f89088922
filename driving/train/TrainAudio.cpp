/*
 * Steers two looping sounds and the smoke from the train's throttle, brake and speed. The sources
 * are prepared at creation and start playing once; after that each frame moves volume, pitch and
 * smoke rate towards new targets instead of starting and stopping anything.
 */
#include "driving/train/TrainAudio.h"

void TrainAudio::OnCreate() {
    if (!train) train = Get<TrainController>();
    Prepare(Engine.Get());
    Prepare(Brake.Get());
    // Blending begins at the rate already set on the particles, so the smoke does not jump in the
    // first frame.
    if (smoke) currentSmokeRate = smoke->perSecond;
    if (fire) fire->perSecond = 0;
}

void TrainAudio::Prepare(SoundSource* source) {
    constexpr float Nearest = 5, Farthest = 120;
    if (!source) return;
    source->loop = true;
    source->playOnCreate = false;
    source->inSpace = 1;
    source->fall = SoundSource::Fall::Logarithmic;
    // Zero or less counts as not set; a distance chosen on the source stays.
    if (source->nearest <= 0) source->nearest = Nearest;
    if (source->farthest <= 0) source->farthest = Farthest;
}

void TrainAudio::OnStart() {
    for (SoundSource* source : {Engine.Get(), Brake.Get()}) {
        if (source && source->sound && !source->Playing()) source->Play();
    }
}

void TrainAudio::OnFrame(float dt) {
    if (!train) return;
    const float throttle = Clamp01(train->throttle), brake = Clamp01(train->brake);
    const float kph = std::max(train->currentSpeed * 3.6f, 0.0f);
    const float fast = Clamp01(kph / std::max(maxSpeedKph, 1.0f));

    constexpr float WindVolume = 0.2f;
    Follow(Engine.Get(), std::lerp(engineIdleVolume, engineMaxVolume, throttle) + WindVolume * fast,
        std::lerp(engineIdlePitch, engineMaxPitch, throttle), dt);
    // Below the least speed the target volume is 0, so even a full brake falls silent as the train
    // stops.
    const float braking = kph >= brakeMinSpeedKph ? brake : 0;
    Follow(Brake.Get(), braking * brakeMaxVolume, std::lerp(brakeMinPitch, brakeMaxPitch, braking),
        dt);

    if (!smoke) return;
    // With the default values, standing idle gives 3 puffs a second; full power at full speed
    // gives 35 * 0.6 * 1.8 = 37.8.
    const float puffs = std::lerp(smokeIdleRate, smokeMaxRate, throttle) *
                        std::lerp(1.0f, smokeSpeedDampen, fast) * (1 + 0.8f * fast);
    currentSmokeRate = Blend(currentSmokeRate, puffs, dt * smokeSmooth);
    smoke->perSecond = currentSmokeRate;
}

void TrainAudio::Follow(SoundSource* source, float volume, float pitch, float dt) const {
    if (!source || !source->sound) return;
    source->volume = Blend(source->volume, Clamp01(volume), dt * volSmooth);
    source->pitch = Blend(source->pitch, std::clamp(pitch, 0.1f, 3.0f), dt * pitchSmooth);
}
