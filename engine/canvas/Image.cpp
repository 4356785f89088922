/*
 * Turns the settings of a graphic into vertices for a Painter. Image::Draw works out two
 * rectangles, the place on the canvas and the part of the texture shown there, adjusts them for
 * aspect and fill, and hands them on to be drawn as slices, a sector, a rounded box or a plain
 * quad. RawImage goes straight to the quad. The setters ignore an equal value; otherwise they
 * store it and reach the box through Changed.
 */
#include "engine/canvas/Image.h"

#include "engine/canvas/Painter.h"

#include <array>
#include <cmath>

namespace {

void DrawPlain(Painter& painter, const Rect& place, const Rect& part, uint32_t ink) {
    const Painter::Border columns[] = {{place.left, part.left}, {place.right, part.right}};
    const Painter::Border rows[] = {{place.bottom, part.bottom}, {place.top, part.top}};
    painter.Net(columns, rows, ink);
}

}  // namespace

void Graphic::SetColor(Colour value) {
    if (color == value) return;
    color = value;
    Changed();
}

void Graphic::Changed() {
    if (Box* box = Get<Box>()) box->Touch();
}

void Image::SetSprite(Sprite value) {
    if (sprite == value) return;
    sprite = std::move(value);
    Changed();
}

void Image::SetFill(float amount) {
    // Clamped before the comparison, so that 1.5 on a full image counts as no change.
    amount = Clamp01(amount);
    if (fill == amount) return;
    fill = amount;
    Changed();
}

void Image::Draw(Painter& painter) {
    painter.SetTexture(sprite.texture);
    const uint32_t ink = painter.Ink(color);
    Rect place = painter.area, part;
    if (const Texture* texture = sprite.texture.Get()) {
        const float2 whole(texture->Width(), texture->Height());
        // Slices take the whole area, so aspect, fill and corner have no say here. Without a
        // texture this kind is drawn like a plain one.
        if (kind == Kind::Sliced) return DrawSliced(painter, whole, ink);
        part = Part(whole);
        // Canvas units per pixel of the sprite, on each axis. A 100 by 50 sprite in a 200 by 200
        // box gives (2, 4): Inside cuts the place to 200 by 100, Cover shows the middle half of
        // the sprite's width.
        const float2 room = place.Size() / (part.Size() * whole);
        if (aspect == Aspect::Inside)
            place = place.Middle(place.Size() * std::min(room.x, room.y) / room);
        if (aspect == Aspect::Cover)
            part = part.Middle(part.Size() * room / std::max(room.x, room.y));
    }
    if (kind == Kind::Filled) {
        if (fill <= 0) return;
        if (fillFrom == FillFrom::Round && fill < 1) return DrawSector(painter, place, part, ink);
        // Both are cut by the same share, so the texture is cropped and not squeezed. A full round
        // fill comes here too and stays whole, as Filled has no case for it.
        place = Filled(place);
        part = Filled(part);
    }
    if (corner > 0 && !sprite.texture) return painter.Round(place, corner, ink);
    DrawPlain(painter, place, part, ink);
}

Rect Image::Filled(Rect whole) const {
    const float2 filled = whole.Size() * fill;
    if (fillFrom == FillFrom::Left) whole.right = whole.left + filled.x;
    if (fillFrom == FillFrom::Right) whole.left = whole.right - filled.x;
    if (fillFrom == FillFrom::Bottom) whole.top = whole.bottom + filled.y;
    if (fillFrom == FillFrom::Top) whole.bottom = whole.top - filled.y;
    return whole;
}

// What the sprite shows of its texture, 0 to 1.
Rect Image::Part(float2 whole) const {
    const float4& area = sprite.area;
    if (area == float4(0)) return {0, 0, 1, 1};
    return {area.x / whole.x, area.y / whole.y, (area.x + area.z) / whole.x,
        (area.y + area.w) / whole.y};
}

void Image::DrawSliced(Painter& painter, float2 whole, uint32_t ink) const {
    // The borders keep their width, and shrink when there is no room for both.
    auto slices = [this](float from, float to, float shownFrom, float shownTo, float2 border,
                      float pixels) {
        const float2 units = border / float(borderMultiplier), share = border / pixels;
        // Two borders of 20 units in a width of 30 are scaled by 0.75 to 15 each. The 0.001 avoids
        // a division by zero when there are no borders.
        const float2 wide = units *
                            std::min(1.0f, (to - from) / std::max(units.x + units.y, 0.001f));
        return std::array<Painter::Border, 4>{{{from, shownFrom},
            {from + wide.x, shownFrom + share.x}, {to - wide.y, shownTo - share.y}, {to, shownTo}}};
    };
    const Rect &place = painter.area, part = Part(whole);
    const float4& border = sprite.border;
    painter.Net(
        slices(place.left, place.right, part.left, part.right, {border.x, border.z}, whole.x),
        slices(place.bottom, place.top, part.bottom, part.top, {border.y, border.w}, whole.y), ink);
}

void Image::DrawSector(Painter& painter, const Rect& place, const Rect& part, uint32_t ink) const {
    // `share` counts from the middle, -1 to 1 on each axis.
    auto vertex = [&](float2 share, float2 aside, uint32_t colour) {
        const float2 at = (share + 1.0f) * 0.5f;
        return painter.Vertex(place.At(at) + aside, part.At(at), colour);
    };
    auto edge = [](float turn) {
        const float angle = turn * 2 * std::numbers::pi_v<float>;
        const float2 along{std::sin(angle), std::cos(angle)};
        // Dividing by the larger part moves the point from the circle out to the edge of the
        // square: a turn of 0.125 gives the corner (1, 1).
        return along / std::max(std::abs(along.x), std::abs(along.y));
    };
    const uint32_t middle = vertex({0, 0}, {0, 0}, ink);
    uint32_t last = vertex(edge(0), {0, 0}, ink);
    // The four corners, then the top again. A fill of 0.5 makes triangles that end at 0.125, 0.375
    // and 0.5, so the outline bends only at corners of the box.
    for (float turn : {0.125f, 0.375f, 0.625f, 0.875f, 1.0f}) {
        const uint32_t next = vertex(edge(std::min(turn, fill)), {0, 0}, ink);
        painter.Triangle(middle, last, next);
        last = next;
        if (turn >= fill) break;
    }

    // Its two straight sides fade over a pixel.
    for (float turn : {0.0f, fill}) {
        // Scaled by the size first, since a right angle in shares is not one on a box that is not
        // square.
        const float2 along = glm::normalize(edge(turn) * place.Size());
        // Points out of the sector: to the left of the side at the top, and to the right of the
        // other one, both seen from the middle.
        const float2 aside = float2(-along.y, along.x) * (turn == 0 ? 1.0f : -1.0f) *
                             painter.Pixel();
        const uint32_t faded = Painter::Faded(ink);
        const uint32_t near = vertex({0, 0}, aside, faded), far = vertex(edge(turn), aside, faded);
        const uint32_t end = vertex(edge(turn), {0, 0}, ink);
        painter.Triangle(middle, near, far);
        painter.Triangle(middle, far, end);
    }
}

void RawImage::Draw(Painter& painter) {
    const Ref<Texture>& shown = texture;
    const float4 part = shown ? float4(uv) : float4(0);
    painter.SetTexture(shown);
    DrawPlain(painter, painter.area, {part.x, part.y, part.z, part.w}, painter.Ink(color));
}
