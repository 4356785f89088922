/*
 * Moves a content box behind a viewport by drag, wheel or bar. Input shifts the content at once,
 * and Settle() then brings it back within its limits and fits the bar's handle. OnLate() measures
 * the speed while a drag lasts, lets the content glide on afterwards and reports movement once a
 * frame, whoever caused it.
 */
#include "engine/canvas/ScrollView.h"

#include "engine/base/Clock.h"
#include "engine/canvas/Box.h"

namespace {

constexpr float SmallestStep = 0.01f;  // units; nobody sees less, and rounding makes as much
constexpr float SlowestSpeed = 5;      // units a second
constexpr float SpeedMemory = 0.05f;   // seconds of a drag that its speed is taken from

float2 LowerLeft(const Rect& rect) {
    return {rect.left, rect.bottom};
}

}  // namespace

float2 ScrollView::Room() const {
    // Negative on an axis where the content is smaller than the viewport.
    return content && viewport ? content->OnParent().Size() - viewport->Local().Size() : float2(0);
}

float2 ScrollView::Position() const {
    const float2 room = Room();
    if (room == float2(0)) return {0, 1};
    const float2 passed = LowerLeft(viewport->Local()) - LowerLeft(content->OnParent());
    return {room.x > 0 ? passed.x / room.x : 0, room.y > 0 ? passed.y / room.y : 1};
}

void ScrollView::SetPosition(float2 position) {
    if (!content || !viewport) return;
    // Room may be negative: with content 60 high in a viewport of 100, position 1 gives -40, which
    // sets the upper edges flush.
    const float2 passed = glm::clamp(position, 0.0f, 1.0f) * Room();
    MoveBy(LowerLeft(viewport->Local()) - passed - LowerLeft(content->OnParent()));
}

void ScrollView::MoveBy(float2 units) {
    units *= float2(horizontal, vertical);
    // Skipping tiny steps keeps the rounding in Settle() from moving the content, and so from
    // reporting movement, in frame after frame.
    if (content && glm::length(units) > SmallestStep) content->SetPos(content->Pos() + units);
}

void ScrollView::Stop() {
    speed = float2(0);
    dragged = false;
}

void ScrollView::Settle() {
    SetPosition(Position());
    if (!bar || !handle || !content || !viewport) return;

    const int axis = BarAxis();
    const float size = viewport->Local().Size()[axis] /
                       std::max(content->OnParent().Size()[axis], 1.0f);
    bar->Owner().SetActive(size < 1);
    if (size >= 1) return;
    float2 low{0}, high{1};
    // A viewport of 300 on content of 1200 gives a size of 0.25; at position 0.5 the handle spans
    // 0.375 to 0.625.
    low[axis] = Position()[axis] * (1 - size);
    high[axis] = low[axis] + size;
    handle->SetAnchors(low, high);
}

void ScrollView::FollowBar(float2 screenPoint) {
    if (!bar || !handle) return;
    const int axis = BarAxis();
    const Rect area = bar->Local();
    const float2 share = (bar->FromScreen(screenPoint) - LowerLeft(area)) / area.Size();
    const float size = handle->AnchorMax()[axis] - handle->AnchorMin()[axis];
    float2 position = Position();
    // Undoes the sum in Settle() with the handle's middle under the finger: (0.5 - 0.125) / 0.75
    // is 0.5 again.
    position[axis] = (share[axis] - size / 2) / std::max(1 - size, 0.001f);
    Stop();
    SetPosition(position);
    Settle();
}

void ScrollView::OnLate(float) {
    if (!content) return;
    const float dt = Clock::RealFrameTime();
    const float2 moved = content->Pos() - seenAt;
    if (dragged) {
        // Blends by the frame's share of the memory: a frame of 0.01 seconds counts for a fifth.
        speed = dt > 0 ? Blend(speed, moved / dt, dt / SpeedMemory) : speed;
    } else if (speed != float2(0)) {
        MoveBy(speed * dt);
        // A power of the time, so the glide slows alike at any frame rate.
        speed *= std::pow(slowDown, dt);
        if (glm::length(speed) < SlowestSpeed) Stop();
    }
    Settle();
    if (content->Pos() == seenAt) return;
    seenAt = content->Pos();
    OnMoved(Position());
}

void ScrollView::OnDisable() {
    Stop();
    PointerListener::OnDisable();
}

bool ScrollView::Hears(PointerCall call) const {
    // Grab, BeginDrag and EndDrag come along with Drag and needn't be asked for.
    return call == PointerCall::Drag || (call == PointerCall::Wheel && unitsPerNotch != 0);
}

void ScrollView::Hear(PointerCall call, const PointerEvent& event) {
    if (!content || !viewport) return;
    const float2 finger = viewport->FromScreen(event.place);
    switch (call) {
    case PointerCall::Grab: return Stop();
    case PointerCall::BeginDrag:
        dragged = true;
        // Keeping the offset, not adding up movements, holds the content to the same spot under
        // the finger even after it was stopped at an edge.
        grip = content->Pos() - finger;
        return;
    case PointerCall::Drag:
        // Stop() ends a drag early, for instance when the wheel turns; the rest of it is then
        // ignored.
        if (!dragged) return;
        MoveBy(finger + grip - content->Pos());
        return Settle();
    case PointerCall::EndDrag: dragged = false; return;
    case PointerCall::Wheel:
        Stop();
        // MoveBy() drops the axis that is locked, so a view without vertical scrolling goes
        // sideways instead.
        MoveBy(float2(vertical ? 0 : 1, -1) * event.notches * unitsPerNotch);
        return Settle();
    default: return;
    }
}
