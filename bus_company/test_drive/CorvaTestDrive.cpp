/*
 * Takes one of the company's buses to a test track loaded on top of the current scene, and puts
 * everything back afterwards. Run closes the curtain, halts the company's clock, borrows two
 * preferences, loads the track and calls Enter, which sets up bus, camera and controls. From then
 * on the player is at the wheel or on foot, as driving tells, and GetIn and GetOut switch between
 * the two. Leave undoes it all behind the curtain, while GiveBackCompany also runs on quitting and
 * on destruction.
 */
#include "bus_company/test_drive/CorvaTestDrive.h"

#include "app/adverts/CarWashAds.h"
#include "app/sound/SoundManager.h"
#include "bus_company/bodywork/CorvaDoor.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/photo/CorvaPhotoMode.h"
#include "bus_company/test_drive/AroundBus.h"
#include "bus_company/test_drive/TestBus.h"
#include "bus_company/test_drive/TestDriveButtons.h"
#include "bus_company/test_drive/TestDriveCurtain.h"
#include "bus_company/test_drive/TestDriveHud.h"
#include "bus_company/test_drive/TrackWalker.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/TX.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/scenes/Scenes.h"
#include "places/light/MirrorsAlong.h"
#include "places/weather/CorvaRain.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/RearMirrors.h"
#include "vehicles/driving/VehicleInput.h"
#include "vehicles/driving/VehicleLamp.h"
#include "vehicles/driving/VehicleSound.h"
#include "vehicles/driving/controls/DriveControls.h"
#include "vehicles/driving/controls/GameInput.h"
#include "vehicles/driving/controls/TransmissionManager.h"

namespace {

constexpr const char *GameTypeKey = "GameType", *MirrorKey = "mirror";
constexpr double LoadsAtLeast = 2;  // seconds, or the curtain would only flash

}  // namespace

// Does nothing while a drive is active, or if the scene or the bus is unknown. The bus's id
// travels through the static wanted, which must be set before the component is added because
// OnCreate reads it.
void CorvaTestDrive::Begin(int busUid) {
    if (Active) return;
    if (!Scenes::Entry(SceneName))
        return Log::Warning("[TestDrive] scene TestTrack tidak ada di Build Settings");
    if (!CorvaSim::I || !CorvaSim::I->Bus(busUid)) return;
    wanted = busUid;
    World::ActiveScene().Add("CorvaTestDrive").Add<CorvaTestDrive>();
}

void CorvaTestDrive::OnCreate() {
    I = this;
    Active = true;
    sim = CorvaSim::I;
    // A copy: later changes to the company's own record of this bus do not show here.
    unit = *sim->Bus(wanted);
    curtain = TestDriveCurtain::Make(BusName());
    run = Start(Run());
}

// ---- There and back ----

Routine CorvaTestDrive::Run() {
    co_await curtain->Fade(1, 0.45f);
    const double begun = Clock::RealTime();
    curtain->Load(0.15f);
    // The speed is noted before the clock is halted, and BorrowSettings follows without a pause in
    // between. So once mirrorBefore has a value, speedBefore is valid as well, which
    // GiveBackCompany relies on.
    speedBefore = sim->S.speed;
    sim->SetSpeed(0);
    BorrowSettings();
    before = World::ActiveScene();

    SceneLoad load = Scenes::Load(SceneName, LoadMode::Additive);
    while (!load.Done() && !load.Failed()) {
        curtain->Load(0.15f + 0.4f * load.Progress());
        co_await NextFrame();
    }
    CorvaTestTrackRefs* loaded = FindOne<CorvaTestTrackRefs>();
    if (load.Failed() || !loaded) {
        Log::Warning("[TestDrive] The test track could not be loaded");
        // A scene can be there without the refs it should hold, so it is looked up by name and
        // unloaded here. Leave cannot do that, as track is still empty.
        const auto track = std::ranges::find(World::Scenes(), SceneName,
            [](const auto& scene) { return std::string_view(scene->name); });
        if (track != World::Scenes().end()) Scenes::Unload(**track);
        Start(Leave());
        co_return;
    }
    // The player turned back during loading. Setting track lets Leave unload the scene, though
    // Enter has not run.
    if (goesBack) {
        track = *loaded;
        Start(Leave());
        co_return;
    }
    Enter(*loaded);
    curtain->Load(0.85f);
    co_await Frames(3);
    curtain->Load(1);
    // Waits until the curtain's bar is full and two seconds have passed since it closed, but no
    // longer once the player wants to go back.
    while (!goesBack && (!curtain->Loaded() || Clock::RealTime() - begun < LoadsAtLeast))
        co_await NextFrame();
    co_await RealSeconds(0.15f);
    if (goesBack) {
        Start(Leave());
        co_return;
    }
    // Made last on purpose: End takes the existence of the buttons as the sign that Run no longer
    // checks goesBack, and OnFrame ignores the F key until then.
    buttons = TestDriveButtons::Make();
    if (driving) {
        constexpr float ReadIn = 9;
        buttons->ShowHint(TX::T("Arrows drive, space brakes, C changes the view, L lights, Q and "
                                "E blink, F gets out"),
            ReadIn);
    }
    co_await curtain->Fade(0, 0.6f);
}

