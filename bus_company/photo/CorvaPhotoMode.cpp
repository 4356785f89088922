/*
 * Runs the photo mode: it stops time, hides the other cameras and screen canvases, and shows the
 * scene through a camera and a grading volume of its own. With a bus the camera circles it at a
 * distance; when Free it stays at the player's eye and only turns, tilts, rises and zooms. Each
 * late update reads the hands, places the camera and then grades the picture. Looks and light
 * settings change the scene's real sun and moon, so OnCreate notes their state and OnDestroy puts
 * it back.
 */
#include "bus_company/photo/CorvaPhotoMode.h"

#include "app/sound/SoundManager.h"
#include "bus_company/depot/Text3DSign.h"
#include "bus_company/photo/PhotoPanel.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/TX.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Device.h"
#include "engine/device/Gallery.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/ReflectionProbe.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sounds.h"
#include "vehicles/driving/VehicleLamp.h"

#include <ctime>

void CorvaPhotoMode::Open(PhotoScene scene) {
    // OnCreate reads the main camera without asking again, so there must be one.
    if (On || !Camera::Main()) return;
    // OnCreate takes no arguments, so the scene waits in this shared field until the new component
    // fetches it.
    wanted = std::move(scene);
    World::ActiveScene().Add("CorvaPhotoMode").Add<CorvaPhotoMode>();
}

void CorvaPhotoMode::ForceClose() {
    if (On) I->Exit();
}

void CorvaPhotoMode::OnCreate() {
    On = true;
    I = this;
    scene = std::move(wanted);
    timeBefore = Clock::Scale();
    Clock::SetScale(0);
    Sounds::SetPaused(true);

    const Camera& before = *Camera::Main();
    const Object& from = before.Owner();
    eye = from.Position();
    fov = Free() ? before.fieldOfView : 45;
    const float3 angles = EulerOf(from.Rotation());
    yaw = angles.y;
    // Brings the angle from 0 to 360 into a range around zero, which the limits in Turn need: 350
    // becomes -10.
    pitch = angles.x > 180 ? angles.x - 360 : angles.x;
    const float nearest = before.nearest, farthest = before.farthest;
    // Read before the mode's own volume exists, so that this holds the scene's grading alone.
    // Grade adds the look to it.
    own = Volume::Over(before);
    // Must come before the camera and the panel are made, or the searches in it would find and
    // hide those too.
    HideOthers();

    Object& object = Owner().Add("PhotoCam");
    object.tag = "MainCamera";
    camera = object.Add<Camera>();
    if (Free()) camera->nearest = nearest;  // whoever walks may stand right beside a bus
    camera->farthest = farthest;
    volume = Owner().Add("PhotoVolume").Add<Volume>();
    volume->priority = 200;
    volume->weight = 0;

    // Measure goes first, as ChooseSide works with its centre, half length and distance.
    if (!Free()) {
        Measure();
        ChooseSide();
    }
    fovBefore = fov;
    nightBefore = IsNight();
    if (scene.lighting) {
        // Sun first, moon second: ApplyLight picks from lights with IsNight() as the index.
        const std::array both{scene.lighting->sun, scene.lighting->moon};
        for (size_t i = 0; i < both.size(); ++i) {
            if (both[i])
                lights[i] = {both[i]->Owner().Rotation(), both[i]->intensity, both[i]->colour};
        }
    }
    ReadLight();
    PlaceCamera();
    panel = PhotoPanel::Make(*this);
}

void CorvaPhotoMode::HideOthers() {
    for (const Ref<Component>& each : scene.disable) {
        if (each) backstage.Hide(*each);
    }
    for (Camera* each : FindAll<Camera>())
        backstage.Hide(*each);
    for (Text3DSign* each : FindAll<Text3DSign>()) {
        signs.push_back(each->Owner());
        each->Owner().SetActive(false);
    }
    for (Canvas* each : FindAll<Canvas>()) {
        // Canvases that stand in the world stay, as they are part of the picture.
        if (!each->Owner().Parent() && each->place == Canvas::Place::Screen) backstage.Hide(*each);
    }
}

