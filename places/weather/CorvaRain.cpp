#include "places/weather/CorvaRain.h"

#include "app/graphics/CorvaGraphics.h"
#include "app/sound/CorvaAudio.h"
#include "engine/base/Clock.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Light.h"
#include "engine/drawing/Weather.h"
#include "engine/objects/Scene.h"
#include "engine/sound/SoundSource.h"
#include "places/weather/DropPictures.h"

namespace {

// For each graphics tier.
constexpr size_t FarDrops[] = {900, 1800, 3200}, NearDrops[] = {500, 1000, 1700},
                 Splashes[] = {0, 160, 320};

constexpr float Low = 16;  // metres; an eye below that stands in the rain

float3 Flat(float3 v) {
    return Unit({v.x, 0, v.z});
}

// What the eye looks at on the ground, or a few steps ahead.
float3 Focus(float3 eye, float3 look) {
    const bool down = look.y < -0.08f && eye.y > 3;
    const float3 ahead = down ? look * std::min(eye.y / -look.y, 140.0f) : Flat(look) * 10.0f;
    return {eye.x + ahead.x, 0, eye.z + ahead.z};
}

}  // namespace

void CorvaRain::SetForce(bool on) {
    if (!I) return;
    I->raining = on;
    if (!on) return;
    Intensity = 1;
    I->pools = std::max(I->pools, 0.7f);
}

Particles& CorvaRain::AddDrops(const char* name, Ref<Material> material, size_t most) {
    auto& drops = Owner().Add(name).Add<Particles>(material, most);
    drops.realTime = true;
    drops.facing = Particles::Facing::Speed;
    drops.onBirth = [this](Particle& drop) { roofs.EndOnThem(drop); };
    return drops;
}

void CorvaRain::OnCreate() {
    I = this;
    const auto tier = static_cast<size_t>(CorvaGraphics::Current);
    far = AddDrops("RainFX", RainStreak(), FarDrops[tier]);
    far->velocity = {{1.6f, -24, 0.4f}, {2.4f, -20, 1}};
    far->streak = 0.055f;

    near = AddDrops("RainNear", RainStreak(), NearDrops[tier]);
    near->velocity = {{1.6f, -26, 0.4f}, {2.4f, -22, 1}};
    near->size = {0.006f, 0.011f};
    near->colour.a = 0.55f;
    near->streak = 0.03f;

    splashes = AddDrops("RainSplash", RainSplash(), Splashes[tier]);
    splashes->facing = Particles::Facing::Ground;
    splashes->box = {26, 0.01f, 26};
    splashes->life = {0.22f, 0.34f};
    splashes->size = {0.06f, 0.13f};
    splashes->moments[0] = {0, 0.35f, {1, 1, 1, 0.55f}};
    splashes->moments[3] = {1, 1.6f, {1, 1, 1, 0}};

    for (auto [source, name] : {std::pair(&loop, "RainLoop"), {&nearLoop, "RainLight"}}) {
        auto& added = Owner().Add<SoundSource>();
        added.sound = Sound::Packaged("Corva/Audio/Weather/" + std::string(name));
        added.loop = true;
        added.volume = 0;
        *source = added;
    }
}

void CorvaRain::OnLate(float) {
    const float seconds = Clock::RealFrameTime();
    Intensity = MoveTowards(Intensity, raining ? 1 : 0, seconds / 10);
    const Camera* eye = Camera::Main();
    if (Intensity > 0 && (nextScan -= seconds) <= 0) {
        nextScan = 8;
        roofs.Scan();
    }
    if (eye) PlaceDrops(*eye);
    Soak(seconds);
    if (eye) Sound(*eye);
}

void CorvaRain::PlaceDrops(const Camera& eye) {
    const float3 place = eye.Owner().Position(), look = eye.Owner().Forward(),
                 focus = Focus(place, look);
    const auto tier = static_cast<size_t>(CorvaGraphics::Current);
    const bool low = place.y < Low;

    const float side = std::clamp(1.8f * place.y, 32.0f, 110.0f);
    const float height = low ? place.y + 14 : std::min(place.y - 4, 34.0f);
    const float thick = std::clamp(place.y / 12, 1.0f, 2.6f), life = (height + 1) / 22;
    far->Owner().SetPosition({focus.x - 6, height, focus.z - 3});
    far->box = {side, 0.1f, side};
    far->life = {life, life};
    far->size = {0.018f * thick, 0.032f * thick};
    far->SetMost(FarDrops[tier]);
    far->perSecond = Intensity * FarDrops[tier] / std::max(life, 0.3f);

    const float3 ahead = Flat(look);
    near->Owner().SetPosition(place + ahead * 7.0f + float3(-1, 7, -0.5f));
    near->box = {16, 0.1f, 16};
    near->life = {0.42f, 0.42f};
    near->SetMost(NearDrops[tier]);
    near->perSecond = low ? Intensity * NearDrops[tier] / 0.42f : 0;

    splashes->Owner().SetPosition({place.x + 9 * look.x, 0.04f, place.z + 9 * look.z});
    splashes->SetMost(Splashes[tier]);
    splashes->perSecond = low ? Intensity * Splashes[tier] / 0.28f : 0;
}

// The ground is wet within seconds, and dries when the puddles are nearly gone.
void CorvaRain::Soak(float seconds) {
    constexpr float FillSeconds = 25, DrySeconds = 90;
    const bool fills = Intensity > 0.5f;
    pools = MoveTowards(pools, fills ? 1 : 0, seconds / (fills ? FillSeconds : DrySeconds));
    wet = std::max(Intensity, SmoothStep(0, 0.5f, pools));
    Weather& weather = GetScene().Settings<Weather>();
    weather.rain = Intensity;
    weather.wet = wet;
    weather.pools = pools;
    weather.roofs = roofs.Areas();
    weather.lamps.clear();
    for (const Light* light : Light::All()) {
        const Object& lamp = light->Owner();
        const bool onPost = light->kind == Light::Kind::Spot && lamp.Forward().y < -0.9f &&
                            lamp.Position().y < 10 && !roofs.Cover(lamp.Position());
        if (onPost) weather.lamps.push_back(lamp.Position());
    }
}

void CorvaRain::Sound(const Camera& eye) {
    const bool low = eye.Owner().Position().y < Low;
    for (SoundSource* source : {&*loop, &*nearLoop}) {
        if (Intensity > 0 && !source->Playing()) source->Play();
        if (Intensity <= 0 && source->Playing()) source->Stop();
    }
    loop->volume = Clamp01(std::pow(Intensity, 1.4f)) * CorvaAudio::Ambience();
    nearLoop->volume = Clamp01(3 * Intensity) * (low ? 0.55f : 0.22f) * CorvaAudio::Ambience();
}

void CorvaRain::OnDisable() {
    Intensity = 0;
    GetScene().Settings<Weather>() = {};
}
