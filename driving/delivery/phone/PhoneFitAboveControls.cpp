/*
 * Shrinks the telephone until it ends above the controls that share its columns. The check runs
 * when the window changes size, and otherwise once per recheckInterval of real time.
 */
#include "driving/delivery/phone/PhoneFitAboveControls.h"

#include "engine/base/Clock.h"
#include "engine/canvas/Image.h"
#include "engine/device/Device.h"

void PhoneFitAboveControls::OnLate(float) {
    const int2 window = Device::Now().screen;
    if (window == fittedFor && Clock::RealTime() < nextCheck) return;
    fittedFor = window;
    nextCheck = Clock::RealTime() + recheckInterval;
    Fit();
}

void PhoneFitAboveControls::Fit() {
    constexpr float Unseen = 0.01f, Notable = 0.001f;
    Box& phone = *Get<Box>();
    const float2 corner = phone.Corners()[2];
    // Measured at the largest scale, so which controls count doesn't depend on the present one.
    const float left = corner.x - phone.Width() * maxScale;
    float highest = -INFINITY;
    for (const Ref<Object>& controls : avoid) {
        if (!controls) continue;
        for (const Graphic* each : controls->AllBelow<Graphic>()) {
            if (!each->Working() || each->Color().a < Unseen) continue;
            const auto corners = each->Component::Get<Box>()->Corners();
            if (corners[0].x <= corner.x && corners[2].x >= left)
                highest = std::max(highest, corners[2].y);
        }
    }
    // With nothing below, highest stays -INFINITY, room is infinite and the clamp gives maxScale.
    const float room = (corner.y - highest - margin) / phone.Height();
    const float fitted = std::clamp(room, minScale, maxScale);
    if (std::abs(fitted - scale) <= Notable) return;
    scale = fitted;
    phone.SetScale(scale);
}
