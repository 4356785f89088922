/*
 * Turns one intensity into what rain does to a scene: drops, sounds, thunder, puddles, spray, wet
 * vehicles and the weather settings. `OnCreate` builds the emitters and sound sources, and
 * `OnLate` steers them in each frame. The order there counts: the schedule settles the intensity,
 * the ground below the camera is found, drops and sounds are set by both, and puddles and vehicles
 * follow. The settings are written last, from that same frame's values. Without rain or a camera
 * the falling part stops, while the puddles are still stepped.
 */
#include "places/weather/CorvaRain.h"

#include "app/graphics/CorvaGraphics.h"
#include "app/sound/CorvaAudio.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Light.h"
#include "engine/drawing/Weather.h"
#include "engine/objects/Scene.h"
#include "engine/physics/Physics.h"
#include "engine/sound/SoundSource.h"
#include "places/Layers.h"
#include "places/weather/DropPictures.h"

namespace {

// For each graphics tier.
constexpr size_t FarDrops[] = {900, 1800, 3200}, NearDrops[] = {500, 1000, 1700},
                 Splashes[] = {0, 160, 320};
constexpr size_t MostSplashes = 600;  // with those on the roofs of passing buses

constexpr float Low = 16;  // metres; an eye below that stands in the rain
constexpr float Unseen = 0.001f;

constexpr const char* Thunders[] = {"Corva/Audio/Weather/Thunder1", "Corva/Audio/Weather/Thunder2"};

float3 Flat(float3 v) {
    return Unit({v.x, 0, v.z});
}

// What an eye at that height looks at on the ground, or a few steps ahead.
float3 Focus(float3 eye, float height, float3 look) {
    // Follows the look down to the ground: from 10 m up with a look.y of -0.5 it goes 10 / 0.5 =
    // 20 m along it. A nearly level look would end far out at the horizon, hence the 140 m.
    const bool down = look.y < -0.08f && height > 3;
    const float3 ahead = down ? look * std::min(height / -look.y, 140.0f) : Flat(look) * 10.0f;
    return {eye.x + ahead.x, eye.y - height, eye.z + ahead.z};
}

}  // namespace

void CorvaRain::SetForce(bool on) {
    // Kept even without an instance, since `OnCreate` reads it.
    ForceRain = on;
    if (!I) return;
    on ? I->schedule.Force() : I->schedule.EndForce();
    if (!on) return;
    // Pours at once instead of over ten seconds. Switching off makes no such jump: `Fall` then
    // moves towards what the schedule says.
    Intensity = 1;
    I->puddles.FillTo(0.7f);
}

Camera* CorvaRain::ViewCam() {
    if (Camera* main = Camera::Main()) return main;
    const auto cameras = Camera::All();
    const auto last = std::ranges::max_element(cameras, {}, &Camera::order);
    return last == cameras.end() ? nullptr : *last;
}

Particles& CorvaRain::AddDrops(const char* name, Ref<Material> material, size_t most) {
    // On an object of its own, so that `PlaceDrops` can move it apart from the others.
    auto& drops = Owner().Add(name).Add<Particles>(material, most);
    drops.realTime = true;
    drops.facing = Particles::Facing::Speed;
    drops.onBirth = [this](Particle& drop) { roofs.EndOnThem(drop); };
    return drops;
}

SoundSource& CorvaRain::AddSound(const char* name) {
    auto& source = Owner().Add<SoundSource>();
    source.sound = Sound::Packaged("Corva/Audio/Weather/" + std::string(name));
    source.loop = true;
    source.volume = 0;
    return source;
}

void CorvaRain::OnCreate() {
    I = this;
    if (ForceRain) schedule.Force();
    const size_t tier = CorvaGraphics::Row();
    far = AddDrops("RainFX", RainStreak(), FarDrops[tier]);
    far->velocity = {{1.6f, -24, 0.4f}, {2.4f, -20, 1}};
    far->streak = 0.055f;

    near = AddDrops("RainNear", RainStreak(), NearDrops[tier]);
    near->velocity = {{1.6f, -26, 0.4f}, {2.4f, -22, 1}};
    near->size = {0.006f, 0.011f};
    near->colour.a = 0.55f;
    near->streak = 0.03f;

    splashes = AddDrops("RainSplash", RainSplash(), MostSplashes);
    splashes->facing = Particles::Facing::Ground;
    splashes->box = {26, 0.01f, 26};
    splashes->life = {0.22f, 0.34f};
    splashes->size = {0.06f, 0.13f};
    splashes->moments[0] = {0, 0.35f, {1, 1, 1, 0.55f}};
    splashes->moments[3] = {1, 1.6f, {1, 1, 1, 0}};
    splashes->onBirth = [this](Particle& drop) {
        // The emitter is flat, at the height of the ground below the camera. On a slope a splash
        // is moved by the difference: 3 m up where the ground is at 8 instead of 5.
        if (heightOf) drop.place.y += heightOf(drop.place) - ground;
        roofs.EndOnThem(drop);
    };
    spray.Build(Owner());

    loop = AddSound("RainLoop");
    nearLoop = AddSound("RainLight");
    heavyLoop = AddSound("RainLoop");
    heavyLoop->pitch = 0.8f;
    thunder = Owner().Add<SoundSource>();
}

