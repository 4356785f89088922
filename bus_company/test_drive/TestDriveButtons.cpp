#include "bus_company/test_drive/TestDriveButtons.h"

#include "app/fit/SafeAreaFit.h"
#include "app/sound/SoundManager.h"
#include "bus_company/look/BorderButton.h"
#include "bus_company/test_drive/CorvaTestDrive.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"

TestDriveButtons& TestDriveButtons::Make() {
    Canvas& canvas = Canvas::Make("TD_Hud", 120);
    canvas.reference = float2(1920, 1080);
    canvas.match = 1;
    auto& buttons = canvas.Owner().Add<TestDriveButtons>();
    buttons.Build();
    return buttons;
}

void TestDriveButtons::Build() {
    CorvaTestDrive& drive = *CorvaTestDrive::I;
    Box& safe = Area(*Get<Box>(), "Safe", {});
    safe.Owner().Add<SafeAreaFit>();

    Box& title = Plain(safe, {.name = "TitleFrame",
                                 .anchor = {0.5f, 1},
                                 .pos = {0, -16},
                                 .size = {760, 80},
                                 .color = Gold,
                                 .corner = Corner + 4});
    Box& words = Plain(title, {.name = "Title", .color = Navy.WithAlpha(1), .corner = Corner});
    words.Fill(4);
    T(words, TX::T("TEST DRIVE") + "  ·  " + drive.BusName(), {{0, 0}, {1, 1}, {14, 4}, {-14, -4}},
        {.font = 32, .color = Gold, .align = Align::Centre, .bold = true, .bestFitFrom = 14});

    constexpr float2 Size{260, 80};
    const auto button = [&](const char* name, std::string label, const char* icon, float2 anchor,
                            float2 pos, float2 size, std::function<void()> action,
                            bool main = false) -> Ref<Object> {
        return AddBorderButton(safe, {.name = name, .anchor = anchor, .pos = pos, .size = size},
            std::move(label), icon, std::move(action), main)
            .Owner()
            .Parent();
    };
    const auto toggleNight = [&drive] { drive.ToggleNight(); };
    button("Back", TX::T("BACK"), "Corva/UI/ic_back", {0, 1}, {154, -56}, Size,
        [&drive] { drive.End(); });
    night = button(
        "Night", TX::T("NIGHT"), "Corva/UI/ic_moon", {0, 1}, {154, -148}, Size, toggleNight);
    day = button("Day", TX::T("DAY"), "Corva/UI/ic_sun", {0, 1}, {154, -148}, Size, toggleNight);
    button("Photo", TX::T("PHOTO"), "Corva/UI/ic_camera", {0, 1}, {154, -240}, Size,
        [&drive] { drive.TakePhoto(); });
    getOut = button("GetOut", TX::T("GET OUT"), "Corva/UI/ic_getout", {0, 0.5f}, {154, 144}, Size,
        [&drive] { drive.GetOut(); });
    getIn = button(
        "GetIn", TX::T("GET IN"), "Corva/UI/ic_getin", {1, 0}, {-200, 380}, {300, 100},
        [&drive] { drive.GetIn(); }, true);

    view = button("View", TX::T(drive.ViewName()), "Corva/UI/ic_video", {1, 1}, {-164, -56},
        {280, 80}, [&drive] { drive.NextView(); });
    viewName = view->Below<Text>(Find::All);

    Box& line = Plain(safe, {.name = "Hint",
                                .anchor = {0.5f, 1},
                                .pos = {0, -108},
                                .size = {840, 62},
                                .color = Navy.WithAlpha(0.8f),
                                .corner = Corner});
    hint = T(line, "", {{0, 0}, {1, 1}, {14, 4}, {-14, -4}},
        {.font = 24, .align = Align::Centre, .bestFitFrom = 12});
    HideHint();
    OnFrame(0);
}

void TestDriveButtons::ShowHint(std::string words, float seconds) {
    hint->Set(std::move(words));
    hint->Owner().Parent()->SetActive(true);
    hintSeconds = seconds;
}

void TestDriveButtons::HideHint() {
    hint->Owner().Parent()->SetActive(false);
}

void TestDriveButtons::OnFrame(float) {
    const CorvaTestDrive& drive = *CorvaTestDrive::I;
    night->SetActive(drive.HasLighting() && !drive.IsNight());
    day->SetActive(drive.HasLighting() && drive.IsNight());
    view->SetActive(drive.Driving());
    viewName->Set(TX::T(drive.ViewName()));
    getIn->SetActive(drive.CanGetIn());
    getOut->SetActive(drive.CanGetOut());
    if (hintSeconds > 0 && (hintSeconds -= Clock::RealFrameTime()) <= 0) HideHint();
}
