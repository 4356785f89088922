/*
 * Keeps the hour of the driving scene and makes light follow it. Each frame moves the hour on, and
 * changes lighting and glowing materials only where night begins or ends; at longer intervals a
 * few real lights are handed to the lamps nearest to the player. Sky and sun work the other way
 * round: PassingHours gets two callbacks at the start, which read the current hour when called.
 * The lighting has to be set before OnStart, which uses it unchecked.
 */
#include "driving/town/hours/DayNightManager.h"

#include "engine/base/Preferences.h"

#include <algorithm>

namespace {

// PassingHours has longer mornings and evenings than a day of five minutes has room for: for an
// hour of ours, what its sky shows then.
float SkyHour(float hour) {
    // Pairs of our hour and the sky's, which must stay sorted by the first, as they are searched
    // by halving.
    constexpr float2 Hours[] = {{0, 0}, {5, 4.4f}, {5.5f, 5.5f}, {6, 7}, {7.5f, 8.5f}, {12, 12},
        {16, 15.2f}, {17, 16.9f}, {17.5f, 18.25f}, {18, 19.35f}, {24, 24}};
    // Finds the first pair later than the hour and blends from the one before it: 17.25 lies
    // halfway between 17 and 17.5, so the sky shows 17.575. From 24 on the hour is returned as it
    // is. It must not be negative, or there is no pair before.
    const float2* to = std::ranges::upper_bound(Hours, hour, {}, &float2::x);
    if (to == std::end(Hours)) return hour;
    const float2 from = to[-1];
    return Blend(from.y, to->y, (hour - from.x) / (to->x - from.x));
}

}  // namespace

DayNightManager::DayNightManager(float usualHour)
    : timeSlider(Preferences::GetFloat("StartTimeSetting", usualHour)),
      waktuStatis(Preferences::GetInt("TimeCycleSetting") == 1) {}

void DayNightManager::OnStart() {
    auto& hours = Owner().Add<PassingHours>();
    hours.lighting = lighting;
    // Kept before the sun is first dimmed: TurnSun takes its share of this value, not of what the
    // last call left.
    if (lighting->sun) hours.brightestSun = lighting->sun->intensity;
    hours.hour = [this] { return SkyHour(timeSlider); };
    hours.turnSun = [this](Light& sun) { TurnSun(sun); };
    // OnFrame acts only on a change, so the state at the start has to be applied here.
    lighting->Apply(IsNight());
    ApplyNightMaterials();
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
    if (IsNight() != lighting->IsNight()) {
        lighting->Apply(IsNight());
        ApplyNightMaterials();
    }
    timer += dt;
    if (!Player || timer < updateInterval) return;
    timer = 0;
    OptimizeLights();
}

void DayNightManager::Pass(float dt) {
    constexpr float NightFrom = 18, NightTo = 5, NightFaster = 3;
    const bool late = timeSlider < NightTo || timeSlider >= NightFrom;
    // A day of 5 minutes has 300 seconds, which makes 0.08 hours a second, and 0.24 by night. The
    // 13 hours from 5 to 18 last 162.5 seconds, the other 11 about 46. The lower bound keeps a
    // length of zero from dividing by zero.
    timeSlider += (late ? NightFaster : 1) * 24 * dt / std::max(0.1f, durasiSiklusMenit * 60);
    if (timeSlider >= 24) timeSlider = 0;
}

// It changes smoothly from five to six, in the morning and in the evening.
float DayNightManager::Night(float hour) {
    // Runs from 0 to 1 and passes 0.5 in the middle, so that at 17.5 half the night has come.
    const auto curve = [](float s) { return 0.5f * s + 1.5f * s * s - s * s * s; };
    if (hour < 5 || hour >= 18) return 1;
    return hour < 6 ? 1 - curve(hour - 5) : hour < 17 ? 0 : curve(hour - 17);
}

float DayNightManager::Glow(float hour) {
    // Falls to 0 half an hour before and after each peak: 17.25 gives 0.5.
    return std::max(0.0f, 1 - 2 * std::min(std::abs(hour - Dawn), std::abs(hour - Dusk)));
}

// It rises at six, stands over the streets at noon and sets at six.
void DayNightManager::TurnSun(Light& sun) const {
    constexpr float DegreesAnHour = 15, Sunrise = 6, Heading = 170;
    const float glow = Glow(timeSlider);
    const auto blend = [=](float own, float tint) { return Blend(own, tint, glow); };
    sun.intensity = Owner().Get<PassingHours>()->brightestSun * (1 - Night(timeSlider));
    sun.colour = {blend(sun.colour.r, skyboxOrangeTint.r), blend(sun.colour.g, skyboxOrangeTint.g),
        blend(sun.colour.b, skyboxOrangeTint.b), 1};
    // Noon gives (12 - 6) * 15 = 90 degrees, straight down. In the other mode the sun keeps its
    // direction, but is still dimmed and tinted.
    if (tipePergerakan == LightMode::Animasi)
        sun.Owner().SetLocalRotation(Euler((timeSlider - Sunrise) * DegreesAnHour, Heading));
}

void DayNightManager::ApplyNightMaterials() const {
    const float strength = IsNight() ? 2 : 0;
    const Colour& lit = nightEmissionColor;
    for (const Ref<Material>& material : nightMaterials) {
        if (material)
            material->Set(
                "_EmissionColor", Colour{lit.r * strength, lit.g * strength, lit.b * strength, 1});
    }
}

void DayNightManager::OptimizeLights() {
    if (realLights.empty()) return;
    const float3 place = Player->Position();
    const auto away = [&](float3 lamp) { return glm::distance(lamp, place); };
    // By day this is 0: nothing is sorted, and the loop below switches all lights off.
    const size_t count = IsNight() ? std::min(realLights.size(), lamps.size()) : 0;
    // Reorders the member itself, so a lamp has no lasting index. Afterwards light i belongs to
    // lamp i.
    std::ranges::partial_sort(lamps, lamps.begin() + std::ptrdiff_t(count), {}, away);
    for (size_t i = 0; i < realLights.size(); ++i) {
        const bool lit = i < count && away(lamps[i]) < realLightDistance;
        realLights[i]->SetEnabled(lit);
        if (lit) realLights[i]->Owner().SetPosition(lamps[i]);
    }
}
