#include "driving/train/RailLine.h"

void RailLine::Clear() {
    points.clear();
    distances.clear();
}

void RailLine::Add(float3 point) {
    distances.push_back(points.empty() ? 0 : Length() + glm::distance(points.back(), point));
    points.push_back(point);
}

float RailLine::Within(float distance) const {
    if (!ring) return std::clamp(distance, 0.0f, Length());
    return distance - std::floor(distance / Length()) * Length();
}

float3 RailLine::At(float distance) const {
    if (points.size() < 2) return points.empty() ? float3(0) : points[0];
    if (ring) distance = Within(distance);
    const auto after = std::upper_bound(distances.begin() + 1, distances.end() - 1, distance);
    const size_t to = after - distances.begin(), from = to - 1;
    const float length = distances[to] - distances[from];
    if (length <= 1e-4f) return points[from];
    return Blend(points[from], points[to], (distance - distances[from]) / length);
}

RailLine::Place RailLine::Nearest(float3 to) const {
    Place nearest;
    for (size_t i = 0; i + 1 < points.size(); i++) {
        const float3 along = points[i + 1] - points[i];
        const float square = glm::dot(along, along);
        const float share = square > 1e-7f ? Clamp01(glm::dot(to - points[i], along) / square) : 0;
        const float3 away = points[i] + along * share - to;
        if (glm::dot(away, away) < nearest.square)
            nearest = {glm::dot(away, away), std::lerp(distances[i], distances[i + 1], share)};
    }
    return nearest;
}
