#include "driving/town/hours/DayNightManager.h"

#include "engine/base/Preferences.h"

#include <algorithm>

DayNightManager::DayNightManager(float usualHour)
    : timeSlider(Preferences::GetFloat("StartTimeSetting", usualHour)),
      waktuStatis(Preferences::GetInt("TimeCycleSetting") == 1) {}

void DayNightManager::OnStart() {
    // PassingHours has its own sunset, in the middle of our dusk.
    constexpr float SunsetLater = 0.75f;
    auto& hours = Owner().Add<PassingHours>();
    hours.lighting = lighting;
    if (lighting->sun) hours.brightestSun = lighting->sun->intensity;
    hours.hour = [this] {
        const float noon = (Dawn + Dusk) / 2,
                    evening = Clamp01((timeSlider - noon) / (Dusk - noon));
        return timeSlider + SunsetLater * evening;
    };
    lighting->Apply(IsNight());
    for (int i = 0; i < maxRealLights && !lamps.empty(); ++i) {
        constexpr float Down = 90, Reach = 16;
        auto& light = Owner().Add("Street light").Add<Light>();
        light.Owner().SetLocalRotation(Euler(Down, 0));
        light.colour = {1, 0.78f, 0.5f, 1};
        light.intensity = lampLumens;
        light.reach = Reach;
        light.innerAngle = 50;
        light.outerAngle = 130;
        light.SetEnabled(false);
        realLights.emplace_back(light);
    }
}

void DayNightManager::OnFrame(float dt) {
    if (tipePergerakan == LightMode::Animasi && !waktuStatis) Pass(dt);
    if (IsNight() != lighting->IsNight()) lighting->Apply(IsNight());
    timer += dt;
    if (!Player || timer < updateInterval) return;
    timer = 0;
    OptimizeLights();
}

void DayNightManager::Pass(float dt) {
    constexpr float NightFrom = 18, NightTo = 5, NightFaster = 3;
    const bool late = timeSlider < NightTo || timeSlider >= NightFrom;
    timeSlider += (late ? NightFaster : 1) * 24 * dt / std::max(0.1f, durasiSiklusMenit * 60);
    if (timeSlider >= 24) timeSlider = 0;
}

void DayNightManager::OptimizeLights() {
    if (realLights.empty()) return;
    const float3 place = Player->Position();
    const auto away = [&](float3 lamp) { return glm::distance(lamp, place); };
    const size_t count = IsNight() ? std::min(realLights.size(), lamps.size()) : 0;
    std::ranges::partial_sort(lamps, lamps.begin() + std::ptrdiff_t(count), {}, away);
    for (size_t i = 0; i < realLights.size(); ++i) {
        const bool lit = i < count && away(lamps[i]) < realLightDistance;
        realLights[i]->SetEnabled(lit);
        if (lit) realLights[i]->Owner().SetPosition(lamps[i]);
    }
}
