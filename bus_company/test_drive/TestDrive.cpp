#include "bus_company/test_drive/TestDrive.h"

#include "bus_company/bodywork/RouteBoard.h"
#include "bus_company/depot/BusDriver.h"
#include "bus_company/depot/BusSignals.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/look/OverlayKit.h"
#include "bus_company/photo/CorvaPhotoMode.h"
#include "bus_company/test_drive/TestDriveHud.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/TX.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scenes/Scenes.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/Figures.h"
#include "vehicles/driving/GroundShade.h"
#include "vehicles/driving/VehicleInput.h"
#include "vehicles/driving/VehicleSound.h"
#include "vehicles/driving/controls/GameInput.h"

#include <algorithm>

namespace {

constexpr double LoadsAtLeast = 2;  // seconds, or the curtain would only flash
constexpr int OverEverything = 30'000;
constexpr const char* CurtainTag = "Curtain";

std::string_view KindOf(std::string_view model) {
    constexpr std::pair<std::string_view, std::string_view> Kinds[] = {{"micro", "Microbus"},
        {"medium", "Medium bus"}, {"zt1", "Medium bus"}, {"dd", "Double-decker"},
        {"zt5dd", "Double-decker"}};
    const auto kind = std::ranges::find(
        Kinds, model, &std::pair<std::string_view, std::string_view>::first);
    return kind == std::end(Kinds) ? "Coach" : kind->second;
}

// The front axle first, and on each the left wheel.
std::vector<Ref<Object>> WheelsOf(Object& bus) {
    std::vector<Ref<Object>> wheels;
    for (const char* name : {"WheelFL", "WheelFR", "WheelRL", "WheelRR"}) {
        for (MeshRenderer* part : bus.AllBelow<MeshRenderer>(Find::All)) {
            if (part->Owner().name == name) wheels.push_back(part->Owner());
        }
    }
    std::ranges::stable_sort(wheels, {}, [&](const Ref<Object>& wheel) {
        const float3 place = bus.ToLocal(wheel->Position());
        return std::pair(-std::round(place.z * 10), place.x);
    });
    return wheels;
}

VehicleFigures FiguresFor(
    Object& bus, std::string_view model, const std::vector<Ref<Object>>& wheels) {
    VehicleFigures figures = FiguresOf(KindOf(model));
    figures.axles.clear();
    for (size_t i = 0; i + 1 < wheels.size(); i += 2) {
        const float along = bus.ToLocal(wheels[i]->Position()).z;
        figures.axles.push_back({.place = along, .driven = i == 2, .steered = i == 0});
    }
    return figures;
}

}  // namespace

void TestDrive::Begin(int busUid) {
    if (Active) return;
    if (!Scenes::Entry(SceneName)) return Log::Warning("[TestDrive] There is no test track here");
    if (!CorvaSim::I || !CorvaSim::I->Bus(busUid)) return;
    wanted = busUid;
    World::ActiveScene().Add("CorvaTestDrive").Add<TestDrive>();
}

void TestDrive::OnCreate() {
    I = this;
    Active = true;
    sim = CorvaSim::I;
    unit = std::make_shared<BusState>(*sim->Bus(wanted));
    BuildCurtain();
    Start(Run());
}

// ---- The curtain ----

void TestDrive::BuildCurtain() {
    using Kit = OverlayKit;
    constexpr float BarWidth = 560;
    Canvas& canvas = Canvas::Make("TD_Fader", OverEverything);
    curtain = canvas.Owner();
    curtain->tag = CurtainTag;
    curtain->Add<Group>().opacity = 0;
    Box& cover = canvas.Owner().Get<Box>()->Add(
        {.name = "Fader", .anchor = {0, 0}, .color = Colour{0.02f, 0.04f, 0.09f, 1}});
    cover.Fill();
    const auto line = [&](std::string words, float y, int font, Colour colour) {
        return Ref(&Kit::T(cover, std::move(words),
            {.anchor = {0.5f, 0},
                .pivot = float2(0.5f, 0),
                .pos = {0, y},
                .size = {900, font * 1.6f},
                .font = font,
                .color = colour,
                .align = Align::Centre,
                .bold = font > 20}));
    };
    line(TX::T("TEST DRIVE"), 190, 34, Kit::Gold);
    line(BusName(), 146, 22, Kit::White);
    percent = line("", 60, 16, Kit::Muted);
    Box& rail = cover.Add({.name = "LoadBar",
        .anchor = {0.5f, 0},
        .pivot = float2(0.5f, 0),
        .pos = {0, 108},
        .size = {BarWidth, 8},
        .color = Kit::White.WithAlpha(0.15f),
        .corner = 4});
    bar = rail.Add({.name = "Fill",
        .anchor = {0, 0.5f},
        .pivot = float2(0, 0.5f),
        .size = {0, 8},
        .color = Kit::Gold,
        .corner = 4});
}