void CorvaTestDrive::Enter(CorvaTestTrackRefs& entered) {
    track = entered;
    Scene& scene = track->GetScene();
    // Needs track to be set, as it spares that scene. It also comes before the new camera and the
    // rig's canvas are made, so that they are not hidden with the rest.
    HideWorld();
    World::SetActiveScene(scene);
    if (track->lighting) {
        if (CorvaGarage3D::I && CorvaGarage3D::I->lighting)
            track->lighting->CopyFrom(*CorvaGarage3D::I->lighting);
        track->lighting->Apply(CorvaGarage3D::IsNight(sim->S.MinuteOfDay() / 60));
    }
    Object& vehicles = track->Owner().Add("Vehicles");
    CorvaRain::Elsewhere = vehicles;
    bus = TestBus::Place(*sim, unit, vehicles, *track->driveStart);
    PlaceEye();
    rig = Canvas::Make("TD_DriveRig", 1).Owner();
    rig->Add<TestDriveHud>();
    if (bus && IsNight()) bus->lamp->TombolLampu();
    if (bus)
        GetIn();
    else
        StartWalking(track->driveStart->Position(), track->driveStart->Forward());
}

// What the driver's controls ask for, whatever the other modes were left with.
void CorvaTestDrive::BorrowSettings() {
    // An empty gameTypeBefore means that the key did not exist, and it is deleted again later
    // instead of being written back.
    if (Preferences::Has(GameTypeKey)) gameTypeBefore = Preferences::GetText(GameTypeKey);
    mirrorBefore = Preferences::GetInt(MirrorKey);
    Preferences::SetText(GameTypeKey, "Offline");
    Preferences::SetInt(MirrorKey, 1);
}

// May be called more than once. The value in mirrorBefore marks the settings as borrowed, and
// clearing it keeps a second call, such as the one from OnDestroy after Leave, from overwriting
// what has changed since.
void CorvaTestDrive::GiveBackCompany() {
    backstage.Restore();
    if (!mirrorBefore) return;  // it had not begun
    if (gameTypeBefore)
        Preferences::SetText(GameTypeKey, *gameTypeBefore);
    else
        Preferences::Delete(GameTypeKey);
    Preferences::SetInt(MirrorKey, *mirrorBefore);
    mirrorBefore.reset();
    sim->SetSpeed(speedBefore);
}

// All that the company's scenes show, but for the curtain.
void CorvaTestDrive::HideWorld() {
    const auto hide = [this](auto& each) {
        if (&each->GetScene() != &track->GetScene()) backstage.Hide(*each);
    };
    for (Camera* each : FindAll<Camera>())
        hide(each);
    for (SoundListener* each : FindAll<SoundListener>())
        hide(each);
    for (Light* each : FindAll<Light>()) {
        if (each->kind == Light::Kind::Sun) hide(each);
    }
    for (Canvas* each : FindAll<Canvas>()) {
        if (!each->Owner().Parent() && each->Owner().tag != TestDriveCurtain::Tag) hide(each);
    }
}

