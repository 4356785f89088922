#pragma once

#include "engine/base/Colour.h"
#include "engine/canvas/CanvasPart.h"
#include "engine/canvas/Rect.h"

#include <optional>

// How a new box lies in its parent. Places count from `anchor`, a point of the parent (its upper
// left corner unless told otherwise), with y up: 24 right and 16 down is {24, -16}.
struct BoxStyle {
    std::string name = "Box";
    float2 anchor{0, 1};
    std::optional<float2> anchorTo;  // with it, the box stretches: `size` counts from that span
    std::optional<float2> pivot;     // its point that lies at `pos`; unless set, as the anchors
    float2 pos{0, 0};
    float2 size{100, 100};
    std::optional<Colour> color;  // none draws nothing and takes no touches
    float corner = 0;             // radius of round corners
};

// Reaches from one point of its parent to another, and from there so far inwards or outwards.
struct Span {
    float2 from{0}, to{1}, leftBottom{0}, rightTop{0};
};

// A rectangle of a canvas. With the anchor span [a, b], place p, size s and pivot v, it reaches
// from a + p - s v to b + p + s (1 - v), where p counts from a + (b - a) v. Every value can be set
// in any order, and what is read is right at once: nothing waits for a layout pass.
class Box final : public CanvasPart {
public:
    Box& Add(const BoxStyle& style = {});  // a child

    float2 AnchorMin() const { return anchorMin; }
    float2 AnchorMax() const { return anchorMax; }
    float2 Pivot() const { return pivot; }
    float2 Pos() const { return pos; }
    float2 Size() const { return size; }
    float2 OffsetMin() const { return pos - size * pivot; }
    float2 OffsetMax() const { return pos + size * (1.0f - pivot); }
    void SetAnchors(float2 min, float2 max);
    void SetPivot(float2 value);
    void SetPos(float2 value);
    void SetSize(float2 value);
    void SetOffsets(float2 min, float2 max);
    void SetSpan(const Span& span);
    void Fill(float margin = 0);  // stretches over the parent

    float Width() const { return WholeSize().x; }
    float Height() const { return WholeSize().y; }
    Rect Local() const { return Area(WholeSize()); }  // around the pivot, without scale and turn
    std::array<float2, 4> Corners() const;            // on the canvas, in the same order
    Rect OnParent() const;  // what it covers there, around the parent's pivot
    bool Has(float2 screenPoint) const;
    float2 FromScreen(float2 screenPoint) const;  // counted from the pivot

    // Scale and turn act about the pivot and do not change the size. They are kept in the object's
    // pose, but set them here: the canvas does not look there by itself.
    void SetScale(float2 scale);
    void SetScale(float scale) { SetScale(float2(scale)); }
    void SetTurn(float degrees);

    Box* Parent() const;
    Canvas* GetCanvas() const;  // the nearest one above

    void Touch();      // its look has changed: its canvas draws anew
    void TouchSize();  // so has what layouts go by

private:
    friend class CanvasPainter;

    void Join(CanvasParts& parts) override { parts.box = this; }
    float2 WholeSize() const;
    float2 SizeIn(float2 parent) const { return parent * (anchorMax - anchorMin) + size; }
    Rect Area(float2 whole) const;                 // around the pivot
    Placement InParent(const Rect& parent) const;  // around the parent's pivot
    Placement OnCanvas() const;

    float2 anchorMin{0.5f}, anchorMax{0.5f}, pivot{0.5f}, pos{0}, size{100};
    Ref<Canvas> drawnBy;
};
