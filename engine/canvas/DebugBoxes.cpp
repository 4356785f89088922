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
Drawn drawn;

Painter Begin() {
    if (drawn.frame != Clock::FrameNumber()) drawn = {.frame = Clock::FrameNumber()};
    const float2 window = Device::Now().screen;
    return {.quads = &drawn.quads, .clip = {0, 0, window.x, window.y}};
}

}  // namespace

void DebugBoxes::Box(const Rect& place, Colour colour) {
    Painter painter = Begin();
    painter.SetTexture(nullptr);
    painter.Quad(place, float4(0), painter.Ink(colour));
}

void DebugBoxes::Text(const Rect& place, std::string_view text, int size, Colour colour) {
    Painter painter = Begin();
    drawn.texts.push_back(LayText(text, {.size = size}, place.Size(), 1));
    painter.Letters(drawn.texts.back(), {place.left, place.top}, colour);
}

bool DebugBoxes::Button(const Rect& place, std::string_view text, int size, Colour colour) {
    Box(place, colour);
    Text(place, text, size);
    return Input::ButtonUp(0) && place.Has(Input::Mouse());
}

const QuadList& DebugBoxes::Quads() {
    Begin();
    return drawn.quads;
}
