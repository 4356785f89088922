#include "car_wash/screens/Siesta.h"

#include "app/adverts/AdvertNetwork.h"
#include "engine/base/Clock.h"
#include "engine/device/Input.h"

using namespace wash;

namespace {

bool SomebodyIsThere() {
    return Input::MouseMoved() != float2(0) || Input::Wheel() != 0 || Input::AnyHeld() ||
           Input::ButtonHeld(0) || Input::ButtonHeld(1) || !Input::Touches().empty();
}

}  // namespace

Siesta& Siesta::Add() {
    constexpr int OverPanels = 5;
    constexpr float2 Size{620, 150};
    Box& screen = *Canvas::Make("Siesta", OverPanels).Get<Box>();
    auto& siesta = screen.Owner().Add<Siesta>();
    Box& dimmed = screen.Add({.name = "Notice", .color = Shade});
    dimmed.Fill();
    Box& card = Plate(dimmed, {.anchor = {0.5f, 0.5f}, .size = Size, .corner = 20});
    Icon(card, "ic_moon", {64, -Size.y / 2}, 64, Sponge);
    T(card, "The car wash is resting",
        {.pos = {116, -30}, .size = {Size.x - 136, 36}, .font = 28, .bold = true});
    T(card, "Nobody was here for ten minutes. Touch anything to go on.",
        {.pos = {116, -72}, .size = {Size.x - 136, 54}, .font = 20, .color = Quiet});
    siesta.notice = dimmed.Owner();
    dimmed.Owner().SetActive(false);
    return siesta;
}

void Siesta::OnFrame(float) {
    alone = SomebodyIsThere() ? 0 : alone + Clock::RealFrameTime();
    const bool left = alone >= Patience;
    if (left && onlyWatches()) {
        if (!waiting) waiting = FindOne<CarWashBills>();
        if (waiting) waiting->wait = true;
        return;
    }
    if (!left && !AdvertNetwork::Showing()) return Wake();
    if (speed < 0) Sleep();
    notice->SetActive(left);
}

void Siesta::Sleep() {
    // Not quite 0: the game would take that for a menu that hangs, and start it again.
    constexpr float AsGoodAsStill = 1e-7f;
    speed = Clock::Scale();
    Clock::SetScale(AsGoodAsStill);
}

void Siesta::Wake() {
    if (waiting) waiting->wait = false;
    waiting = nullptr;
    if (speed < 0) return;
    Clock::SetScale(speed);
    speed = -1;
    if (notice) notice->SetActive(false);
}