// ---- The camera ----

float3 CorvaPhotoMode::MiddleOfBus() const {
    const auto* box = scene.bus->Get<BoxCollider>();
    return box ? scene.bus->ToWorld(box->centre) : scene.bus->Position() + float3(0, 1.5f, 0);
}

void CorvaPhotoMode::Measure() {
    const auto* box = scene.bus->Get<BoxCollider>();
    centre = MiddleOfBus();
    halfLength = box ? box->size.z / 2 : 10;
    // A box 12 long gives a half length of 6 and a distance of 13.8. Without a box it is 10 and
    // 23.
    dist = std::clamp(halfLength * 2.3f, 9.0f, 30.0f);
}

// From the first side on which nothing stands between the eye and the middle, nose or tail.
void CorvaPhotoMode::ChooseSide() {
    // Degrees from the bus's heading. The yaw is where the camera looks, so 180 faces the nose, 0
    // looks from behind, and 215 sees the front from 35 degrees aside.
    constexpr float Sides[] = {215, 145, 270, 90, 180, 0, 240, 120}, Near = 0.5f;
    const float heading = EulerOf(scene.bus->Rotation()).y;
    pitch = 10;
    // Stays so if something is in the way on all the sides.
    yaw = heading + Sides[0];
    for (const float side : Sides) {
        const float3 wish = centre + Euler(pitch, heading + side) * float3(0, 0, -dist);
        const bool hidden = std::ranges::any_of(std::array{0.0f, 0.8f, -0.8f}, [&](float along) {
            const float3 part = centre + scene.bus->Forward() * (along * halfLength);
            // KeptOutOfWalls stops 0.15 short even on a clear way, so only a gap of Near or more
            // means that something was hit.
            return glm::distance(KeptOutOfWalls(part, wish), wish) >= Near;
        });
        if (hidden) continue;
        yaw = heading + side;
        return;
    }
}

// Pushes a small ball from the bus towards the wished place and stops just before what it meets:
// with a wall 4 away the result is 3.85 away. The bus itself is left out, since the way starts
// inside it.
float3 CorvaPhotoMode::KeptOutOfWalls(float3 from, float3 to) const {
    constexpr float Radius = 0.3f, Short = 0.15f, Least = 1.2f;
    const float3 way = to - from;
    float length = glm::length(way);
    // Too short a way has no direction to divide out.
    if (length < 0.01f) return to;
    const auto hit = Physics::Sweep(Physics::Sphere{from, Radius}, way / length, length,
        {.triggers = false, .without = scene.bus.Get()});
    if (hit) length = std::min(length, hit->distance);
    return from + Unit(way) * std::max(length - Short, Least);
}

void CorvaPhotoMode::ReadHands() {
    const auto touches = Input::Touches();
    if (touches.size() >= 2) return Pinch(touches[0].place, touches[1].place);
    // The next pinch must start from its own distance, or the view would jump by the difference
    // from the last one.
    pinch.reset();
    const bool finger = touches.size() == 1;
    const bool overPanel = panel->Covers(finger ? touches[0].place : Input::Mouse());
    // Decided once, at the press. A drag that began on the picture may go on across the panel, and
    // one that began on the panel never turns the camera.
    if (finger ? touches[0].state == Touch::State::Began : Input::ButtonDown(0))
        dragging = !overPanel;
    if (!finger && !Input::ButtonHeld(0)) dragging = false;
    if (dragging) Turn(finger ? touches[0].moved : Input::MouseMoved());

    constexpr float Notch = 0.08f;
    const float wheel = overPanel ? 0 : Input::Wheel();
    if (std::abs(wheel) > 0.01f) Zoom(1 - Notch * wheel);
}

