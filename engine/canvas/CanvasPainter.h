#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Painter.h"

// Goes through a canvas and all that is below it, from the lowest to the topmost.
class CanvasPainter {
public:
    // Draws into these layers, whose lists keep the memory that they have.
    CanvasPainter(Canvas& canvas, std::vector<CanvasLayer>& layers)
        : canvas(canvas), layers(layers) {}

    // Answers whether a button's tint is on its way, so that the next frame looks different.
    bool Paint(float pixelsPerUnit);

private:
    // What an object hands on to those below it.
    struct Branch {
        Placement place;
        Rect area, clip;
        float opacity = 1;
        bool interactable = true, takesTouches = true;
        size_t layer = 0;
    };
    void Visit(const Object& object, Branch branch);
    void Show(const Object& object, const CanvasParts& parts, Branch& branch);
    void Draw(const CanvasParts& parts, const Branch& branch);
    void DrawCopy(Graphic& graphic, const Branch& branch, const Backdrop& backdrop, float2 towards);
    size_t AddLayer(int order);

    Canvas& canvas;
    std::vector<CanvasLayer>& layers;
    size_t layerCount = 0;
    Painter painter;
    bool fading = false;
};
