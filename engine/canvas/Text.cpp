/*
 * Holds the words and the format of a text, and measures or lays them out only when asked. The
 * results are kept until Set or SetFormat drops them through Rewritten, so a new setter that
 * affects the letters has to call it too.
 */
#include "engine/canvas/Text.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Painter.h"

void Text::Set(std::string value) {
    if (text == value) return;
    text = std::move(value);
    ++stamp;
    Rewritten();
}

void Text::SetFormat(TextFormat value) {
    if (format == value) return;
    format = std::move(value);
    Rewritten();
}

void Text::SetSize(int size) {
    TextFormat changed = format;
    changed.size = size;
    SetFormat(std::move(changed));
}

void Text::Rewritten() {
    // No real width or room is negative, so -1 marks each kept result as out of date.
    laidFor = float3(-1);
    width = heightFor = -1;
    if (Box* box = Get<Box>()) box->TouchSize();
}

float Text::WidthUnwrapped() const {
    if (width < 0) width = TextWidth(text, format);
    return width;
}

float Text::HeightFor(float room) const {
    if (heightFor != room) height = TextHeight(text, format, room);
    heightFor = room;
    return height;
}

// Shares the kept layout with Draw while size and scale agree. Without a box there is nothing to
// fit, and the format's size counts.
int Text::FittedSize() const {
    const Box* box = Get<Box>();
    const Canvas* canvas = box ? box->GetCanvas() : nullptr;
    return box ? LaidOut(box->Local().Size(), canvas ? canvas->Scale() : 1).fontSize : format.size;
}

const TextLayout& Text::LaidOut(float2 box, float pixelsPerUnit) const {
    const float3 room(box, pixelsPerUnit);
    if (laidFor != room) {
        layout = LayText(text, format, box, pixelsPerUnit);
        laidFor = room;
    }
    return layout;
}

void Text::Draw(Painter& painter) {
    const Rect& area = painter.area;
    painter.Letters(LaidOut(area.Size(), painter.pixelsPerUnit), area.At({0, 1}), color);
}
