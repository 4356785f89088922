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
    amount = Clamp01(amount);
    if (fill == amount) return;
    fill = amount;
    Changed();
}

void Image::Draw(Painter& painter) {
    Rect place = painter.area;
    const uint32_t ink = painter.Ink(color);
    const Texture* texture = sprite.texture.Get();
    painter.SetTexture(sprite.texture);
    if (!texture && corner > 0 && kind != Kind::Filled) return painter.Round(place, corner, ink);

    const float2 whole = texture ? float2(texture->Width(), texture->Height()) : place.Size();
    const float4 area = sprite.area == float4(0) ? float4(0, 0, whole) : sprite.area;
    const float2 pixels{area.z, area.w};
    Rect part{area.x / whole.x, area.y / whole.y, (area.x + area.z) / whole.x,
        (area.y + area.w) / whole.y};

    const float2 room = place.Size() / pixels;
    if (aspect == Aspect::Inside) place = place.Middle(pixels * std::min(room.x, room.y));
    if (aspect == Aspect::Cover) part = part.Middle(part.Size() * room / std::max(room.x, room.y));

    if (kind == Kind::Filled) return DrawFilled(painter, place, part, ink);
    if (kind == Kind::Plain || sprite.border == float4(0))
        return DrawPlain(painter, place, part, ink);

    // The borders keep their width, and shrink when there is no room for both.
    auto slices = [&](float2 edges, float2 shown, float2 border, float size) {
        const float2 units = border / float(borderMultiplier), share = border / size;
        const float2 wide = units * std::min(1.0f, (edges.y - edges.x) / (units.x + units.y));
        return std::array<Painter::Border, 4>{
            {{edges.x, shown.x}, {edges.x + wide.x, shown.x + share.x},
                {edges.y - wide.y, shown.y - share.y}, {edges.y, shown.y}}};
    };
    const float4& border = sprite.border;
    painter.Net(
        slices({place.left, place.right}, {part.left, part.right}, {border.x, border.z}, whole.x),
        slices({place.bottom, place.top}, {part.bottom, part.top}, {border.y, border.w}, whole.y),
        ink);
}

void Image::DrawFilled(Painter& painter, Rect place, Rect part, uint32_t ink) const {
    if (fill <= 0) return;
    if (fillFrom == FillFrom::Round && fill < 1) return DrawSector(painter, place, part, ink);
    for (Rect* each : {&place, &part}) {
        const float2 filled = each->Size() * fill;
        if (fillFrom == FillFrom::Left) each->right = each->left + filled.x;
        if (fillFrom == FillFrom::Right) each->left = each->right - filled.x;
        if (fillFrom == FillFrom::Bottom) each->top = each->bottom + filled.y;
        if (fillFrom == FillFrom::Top) each->bottom = each->top - filled.y;
    }
    DrawPlain(painter, place, part, ink);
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
        return along / std::max(std::abs(along.x), std::abs(along.y));
    };
    const uint32_t middle = vertex({0, 0}, {0, 0}, ink);
    uint32_t last = vertex(edge(0), {0, 0}, ink);
    for (float turn : {0.125f, 0.375f, 0.625f, 0.875f, 1.0f}) {
        const uint32_t next = vertex(edge(std::min(turn, fill)), {0, 0}, ink);
        painter.Triangle(middle, last, next);
        last = next;
        if (turn >= fill) break;
    }

    // Its two straight sides fade over a pixel.
    for (float turn : {0.0f, fill}) {
        const float2 along = glm::normalize(edge(turn) * place.Size());
        const float2 aside = float2(-along.y, along.x) * (turn == 0 ? 1.0f : -1.0f) *
                             painter.Pixel();
        const uint32_t faded = ink & 0x00FFFFFF;
        const uint32_t near = vertex({0, 0}, aside, faded), far = vertex(edge(turn), aside, faded);
        const uint32_t end = vertex(edge(turn), {0, 0}, ink);
        painter.Triangle(middle, near, far);
        painter.Triangle(middle, far, end);
    }
}

void RawImage::Draw(Painter& painter) {
    const float4& shown = uv;
    painter.SetTexture(texture);
    DrawPlain(painter, painter.area, {shown.x, shown.y, shown.z, shown.w}, painter.Ink(color));
}
