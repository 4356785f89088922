#include "bus_company/test_drive/TestDriveHud.h"

#include "app/fit/SafeAreaFit.h"
#include "app/sound/SoundManager.h"
#include "bus_company/look/CorvaFont.h"
#include "bus_company/test_drive/TestDrive.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"
#include "engine/physics/Vehicle.h"
#include "vehicles/driving/controls/DriveControls.h"

namespace {

constexpr Colour Red{0.9f, 0.25f, 0.2f, 1};

std::string GearName(const Vehicle& vehicle) {
    if (vehicle.Gear() == 0) return "N";
    return vehicle.Gear() < 0 ? "R" : "D" + std::to_string(vehicle.Gear());
}

}  // namespace

void TestDriveHud::OnStart() {
    Box& safe = Area(*Get<Box>(), "Safe", {});
    safe.Owner().Add<SafeAreaFit>();
    Owner().GetOrAdd<CorvaFontScaler>();
    AddButtons(safe);
    AddDashboard(safe);
    if (Vehicle* vehicle = TestDrive::I->Driven())
        DriveControls::Add(safe, *vehicle, TestDrive::I->Eye());
}

void TestDriveHud::AddButtons(Box& safe) {
    Box& title = safe.Add({.name = "Title",
        .anchor = {0.5f, 1},
        .pivot = float2(0.5f, 1),
        .pos = {0, -12},
        .size = {520, 52},
        .color = Navy.WithAlpha(0.9f),
        .corner = Corner});
    T(title, TX::T("TEST DRIVE") + "  ·  " + TestDrive::I->BusName(),
        {{0, 0}, {1, 1}, {14, 0}, {-14, 0}},
        {.font = 20, .color = Gold, .align = Align::Centre, .bold = true, .bestFitFrom = 11});

    float y = -38;
    const auto button = [&](const char* name, std::string words, std::function<void()> action) {
        Button& added = Btn(safe, std::move(words),
            {.name = name, .pos = {104, y}, .size = {184, 52}, .font = 17, .color = CardC},
            [action = std::move(action)] {
                SoundManager::playClick();
                action();
            });
        y -= 60;
        return Ref(added.Owner().Below<Text>(Find::All));
    };
    button("Back", TX::T("BACK"), [] { TestDrive::I->End(); });
    night = button("Night", "", [] { TestDrive::I->ToggleNight(); });
    view = button("View", "", [] { TestDrive::I->NextView(); });

    button("Photo", TX::T("PHOTO"), [] { TestDrive::I->TakePhoto(); });

    Box& lines = safe.Add({.name = "Hint",
        .anchor = {0.5f, 1},
        .pivot = float2(0.5f, 1),
        .pos = {0, -72},
        .size = {620, 42},
        .color = Navy.WithAlpha(0.75f),
        .corner = Corner});
    hint = T(lines, TX::T("Arrows drive, space brakes, C changes the view, Q and E look aside"),
        {{0, 0}, {1, 1}, {12, 0}, {-12, 0}},
        {.font = 15, .align = Align::Centre, .bestFitFrom = 10});
}

void TestDriveHud::AddDashboard(Box& safe) {
    constexpr int Segments = 22;
    constexpr float Width = 360, Step = (Width - 40) / Segments;
    Box& board = safe.Add({.name = "Dashboard",
        .anchor = {0.5f, 0},
        .pivot = float2(0.5f, 0),
        .pos = {0, 14},
        .size = {Width, 118},
        .color = Navy.WithAlpha(0.88f),
        .corner = 16});
    speed = T(board, "0",
        {.pos = {24, -10}, .size = {150, 66}, .font = 58, .align = Align::Right, .bold = true});
    T(board, "km/h", {.pos = {182, -42}, .size = {70, 24}, .font = 17, .color = Muted});
    gear = T(board, "N",
        {.pos = {250, -14},
            .size = {90, 40},
            .font = 34,
            .color = Gold,
            .align = Align::Right,
            .bold = true});
    rpm = T(board, "",
        {.pos = {230, -54}, .size = {110, 20}, .font = 13, .color = Muted, .align = Align::Right});
    for (int i = 0; i < Segments; ++i) {
        Box& segment = Plain(board, {.name = "Segment",
                                        .pos = {20 + i * Step, -82},
                                        .size = {Step - 3, 20},
                                        .color = White,
                                        .corner = 2});
        segments.push_back(segment.Component::Get<Image>());
    }
}

void TestDriveHud::OnFrame(float) {
    const TestDrive& drive = *TestDrive::I;
    night->Set(drive.IsNight() ? TX::T("DAY") : TX::T("NIGHT"));
    view->Set(TX::T(drive.ViewName()));
    if (hintSeconds > 0 && (hintSeconds -= Clock::RealFrameTime()) <= 0)
        hint->Owner().Parent()->SetActive(false);

    const Vehicle* vehicle = drive.Driven();
    if (!vehicle) return;
    speed->Set(std::to_string(int(std::round(std::abs(vehicle->Speed()) * 3.6f))));
    gear->Set(GearName(*vehicle));
    rpm->Set(TX::F("{0} rpm", int(vehicle->Rpm() / 50) * 50));
    const float share = vehicle->Rpm() / vehicle->MostRpm();
    for (size_t i = 0; i < segments.size(); ++i) {
        const float at = float(i) / segments.size();
        const Colour lit = at < 0.55f ? White : at < 0.8f ? Gold : Red;
        segments[i]->SetColor(at < share ? lit : White.WithAlpha(0.12f));
    }
}
