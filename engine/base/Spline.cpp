/*
 * Draws a Catmull-Rom curve: between two neighbouring nodes it samples a cubic that their outer
 * neighbours bend. Fewer than two nodes give an empty line.
 */
#include "engine/base/Spline.h"

std::vector<float3> SmoothThrough(const std::vector<float3>& nodes, int parts) {
    constexpr float SamePlace = 1e-4f;
    if (nodes.size() < 2) return {};
    const int last = int(nodes.size()) - 1;
    std::vector<float3> line{nodes.front()};
    for (int i = 0; i < last; ++i) {
        // At both ends the missing neighbour is the end node itself: for i = 0, a equals b.
        const float3 a = nodes[std::max(i - 1, 0)], b = nodes[i], c = nodes[i + 1],
                     d = nodes[std::min(i + 2, last)];
        // Starts at 1, because t = 0 is where the piece before ended; t = 1 gives exactly c.
        for (int part = 1; part <= parts; ++part) {
            const float t = float(part) / float(parts);
            const float3 next = 0.5f * (2.0f * b + (c - a) * t +
                                           (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                                           (3.0f * b - a - 3.0f * c + d) * t * t * t);
            if (glm::distance(next, line.back()) > SamePlace) line.push_back(next);
        }
    }
    return line;
}