void CorvaPhotoMode::Pinch(float2 first, float2 second) {
    // The finger that stays after a pinch has not just begun, so it turns nothing until it is put
    // down anew.
    dragging = false;
    if (panel->Covers(first) || panel->Covers(second)) return;
    const float apart = glm::distance(first, second);
    // Fingers that go from 200 to 250 apart give 0.8, which takes a distance of 10 to 8. The first
    // frame of a pinch only notes how far apart they are.
    if (pinch) Zoom(*pinch / std::max(apart, 1.0f));
    pinch = apart;
}

void CorvaPhotoMode::Turn(float2 pixels) {
    // A drag over the full height of the screen turns 180 degrees around a bus. On foot it is 110
    // at a field of view of 60 and 55 at 30, so that a close view does not race.
    const float2 turned = pixels * (Free() ? fov / 60 * 110 : 180) /
                          std::max(1.0f, float(Device::Now().screen.y));
    yaw += turned.x;
    pitch = std::clamp(pitch - turned.y, Free() ? -70.0f : -8.0f, Free() ? 80.0f : 85.0f);
}

void CorvaPhotoMode::Zoom(float factor) {
    if (Free())
        fov = std::clamp(fov * factor, 10.0f, 100.0f);
    else
        dist = std::clamp(dist * factor, 2.5f, 45.0f);
    panel->Sync();
}

void CorvaPhotoMode::PlaceCamera() {
    constexpr float AboveGround = 0.25f;
    camera->fieldOfView = fov;
    if (Free()) {
        camera->Owner().SetPose(eye + float3(0, height, 0), Euler(pitch, yaw, roll));
        return;
    }
    centre = MiddleOfBus();  // one that drove has come a little further before time stood still
    // A focus of 1 aims at the nose, 0 at the middle and -1 at the tail.
    const float3 pivot = centre + scene.bus->Forward() * (focus * halfLength);
    float3 place = KeptOutOfWalls(pivot, pivot + Euler(pitch, yaw) * float3(0, 0, -dist));
    const auto ground = Physics::Ray(
        place + float3(0, 50, 0), {0, -1, 0}, 100, {.triggers = false, .without = scene.bus.Get()});
    if (ground && ground->point.y < pivot.y + 3)
        place.y = std::max(place.y, ground->point.y + AboveGround);
    // The direction is taken after the lift, so the pivot stays in view.
    camera->Owner().SetPose(place, LookAlong(pivot - place) * Euler(0, 0, roll));
    trees.ClearView(place, pivot);
    // The bus stands in the middle of what the panel leaves free, and of the photo.
    camera->shift.x = panel ? -panel->CoveredShare() : 0;
}

// Needs a bus. An aside of 0 looks at the nose and 180 at the tail; the camera itself moves with
// the next PlaceCamera.
void CorvaPhotoMode::View(float aside, float newPitch) {
    SoundManager::playClick();
    pitch = newPitch;
    yaw = EulerOf(scene.bus->Rotation()).y + 180 + aside;
}

void CorvaPhotoMode::OnLate(float) {
    if (done) return;
    if (Input::Down(Key::Escape)) return Exit();
    ReadHands();
    // Before Grade, which measures its blur from where the camera now stands.
    PlaceCamera();
    Grade();
}

// ---- Looks ----

void CorvaPhotoMode::SetPreset(int newPreset) {
    // The light that the last look replaced comes back first, so the next look starts from the
    // player's daylight and not from the other's dusk.
    if (lightBefore) LightAgain(*std::exchange(lightBefore, {}));
    preset = newPreset;
    look = PhotoLooks[size_t(preset)];
    // Grade sets the bloom outright instead of adding it to the scene's, so the plain look has to
    // carry the scene's own.
    if (preset == 0) look.bloom = own.bloom.value_or(0);
    bars = look.bars;
    if (scene.lighting && !IsNight() && (look.night || look.lowSun))
        lightBefore = {lightYaw, lightPitch, lightPower};
    if (look.night && scene.lighting && !IsNight()) ToggleNight();
    if (look.lowSun && scene.lighting && !IsNight()) {
        lightPitch = 7;
        ApplyLight();
        DrawReflectionsAgain();
    }
    Edited();
}

