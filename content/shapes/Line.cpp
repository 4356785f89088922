#include "content/shapes/Line.h"

Line::Line(std::vector<float2> through) : points(std::move(through)) {
    const auto rise = [&](size_t i) {
        return (points[i + 1].y - points[i].y) / (points[i + 1].x - points[i].x);
    };
    for (size_t i = 0; i < points.size(); i++) {
        if (points.size() == 1) {
            slopes.push_back(0);
        } else if (i == 0 || i + 1 == points.size()) {
            slopes.push_back(rise(i == 0 ? 0 : i - 1));
        } else {
            // The harmonic mean keeps the line between its points; at a peak it must be level.
            const float before = rise(i - 1), after = rise(i);
            slopes.push_back(before * after <= 0 ? 0 : 2 * before * after / (before + after));
        }
    }
}

float Line::operator()(float x) const {
    if (points.empty()) return 0;
    if (x <= points.front().x) return points.front().y;
    if (x >= points.back().x) return points.back().y;

    size_t i = 1;
    while (points[i].x < x)
        i++;
    const float2 from = points[i - 1], to = points[i];
    const float width = to.x - from.x, t = (x - from.x) / width;
    const float bend = t * t * (3 - 2 * t);
    return from.y + (to.y - from.y) * bend + slopes[i - 1] * width * t * (1 - t) * (1 - t) -
           slopes[i] * width * t * t * (1 - t);
}

Line Line::Raised(float by) const {
    std::vector<float2> raised = points;
    for (float2& point : raised)
        point.y += by;
    return Line(std::move(raised));
}

std::vector<float> Sorted(std::vector<float> values, float apart) {
    std::ranges::sort(values);
    const auto again = std::ranges::unique(
        values, [apart](float a, float b) { return b - a < apart; });
    values.erase(again.begin(), again.end());
    return values;
}
