/*
 * Places rectangles inside one another by anchors, pivot, position and size, and answers where
 * they lie. Nothing derived is stored: WholeSize and OnCanvas climb the parents when asked, so a
 * read after a setter is right at once. Setters report through Touch when only the look has
 * changed, and through TouchSize when layouts have to run as well. Screen points take the way back
 * through FromScreen, on which Has builds its hit test.
 */
#include "engine/canvas/Box.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/device/Device.h"

Box& Box::Add(const BoxStyle& style) {
    Box& child = Owner().Add(style.name).Add<Box>();
    const float2 anchorTo = style.anchorTo.value_or(style.anchor);
    child.anchorMin = style.anchor;
    child.anchorMax = anchorTo;
    // Unless given, the pivot is the middle of the anchors: (0, 1) and (1, 1) make (0.5, 1).
    child.pivot = style.pivot.value_or((style.anchor + anchorTo) * 0.5f);
    child.pos = style.pos;
    child.size = style.size;
    if (style.color) {
        Image& image = child.Owner().Add<Image>();
        image.SetColor(*style.color);
        image.corner = style.corner;
    }
    return child;
}

void Box::SetAnchors(float2 min, float2 max) {
    if (anchorMin == min && anchorMax == max) return;
    anchorMin = min;
    anchorMax = max;
    TouchSize();
}

void Box::SetPivot(float2 value) {
    pivot = value;
    // A new pivot moves the box but leaves its size alone, so layouts have no reason to run.
    Touch();
}

void Box::SetPos(float2 value) {
    if (pos == value) return;
    pos = value;
    Touch();
}

void Box::SetSize(float2 value) {
    if (size == value) return;
    size = value;
    TouchSize();
}

void Box::SetOffsets(float2 min, float2 max) {
    size = max - min;
    // OffsetMin, pos - size * pivot, solved for pos. It needs the new size, so that is set first.
    // Offsets (10, 20) and (-30, -40) with the pivot in the middle give size (-40, -60) and pos
    // (-10, -10).
    pos = min + size * pivot;
    TouchSize();
}

void Box::SetSpan(const Span& span) {
    SetAnchors(span.from, span.to);
    SetOffsets(span.leftBottom, span.rightTop);
}

void Box::Fill(float margin) {
    SetAnchors({0, 0}, {1, 1});
    SetOffsets(float2(margin), float2(-margin));
}

float2 Box::WholeSize() const {
    if (const Box* parent = Parent()) {
        // With both anchors at one point the parent's size would count times zero, so the climb
        // can end here.
        return anchorMin == anchorMax ? size : SizeIn(parent->WholeSize());
    }
    const Canvas* canvas = Get<Canvas>();
    const bool asWindow = canvas && canvas->place == Canvas::Place::Screen;
    // A canvas on the screen ignores its size field and spans the window: 2560 pixels at scale 2
    // are 1280 units.
    return asWindow ? float2(Device::Now().screen) / canvas->Scale() : size;
}

Rect Box::Area(float2 whole) const {
    const float2 low = -whole * pivot, high = low + whole;
    return {low.x, low.y, high.x, high.y};
}

std::array<float2, 4> Box::Corners() const {
    const Placement place = OnCanvas();
    std::array<float2, 4> corners = Local().Corners();
    for (float2& corner : corners)
        corner = place(corner);
    return corners;
}

Rect Box::OnParent() const {
    const Box* parent = Parent();
    return InParent(parent ? parent->Local() : Rect{}).Around(Local());
}

float2 Box::FromScreen(float2 screenPoint) const {
    const Canvas* canvas = GetCanvas();
    return OnCanvas().Back(canvas ? canvas->ToCanvas(screenPoint) : screenPoint);
}

bool Box::Has(float2 screenPoint) const {
    return Local().Has(FromScreen(screenPoint));
}

void Box::SetScale(float2 scale) {
    Owner().SetLocalScale(float3(scale, 1));
    Touch();
}

void Box::SetTurn(float degrees) {
    Owner().SetLocalRotation(Euler(0, 0, degrees));
    Touch();
}

// The pivot and what scale and turn make of one unit, in the parent's units.
Placement Box::InParent(const Rect& parent) const {
    // pos counts from the pivot's share of the anchor span: anchors 0 and 1 with pivot 0.25 start
    // a quarter of the way across the parent.
    const float2 anchor = parent.At(anchorMin + (anchorMax - anchorMin) * pivot);
    Placement place{.at = anchor + pos};
    const float3 scale = Owner().LocalScale();
    const quat turn = Owner().LocalRotation();
    place.right = float2(turn * float3(scale.x, 0, 0));
    place.up = float2(turn * float3(0, scale.y, 0));
    return place;
}

Placement Box::OnCanvas() const {
    if (const Box* parent = Parent()) return parent->OnCanvas()(InParent(parent->Local()));
    const Canvas* canvas = Get<Canvas>();
    const bool onScreen = canvas && canvas->place == Canvas::Place::Screen;
    // Puts zero at the window's lower left corner: 1280 x 720 units with the pivot in the middle
    // place it at (640, 360). The scale and turn of this topmost box do not enter.
    return {.at = onScreen ? WholeSize() * pivot : float2(0)};
}

Box* Box::Parent() const {
    const Object* parent = Owner().Parent();
    return parent ? parent->Above<Box>() : nullptr;
}

Canvas* Box::GetCanvas() const {
    return Owner().Above<Canvas>();
}

// changes is shared by the canvases: UpdateAll compares it with the count it last saw and, if they
// differ, marks all working canvases stale.
void Box::Touch() {
    // One that nobody has drawn yet may stand on any canvas.
    if (drawnBy)
        drawnBy->lookStale = true;
    else
        ++changes;
}

void Box::TouchSize() {
    Touch();
    // Without drawnBy nothing more is due, since the raised count makes UpdateAll mark sizes as
    // well as looks.
    if (drawnBy) drawnBy->sizesStale = true;
}
