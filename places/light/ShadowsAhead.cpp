#include "places/light/ShadowsAhead.h"

void ShadowsAhead::OnLate(float) {
    constexpr float High = 20, Stays = 15;
    const float3 forward = Owner().Forward();
    const float3 middle = Owner().Position() + float3(forward.x, 0, forward.z) * ahead;
    if (glm::distance(shadowsAt, middle) < Stays) return;
    shadowsAt = middle;
    const float3 reach = std::abs(forward.x) > std::abs(forward.z) ? float3(length, High, width)
                                                                   : float3(width, High, length);
    for (const Ref<Light>& light : lights)
        light->area = {middle - reach, middle + reach};
}
