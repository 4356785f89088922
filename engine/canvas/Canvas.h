#pragma once

#include "engine/canvas/Box.h"
#include "engine/drawing/QuadList.h"

class Camera;

// What a canvas shows, as it goes to the drawing, and what can be touched, in drawing order.
struct CanvasLayer {
    struct Touchable {
        Box* box;
        Rect seen;  // in pixels, within its clip
    };
    int order = 0;
    QuadList quads;
    std::vector<Touchable> touchables;
};

// A screen over the scene. Its object's box is as large as the window in canvas units. A canvas
// below another one lies in it like any box, with an order of its own.
class Canvas : public CanvasPart {
public:
    enum class Place { Screen, World };  // in the world it is touched through the main camera
    Setting<Place> place = Place::Screen;
    Setting<int> order = 0;  // -4 to 30,000; higher ones lie over lower ones and are touched first

    // Scale = (width / reference width)^(1 - match) * (height / reference height)^match
    Setting<float2> reference = float2(1280, 720);
    Setting<float> match = 0.6f;

    float Scale() const;                   // pixels for one canvas unit
    float2 ToCanvas(float2 pixels) const;  // both count from the lower left
    float2 ToScreen(float2 units) const;

    static Canvas& Make(std::string name, int order = 0);  // a new root object with box and canvas
    static void UpdateAll();                               // brings layouts up to date now
    static const QuadList& Quads();                        // all screens as drawn in this frame

    void OnEnable() override;
    void OnDisable() override;
    void Join(CanvasParts& parts) override { parts.canvas = this; }

private:
    friend class Box;
    friend class CanvasPainter;
    friend class Pointer;

    static const std::vector<const CanvasLayer*>& Layers();  // from the lowest to the topmost

    const Canvas& Root() const;
    bool Paint(const Camera* eye);  // if anything has changed; answers that

    std::vector<CanvasLayer> layers;  // its own, and those of the canvases below it
    bool sizesStale = true, lookStale = true;
    bool fading = false;
    int64_t paintedIn = 0;
    float4 paintedAt{0};  // corners of one in the world
};

// Cuts off what lies outside its box, for drawing and for touch.
class Clip : public CanvasPart {
public:
    void Join(CanvasParts& parts) override { parts.clip = this; }
};

// Speaks for all that is below it.
class Group : public CanvasPart {
public:
    Setting<float> opacity = 1;         // multiplies down the branch; at 0 it still takes touches
    Setting<bool> interactable = true;  // off: buttons below are tinted and deaf
    Setting<bool> takesTouches = true;  // off: touches go through
    Setting<bool> ignoresParents = false;

    void Join(CanvasParts& parts) override { parts.group = this; }
};
