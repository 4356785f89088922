#include "tools/autopilot/DemoManager.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/objects/World.h"
#include "engine/sequences/Waits.h"
#include "tools/autopilot/DemoAutoDriver.h"
#include "vehicles/driving/VehicleInput.h"

namespace {

using Mode = DriveCamera::Mode;

struct View {
    Mode mode;
    float shortest, longest;  // seconds
};
constexpr View Views[] = {{Mode::Orbit, 8, 9.5f}, {Mode::Follow, 7, 9.5f}, {Mode::LookAt, 4, 5},
    {Mode::Cinematic, 4, 5}, {Mode::Driver, 8, 8}};

}  // namespace

void DemoManager::OnCreate() {
    Owner().SetActive(false);
}

void DemoManager::OnEnable() {
    Start(Begin());
}

Routine DemoManager::Begin() {
    constexpr double Longest = 10;
    for (const double begun = Clock::RealTime();
         !(player = FirstTagged("Player")) && Clock::RealTime() - begun < Longest;)
        co_await NextFrame();
    if (!player) {
        Log::Error("[DEMO] Player tidak ditemukan.");
        co_return;
    }
    SetAutoPilot(true);
    eye = FindOne<DriveCamera>();
    if (!eye) {
        Log::Warning("[DEMO] CameraController tidak ditemukan.");
        co_return;
    }
    eye->vehicle = player;
    Start(CycleCameras());
}

// ---- The autopilot ----

void DemoManager::SetAutoPilot(bool on) {
    if (!player) player = FirstTagged("Player");
    if (!player) return Log::Warning("[DEMO] Auto Pilot: Player tidak ditemukan.");
    autoPilotActive = on;
    SetManualInput(!on);
    if (on) {
        AttachAutoPilot();
    } else if (auto* driver = player->Get<DemoAutoDriver>()) {
        driver->demoMode = false;
        driver->SetEnabled(false);
    }
    Log::Info(on ? "[DEMO] AUTO PILOT = ON" : "[DEMO] AUTO PILOT = OFF");
}

void DemoManager::AttachAutoPilot() {
    auto* vehicle = player->Below<Vehicle>();
    if (!vehicle) return Log::Error("[DEMO] The player has no vehicle that could be driven.");
    auto& driver = player->GetOrAdd<DemoAutoDriver>();
    driver.vehicleController = vehicle;
    driver.SetEnabled(true);
    driver.EnableDemo();
}

void DemoManager::SetManualInput(bool on) {
    for (VehicleInput* input : player->AllBelow<VehicleInput>(Find::All))
        input->SetEnabled(on);
}

// ---- The cameras ----

Routine DemoManager::CycleCameras() {
    for (size_t number = 0;; number = (number + 1) % std::size(Views)) {
        const View& view = Views[number];
        if (view.mode == Mode::Cinematic && !FirstTagged("Cinematic")) continue;
        SelectCamera(view.mode);
        co_await Seconds(Random::Float(view.shortest, view.longest));
        co_await Until([this] { return autoPilotActive; });
    }
}

void DemoManager::SelectCamera(Mode mode) {
    if (!eye) return;
    eye->mode = mode;
    if (mode == Mode::Orbit) DrawOrbit();
    Log::Info(std::string("[DEMO] Camera -> ") + DriveCamera::ModeNames[size_t(mode)]);
}

void DemoManager::DrawOrbit() {
    const float side = Random::Int(0, 1) ? 1 : -1;
    const bool zooms = Random::Float() < 0.6f, back = Random::Float() < 0.55f;
    orbit.fromYaw = -side * Random::Float(18, 42);
    orbit.toYaw = side * Random::Float(30, 55);
    orbit.fromPitch = Random::Float(-2, -1);
    orbit.toPitch = std::clamp(orbit.fromPitch + Random::Float(-2, 0), -11.0f, -2.0f);
    orbit.distance = orbit.begin = Random::Float(6.5f, 10.5f);
    orbit.zoom = zooms ? Random::Float(10.5f, 16.5f) : orbit.begin;
    orbit.end = !zooms ? orbit.begin : back ? Random::Float(6, 9) : Random::Float(9, 14);
    orbit.zooms = Random::Float(1.8f, 4);
    orbit.returns = orbit.zooms + Random::Float(2, 4.5f);
    orbit.rests = orbit.returns + Random::Float(2, 4.5f);
    orbit.time = 0;
}

void DemoManager::OnFrame(float dt) {
    if (!autoPilotActive || !eye || eye->mode != Mode::Orbit) return;
    orbit.time += dt;
    const float share = SmoothStep(orbit.time / orbit.rests);
    const auto [target, perSecond] = orbit.time < orbit.zooms ? std::pair(orbit.begin, 0.45f)
                                     : orbit.time < orbit.returns
                                         ? std::pair(orbit.zoom, 0.5f)
                                         : std::pair(
                                               orbit.end, orbit.time < orbit.rests ? 0.42f : 0.3f);
    orbit.distance = Blend(orbit.distance, target, perSecond * dt);
    eye->Orbit(EulerOf(player->Rotation()).y + 180 + Blend(orbit.fromYaw, orbit.toYaw, share),
        Blend(orbit.fromPitch, orbit.toPitch, share), orbit.distance);
}
