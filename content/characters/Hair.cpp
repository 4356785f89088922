#include "content/characters/Sewing.h"

namespace {

using Style = Character::Hair;
using Hat = HatCut::Kind;

// Where it begins, from the forehead over the temples and round the ears to the neck.
float Hairline(float heading, float neck) {
    static const Line line{{0, 37}, {30, 34}, {48, 27}, {64, 8}, {78, -7}, {92, 14}, {106, 8}};
    const float side = std::abs(heading);
    return side < 106 ? line(side) : std::lerp(8.0f, neck, SmoothStep(106, 140, side));
}

}  // namespace

// Hats press it flat as far as they reach, and a scarf leaves nothing to be seen.
MeshData MakeHair(const Form& form, HatCut::Kind under) {
    Sewing sewing(form);
    if (under == Hat::Headscarf) return {};
    const Style style = form.who.style;
    const float scale = form.scale, size = scale * form.build.head;
    const bool woman = form.who.woman, hat = under != Hat::None;
    const float full = style == Style::Curls ? 0.030f : style == Style::Short ? 0.015f : 0.019f;

    const auto thickness = [&](float heading, float up) {
        const float edge = std::min(up * 5, 1.0f);
        // Men have it cut short at the sides.
        const float top = woman || style == Style::Curls
                              ? 1
                              : std::lerp(0.42f, 1.0f, SmoothStep(0.2f, 0.55f, up));
        float thick = full * top * std::sqrt(edge);
        const float front = std::max(std::cos(glm::radians(heading - 18)), 0.0f);
        const float tuft = style == Style::Quiff ? 0.040f : woman ? 0.006f : 0.012f;
        thick += tuft * std::pow(front, 2.5f) * std::sin(Pi * std::min(0.12f + up * 1.4f, 1.0f));
        if (style == Style::Curls)
            thick += 0.007f * edge * std::sin(heading * 0.19f + 9 * up) *
                     std::cos(up * 21 + heading * 0.05f);
        if (hat) thick = std::min(thick, std::lerp(0.012f, 0.003f, SmoothStep(0.05f, 0.3f, up)));
        return thick - (up == 0 ? 0.004f : 0);
    };
    sewing.Cloth(1, 0.62f);
    sewing.OverHead([&](float heading) { return Hairline(heading, woman ? -40.0f : -34.0f); },
        thickness, 40, 12);
    if (style == Style::Bun)  // under a hat it is worn lower
        sewing.Ball(form.Head(180, hat ? -26.0f : 22.0f, 0.026f),
            float3(0.050f, 0.046f, 0.040f) * size, 14);
    sewing.Fixed(Bone::Head);

    // What falls down at the back, in front of which the ears stay free.
    const bool falls = style == Style::Long || style == Style::Bob;
    if (!falls) return sewing.Finish("Hair");
    const float lowest = style == Style::Long ? 1.19f : 1.405f;
    const float3 head = form.skeleton->Place(Bone::Head) / scale;
    for (const float face : {1.0f, -1.0f})  // seen from behind, and between neck and shoulders
        sewing.Cut(20, 10, [&](float u, float v) {
            const float side = std::lerp(-face, face, u), out = glm::radians(180 + side * 98);
            const float down = 1 - v, top = head.y + 0.15f * form.build.head;
            const float radius = std::lerp(0.114f, style == Style::Long ? 0.098f : 0.108f, down) *
                                 std::lerp(1.0f, form.build.head, 1 - down);
            const float edge = 1 - 0.16f * std::pow(std::abs(side), 6.0f) - (face < 0 ? 0.09f : 0);
            return float3(std::sin(out) * radius * edge, std::lerp(lowest, top, v),
                       std::cos(out) * radius * 1.05f * edge - 0.004f - 0.022f * down) *
                   scale;
        });
    sewing.Along({Bone::Chest, Bone::Neck, Bone::Head}, 0.05f * scale);
    return sewing.Finish("Hair");
}
