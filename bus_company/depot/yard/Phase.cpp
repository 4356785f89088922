#include "bus_company/depot/yard/DepotYard.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int BendSteps = 10;
constexpr float MostOfStraight = 0.48f;  // so that two bends never meet
constexpr float MostOfEnd = 0.95f;       // which has only one
constexpr float RowWidth = 0.5f;         // to either side

// As good as an arc: a bus turns its wheels once and keeps them there.
void AddBend(std::vector<float3>& points, float3 before, float3 corner, float3 after, float r) {
    const float3 in = Unit(before - corner) * r, out = Unit(after - corner) * r;
    const float turn = std::acos(std::clamp(-glm::dot(Unit(in), Unit(out)), -1.0f, 1.0f));
    const float pull = turn < 0.01f ? 2 / 3.0f : 4 / 3.0f * std::tan(turn / 4) / std::tan(turn / 2);
    for (int i = 0; i <= BendSteps; ++i) {
        const float t = float(i) / BendSteps, u = 1 - t;
        points.push_back(corner + in * (u * u * u + 3 * u * u * t * (1 - pull)) +
                         out * (t * t * t + 3 * t * t * u * (1 - pull)));
    }
}

}  // namespace

using Garage = DepotYard;

Garage::Phase Garage::MakePhase(
    const std::vector<float3>& corners, float radius, bool reverse, float vmax) {
    Phase phase{.reverse = reverse, .vmax = vmax};
    if (corners.empty()) return phase;

    phase.p.push_back(corners.front());
    for (size_t i = 1; i + 1 < corners.size(); ++i) {
        const bool first = i == 1, last = i + 2 == corners.size();
        const float before = glm::distance(corners[i - 1], corners[i]),
                    after = glm::distance(corners[i], corners[i + 1]);
        AddBend(phase.p, corners[i - 1], corners[i], corners[i + 1],
            std::min({radius, before * (first ? MostOfEnd : MostOfStraight),
                after * (last ? MostOfEnd : MostOfStraight)}));
    }
    if (corners.size() > 1) phase.p.push_back(corners.back());

    phase.cum.push_back(0);
    for (size_t i = 1; i < phase.p.size(); ++i)
        phase.cum.push_back(phase.cum.back() + glm::distance(phase.p[i - 1], phase.p[i]));
    return phase;
}

float3 Garage::Phase::At(float distance) const {
    if (p.size() < 2) return p.empty() ? float3(0) : p.front();
    if (distance <= 0) return p[0] + Unit(p[1] - p[0]) * distance;
    if (distance >= Length())
        return p.back() + Unit(p.back() - p[p.size() - 2]) * (distance - Length());

    const size_t to = std::ranges::upper_bound(cum, distance) - cum.begin(), from = to - 1;
    const float length = std::max(cum[to] - cum[from], 1e-4f);
    return Blend(p[from], p[to], (distance - cum[from]) / length);
}

float Garage::Phase::Turn(float distance, float ahead) const {
    const auto heading = [this](float at) {
        const float3 along = At(at + 0.5f) - At(at);
        return float2(along.x, along.z);
    };
    const float2 now = heading(distance), then = heading(distance + ahead);
    if (glm::dot(now, now) < 1e-4f || glm::dot(then, then) < 1e-4f) return 0;
    const float cosine = glm::dot(glm::normalize(now), glm::normalize(then));
    return glm::degrees(std::acos(std::clamp(cosine, -1.0f, 1.0f)));
}

float Garage::Phase::PathSX(float z, float x) const {
    for (size_t i = 0; i + 1 < p.size(); ++i) {
        const float3 from = p[i], to = p[i + 1];
        const auto [low, high] = std::minmax(from.x, to.x);
        if (std::abs(from.z - z) <= RowWidth && std::abs(to.z - z) <= RowWidth && low <= x &&
            x <= high) {
            return cum[i] + std::abs(x - from.x);
        }
    }
    return -1;
}