void TestDrive::ShowProgress(float share) {
    const float width = bar->Owner().Parent()->Get<Box>()->Size().x;
    bar->SetSize({width * share, bar->Size().y});
    percent->Set(TX::T("Loading") + "  " + std::to_string(int(std::nearbyint(share * 100))) + "%");
}

Routine TestDrive::Fade(float to, float seconds) {
    constexpr float LongestStep = 0.05f;  // one slow frame must not swallow it
    curtain->SetActive(true);
    Group& group = *curtain->Get<Group>();
    const float from = group.opacity;
    for (float passed = 0; passed < seconds;
         passed += std::min(Clock::RealFrameTime(), LongestStep)) {
        group.opacity = Blend(from, to, SmoothStep(0, 1, passed / seconds));
        co_await NextFrame();
    }
    group.opacity = to;
    curtain->SetActive(to > 0);
}

// ---- There and back ----

Routine TestDrive::Run() {
    ShowProgress(0.05f);
    co_await Fade(1, 0.45f);
    const double begun = Clock::RealTime();
    speedBefore = sim->S.speed;
    sim->SetSpeed(0);
    before = World::ActiveScene();

    SceneLoad load = Scenes::Load(SceneName, LoadMode::Additive);
    while (!load.Done() && !load.Failed()) {
        ShowProgress(0.05f + 0.75f * load.Progress());
        co_await NextFrame();
    }
    TestTrack* loaded = FindOne<TestTrack>();
    if (load.Failed() || !loaded) {
        Log::Warning("[TestDrive] The test track could not be loaded");
        Start(Leave());
        co_return;
    }
    Enter(*loaded);
    ShowProgress(0.9f);
    co_await Frames(3);
    ShowProgress(1);
    co_await RealSeconds(std::max(0.15, LoadsAtLeast - (Clock::RealTime() - begun)));
    co_await Fade(0, 0.6f);
}

void TestDrive::Enter(TestTrack& entered) {
    track = entered;
    Scene& scene = track->GetScene();
    HideWorld();
    World::SetActiveScene(scene);
    if (track->lighting) track->lighting->Apply(CorvaGarage3D::IsNight(sim->S.MinuteOfDay() / 60));
    bus = PlaceBus();
    PlaceEye();
    Canvas::Make("TD_Hud", 1).Owner().Add<TestDriveHud>();
}

// All that the company's scenes show, but for the curtain.
void TestDrive::HideWorld() {
    const auto hide = [this](auto& each) {
        if (&each->GetScene() != &track->GetScene()) backstage.Hide(*each);
    };
    for (Camera* each : FindAll<Camera>())
        hide(each);
    for (SoundListener* each : FindAll<SoundListener>())
        hide(each);
    // What stands so far away would still spoil the shadows here: they would have to reach it.
    for (MeshRenderer* each : FindAll<MeshRenderer>())
        hide(each);
    for (Light* each : FindAll<Light>()) {
        if (each->kind == Light::Kind::Sun) hide(each);
    }
    for (Canvas* each : FindAll<Canvas>()) {
        if (!each->Owner().Parent() && each->Owner().tag != CurtainTag) hide(each);
    }
}

Object* TestDrive::PlaceBus() {
    constexpr float OverKerbs = 0.45f;  // the wheels carry it, not its floor
    Object* model = CorvaGarage3D::BuildBusModel(*unit);
    if (!model) return nullptr;
    model->SetParent(&track->Owner());
    model->name = "TD_Bus";
    model->tag = "Player";
    model->SetActive(false);  // until it is complete
    model->SetPose(track->start, LookAlong(track->startAhead));
    if (auto* hull = model->Get<BoxCollider>()) {
        hull->size.y -= OverKerbs;
        hull->centre.y += OverKerbs / 2;
    }
    const auto wheels = WheelsOf(*model);
    vehicle = model->Add<Vehicle>(FiguresFor(*model, sim->Spec(*unit).id, wheels));
    vehicle->wheelLooks = wheels;
    model->Add<VehicleInput>();
    model->Add<VehicleSound>();
    if (auto* board = model->Get<RouteBoard>()) board->Show(*unit);
    if (Object* plate = model->Child("Plate")) plate->Destroy();  // nobody has to find it here
    if (Object* shade = model->Child("BlobShadow")) shade->Add<GroundShade>().vehicle = vehicle;
    model->SetActive(true);
    return model;
}

