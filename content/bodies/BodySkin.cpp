#include "content/bodies/BodySkin.h"

#include "content/liveries/Flank.h"

#include <algorithm>
#include <cmath>

namespace {

// How much of a livery lies on half the nose, on half the tail and on the walls.
constexpr float NoseShare = 0.118f, TailShare = 0.104f, EaveShare = 0.7f, Margin = 0.015f;

// A quarter turn that is rounder than a box and fuller than a circle.
float2 Corner(float turn, float fullness) {
    const float c = std::max(0.0f, std::cos(turn * Pi / 2)),
                s = std::max(0.0f, std::sin(turn * Pi / 2));
    return float2{c, s} * std::pow(std::pow(c, fullness) + std::pow(s, fullness), -1 / fullness);
}

// The turn at which the corner's first value is `c`.
float TurnAt(float c, float fullness) {
    c = std::clamp(c, 0.0f, 1.0f);
    const float s = std::pow(1 - std::pow(c, fullness), 1 / fullness);
    return std::atan2(s, c) / (Pi / 2);
}

}  // namespace

float3 BodySkin::Place(float along, float up) const {
    const float side = along < 0 ? -1.0f : 1.0f, t = std::min(std::abs(along), 3.0f);
    const float2 roof = up > 1 ? Corner(std::min(up - 1, 1.0f), outline.roofFullness)
                               : float2{1, 0};
    const float wall = std::lerp(outline.sill, outline.eave, std::min(up, 1.0f));
    const float height = wall + (outline.top - outline.eave) * roof.y;
    const float half = outline.halfWidth(wall) * roof.x;
    const float front = outline.nose(wall) - outline.roofNose * (1 - roof.x) - outline.noseDepth;
    const float back = outline.tail(wall) + outline.roofTail * (1 - roof.x) + outline.tailDepth;
    if (t < 1) {
        const float2 corner = Corner(t, outline.noseFullness);
        return {side * half * corner.y, height, front + outline.noseDepth * corner.x};
    }
    if (t > 2) {
        const float2 corner = Corner(t - 2, outline.tailFullness);
        return {side * half * corner.x, height, back - outline.tailDepth * corner.y};
    }
    return {side * half, height, std::lerp(front, back, t - 1)};
}

Spot BodySkin::Roof(float along, float up, float lift) const {
    constexpr float Near = 0.004f;
    const float a = std::clamp(along, -3 + 2 * Near, 3 - 2 * Near);
    const float u = std::clamp(up, 0.0f, 2 - 2 * Near);
    float3 normal = glm::cross(
        Place(a + Near, u) - Place(a - Near, u), Place(a, u + Near) - Place(a, u - Near));
    if (up >= 2 || std::abs(along) >= 3) normal.x = 0;  // where the two sides meet
    normal = Unit(normal * 1e3f);
    return {Place(along, up) + normal * lift, normal, LiveryPlace(along, up)};
}

float BodySkin::AlongAt(float z, float height) const {
    const float front = outline.nose(height) - outline.noseDepth,
                back = outline.tail(height) + outline.tailDepth;
    if (z > front) return TurnAt((z - front) / outline.noseDepth, outline.noseFullness);
    if (z < back) return 3 - TurnAt((back - z) / outline.tailDepth, outline.tailFullness);
    return 1 + (front - z) / (front - back);
}

// One picture dresses every bus: the upper half is the right flank, the lower half the left one,
// each seen from outside and unrolled from nose to tail. The eave lies at 70 % of its height. It
// keeps a little away from the border between the halves, or one would shine through at the other's
// edge.
float2 BodySkin::LiveryPlace(float along, float up) const {
    const float t = std::abs(along);
    const float s = t < 1   ? t * NoseShare
                    : t < 2 ? std::lerp(NoseShare, 1 - TailShare, t - 1)
                            : std::lerp(1 - TailShare, 1.0f, t - 2);
    const float v = std::lerp(
        Margin, 1 - Margin, up <= 1 ? up * EaveShare : std::lerp(EaveShare, 1.0f, up - 1));
    return along < 0 ? float2{s, v / 2} : float2{1 - s, 0.5f + v / 2};
}

Spot BodySkin::OfLivery(int side, float2 painted, float lift) const {
    const float s = painted.x / FlankEnd,
                v = ((painted.y - FlankSill) / (FlankTop - FlankSill) - Margin) / (1 - 2 * Margin);
    const float along = s < NoseShare       ? s / NoseShare
                        : s < 1 - TailShare ? 1 + (s - NoseShare) / (1 - TailShare - NoseShare)
                                            : 3 - (1 - s) / TailShare;
    const float up = v < EaveShare ? v / EaveShare : 1 + (v - EaveShare) / (1 - EaveShare);
    return Roof(side * along, up, lift);
}