void CorvaTestDrive::PlaceEye() {
    Object& object = GetScene().Add("TD_Eye");
    object.SetParent(&track->Owner());
    object.tag = "MainCamera";
    auto& camera = object.Add<Camera>();
    camera.farthest = 6000;
    object.Add<SoundListener>();
    eye = object.Add<DriveCamera>();
    if (!bus) return;
    const Object& model = bus->Owner();
    eye->vehicle = bus->Owner();
    track->Owner().Add("Mirror").Add<MirrorsAlong>().vehicle = bus->Owner();
    bus->Get<VehicleSound>()->eye = bus->Get<RearMirrors>()->eye = eye;
    // Puts the driver's eyes 0.52 above the steering wheel and 0.62 behind it, in the bus's own
    // space, where z points to the nose.
    if (const Object* wheel = model.Below("Steer"))
        eye->view.driver = model.ToLocal(wheel->Position()) + float3(0, 0.52f, -0.62f);
}

void CorvaTestDrive::OnFrame(float) {
    if (bus) {
        // Told before the early returns below, so that the bus hears of it in photo mode and while
        // leaving too.
        bus->driven = driving;
        bus->fromCabin = driving && eye->mode == DriveCamera::Mode::Driver && !CorvaPhotoMode::On;
    }
    if (leaving || CorvaPhotoMode::On) return;
    // Works during loading as well, since it comes before the check for the buttons.
    if (Input::Down(Key::Escape)) return End();
    if (!buttons || !bus) return;
    if (Input::Down(Key::F)) {
        if (driving)
            GetOut();
        else if (CanGetIn())
            GetIn();
    }
    BringShadows();
}

// Shadows are sharp only where they need not reach far.
void CorvaTestDrive::BringShadows() {
    // The lit box spans 180 by 50 by 180 around the player and moves once he is 35 away from its
    // centre, so at least 90 - 35 = 55 remain ahead of him before it follows.
    constexpr float3 Reach{90, 25, 90};
    constexpr float Stays = 35;
    const float3 player = driving ? bus->Owner().Position() : walker->Feet();
    if (!track->lighting || glm::distance(shadowsAt, player) < Stays) return;
    shadowsAt = player;
    for (const Ref<Light>& light : {track->lighting->sun, track->lighting->moon})
        light->area = {shadowsAt - Reach, shadowsAt + Reach};
}

// Ends the drive in one of two ways. Without buttons, Run is still loading and only the flag is
// set, which Run checks after each wait and then starts Leave itself; with them, Run is stopped
// and Leave starts from here.
void CorvaTestDrive::End() {
    if (leaving) return;
    goesBack = true;
    if (!buttons) return;  // Run leaves as soon as the track is there
    SoundManager::playClick();
    Log::Info("[TestDrive] selesai -> kembali ke garasi");
    Stop(run);  // it may still be raising the curtain
    Start(Leave());
}

Routine CorvaTestDrive::Leave() {
    leaving = true;
    CorvaPhotoMode::ForceClose();
    curtain->HideArt();
    co_await curtain->Fade(1, 0.4f);
    GameInput::Release();
    // Done while the curtain hides the change, and before the track is unloaded, so that the
    // former scene is active again by then.
    GiveBackCompany();
    if (before) World::SetActiveScene(*before);
    // Noted now, because track does not outlive its scene.
    const bool drove = bool(track);
    if (track) {
        Scenes::Unload(track->GetScene());
        co_await Frames(2);
    }
    if (CorvaGarage3D::I) CorvaGarage3D::I->ReapplyLighting();
    // From here on Begin accepts a new drive, even though this one is still fading out.
    Active = false;
    co_await curtain->Fade(0, 0.6f);
    Log::Info("[TestDrive] kembali ke garasi selesai");
    if (drove && sim->S.tutorialDone) CarWashAds::TryInterstitial(60);
    Owner().Destroy();
}

