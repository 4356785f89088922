/*
 * Turns rects, letters, round shapes and nets into the vertices, indices and batches of a
 * QuadList. Points pass through the placement into pixels, colours through Ink into packed
 * numbers. SetTexture opens a batch or joins the last one, and Triangle counts into whichever is
 * last, so SetTexture has to come before the shapes that need it.
 */
#include "engine/canvas/Painter.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/text/Font.h"

#include <array>
#include <numbers>

namespace {

// Splits the outermost borders in two, half a pixel to either side; between them it fades.
std::span<const Painter::Border> Soften(
    std::span<const Painter::Border> borders, float pixel, std::array<Painter::Border, 6>& soft) {
    // Needs two borders at least, and four at most, as two are added and soft holds six. With a
    // pixel of 1, borders at 0 and 100 become -0.5, 0.5, 99.5 and 100.5, the outer two faded.
    size_t count = 0;
    const Painter::Border first = borders.front(), last = borders.back();
    soft[count++] = {first.place - pixel / 2, first.texture, true};
    soft[count++] = {first.place + pixel / 2, first.texture};
    for (const Painter::Border& inner : borders.subspan(1, borders.size() - 2))
        soft[count++] = inner;
    soft[count++] = {last.place - pixel / 2, last.texture};
    soft[count++] = {last.place + pixel / 2, last.texture, true};
    return {soft.data(), count};
}

}  // namespace

float Painter::Pixel() const {
    // The length of right is the pixels per unit, so 2 gives half a unit. The lower bound keeps a
    // box scaled to nothing from dividing by zero.
    return 1 / std::max(glm::length(place.right), 1e-6f);
}

void Painter::SetTexture(const Ref<Texture>& texture) {
    const float4 clipped = AsFloat4(clip);
    // A different clip needs a batch of its own. Within the same clip, plain colours join a batch
    // of letters, and a plain batch takes on the letters' texture when they follow.
    if (!quads->batches.empty() && quads->batches.back().clip == clipped) {
        Ref<Texture>& last = quads->batches.back().texture;
        if (last == texture || (!texture && last == letters)) return;
        if (!last && texture == letters) {
            last = letters;
            return;
        }
    }
    quads->batches.push_back({texture, clipped, static_cast<uint32_t>(quads->indices.size())});
}

uint32_t Painter::Ink(Colour colour, Colour times) const {
    float4 mixed = AsFloat4(colour) * AsFloat4(times);
    // A copy keeps the opacity of what it copies and takes its colour from copyFor.
    if (copyFor) mixed = AsFloat4(copyFor->color) * float4(1, 1, 1, mixed.a);
    return glm::packUnorm4x8(mixed * tint);
}

void Painter::Quad(const Rect& rect, const float4& uv, uint32_t ink) {
    const uint32_t first = Vertex({rect.left, rect.bottom}, {uv.x, uv.y}, ink);
    Vertex({rect.left, rect.top}, {uv.x, uv.w}, ink);
    Vertex({rect.right, rect.top}, {uv.z, uv.w}, ink);
    Vertex({rect.right, rect.bottom}, {uv.z, uv.y}, ink);
    Triangle(first, first + 1, first + 2);
    Triangle(first, first + 2, first + 3);
}

