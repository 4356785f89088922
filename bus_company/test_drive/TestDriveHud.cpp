#include "bus_company/test_drive/TestDriveHud.h"

#include "app/fit/SafeAreaFit.h"
#include "bus_company/look/CorvaFont.h"
#include "bus_company/test_drive/CorvaTestDrive.h"
#include "vehicles/driving/DashTexts.h"
#include "vehicles/driving/controls/ButtonManager.h"
#include "vehicles/driving/controls/ClearDials.h"
#include "vehicles/driving/controls/DriveControls.h"

void TestDriveHud::OnStart() {
    Box& safe = Area(*Get<Box>(), "Safe", {});
    safe.Owner().Add<SafeAreaFit>();
    Owner().GetOrAdd<CorvaFontScaler>();
    Box& dashboard = AddDashboard(safe);
    if (Vehicle* vehicle = CorvaTestDrive::I->Driven()) {
        DriveControls::Add(safe, *vehicle, CorvaTestDrive::I->Eye());
        auto& dials = Owner().Add<ClearDials>();
        dials.overDashboard = 140;
        ButtonManager& lamps = ButtonManager::Add(
            safe, {.name = "Lamps", .anchor = {0.5f, 0}, .pos = {0, dials.overDashboard}});
        lamps.InitPlayer(&vehicle->Owner());
        dials.eye = CorvaTestDrive::I->Eye();
        dials.dashboard = dashboard;
        dials.lamps = lamps.Component::Get<Box>();
    }
}

Box& TestDriveHud::AddDashboard(Box& safe) {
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
    return board;
}

void TestDriveHud::OnFrame(float dt) {
    constexpr float NeedlePerSecond = 10;
    const CorvaTestDrive& drive = *CorvaTestDrive::I;
    const Vehicle* vehicle = drive.Driven();
    if (!vehicle) return;
    speed->Set(DashTexts::Speed(*vehicle));
    gear->Set(DashTexts::Gear(*vehicle));
    shownRpm = Blend(shownRpm, vehicle->Rpm(), Clamp01(NeedlePerSecond * dt));
    rpm->Set(DashTexts::Rpm(shownRpm));

    const size_t count = segments.size();
    const auto lit = size_t(std::nearbyint(Clamp01(shownRpm / vehicle->MostRpm()) * float(count)));
    for (size_t i = 0; i < count; ++i) {
        const float at = float(i) / float(count);
        const Colour light = at < 0.6f ? White : at < 0.85f ? Gold : Red;
        segments[i]->SetColor(i < lit ? light : White.WithAlpha(0.12f));
    }
}
