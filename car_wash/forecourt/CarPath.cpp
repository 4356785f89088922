#include "car_wash/forecourt/CarPath.h"

CarPath::CarPath(std::vector<float3> through) : points(std::move(through)) {
    float length = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        if (i > 0) length += glm::distance(points[i - 1], points[i]);
        lengths.push_back(length);
    }
}

float3 CarPath::PointAt(float s) const {
    if (s <= 0 || points.size() < 2) return points.front();
    const size_t last = points.size() - 1;
    const size_t end = std::min<size_t>(
        std::ranges::lower_bound(lengths, s) - lengths.begin(), last);
    const float3 from = points[end - 1], to = points[end];
    const float length = std::max(lengths[end] - lengths[end - 1], 0.0001f);
    return from + (to - from) * ((s - lengths[end - 1]) / length);
}

float CarPath::ProjectS(float3 place) const {
    float best = 0, nearest = INFINITY;
    for (size_t i = 1; i < points.size(); ++i) {
        const float3 from = points[i - 1], way = points[i] - from;
        const float square = glm::dot(way, way);
        if (square < 1e-6f) continue;
        const float share = Clamp01(glm::dot(place - from, way) / square);
        const float distance = glm::distance(place, from + way * share);
        if (distance >= nearest) continue;
        nearest = distance;
        best = lengths[i - 1] + (lengths[i] - lengths[i - 1]) * share;
    }
    return best;
}

void AddArc(std::vector<float3>& path, float3 corner, float3 in, float3 out, float radius) {
    constexpr int Parts = 8;
    const float3 from = corner - in * radius, to = corner + out * radius;
    for (int i = 0; i <= Parts; ++i) {
        const float t = float(i) / Parts;
        path.push_back(glm::mix(glm::mix(from, corner, t), glm::mix(corner, to, t), t));
    }
}