void CorvaRain::OnStart() {
    if (always <= 0) return;
    Intensity = always;
    puddles.FillTo(0.5f * always);
}

void CorvaRain::OnLate(float) {
    const float seconds = Clock::RealFrameTime();
    // Drops fall on in front of a photographer, but what he has lit and framed stays as it is.
    const float changing = Clock::Scale() > 0 ? seconds : 0;
    if (schedule.Step(changing, today())) lightning.Await();
    Fall(changing);

    const Camera* eye = ViewCam();
    FindGround(eye);
    if (Intensity > Unseen && eye) {
        const float3 viewer = eye->Owner().Position();
        constexpr float ElsewhereFrom = 500;  // metres since the last scan
        // Counts in real time, so also during a pause. A move of more than 500 m scans at once, or
        // the roofs of the old place would serve for up to 8 s more.
        if ((nextScan -= seconds) <= 0 || glm::distance(viewer, scannedFrom) > ElsewhereFrom) {
            nextScan = 8;
            scannedFrom = viewer;
            if (roofsNear)
                roofs.Take(roofsNear(viewer));
            else
                roofs.Scan(viewer);
        }
        roofs.LookUp(viewer, seconds);
        PlaceDrops(*eye);
        Sound(*eye, seconds);
        if (lightning.Step(seconds, Intensity))
            thunder->PlayOnce(
                Sound::Packaged(Thunders[Random::Int(0, 1)]), 0.8f * CorvaAudio::Ambience());
    } else {
        StopFalling();
    }
    puddles.Step(changing, Intensity);
    if (eye) {
        const float3 place = eye->Owner().Position();
        const std::vector<Object*> soaked = Soaked();
        spray.Step({soaked, roofs, puddles, Intensity, place, focus}, *splashes);
        // Vehicles stay wet after the rain: at 0.7 with full puddles, and less as these dry.
        wetVehicles.Step(soaked, roofs, std::max(Intensity, 0.7f * puddles.Fill()), place);
    }
    Soak();
}

std::vector<Object*> CorvaRain::Soaked() const {
    std::vector<Object*> all;
    if (const Ref<Object> parent = Elsewhere ? Elsewhere : vehicles)
        all.assign(parent->Children().begin(), parent->Children().end());
    if (ownVehicle) all.push_back(ownVehicle.Get());
    return all;
}

// A yard is level, and lies at 0.
void CorvaRain::FindGround(const Camera* eye) {
    ground = heightOf && eye ? heightOf(eye->Owner().Position()) : 0;
    // Replaces the height from above, which stays if the ray meets no terrain within 200 m.
    if (Elsewhere && eye) {
        const auto below = Physics::Ray(eye->Owner().Position(), {0, -1, 0}, 200,
            {.layers = MaskOf(int(Layers::Terrain)), .triggers = false});
        if (below) ground = below->point.y;
    }
    roofs.ground = ground;
}

// Rain comes and goes within ten seconds. Who opens or closes another scene over this one sees it
// as it is at that moment.
void CorvaRain::Fall(float seconds) {
    const bool hidden = covered() && !Elsewhere;
    const float target = hidden ? 0 : std::max(schedule.Strength(), always);
    // Being covered cuts the rain to 0 at once, and uncovering brings it back at once if the
    // schedule says rain. Any other change is gradual: from 0 to 0.5 takes 5 s. In a pause
    // `seconds` is 0, so only a jump changes the intensity here.
    const bool jumps = hidden != wasCovered && (hidden || schedule.Raining());
    Intensity = jumps ? target : MoveTowards(Intensity, target, seconds / 10);
    // Drops already in the air would otherwise fall on over the other scene.
    if (hidden && !wasCovered) {
        for (Particles* drops : {&*far, &*near, &*splashes})
            drops->Clear();
    }
    wasCovered = hidden;
}

void CorvaRain::StopFalling() {
    for (Particles* drops : {&*far, &*near, &*splashes})
        drops->perSecond = 0;
    for (SoundSource* source : {&*loop, &*nearLoop, &*heavyLoop}) {
        if (source->Playing()) source->Stop();
    }
}

