#include "bus_company/test_drive/TestDriveCurtain.h"

#include "app/loading/Panorama.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"

namespace {

constexpr int OverEverything = 30'000;
constexpr float BarWidth = 1040;

}  // namespace

TestDriveCurtain& TestDriveCurtain::Make(const std::string& busName) {
    Canvas& canvas = Canvas::Make("TD_Fader", OverEverything);
    canvas.reference = float2(1920, 1080);
    canvas.match = 1;
    canvas.Owner().tag = Tag;
    canvas.Owner().Add<Group>().opacity = 0;
    auto& curtain = canvas.Owner().Add<TestDriveCurtain>();
    curtain.Build(busName);
    return curtain;
}

void TestDriveCurtain::Build(const std::string& busName) {
    Box& cover = Get<Box>()->Add({.name = "Fader", .color = Colour{0.02f, 0.04f, 0.09f, 1}});
    cover.Fill();
    Box& whole = Area(cover, "Art", {});
    art = whole.Owner();
    Area(whole, "Bg", {}).Owner().Add<Panorama>().takesTouches = false;
    Box& shade = Plain(whole, {.name = "BottomShade", .color = Colour{0.02f, 0.05f, 0.1f, 0.7f}});
    shade.SetAnchors({0, 0}, {1, 0.1f});
    shade.SetOffsets({0, 0}, {0, 0});

    const auto line = [&](std::string words, float2 anchor, float y, int font, Colour colour) {
        return Ref(&T(whole, std::move(words),
            {.anchor = anchor,
                .pos = {0, y},
                .size = {1400, font * 1.6f},
                .font = font,
                .color = colour,
                .align = Align::Centre,
                .bold = font > 30}));
    };
    line(TX::T("TEST DRIVE"), {0.5f, 1}, -90, 64, Gold);
    line(busName, {0.5f, 1}, -190, 36, White);
    percent = line("", {0.5f, 0}, 20, 24, White.WithAlpha(0.8f));
    Box& rail = whole.Add({.name = "LoadBar",
        .anchor = {0.5f, 0},
        .pivot = float2(0.5f, 0),
        .pos = {0, 72},
        .size = {BarWidth, 10},
        .color = White.WithAlpha(0.15f),
        .corner = 5});
    bar = rail.Add({.name = "Fill",
        .anchor = {0, 0.5f},
        .pivot = float2(0, 0.5f),
        .size = {0, 10},
        .color = Gold,
        .corner = 5});
    ShowBar();
}

void TestDriveCurtain::ShowBar() {
    bar->SetSize({BarWidth * shown, bar->Size().y});
    percent->Set(TX::T("Loading") + "  " + std::to_string(int(std::nearbyint(shown * 100))) + "%");
}

void TestDriveCurtain::OnFrame(float) {
    constexpr float SharePerSecond = 0.6f;
    if (shown == target || !art->Active()) return;
    shown = MoveTowards(shown, target, SharePerSecond * Clock::RealFrameTime());
    ShowBar();
}

void TestDriveCurtain::HideArt() {
    art->SetActive(false);
}

Routine TestDriveCurtain::Fade(float to, float seconds) {
    constexpr float LongestStep = 0.05f;  // one slow frame must not swallow it
    auto& canvas = *Get<Canvas>();
    canvas.SetEnabled(true);
    Group& group = *Get<Group>();
    group.takesTouches = to > 0;  // what is seen through it again can be pressed again
    const float from = group.opacity;
    for (float passed = 0; passed < seconds;
         passed += std::min(Clock::RealFrameTime(), LongestStep)) {
        group.opacity = Blend(from, to, SmoothStep(0, 1, passed / seconds));
        co_await NextFrame();
    }
    group.opacity = to;
    canvas.SetEnabled(to > 0);
}
