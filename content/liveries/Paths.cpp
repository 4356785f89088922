#include "content/liveries/Paths.h"

#include "content/shapes/Shape.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int PerPart = 10;  // corners between two given points

// Passes through b at 0 and c at 1.
template <class Point> Point Through(Point a, Point b, Point c, Point d, float t) {
    return 0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                      (3.0f * b - a - 3.0f * c + d) * t * t * t);
}

}  // namespace

Line Risen(const Line& line, float by, float more) {
    std::vector<float2> points = line.Points();
    for (float2& point : points)
        point.y += by + more * SmoothStep((point.x - 1.5f) / 8.5f);
    return Line(std::move(points));
}

Path Between(const Line& low, const Line& high) {
    constexpr int Count = 360;  // every 4 cm
    Path path;
    for (int i = 0; i <= Count; i++) {
        const float x = FlankEnd * i / Count;
        path.push_back({x, low(x)});
    }
    for (int i = Count; i >= 0; i--) {
        const float x = path[i].x;
        path.push_back({x, std::max(low(x), high(x))});
    }
    return path;
}

Path Below(const Line& line) {
    return Between(0, line);
}

Path Rounded(const std::vector<float2>& points) {
    const int count = static_cast<int>(points.size());
    const auto at = [&](int i) { return points[(i + count) % count]; };
    Path path;
    for (int i = 0; i < count; i++) {
        const float2 b = at(i), c = at(i + 1);
        if (b == c) continue;
        const float2 a = at(i - 1), d = at(i + 2);
        for (int part = 0; part < PerPart; part++)
            path.push_back(Through(a, b, c, d, float(part) / PerPart));
    }
    return path;
}

Path Disc(float2 centre, float2 radius, float degrees) {
    constexpr int Corners = 48;
    Path path;
    for (int i = 0; i < Corners; i++) {
        const float angle = i * 2 * Pi / Corners;
        path.push_back({std::cos(angle), std::sin(angle)});
    }
    return Placed(std::move(path), centre, radius, degrees);
}

Path Stroke(const std::vector<float3>& places) {
    const int count = static_cast<int>(places.size());
    const auto at = [&](int i) { return places[std::clamp(i, 0, count - 1)]; };
    std::vector<float3> dabs;
    for (int i = 0; i + 1 < count; i++) {
        for (int part = 0; part < PerPart; part++)
            dabs.push_back(Through(at(i - 1), at(i), at(i + 1), at(i + 2), float(part) / PerPart));
    }
    dabs.push_back(places.back());

    Path path(dabs.size() * 2);
    for (size_t i = 0; i < dabs.size(); i++) {
        const float3 before = dabs[i ? i - 1 : 0], after = dabs[std::min(i + 1, dabs.size() - 1)];
        const float2 along = glm::normalize(float2(after) - float2(before));
        const float2 aside = float2(-along.y, along.x) * std::max(dabs[i].z, 0.0f) * 0.5f;
        path[i] = float2(dabs[i]) + aside;
        path[path.size() - 1 - i] = float2(dabs[i]) - aside;
    }
    return path;
}

Path Leaf(float2 root, float2 tip, float width, float belly, float bend) {
    const float2 along = tip - root, aside = float2(-along.y, along.x) * bend;
    std::vector<float3> dabs;
    for (float t : {0.0f, 0.12f, 0.3f, 0.5f, 0.7f, 0.88f, 1.0f}) {
        const float round = t < belly ? t / belly : (1 - t) / (1 - belly);
        const float2 place = root + along * t + aside * (4 * t * (1 - t));
        dabs.push_back({place, width * std::sqrt(std::max(0.0f, round * (2 - round)))});
    }
    return Stroke(dabs);
}

Path Placed(Path path, float2 at, float2 scale, float degrees) {
    const float turn = glm::radians(degrees), c = std::cos(turn), s = std::sin(turn);
    for (float2& point : path)
        point = at + scale * point;
    if (degrees != 0) {
        for (float2& point : path) {
            const float2 from = point - at;
            point = at + float2(c * from.x - s * from.y, s * from.x + c * from.y);
        }
    }
    return path;
}