void CorvaTestDrive::OnDestroy() {
    if (curtain) curtain->Owner().Destroy();
    GiveBackCompany();       // unless it is back already: the whole company may close
    if (!I) Active = false;  // else the next one has begun while this one faded
}

// ---- In and out of the bus ----

bool CorvaTestDrive::CanGetOut() const {
    // Stricter than GetOut, which still lets the player out at up to 1.5.
    constexpr float Standing = 0.3f;
    return driving && std::abs(bus->vehicle->Speed()) < Standing;
}

bool CorvaTestDrive::CanGetIn() const {
    return !driving && bus && walker && AroundBus(bus->Owner()).AtDoor(walker->Feet());
}

void CorvaTestDrive::GetIn() {
    if (!bus) return;
    // There is no walker when Enter seats the player for the first time, hence no click. Later he
    // is put to sleep rather than destroyed, and StartWalking wakes him again.
    if (walker) {
        SoundManager::playClick();
        walker->Owner().SetActive(false);
    }
    driving = true;
    CorvaDoor::Set(&bus->Owner(), false);
    eye->mode = DriveCamera::Mode::Follow;
    SwitchRig(true);
    auto* lever = rig->Below<TransmissionManager>();
    if (lever && lever->handBrake) lever->TombolHandBrake();
    if (buttons) buttons->HideHint();
}

void CorvaTestDrive::GetOut() {
    constexpr float Rolling = 1.5f;
    if (!driving) return;
    // Speed is negative in reverse, so its size is what counts.
    if (std::abs(bus->vehicle->Speed()) > Rolling)
        return buttons->ShowHint(TX::T("Stop the bus first"));
    SoundManager::playClick();
    CorvaDoor::Set(&bus->Owner(), true);
    bus->lamp->SetHighBeam(false);  // the key that opens the door also flashes it
    StartWalking(AroundBus(bus->Owner()).FreeSpot(), bus->Owner().Forward());
}

// Serves GetOut and also Enter when no bus could be placed; then there are no buttons yet and no
// hint is shown.
void CorvaTestDrive::StartWalking(float3 place, float3 ahead) {
    driving = false;
    SwitchRig(false);
    if (!walker) walker = TrackWalker::Make(track->Owner());
    walker->Owner().SetActive(true);
    walker->StandAt(place, ahead);
    if (buttons && bus) buttons->ShowHint(TX::T("Walk to the bus door, then press F to get in"));
}

// All that belongs to the driver's seat. Without him the bus stands braked.
void CorvaTestDrive::SwitchRig(bool on) {
    rig->SetActive(on);
    eye->Owner().SetActive(on);
    if (bus) bus->input->SetEnabled(on);
}

// ---- What the player can do ----

Vehicle* CorvaTestDrive::Driven() const {
    return bus ? bus->vehicle.Get() : nullptr;
}

DriveCamera& CorvaTestDrive::Eye() const {
    return *eye;
}

bool CorvaTestDrive::IsNight() const {
    return track && track->lighting && track->lighting->IsNight();
}

bool CorvaTestDrive::HasLighting() const {
    return track && track->lighting;
}

void CorvaTestDrive::ToggleNight() {
    SoundManager::playClick();
    // Requires the track's lighting, so ask HasLighting first.
    track->lighting->Apply(!IsNight());
    // IsNight already gives the new state here. Lamps the player had lit by day therefore stay on
    // when night falls, instead of being switched off.
    if (bus && bus->lamp->isLampOn != IsNight()) bus->lamp->TombolLampu();
}

void CorvaTestDrive::NextView() {
    eye->Next();
}

void CorvaTestDrive::TakePhoto() {
    if (!bus) return;
    SoundManager::playClick();
    if (auto* controls = rig->Below<DriveControls>()) controls->Release();
    CorvaPhotoMode::Open({.bus = bus->Owner(), .lighting = track->lighting});
}

const char* CorvaTestDrive::ViewName() const {
    // The mode serves as an index, so ModeNames must keep the order of the enum.
    return DriveCamera::ModeNames[size_t(eye->mode)];
}