void TestDrive::PlaceEye() {
    Object& object = GetScene().Add("TD_Eye");
    object.SetParent(&track->Owner());
    object.tag = "MainCamera";
    auto& camera = object.Add<Camera>();
    camera.farthest = 6000;
    object.Add<SoundListener>();
    eye = object.Add<DriveCamera>();
    eye->vehicle = bus;
    if (auto* sound = bus ? bus->Get<VehicleSound>() : nullptr) sound->eye = eye;
    const Object* wheel = bus ? bus->Below("Steer") : nullptr;
    if (wheel) eye->view.driver = bus->ToLocal(wheel->Position()) + float3(0, 0.52f, -0.62f);
}

void TestDrive::OnFrame(float dt) {
    if (!vehicle || leaving || CorvaPhotoMode::On) return;
    if (Input::Down(Key::Escape)) End();
    BringShadows();

    // Its lamps and its driver are those of the depot, which know buses as movers.
    Mover mover;
    mover.bus = unit;
    mover.place = bus->Position();
    mover.ahead = bus->Forward();
    mover.speed = std::abs(vehicle->Speed());
    mover.rolled = vehicle->Speed() * dt;
    mover.steering = vehicle->SteerAngle();
    const float3 way = mover.ahead * 20.0f;
    mover.legs.push_back(
        {DepotYard::MakePhase({mover.place, mover.place + way}, 1, vehicle->Gear() < 0, 20)});
    if (auto* signals = bus->Get<BusSignals>()) signals->Show(mover);
    if (auto* driver = bus->Get<BusDriver>()) {
        driver->inHisEyes = eye->mode == DriveCamera::Mode::Driver;
        driver->Show(mover);
    }
}

// Shadows are sharp only where they need not reach far.
void TestDrive::BringShadows() {
    constexpr float3 Reach{90, 25, 90};
    constexpr float Stays = 35;
    if (!track->lighting || glm::distance(shadowsAt, bus->Position()) < Stays) return;
    shadowsAt = bus->Position();
    for (const Ref<Light>& light : {track->lighting->sun, track->lighting->moon})
        light->area = {shadowsAt - Reach, shadowsAt + Reach};
}

void TestDrive::End() {
    if (std::exchange(leaving, true)) return;
    Start(Leave());
}

Routine TestDrive::Leave() {
    leaving = true;
    CorvaPhotoMode::ForceClose();
    co_await Fade(1, 0.4f);
    GameInput::Release();
    backstage.Restore();
    if (before) World::SetActiveScene(*before);
    if (track) {
        Scenes::Unload(track->GetScene());
        co_await Frames(2);
    }
    if (CorvaGarage3D::I) CorvaGarage3D::I->ReapplyLighting();
    sim->SetSpeed(speedBefore);
    Active = false;
    co_await Fade(0, 0.6f);
    Owner().Destroy();
}

void TestDrive::OnDestroy() {
    if (curtain) curtain->Destroy();
    if (Active) {  // the whole company closes
        backstage.Restore();
        sim->SetSpeed(speedBefore);
    }
    Active = false;
}

// ---- What the player can do ----

Vehicle* TestDrive::Driven() const {
    return vehicle.Get();
}

DriveCamera& TestDrive::Eye() const {
    return *eye;
}

bool TestDrive::IsNight() const {
    return track && track->lighting && track->lighting->IsNight();
}

void TestDrive::ToggleNight() {
    if (track && track->lighting) track->lighting->Apply(!IsNight());
}

void TestDrive::NextView() {
    eye->Next();
}

void TestDrive::TakePhoto() {
    CorvaPhotoMode::Open({.bus = bus, .lighting = track->lighting});
}

const char* TestDrive::ViewName() const {
    return DriveCamera::ModeNames[size_t(eye->mode)];
}
