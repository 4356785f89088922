/*
 * Collects quads and texts for the current frame in one lasting store. Begin empties it at the
 * first call of a new frame and hands out a painter clipped to the window, so each drawing call
 * goes through it first.
 */
#include "engine/canvas/DebugBoxes.h"

#include "engine/base/Clock.h"
#include "engine/canvas/Painter.h"
#include "engine/canvas/text/Font.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"

namespace {

struct Drawn {
    QuadList quads;
    std::vector<TextLayout> texts;  // they keep their letters
    int64_t frame = 0;
};
Drawn& drawn = *new Drawn;

Painter Begin() {
    if (drawn.frame != Clock::FrameNumber()) drawn = {.frame = Clock::FrameNumber()};
    const float2 window = Device::Now().screen;
    return {.quads = &drawn.quads, .clip = {0, 0, window.x, window.y}};
}

void Write(const Rect& place, std::string_view text, const TextFormat& format, Colour colour) {
    // Begin may empty the texts, so it comes before the new one is added.
    Painter painter = Begin();
    drawn.texts.push_back(LayText(text, format, place.Size(), 1));
    painter.Letters(drawn.texts.back(), place.At({0, 1}), colour);
}

}  // namespace

void DebugBoxes::Box(const Rect& place, Colour colour) {
    Painter painter = Begin();
    painter.SetTexture(nullptr);
    painter.Quad(place, float4(0), painter.Ink(colour));
}

void DebugBoxes::Text(const Rect& place, std::string_view text, int size, Colour colour) {
    Write(place, text, {.size = size}, colour);
}

bool DebugBoxes::Button(const Rect& place, std::string_view text, int size, Colour colour) {
    Box(place, colour);
    Write(place, text, {.size = size, .align = Align::Centre}, {1, 1, 1, 1});
    return Input::ButtonUp(0) && place.Has(Input::Mouse());
}

const QuadList& DebugBoxes::Quads() {
    // Without this, a frame that draws nothing would still show the boxes of an earlier one.
    Begin();
    return drawn.quads;
}
