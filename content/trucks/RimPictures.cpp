#include "content/trucks/Wheels.h"
#include "engine/pictures/Shrink.h"

#include <algorithm>

namespace {

constexpr int Side = 320;  // pixels, before it is made smaller for smooth edges
constexpr float Reach = 0.66f;

// Chrome shows the bright sky, the dark ground, and the line between them.
float Shine(float3 normal) {
    const float3 light = Unit(float3(-0.75f, 0.6f, -0.35f));
    const float lit = std::max(glm::dot(normal, light), 0.0f);
    const float sky = SmoothStep(-0.15f, 0.25f, normal.y);
    return 0.20f + 0.34f * sky + 0.42f * lit + 0.5f * std::pow(lit, 24.0f);
}

uint32_t Shaded(uint32_t colour, float shine) {
    uint32_t shaded = 0xFF000000;
    for (int byte = 0; byte < 24; byte += 8)
        shaded |= uint32_t(std::clamp(float(colour >> byte & 0xFF) * shine, 0.0f, 255.0f)) << byte;
    return shaded;
}

}  // namespace

// As it is seen from the roadside, in the plainest way there is: triangle by triangle, the nearest
// ones last.
PictureData DrawRim(const MeshData& rim) {
    PictureData picture = PictureData::Filled(Side, Side, 0);
    std::vector<float> nearest(size_t(Side) * Side, INFINITY);
    const auto onPicture = [](float3 place) {
        return (float2(-place.z, place.y) / Reach * 0.5f + 0.5f) * float(Side);
    };
    for (size_t i = 0; i + 2 < rim.indices.size(); i += 3) {
        const uint32_t* corner = &rim.indices[i];
        float2 at[3];
        for (int k = 0; k < 3; ++k)
            at[k] = onPicture(rim.positions[corner[k]]);
        const auto cross = [](float2 a, float2 b) { return a.x * b.y - a.y * b.x; };
        const float area = cross(at[1] - at[0], at[2] - at[0]);
        if (std::abs(area) < 1e-6f) continue;
        const int2 low = glm::max(int2(glm::min(at[0], glm::min(at[1], at[2]))), int2(0)),
                   high = glm::min(
                       int2(glm::max(at[0], glm::max(at[1], at[2]))) + 1, int2(Side - 1));
        for (int y = low.y; y <= high.y; ++y) {
            for (int x = low.x; x <= high.x; ++x) {
                const float2 pixel(float(x) + 0.5f, float(y) + 0.5f);
                const float b = cross(pixel - at[0], at[2] - at[0]) / area,
                            c = cross(at[1] - at[0], pixel - at[0]) / area, a = 1 - b - c;
                if (std::min({a, b, c}) < 0) continue;
                const auto between = [&](const auto& of) {
                    return of[corner[0]] * a + of[corner[1]] * b + of[corner[2]] * c;
                };
                float& depth = nearest[size_t(y) * Side + size_t(x)];
                const float away = between(rim.positions).x;  // it faces against x
                if (away >= depth) continue;
                depth = away;
                picture.At(x, y) = Shaded(
                    rim.colours[corner[0]], Shine(Unit(between(rim.normals))));
            }
        }
    }
    return Shrunk(picture, Side / 2, Side / 2);
}
