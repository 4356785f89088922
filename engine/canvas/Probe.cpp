/*
 * Finds a box by name or words and plays the player's hand on it: it works out the box's place in
 * pixels, feeds mouse or touch input there and steps the world so that the input is handled before
 * the call returns. The place is taken before the first press, since the press may destroy the
 * box.
 */
#include "engine/canvas/Probe.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Control.h"
#include "engine/canvas/Text.h"
#include "engine/device/Input.h"
#include "engine/objects/World.h"

namespace {

constexpr int DragFrames = 5;
constexpr double ReadingSeconds = 1;  // nobody presses what he hasn't read
constexpr float PinchPixels = 60;  // from the middle to each finger

void MouseTo(float2 place) {
    Input::MoveMouse(place);
    World::Step();
}

// The release is given the pause as well as the press, so two calls make a slow, deliberate click.
void Hold(bool down) {
    Input::PressButton(0, down, ReadingSeconds);
    World::Step();
}

}  // namespace

Probe::Probe(std::string_view nameOrWords) {
    // A name wins over words: texts are compared when no object has that name. Among equals the
    // first in the list is taken.
    const std::vector<Box*> all = FindAll<Box>();
    auto found = std::ranges::find(
        all, nameOrWords, [](const Box* each) { return each->Owner().name; });
    if (found == all.end()) {
        found = std::ranges::find_if(all, [&](const Box* each) {
            const Text* text = each->Get<Text>();
            return text && text->Get() == nameOrWords;
        });
    }
    if (found != all.end()) box = *found;
}

std::string Probe::Words() const {
    const Text* text = box ? box->Owner().Below<Text>() : nullptr;
    return text ? text->Get() : "";
}

Colour Probe::Color() const {
    const Graphic* graphic = box ? box->Get<Graphic>() : nullptr;
    return graphic ? graphic->Color() : Colour{0, 0, 0, 0};
}

Rect Probe::Place() const {
    const Canvas* canvas = box ? box->GetCanvas() : nullptr;
    if (!canvas) return {};
    // Two opposite corners are enough for a box that isn't turned.
    const std::array<float2, 4> corners = box->Corners();
    const float2 low = canvas->ToScreen(corners[0]), high = canvas->ToScreen(corners[2]);
    return {low.x, low.y, high.x, high.y};
}

bool Probe::CanPress() const {
    // Looks upward, because a probe found by its words holds the label and not the button around
    // it.
    const Control* control = box ? box->Owner().Above<Control>() : nullptr;
    return control && control->CanPress();
}

bool Probe::Press() {
    if (!box) return false;
    MouseTo(Place().Centre());
    Hold(true);
    Hold(false);
    return true;
}

bool Probe::DoubleClick() {
    if (!Press()) return false;
    // No pause here, unlike in Hold(), so this counts as the second half. It doesn't touch the
    // box, which the first click may have removed.
    for (const bool down : {true, false}) {
        Input::PressButton(0, down);
        World::Step();
    }
    return true;
}

bool Probe::Type(std::string_view letters) {
    if (!Press()) return false;
    Input::Type(letters);
    World::Step();
    return true;
}

bool Probe::Drag(float2 pixels) {
    if (!box) return false;
    // Kept from the start, so a widget that follows the finger doesn't bend the path.
    const float2 from = Place().Centre();
    MouseTo(from);
    Hold(true);
    for (int i = 1; i <= DragFrames; ++i)
        MouseTo(from + pixels * (i / float(DragFrames)));
    Hold(false);
    return true;
}

bool Probe::Pinch(float factor) {
    if (!box) return false;
    const float2 middle = Place().Centre();
    auto fingers = [&](Touch::State state, float share) {
        // For a factor of 2 each finger goes from 60 to 120 pixels off the middle, in steps of 12.
        const float2 apart{PinchPixels * Blend(1.0f, factor, share), 0};
        Input::PressTouch(0, state, middle - apart);
        Input::PressTouch(1, state, middle + apart);
        World::Step();
    };
    fingers(Touch::State::Began, 0);
    for (int i = 1; i <= DragFrames; ++i)
        fingers(Touch::State::Moved, i / float(DragFrames));
    fingers(Touch::State::Ended, 1);
    return true;
}
