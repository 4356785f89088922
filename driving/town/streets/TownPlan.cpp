/*
 * Holds the measures of each kind of street and draws a smooth line through the few points of a
 * sketch.
 */
#include "driving/town/streets/TownPlan.h"

const StreetProfile& ProfileOf(StreetKind kind) {
    // In the order of StreetKind, which serves as the index: whoever changes one must change the
    // other.
    static constexpr StreetProfile Profiles[] = {
        {.lanes = 2, .laneWidth = 3.3f, .footpath = 2.8f},
        {.lanes = 1, .laneWidth = 3.7f, .footpath = 2.0f},
        {.lanes = 1, .laneWidth = 3.0f, .footpath = 1.2f},
        {.lanes = 1, .laneWidth = 3.1f, .footpath = 0, .gravel = 1.4f},
        {.lanes = 1, .laneWidth = 2.8f, .footpath = 0, .gravel = 0.8f},
    };
    return Profiles[int(kind)];
}

// Two neighbouring points must not coincide, as their distance divides. A single point comes back
// as it is.
std::vector<float2> SmoothWay(const std::vector<float2>& points, float step) {
    if (points.empty()) return {};
    // The direction in each point weighs the way before and behind it by how short they are, so
    // that points may stand close together here and far apart there.
    const auto slope = [&](size_t i) {
        if (i == 0) return (points[1] - points[0]) / glm::distance(points[0], points[1]);
        const float2 before = points[i] - points[i - 1];
        if (i + 1 == points.size()) return before / glm::length(before);
        const float2 behind = points[i + 1] - points[i];
        const float a = glm::length(before), b = glm::length(behind);
        // With 10 m before and 30 m behind, the direction before counts for three quarters.
        return (before * (b / a) + behind * (a / b)) / (a + b);
    };
    std::vector<float2> line;
    for (size_t i = 0; i + 1 < points.size(); ++i) {
        const float2 from = points[i], to = points[i + 1];
        const float length = glm::distance(from, to);
        // Both curves that meet in a point share its slope, so the line has no kink there.
        const float2 out = slope(i) * length, in = slope(i + 1) * length;
        // Rounded up: 10 m at a step of 4 makes 3 parts.
        const int parts = std::max(1, int(std::ceil(length / step)));
        for (int part = 0; part < parts; ++part) {
            const float t = float(part) / float(parts), t2 = t * t, t3 = t2 * t;
            line.push_back(from * (2 * t3 - 3 * t2 + 1) + out * (t3 - 2 * t2 + t) +
                           to * (3 * t2 - 2 * t3) + in * (t3 - t2));
        }
    }
    // Each part gives only its begin, so the very last point is still to come.
    line.push_back(points.back());
    return line;
}
