/*
 * Shows the parts of a bus named Dashboard and Steer only while the main camera is near or
 * PhotoOpen is set. Attach gathers them and adds the component, whose OnFrame runs Check about
 * every 0.2 s of real time.
 */
#include "app/graphics/CorvaGraphics.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"

#include <algorithm>
#include <limits>

constexpr float CheckEvery = 0.2f;

void CorvaNearDetail::Attach(Object& bus) {
    if (bus.Get<CorvaNearDetail>()) return;
    std::vector<Ref<MeshRenderer>> parts;
    for (MeshRenderer* each : bus.AllBelow<MeshRenderer>(Find::All)) {
        const std::string& name = each->Owner().name;
        if (name == "Dashboard" || name == "Steer") parts.push_back(*each);
    }
    // A bus without such parts gets no component.
    if (parts.empty()) return;
    auto& detail = bus.Add<CorvaNearDetail>();
    detail.parts = std::move(parts);
    detail.next = Random::Float(0, CheckEvery);  // not all buses in the same frame
}

void CorvaNearDetail::OnFrame(float) {
    next -= Clock::RealFrameTime();
    if (next > 0) return;
    next = CheckEvery;
    Check();
}

void CorvaNearDetail::Check() {
    const Camera* eye = Camera::Main();
    if (!eye) return;
    float nearest = std::numeric_limits<float>::max();
    for (const Ref<MeshRenderer>& part : parts) {
        if (!part) continue;
        nearest = std::min(
            nearest, glm::distance(eye->Owner().Position(), part->WorldBox().Centre()));
    }
    // A narrow view brings things nearer: at 30 degrees zoom is 0.5, so a part 40 away counts as
    // 20.
    const float zoom = std::clamp(eye->fieldOfView / 60, 0.1f, 1.5f);
    const bool show = CorvaGraphics::PhotoOpen || nearest * zoom < ShowDistance;
    // The renderers are touched only when the answer changes; shown holds the new one from here
    // on.
    if (show == std::exchange(shown, show)) return;
    for (const Ref<MeshRenderer>& part : parts) {
        if (part) part->SetVisible(show);
    }
}
