#include "content/cars/CarPanels.h"

#include "content/shapes/Palette.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr float HalfPost = 0.035f;

}  // namespace

uint32_t SeamColour(uint32_t paint) {
    return Mixed(paint, looks::Gap.colour, Quality::Now().plain ? 0.55f : 1);
}

float HalfSeam() {
    return Quality::Now().plain ? 0.01f : 0.0055f;
}

int CarPanels::Parts(int fromNear, int fromAfar) const {
    return !near ? fromAfar : Quality::Now().plain ? (fromNear * 2 + 2) / 3 : fromNear;
}

Spot CarPanels::On(End end, float way, float height, float lift) const {
    const float along = end == End::Nose ? way : way < 0 ? -3 - way : 3 - way;
    return skin.At(along, height, lift);
}

void CarPanels::Rounded(
    Shape& shape, int columns, const Shape::Surface& surface, float across, float corner) {
    std::vector<float> rows{0, corner * 0.15f, corner / 2, 1 - corner / 2, 1 - corner * 0.15f, 1};
    if (columns < 4) rows = {0, corner * 0.3f, 1 - corner * 0.3f, 1};
    shape.Patch(Steps(columns), rows, [&](float u, float v) {
        const float beyond = std::max(0.0f, std::abs(2 * v - 1) - (1 - corner)) / corner;
        const float pulled = across * (1 - std::sqrt(std::max(0.0f, 1 - beyond * beyond)));
        return surface(std::lerp(pulled, 1 - pulled, u), v);
    });
}

void CarPanels::Lay(
    Shape& shape, End end, int side, const Piece& piece, float lift, float corner) const {
    const float from = piece.from == 0 ? -piece.to : piece.from;
    const float width = glm::distance(
        On(end, from, piece.low).place, On(end, piece.to, piece.low).place);
    const float across = std::min(0.5f, corner * (piece.high - piece.low) / 2 / width);
    // What reaches round the corners needs more columns, or the paint would cut through it there.
    Rounded(
        shape, piece.from == 0 ? Parts(4 + int(piece.to * 12), 4) : Parts(5, 2),
        [&](float u, float v) {
            const float way = std::lerp(from, piece.to, u);
            const float outer = Clamp01((std::abs(way) - piece.from) / (piece.to - piece.from));
            return On(
                end, side * way, std::lerp(piece.low, piece.high, v) + piece.rise * outer, lift);
        },
        across, corner);
}

void CarPanels::Flank(Shape& shape, int side, float2 z, float2 heights, float lift) const {
    const int columns = std::max(1, int(std::abs(z.x - z.y) / 0.25f));
    shape.Patch(Steps(columns), Steps(heights.y - heights.x > 0.2f ? 4 : 1), [&](float u, float v) {
        return skin.Side(side, std::lerp(z.x, z.y, u), std::lerp(heights.x, heights.y, v), lift);
    });
}

void CarPanels::Line(Shape& shape, End end, float way, float height, float lift) const {
    const float half = HalfSeam();
    shape.Patch(Steps(Parts(14, 0)), {-1, 1}, [&](float u, float off) {
        const float at = (u * 2 - 1) * way;
        // On a flat bonnet so much height would be a wide band.
        const float wide = glm::distance(
            On(end, at, height + half).place, On(end, at, height - half).place);
        return On(end, at, height + off * half * std::min(1.0f, 2 * half / wide), lift);
    });
}

float CarPanels::WindowFront(float height, float post) const {
    return std::min(
        car.outline.nose(height) - car.outline.noseDepth * 0.72f - 0.1f, post - HalfPost);
}

float CarPanels::WindowBack(float height, float post) const {
    return std::max(
        car.outline.tail(height) + car.outline.tailDepth * 0.8f + car.rearPost, post + HalfPost);
}
