#include "engine/canvas/CanvasPainter.h"

#include "engine/canvas/Control.h"
#include "engine/canvas/Image.h"

namespace {

constexpr Rect Everywhere{-1e6f, -1e6f, 1e6f, 1e6f};
constexpr int BelowScreens = 100'000;  // what stands in the world never covers a screen

}  // namespace

bool CanvasPainter::Paint() {
    const Object& object = canvas.Owner();
    const CanvasParts parts(object);
    const bool inWorld = canvas.place == Canvas::Place::World;
    if (parts.box && (!inWorld || canvas.InSight())) {
        Branch branch{
            .area = parts.box->Local(), .clip = Everywhere, .layer = AddLayer(canvas.order)};
        if (!inWorld) {
            painter.pixelsPerUnit = canvas.Scale();
            const Placement pixels{
                .right = {painter.pixelsPerUnit, 0}, .up = {0, painter.pixelsPerUnit}};
            branch.place = pixels(parts.box->OnCanvas());
            branch.clip = branch.place.Around(branch.area);
        }
        Show(object, parts, branch);
    }
    layers.resize(layerCount);
    if (inWorld) std::ranges::for_each(layers, [this](CanvasLayer& layer) { PlaceInWorld(layer); });
    return fading;
}

size_t CanvasPainter::AddLayer(int order) {
    if (layerCount == layers.size()) layers.emplace_back();
    CanvasLayer& layer = layers[layerCount];
    layer.order = order;
    layer.quads.Clear();
    layer.touchables.clear();
    return layerCount++;
}

void CanvasPainter::Visit(const Object& object, Branch branch) {
    const CanvasParts parts(object);
    if (parts.hidden) return;
    if (parts.box) {
        branch.place = branch.place(parts.box->InParent(branch.area));
        branch.area = parts.box->Area(parts.box->SizeIn(branch.area.Size()));
    }
    if (parts.canvas) branch.layer = AddLayer(parts.canvas->order);
    Show(object, parts, branch);
}

void CanvasPainter::Show(const Object& object, const CanvasParts& parts, Branch& branch) {
    if (const Group* group = parts.group) {
        if (group->ignoresParents) {
            branch.opacity = 1;
            branch.interactable = branch.takesTouches = true;
        }
        branch.opacity *= group->opacity;
        branch.interactable &= group->interactable;
        branch.takesTouches &= group->takesTouches;
    }
    if (parts.box) {
        parts.box->drawnBy = canvas;
        if (parts.graphic) Draw(parts, branch);
        if (parts.clip) branch.clip = branch.clip.Common(branch.place.Around(branch.area));
    }
    if (branch.clip.Empty()) return;
    for (const Object* child : object.Children()) {
        if (child->Active()) Visit(*child, branch);
    }
}

void CanvasPainter::Draw(const CanvasParts& parts, const Branch& branch) {
    Graphic& graphic = *parts.graphic;
    const Rect seen = branch.place.Around(branch.area).Common(branch.clip);
    if (seen.Empty() && graphic.StaysInBox()) return;
    if (graphic.takesTouches && branch.takesTouches) {
        layers[branch.layer].touchables.push_back({parts.box, seen});
    }

    painter.tint = {1, 1, 1, branch.opacity};
    if (parts.control) painter.tint *= parts.control->Tint(branch.interactable, fading);
    if (!graphic.drawn || painter.tint.a <= 0) return;

    painter.quads = &layers[branch.layer].quads;
    painter.area = branch.area;
    painter.clip = branch.clip;
    if (parts.shadow) DrawCopy(graphic, branch, *parts.shadow, {1, 1});
    if (parts.outline) {
        for (float2 corner : {float2(1, 1), float2(1, -1), float2(-1, 1), float2(-1, -1)}) {
            DrawCopy(graphic, branch, *parts.outline, corner);
        }
    }
    painter.place = branch.place;
    graphic.Draw(painter);
}

void CanvasPainter::DrawCopy(
    Graphic& graphic, const Branch& branch, const Backdrop& backdrop, float2 towards) {
    painter.copyFor = &backdrop;
    painter.place = branch.place;
    painter.place.at = branch.place(float2(backdrop.distance) * towards);
    graphic.Draw(painter);
    painter.copyFor = nullptr;
}

void CanvasPainter::PlaceInWorld(CanvasLayer& layer) const {
    auto onScreen = [&](const Rect& rect) {
        if (rect == Everywhere) return rect;
        float2 low(INFINITY), high(-INFINITY);
        for (float2 corner : rect.Corners()) {
            low = glm::min(low, canvas.ToScreen(corner));
            high = glm::max(high, canvas.ToScreen(corner));
        }
        return Rect{low.x, low.y, high.x, high.y};
    };
    layer.order -= BelowScreens;
    for (QuadList::Vertex& vertex : layer.quads.vertices)
        vertex.place = canvas.ToScreen(vertex.place);
    for (QuadList::Batch& batch : layer.quads.batches) {
        const float4& clip = batch.clip;
        batch.clip = AsFloat4(onScreen({clip.x, clip.y, clip.z, clip.w}));
    }
    for (CanvasLayer::Touchable& each : layer.touchables)
        each.seen = onScreen(each.seen);
}
