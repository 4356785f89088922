/*
 * Works out overlaps, corners and sizes of upright rectangles, and carries points and rectangles
 * through turned or stretched placements and back.
 */
#include "engine/canvas/Rect.h"

bool Rect::Has(float2 point) const {
    return point.x >= left && point.x <= right && point.y >= bottom && point.y <= top;
}

Rect Rect::Common(const Rect& other) const {
    // Without an overlap the edges come out crossed, which Empty() reports.
    return {std::max(left, other.left), std::max(bottom, other.bottom),
        std::min(right, other.right), std::min(top, other.top)};
}

Rect Rect::Middle(float2 size) const {
    const float2 low = Centre() - size * 0.5f, high = low + size;
    return {low.x, low.y, high.x, high.y};
}

std::array<float2, 4> Rect::Corners() const {
    return {float2(left, bottom), float2(left, top), float2(right, top), float2(right, bottom)};
}

Placement Placement::operator()(const Placement& inner) const {
    return {(*this)(inner.at), right * inner.right.x + up * inner.right.y,
        right * inner.up.x + up * inner.up.y};
}

float2 Placement::Back(float2 point) const {
    point -= at;
    // Solves for the shares of right and up by determinants, so the two must not be parallel. With
    // right {2, 0} and up {0, 1}, {4, 3} gives {4, 6} / 2 = {2, 3}.
    const float2 scaled{point.x * up.y - point.y * up.x, point.y * right.x - point.x * right.y};
    return scaled / (right.x * up.y - right.y * up.x);
}

Rect Placement::Around(const Rect& rect) const {
    const float2 centre = (*this)(rect.Centre());
    return Rect{centre.x, centre.y, centre.x, centre.y}.Middle(
        glm::abs(right) * rect.Width() + glm::abs(up) * rect.Height());
}