void CorvaRain::PlaceDrops(const Camera& eye) {
    const float3 place = eye.Owner().Position(), look = eye.Owner().Forward();
    const float up = place.y - ground;
    const size_t tier = CorvaGraphics::Row();
    const bool low = up < Low;
    focus = Focus(place, up, look);

    // The higher the eye, the wider the box and the thicker the drops. At 10 m: side 32, height
    // 24, thickness 1, life 25 / 22 = 1.14 s. At 40 m: side 72, height 34, thickness 2.6, life
    // 1.59 s. The 22 is the middle of the fall speeds of `far`, so a drop lives about as long as
    // it falls.
    const float side = std::clamp(1.8f * up, 32.0f, 110.0f);
    const float height = low ? up + 14 : std::min(up - 4, 34.0f);
    const float thick = std::clamp(up / 12, 1.0f, 2.6f), life = (height + 1) / 22;
    // Set back against the drift towards +x and +z that the drops' velocity has.
    far->Owner().SetPosition(focus + float3(-6, height, -3));
    far->box = {side, 0.1f, side};
    far->life = {life, life};
    far->size = {0.018f * thick, 0.032f * thick};
    far->SetMost(FarDrops[tier]);
    // Births per second times life is the number in the air, so dividing by life keeps that number
    // steady at any height.
    far->perSecond = Intensity * FarDrops[tier] / std::max(life, 0.3f);

    const float3 ahead = Flat(look);
    near->Owner().SetPosition(place + ahead * 7.0f + float3(-1, 7, -0.5f));
    near->box = {16, 0.1f, 16};
    near->life = {0.42f, 0.42f};
    near->SetMost(NearDrops[tier]);
    near->perSecond = low && !roofs.Cover(place) ? Intensity * NearDrops[tier] / 0.42f : 0;

    splashes->Owner().SetPosition({place.x + 9 * look.x, ground + 0.04f, place.z + 9 * look.z});
    splashes->perSecond = low ? Intensity * Splashes[tier] / 0.28f : 0;
}

// All over the yard, close to the ear, and a deep layer for a downpour. Under a roof it drums.
void CorvaRain::Sound(const Camera& eye, float seconds) {
    const float3 place = eye.Owner().Position();
    const bool drums = roofs.Cover(place);
    const float ambience = CorvaAudio::Ambience();

    loop->volume = Clamp01(1.05f * std::pow(Intensity, 1.4f)) * ambience;
    loop->pitch = 1.08f - 0.12f * Intensity;
    heavyLoop->volume = SmoothStep(0.6f, 1, Intensity) * 0.75f * ambience;

    const float closeness = drums ? 0.9f : place.y - ground < Low ? 0.55f : 0.22f;
    // At half intensity, in the open and below 16 m, this is 1 * 0.75 * 0.55 = 0.41. The volume
    // moves there by 0.8 a second, so coming under a roof makes no sudden jump.
    const float loudness = Clamp01(3 * Intensity) * (0.5f + 0.5f * Intensity) * closeness;
    nearLoop->volume = MoveTowards(nearLoop->volume, loudness * ambience, 0.8f * seconds);
    nearLoop->pitch = MoveTowards(nearLoop->pitch, drums ? 0.85f : 1, 0.5f * seconds);

    for (SoundSource* source : {&*loop, &*nearLoop, &*heavyLoop}) {
        // The deep layer pauses while it is too soft to hear; the other two play as long as it
        // rains.
        const bool heard = source != heavyLoop || source->volume > 0.01f;
        if (!source->sound || heard == source->Playing()) continue;
        // Both loops of the same sound begin at another place, or they would hum.
        if (source == heavyLoop)
            source->SetPosition(Random::Float(0, 0.8f * source->sound->Length()));
        heard ? source->Play() : source->Stop();
    }
}

// The ground is wet within seconds, and dries when the puddles are nearly gone.
void CorvaRain::Soak() {
    // While the player is elsewhere, that place's scene gets the weather instead of this one.
    Weather& weather = (Elsewhere ? Elsewhere->GetScene() : GetScene()).Settings<Weather>();
    weather.rain = Intensity;
    // Puddles at 0.25 still give a wetness of 0.5, and from 0.5 on the ground is fully wet.
    weather.wet = std::max(Intensity, SmoothStep(0, 0.5f, puddles.Fill()));
    weather.pools = puddles.Fill();
    weather.flash = Intensity > Unseen ? lightning.Light() : 1;
    weather.roofs = roofs.Areas();
    weather.lamps.clear();
    // On dry ground the list stays empty, which spares the search through the lights.
    if (weather.wet <= 0) return;
    for (const Light* light : Light::All()) {
        const Object& lamp = light->Owner();
        const bool onPost = light->kind == Light::Kind::Spot && lamp.Forward().y < -0.9f &&
                            lamp.Position().y < 10 && !roofs.Cover(lamp.Position());
        if (onPost) weather.lamps.push_back(lamp.Position());
    }
}

void CorvaRain::OnDisable() {
    // It is static and would outlive this component, so others would still read the last rain.
    Intensity = 0;
    GetScene().Settings<Weather>() = {};
}