// By day, as all looks find it that bring a light of their own.
void CorvaPhotoMode::LightAgain(float3 daylight) {
    if (IsNight()) ToggleNight();
    RestoreLights();
    ReadLight();
    // If the player had not moved the sun, the restored one is right already. ApplyLight would
    // tint it anew when it stands below 30 degrees.
    if (daylight == float3(lightYaw, lightPitch, lightPower)) return;
    std::tie(lightYaw, lightPitch, lightPower) = std::tuple(daylight.x, daylight.y, daylight.z);
    ApplyLight();
}

void CorvaPhotoMode::Grade() {
    const auto beyond = [](const std::optional<float>& ofScene, float more) {
        // A scene at 80 with a look of 30 more stops at 100.
        return std::clamp(ofScene.value_or(0) + more, -100.0f, 100.0f);
    };
    const Colour seenThrough = own.filter.value_or(Colour{1, 1, 1, 1});
    volume->weight = edited ? 1 : 0;
    Grading& grading = volume->grading;
    grading = {.exposure = own.exposure.value_or(0) + look.exposure,
        .contrast = beyond(own.contrast, look.contrast),
        .saturation = beyond(own.saturation, look.saturation),
        .temperature = beyond(own.temperature, look.temperature),
        .tint = beyond(own.tint, look.tint),
        .filter = Colour{look.filter.r * seenThrough.r, look.filter.g * seenThrough.g,
            look.filter.b * seenThrough.b, 1},
        .shadows = look.shadows,
        .highlights = look.highlights,
        .vignette = look.vignette,
        .grain = look.grain,
        .fringes = look.fringes,
        .bloom = look.bloom};
    // The grading was written afresh above, so without blur no distances of an earlier frame
    // remain.
    if (!blur) return;
    constexpr float Soft = 25;
    const Object& from = camera->Owner();
    // From 14 away, with a half length of 6, the blur begins at 17.6 and is full at 42.6, which
    // keeps the middle of the bus sharp.
    float sharp = glm::distance(from.Position(), centre) + 0.6f * halfLength;
    if (Free()) {
        const auto seen = Physics::Ray(from.Position(), from.Forward(), 80, {.triggers = false});
        sharp = (seen ? std::max(2.0f, seen->distance) : Soft) + 2;
    }
    grading.blurFrom = sharp;
    grading.blurTo = sharp + Soft;
}

// ---- Light ----

Light* CorvaPhotoMode::ActiveLight() const {
    if (!scene.lighting) return nullptr;
    return (IsNight() ? scene.lighting->moon : scene.lighting->sun).Get();
}

void CorvaPhotoMode::ReadLight() {
    const Light* light = ActiveLight();
    if (!light) return;
    const float3 angles = EulerOf(light->Owner().Rotation());
    lightYaw = std::fmod(angles.y + 360, 360.0f);
    lightPitch = angles.x > 180 ? angles.x - 360 : angles.x;
    // Power is a factor on the light's own strength, so a light just read stands at 1.
    lightPower = 1;
}

void CorvaPhotoMode::ApplyLight() {
    constexpr Colour Low{1, 0.62f, 0.35f, 1};
    Light* light = ActiveLight();
    if (!light) return;
    const OwnLight& own = lights[IsNight()];
    light->Owner().SetRotation(Euler(lightPitch, lightYaw));
    light->intensity = own.power * lightPower;
    if (IsNight()) return;
    // From 30 degrees up the sun keeps its colour, at 17 it is 0.425 of the way to Low, and from 4
    // down it stays at 0.85.
    const float warm = 0.85f * Clamp01((30 - lightPitch) / 26);  // as the sun is when it sinks
    light->colour = {std::lerp(own.colour.r, Low.r, warm), std::lerp(own.colour.g, Low.g, warm),
        std::lerp(own.colour.b, Low.b, warm), 1};
}

