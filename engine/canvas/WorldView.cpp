/*
 * Projects a flat canvas in the world through a camera, to tell whether it is in sight, at what
 * scale to paint it, and where its painted quads, clips and touch areas land on the screen. Scale
 * and Place use the camera without a test, so there must be one.
 */
#include "engine/canvas/WorldView.h"

#include "engine/canvas/Painter.h"

#include <cmath>

namespace {

constexpr int BelowScreens = 100'000;  // what stands in the world never covers a screen

}  // namespace

bool WorldView::InSight() const {
    const Box* box = canvas.Get<Box>();
    return camera && box && std::ranges::all_of(box->Corners(), [this](float2 corner) {
        return Seen(corner).z > 0;
    });
}

float4 WorldView::Corners() const {
    const Box* box = canvas.Get<Box>();
    if (!camera || !box) return float4(0);
    const auto corners = box->Corners();
    return float4(float2(Seen(corners[0])), float2(Seen(corners[2])));
}

float WorldView::Scale() const {
    const float pixels = glm::distance(float2(Seen(float2(0, 0))), float2(Seen(float2(0, 1))));
    // Rounds up to a power of two from 0.25 to 4: 1.3 pixels a unit give 2, and 10 give 4.
    return std::exp2(std::ceil(std::log2(std::clamp(pixels, 0.25f, 4.0f))));
}

void WorldView::Place(CanvasLayer& layer, float scale) const {
    auto around = [&](const Rect& flat) {
        if (flat == Everywhere) return flat;
        float2 low(INFINITY), high(-INFINITY);
        // A tilted rectangle is seen slanted, so the upright one around its corners stands for it.
        for (float2 corner : flat.Corners()) {
            const float2 seen(Seen(corner / scale));
            low = glm::min(low, seen);
            high = glm::max(high, seen);
        }
        return Rect{low.x, low.y, high.x, high.y};
    };
    layer.order -= BelowScreens;
    for (QuadList::Vertex& each : layer.quads.vertices)
        each.place = float2(Seen(each.place / scale));
    for (QuadList::Batch& each : layer.quads.batches) {
        each.clip = AsFloat4(around({each.clip.x, each.clip.y, each.clip.z, each.clip.w}));
    }
    for (CanvasLayer::Touchable& each : layer.touchables)
        each.seen = around(each.seen);
}
