#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Painter.h"

// Goes through a canvas and all that is below it, from the lowest to the topmost.
class CanvasPainter {
public:
    explicit CanvasPainter(Canvas& canvas) : canvas(canvas) {}
    std::vector<CanvasLayer> Paint();
    bool Fading() const {
        return fading;
    }  // a button's tint is on its way: draw again in the next frame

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
    void PlaceInWorld(CanvasLayer& layer) const;

    Canvas& canvas;
    std::vector<CanvasLayer> layers;
    Painter painter;
    bool fading = false;
};