void Painter::Letters(const TextLayout& layout, float2 upperLeft, Colour colour) {
    if (layout.glyphs.empty()) return;
    // Set first, since SetTexture compares with it to let plain colours and letters share a batch.
    letters = layout.Letters();
    SetTexture(letters);

    // Letters are sharp only when they begin on a whole pixel.
    const Placement exact = place;
    // If the corner lands at 10.4 pixels, everything moves by -0.4. The exact placement comes back
    // at the end, or later shapes would be shifted too.
    if (place.Upright()) place.at += glm::round(place(upperLeft)) - place(upperLeft);
    const uint32_t ink = Ink(colour);
    uint32_t tagged = 0, tagInk = 0;
    for (const TextLayout::Glyph& glyph : layout.glyphs) {
        // 0 means no colour of its own. The ink is mixed anew just where the tag changes, and
        // takes on the text's opacity so that both fade together.
        if (glyph.colour != tagged) {
            tagged = glyph.colour;
            const float4 tag = glm::unpackUnorm4x8(tagged);
            tagInk = Ink({tag.r, tag.g, tag.b, tag.a * colour.a});
        }
        const Rect& letter = glyph.place;
        const float2 low = upperLeft + letter.At({0, 0}), high = upperLeft + letter.At({1, 1});
        Quad({low.x, low.y, high.x, high.y}, glyph.uv, tagged ? tagInk : ink);
    }
    place = exact;
}

void Painter::Round(const Rect& rect, float radius, uint32_t ink) {
    radius = std::min({radius, rect.Width() / 2, rect.Height() / 2});
    const float soft = Pixel() / 2;
    // More steps for larger corners: a radius of 16 pixels gets 4 * 1.5 = 6.
    const auto steps = static_cast<int>(
        std::clamp(std::sqrt(radius / Pixel()) * 1.5f, 2.0f, 16.0f));
    const uint32_t first = NextVertex();
    uint32_t count = 0;
    for (float2 side : {float2(1, 1), float2(-1, 1), float2(-1, -1), float2(1, -1)}) {
        const float2 middle = rect.Centre() + side * (rect.Size() * 0.5f - radius);
        for (int i = 0; i <= steps; ++i, ++count) {
            // Every second corner runs backwards, so that the points follow the outline without a
            // jump from one corner to the next.
            const float angle = (side.x * side.y > 0 ? i : steps - i) * std::numbers::pi_v<float> /
                                2 / steps;
            const float2 outwards = side * float2(std::cos(angle), std::sin(angle));
            Vertex(middle + outwards * (radius - soft), {0, 0}, ink);
            Vertex(middle + outwards * (radius + soft), {0, 0}, Faded(ink));
        }
    }
    // Even vertices are solid, odd ones faded. A fan from the first fills the middle, and the ring
    // around it closes through the modulo.
    for (uint32_t i = 0; i < count; ++i) {
        const uint32_t inner = first + 2 * i, next = first + 2 * ((i + 1) % count);
        if (i > 1) Triangle(first, inner - 2, inner);
        Triangle(inner, inner + 1, next + 1);
        Triangle(inner, next + 1, next);
    }
}

void Painter::Net(std::span<const Border> columns, std::span<const Border> rows, uint32_t ink) {
    std::array<Border, 6> softColumns, softRows;
    if (!place.Upright()) {
        columns = Soften(columns, Pixel(), softColumns);
        rows = Soften(rows, Pixel(), softRows);
    }
    // Taken after softening, which adds two columns; the triangles find the row before by this
    // number.
    const auto width = static_cast<uint32_t>(columns.size());
    for (size_t y = 0; y < rows.size(); ++y) {
        for (size_t x = 0; x < columns.size(); ++x) {
            const bool outside = columns[x].faded || rows[y].faded;
            const uint32_t corner = Vertex({columns[x].place, rows[y].place},
                {columns[x].texture, rows[y].texture}, outside ? Faded(ink) : ink);
            if (x == 0 || y == 0) continue;
            Triangle(corner - width - 1, corner - 1, corner);
            Triangle(corner - width - 1, corner, corner - width);
        }
    }
}

uint32_t Painter::Vertex(float2 point, float2 uv, uint32_t ink) {
    quads->vertices.push_back({place(point), uv, ink});
    return NextVertex() - 1;
}

void Painter::Triangle(uint32_t a, uint32_t b, uint32_t c) {
    quads->indices.insert(quads->indices.end(), {a, b, c});
    // There must be a batch already, which SetTexture sees to.
    quads->batches.back().indexCount += 3;
}
