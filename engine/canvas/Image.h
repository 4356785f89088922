#pragma once

#include "engine/canvas/Box.h"
#include "engine/drawing/Texture.h"

#include <span>

class Painter;

// What has a colour and may take touches: images, texts, line meshes.
class Graphic : public CanvasPart {
public:
    Colour Color() const { return color; }
    void SetColor(Colour value);
    void Changed();  // after a change of its look that has no setter
    Setting<bool> drawn = true;
    Setting<bool> takesTouches = true;  // also at alpha 0, or when it is not drawn

    void Join(CanvasParts& parts) override { parts.graphic = this; }

protected:
    friend class Layout;
    friend class CanvasPainter;

    virtual void Draw(Painter& painter) = 0;
    // What stays in it is passed over when its box lies outside the clip.
    virtual bool StaysInBox() const { return true; }
    // What it asks of a layout.
    virtual float PreferredWidth() const { return 0; }
    virtual float PreferredHeight(float) const { return 0; }

    Colour color{1, 1, 1, 1};
};

class Image : public Graphic {
public:
    enum class Kind { Plain, Sliced, Filled };
    enum class FillFrom { Left, Right, Bottom, Top, Round };  // round runs clockwise from the top
    enum class Aspect { Stretch, Inside, Cover };
    Setting<Kind> kind = Kind::Plain;
    Setting<FillFrom> fillFrom = FillFrom::Left;
    Setting<Aspect> aspect = Aspect::Stretch;
    Setting<float> borderMultiplier = 1;  // a border of b pixels is b / multiplier units wide
    Setting<float> corner = 0;            // radius of round corners; for plain colours

    const Sprite& GetSprite() const { return sprite; }
    void SetSprite(Sprite value);
    float Fill() const { return fill; }
    void SetFill(float amount);  // 0 to 1; kept whatever the kind

private:
    void Draw(Painter& painter) override;
    Rect Part(float2 whole) const;
    void DrawSliced(Painter& painter, float2 whole, uint32_t ink) const;
    Rect Filled(Rect whole) const;
    void DrawSector(Painter& painter, const Rect& place, const Rect& part, uint32_t ink) const;

    Sprite sprite;  // without texture it is a plain colour
    float fill = 1;
};

// A whole texture with a tint.
class RawImage : public Graphic {
public:
    Setting<Ref<Texture>> texture = Ref<Texture>();
    Setting<float4> uv = float4(0, 0, 1, 1);  // left, bottom, right, top

private:
    void Draw(Painter& painter) override;
};

// Vertices and triangles of its own, thousands if need be, in canvas units from the pivot.
class LineMesh : public Graphic {
public:
    struct Vertex {
        float2 place;
        Colour color;
    };
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;

    // All with a soft edge of one pixel. Dots lie over the lines.
    void Line(float2 from, float2 to, float width, Colour color);
    void Path(std::span<const float2> points, float width, Colour color);
    void Dot(float2 centre, float radius, Colour color);
    void Clear();

protected:
    // Comes before it is drawn for the first time and whenever its box has another size.
    virtual void Build() {}

private:
    void Draw(Painter& painter) override;
    bool StaysInBox() const override { return false; }
    float Pixel() const;  // in canvas units

    struct Spot {
        float2 centre;
        float radius;
        Colour color;
    };
    std::vector<Spot> dots;
    float2 builtFor{-1};
};

// Copies of the graphic beside it, drawn below it.
class Backdrop : public CanvasPart {
public:
    Setting<Colour> color = Colour{0, 0, 0, 0.5f};
    Setting<float2> distance = float2(1, -1);
};
class Outline : public Backdrop {  // towards all four corners
    void Join(CanvasParts& parts) override { parts.outline = this; }
};
class Shadow : public Backdrop {
    void Join(CanvasParts& parts) override { parts.shadow = this; }
};
