#include "tools/builders/NodeLine.h"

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
