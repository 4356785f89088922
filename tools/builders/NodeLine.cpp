#include "tools/builders/NodeLine.h"

float3 CatmullRom(float3 before, float3 from, float3 to, float3 behind, float t) {
    return 0.5f * (2.0f * from + (to - before) * t +
                      (2.0f * before - 5.0f * from + 4.0f * to - behind) * (t * t) +
                      (3.0f * from - before - 3.0f * to + behind) * (t * t * t));
}

std::vector<float3> SmoothThrough(const std::vector<float3>& nodes, int samplesPerSegment) {
    constexpr float SamePlace = 1e-4f;
    if (nodes.size() < 2) return {};
    const int samples = std::max(samplesPerSegment, 2), last = int(nodes.size()) - 1;
    std::vector<float3> line{nodes.front()};
    for (int i = 0; i < last; ++i) {
        for (int j = 1; j <= samples; ++j) {
            const float3 next = CatmullRom(nodes[std::max(i - 1, 0)], nodes[i], nodes[i + 1],
                nodes[std::min(i + 2, last)], float(j) / float(samples));
            if (glm::distance(next, line.back()) > SamePlace) line.push_back(next);
        }
    }
    return line;
}

std::vector<float3> EveryStep(const std::vector<float3>& line, float step, float near) {
    if (line.size() < 2) return {};
    step = std::max(step, 0.001f);
    std::vector<float3> points{line.front()};
    float passed = 0;
    for (size_t i = 0; i + 1 < line.size(); ++i) {
        const float piece = glm::distance(line[i], line[i + 1]);
        for (float at = step * float(points.size()); at < passed + piece;
             at = step * float(points.size()))
            points.push_back(Blend(line[i], line[i + 1], (at - passed) / piece));
        passed += piece;
    }
    if (glm::distance(points.back(), line.back()) > near) points.push_back(line.back());
    return points;
}

void LimitIncline(std::vector<float3>& line, float degrees) {
    if (line.size() < 3) return;
    const float slope = std::tan(glm::radians(degrees));
    for (size_t i = 1; i < line.size(); ++i) {
        const float3 before = line[i - 1];
        const float most = slope *
                           glm::distance(float2(before.x, before.z), float2(line[i].x, line[i].z));
        line[i].y = before.y + std::clamp(line[i].y - before.y, -most, most);
    }
}