void CorvaPhotoMode::RestoreLights() {
    if (!scene.lighting) return;
    const std::array both{scene.lighting->sun, scene.lighting->moon};
    for (size_t i = 0; i < both.size(); ++i) {
        if (!both[i]) continue;
        both[i]->Owner().SetRotation(lights[i].turn);
        both[i]->intensity = lights[i].power;
        both[i]->colour = lights[i].colour;
    }
    DrawReflectionsAgain();
}

void CorvaPhotoMode::ToggleNight() {
    if (!scene.lighting) return;
    scene.lighting->Apply(!IsNight());
    // The switch is pressed only if the lamps disagree with the time of day.
    if (Lamps() && Lamps()->isLampOn != IsNight()) Lamps()->TombolLampu();
    // The other light is the active one now, so its angles must be read before ApplyLight writes
    // any.
    ReadLight();
    ApplyLight();
}

VehicleLamp* CorvaPhotoMode::Lamps() const {
    return scene.bus ? scene.bus->Get<VehicleLamp>() : nullptr;
}

void CorvaPhotoMode::DrawReflectionsAgain() {
    for (ReflectionProbe* probe : ReflectionProbe::All())
        probe->DrawAgain();
}

void CorvaPhotoMode::ResetAll() {
    SoundManager::playClick();
    // Dropped first, or SetPreset would bring that daylight back.
    lightBefore.reset();
    if (IsNight() != nightBefore) ToggleNight();
    SetPreset(0);
    blur = bars = false;
    RestoreLights();
    ReadLight();
    fov = fovBefore;
    roll = height = 0;
    // After SetPreset, which ends with Edited().
    edited = false;
}

// ---- The picture ----

void CorvaPhotoMode::Save() {
    Start(Shoot());
}

Routine CorvaPhotoMode::Shoot() {
    SoundManager::playClick();
    panel->ShowControls(false);
    // Gives the canvas a frame to lose its controls before the picture is taken.
    co_await NextFrame();
    // A picture is left out while the last is still being drawn. Then the controls are still there.
    for (const int before = Graphics::Drawn(); Graphics::Opened() && Graphics::Drawn() == before;)
        co_await FrameDrawn();
    PictureData picture = Graphics::Picture();
    // The picture is in memory by now, so the controls need not wait for the gallery.
    panel->ShowControls(true);
    panel->Flash();

    char name[64];
    const std::time_t now = std::time(nullptr);
    std::strftime(name, sizeof name, "Corvanta_%Y%m%d_%H%M%S.jpg", std::localtime(&now));
    const SavedPicture saved = co_await Gallery::Save(std::move(picture), "Kelvane", name);
    if (!saved.ok) Log::Warning("[PhotoMode] simpan gagal: " + saved.error);
    constexpr float ReadsPath = 6;
    panel->Toast(saved.ok        ? TX::F("Photo saved: {0}", saved.path)
                 : saved.allowed ? TX::T("Could not save the photo")
                                 : TX::T("Photos may not be saved in your picture folder"),
        ReadsPath);
}

// ---- The way out ----

void CorvaPhotoMode::Exit() {
    // A second call, by Escape and the panel together for instance, does nothing.
    if (std::exchange(done, true)) return;
    SoundManager::playClick();
    Owner().Destroy();
}

void CorvaPhotoMode::OnDestroy() {
    On = false;
    RestoreLights();
    backstage.Restore();
    for (const Ref<Object>& each : signs) {
        if (each) each->SetActive(true);
    }
    trees.Return();
    // If time already stood still on opening, it runs at 1 afterwards.
    Clock::SetScale(timeBefore > 0 ? timeBefore : 1);
    Sounds::SetPaused(false);
    // Last, so the caller gets control only after lights, signs, clock and sound have been dealt
    // with.
    scene.onExit();
}
