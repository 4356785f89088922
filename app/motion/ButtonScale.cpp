/*
 * Scales and fades a button while it is held. OnStart takes the normal values and listens to the
 * pointer; Press and Release then choose a goal for MoveTo, which replaces the running animation.
 * Real frame time drives it, so a paused game does not hold it up.
 */
#include "app/motion/ButtonScale.h"

#include "engine/base/Clock.h"
#include "engine/canvas/Pointer.h"
#include "engine/sequences/Waits.h"

void ButtonScale::OnStart() {
    graphic = Get<Graphic>();
    normalScale = Owner().LocalScale();
    if (graphic) normalAlpha = graphic->Color().a;
    known = true;

    auto& events = Owner().GetOrAdd<PointerEvents>();
    events.down.push_back([this](const PointerEvent&) { Press(); });
    // A finger that slides off the button lets go of it too.
    for (auto* list : {&events.up, &events.exit}) {
        list->push_back([this](const PointerEvent&) { Release(); });
    }
}

void ButtonScale::OnDisable() {
    // A panel that is closed at the start hides its buttons before their first frame.
    if (known) Show(normalScale, normalAlpha);
}

void ButtonScale::Press() {
    MoveTo(normalScale * PRESSED_SCALE, PRESSED_ALPHA);
}

void ButtonScale::Release() {
    MoveTo(normalScale, normalAlpha);
}

void ButtonScale::MoveTo(float2 scale, float alpha) {
    if (!known) return;
    // Two animations at once would both write the scale. The new one sets out from what is there
    // now, so a quick release does not jump.
    Stop(animation);
    animation = Start(Animate(scale, alpha));
}

Routine ButtonScale::Animate(float2 scale, float alpha) {
    const float2 fromScale = Owner().LocalScale();
    const float fromAlpha = graphic ? graphic->Color().a : normalAlpha;
    for (float passed = 0; passed < DURATION;) {
        passed += Clock::RealFrameTime();
        // The last frame can overshoot: 0.12 of 0.1 seconds counts as 1.
        const float share = SmoothStep(std::min(passed / DURATION, 1.0f));
        Show(Blend(fromScale, scale, share), Blend(fromAlpha, alpha, share));
        co_await NextFrame();
    }
    Show(scale, alpha);
}

void ButtonScale::Show(float2 scale, float alpha) {
    if (Box* box = Get<Box>()) box->SetScale(scale);
    if (graphic) graphic->SetColor(graphic->Color().WithAlpha(alpha));
}
