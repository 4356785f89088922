/*
 * Chooses a level when created, stores it, and passes its preset on to the cars and the engine's
 * drawing settings. OnDestroy sets the particles back to full and loads the game's own level
 * again.
 */
#include "car_wash/dirt/CarWashQuality.h"

#include "car_wash/dirt/VehicleDirtController.h"
#include "engine/base/Preferences.h"
#include "engine/device/Device.h"
#include "engine/drawing/Quality.h"

void CarWashQuality::OnCreate() {
    constexpr int EnoughMemoryMb = 3'500;
    const Level byMemory = Device::Now().memoryMb >= EnoughMemoryMb ? Level::Medium : Level::Low;
    // The stored number is used as an index into the presets, so it is held between 0 and 2.
    Apply(Level(std::clamp(Preferences::GetInt(Key, int(byMemory)), 0, int(Level::High))));
}

void CarWashQuality::Apply(Level newLevel) {
    constexpr int FrameRate = 30;
    level = newLevel;
    Preferences::SetInt(Key, int(level));

    const Preset& preset = presets[size_t(level)];
    ParticleScale = preset.particles;
    MaskUploadRate = preset.uploadRate;
    for (VehicleDirtController* car : FindAll<VehicleDirtController>(Find::All))
        car->uploadRate = MaskUploadRate;

    // Loads the game's own values first. The limits below only ever lower them, so without this a
    // change from Low to High would stay at a render scale of 0.75.
    Quality::SetLevel(Quality::Level());
    Quality& now = Quality::Now();
    now.renderScale = std::min(now.renderScale, preset.renderScale);
    now.antiAliasing = std::min(now.antiAliasing, preset.antiAliasing);
    now.halfPictures = preset.halfPictures;
    now.shadows &= preset.shadowDistance > 0;
    if (now.shadows) now.shadowDistance = std::min(now.shadowDistance, preset.shadowDistance);
    Device::Now().frameRate = FrameRate;
}

// The next scene is drawn as the game's own settings say.
void CarWashQuality::OnDestroy() {
    ParticleScale = 1;
    Quality::SetLevel(Quality::Level());
}
