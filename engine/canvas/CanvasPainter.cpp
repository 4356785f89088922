/*
 * Turns the tree of objects below a canvas into quads and touchable places, with a layer for each
 * canvas. Paint sets up the first Branch, Visit works out where an object lies, and Show applies
 * its group, draws it and goes on to its children, so that children lie above their parents. A
 * painter serves for one Paint, since nothing sets layerCount and fading back.
 */
#include "engine/canvas/CanvasPainter.h"

#include "engine/canvas/Control.h"
#include "engine/canvas/Image.h"

bool CanvasPainter::Paint(float pixelsPerUnit) {
    const Object& object = canvas.Owner();
    const CanvasParts parts(object);
    if (parts.box) {
        const Placement pixels{.right = {pixelsPerUnit, 0}, .up = {0, pixelsPerUnit}};
        Branch branch{.place = pixels(parts.box->OnCanvas()),
            .area = parts.box->Local(),
            .clip = Everywhere,
            .layer = AddLayer(canvas.order)};
        // Nobody sees what a screen holds beyond the window.
        if (canvas.place == Canvas::Place::Screen) branch.clip = branch.place.Around(branch.area);
        painter.pixelsPerUnit = pixelsPerUnit;
        Show(object, parts, branch);
    }
    // Layers left from an earlier, larger frame go only now; until here AddLayer reuses them.
    layers.resize(layerCount);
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

// The branch comes by value: what Show changes in it reaches the children but not the siblings.
void CanvasPainter::Visit(const Object& object, Branch branch) {
    const CanvasParts parts(object);
    if (parts.hidden) return;
    if (parts.box) {
        // This needs the parent's area, so it comes before the area is replaced.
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
        // A group of 0.8 below one of 0.5 ends at 0.4, or at 0.8 if it ignores its parents.
        branch.opacity *= group->opacity;
        branch.interactable &= group->interactable;
        branch.takesTouches &= group->takesTouches;
    }
    if (parts.box) {
        parts.box->drawnBy = canvas;
        // Drawn before its own clip counts: that one cuts what is below the object, not its own
        // graphic.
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
    // Comes before the checks for drawn and alpha, so an invisible graphic still takes touches.
    if (graphic.takesTouches && branch.takesTouches) {
        layers[branch.layer].touchables.push_back({parts.box, seen});
    }

    painter.tint = {1, 1, 1, branch.opacity};
    if (parts.control) painter.tint *= parts.control->Tint(branch.interactable, fading);
    if (!graphic.drawn || painter.tint.a <= 0) return;

    // Looked up by index each time, as AddLayer may have moved the layers in memory.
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
    // In the box's own units: a distance of (2, -2) towards (-1, 1) moves the copy by (-2, -2).
    painter.place.at = branch.place(float2(backdrop.distance) * towards);
    graphic.Draw(painter);
    painter.copyFor = nullptr;
}
