#pragma once

#include "engine/canvas/Box.h"

struct Padding {
    float left = 0, right = 0, top = 0, bottom = 0;
    bool operator==(const Padding&) const = default;
};

// Places its children in a row, a column or a grid. When room is short, sizes shrink evenly from
// what the children would like to what they need at least.
class Layout : public CanvasPart {
public:
    enum class Kind { Row, Column, Grid };
    Setting<Kind> kind = Kind::Column;
    Setting<Padding> padding = Padding();
    Setting<float2> spacing = float2(0);
    Setting<float2> align = float2(0, 1);  // 0, 0.5 or 1 on each axis; up is 1
    // Children get the size that their text, layout or layout element asks for, or none at all.
    Setting<bool> setsWidth = true, setsHeight = true;
    // They share what room is left.
    Setting<bool> stretchesWidth = false, stretchesHeight = false;
    Setting<float2> cell = float2(100);  // of a grid
    Setting<int> columns = 0;            // of a grid; 0 is as many as fit

    void Now();  // at once, without waiting for the frame's end

    static void Arrange(const Object& object);  // this object's layout and all below it

    void Join(CanvasParts& parts) override { parts.layout = this; }

private:
    struct Wish {
        float least = 0, preferred = 0, flexible = 0;
    };
    struct Child {
        Box* box;
        Wish wish;
    };
    // Its settings for one axis. 0 runs from the left to the right, 1 from the top to the bottom.
    struct Axis {
        int index;
        bool along;  // the children stand one after the other
        bool sets, stretches;
        float before, after, gap, lean, cell;
    };
    Axis AxisOf(int index) const;
    std::vector<Child> Children(const Axis& axis) const;
    Wish OwnWish(int index) const;
    void Place(int index) const;
    void PlaceGrid(const Axis& axis, const std::vector<Child>& children, float room) const;
    Wish GridSize(const Axis& axis, size_t cells) const;
    size_t Columns() const;

    static void Arrange(const Object& object, int index);
    static Wish WishOf(const CanvasParts& parts, int index);
    static Wish Together(const std::vector<Child>& children, const Axis& axis);
    static void PlaceChild(const Child& child, const Axis& axis, float from, float room);
};

// What a child wants of its parent's layout. It wins over what a text would ask for.
class LayoutElement : public CanvasPart {
public:
    Setting<bool> leftOut = false;
    // Width and height; -1 is not set.
    Setting<float2> least = float2(-1), preferred = float2(-1), flexible = float2(-1);

    void Join(CanvasParts& parts) override { parts.element = this; }
};

// The box follows the size that its layout or text prefers.
class FitContent : public CanvasPart {
public:
    Setting<bool> width = false, height = true;

    void Join(CanvasParts& parts) override { parts.fit = this; }
};
