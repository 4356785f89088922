#include "engine/base/Bounds.h"

void Bounds::Include(float3 point) {
    low = glm::min(low, point);
    high = glm::max(high, point);
}

void Bounds::Include(const Bounds& other) {
    Include(other.low);
    Include(other.high);
}

Bounds Bounds::MovedBy(const mat4& at) const {
    // Each axis of the box adds its reach along the world's axes.
    const float3 centre(at * float4(Centre(), 1)), half = Size() * 0.5f;
    const float3 reach = glm::abs(float3(at[0])) * half.x + glm::abs(float3(at[1])) * half.y +
                         glm::abs(float3(at[2])) * half.z;
    return {centre - reach, centre + reach};
}
