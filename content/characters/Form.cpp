#include "content/characters/Form.h"

namespace {

float3 Direction(float heading, float rise) {
    const float turn = glm::radians(heading), up = glm::radians(rise);
    return {std::sin(turn) * std::cos(up), std::sin(up), std::cos(turn) * std::cos(up)};
}

}  // namespace

Form::Form(const Character& who)
    : who(who), build(who.build), scale(build.Scale()), skeleton(MakeSkeleton(build)) {
    const float g = build.girth, s = build.shoulders;
    const float waist = who.woman ? 0.90f : 1, hips = who.woman ? 1.07f : 1,
                bust = who.woman ? 0.013f : 0, belly = std::max(g - 1, 0.0f) * 0.22f;
    width = {{0.80f, 0.135f * hips * g}, {0.86f, 0.150f * hips * g}, {0.92f, 0.155f * hips * g},
        {0.98f, 0.147f * std::lerp(hips, waist, 0.5f) * g}, {1.05f, 0.138f * waist * g},
        {1.13f, 0.143f * std::lerp(waist, 1.0f, 0.5f) * g}, {1.235f, 0.160f * s * g},
        {1.305f, 0.172f * s}, {1.343f, 0.168f * s}, {1.369f, 0.137f * s}, {1.386f, 0.092f * s},
        {1.40f, 0.052f}};
    depth = {{0.80f, 0.092f * g}, {0.86f, 0.105f * g}, {0.92f, 0.112f * g},
        {0.98f, 0.107f * g + belly * 0.5f}, {1.05f, 0.102f * g + belly},
        {1.13f, 0.104f * g + belly * 0.6f}, {1.235f, 0.107f * g + bust}, {1.31f, 0.099f},
        {1.350f, 0.083f}, {1.385f, 0.066f}, {1.40f, 0.052f}};
    forward = {{0.80f, -0.012f}, {0.92f, -0.009f}, {1.05f, belly * 0.7f}, {1.13f, 0.003f},
        {1.235f, 0.006f + bust * 0.8f}, {1.31f, -0.003f}, {1.357f, -0.010f}, {1.40f, -0.012f}};

    const float armGirth = std::lerp(1.0f, g, 0.6f) * (who.woman ? 0.92f : 1);
    arm = {{0, 0.047f * armGirth}, {0.12f, 0.049f * armGirth}, {0.32f, 0.044f * armGirth},
        {0.52f, 0.036f * armGirth}, {0.64f, 0.037f * armGirth}, {0.9f, 0.027f}, {1, 0.026f}};
    leg = {{0, 0.086f * g}, {0.2f, 0.081f * g}, {0.42f, 0.061f}, {0.5f, 0.053f}, {0.62f, 0.052f},
        {0.7f, 0.050f}, {0.88f, 0.034f}, {1, 0.034f}};
}

Ring Form::Trunk(float height, float over) const {
    return {build.Trunk(height) * scale, (width(height) + over) * scale,
        (depth(height) + over) * scale, forward(height) * scale};
}

float Form::Arm(float share) const {
    return arm(share) * scale;
}

float Form::Leg(float share) const {
    return leg(share) * scale;
}

// An egg that narrows to the chin.
float3 Form::Head(float heading, float rise, float over) const {
    constexpr float3 Middle{0, 0.108f, 0.010f}, Size{0.105f, 0.130f, 0.114f};
    const float3 out = Direction(heading, rise);
    const float jaw = SmoothStep(0.05f, 1, -out.y);
    float3 place = out * Size;
    place.x *= 1 - 0.22f * jaw;
    place.z = place.z > 0 ? place.z * (1 - 0.04f * jaw) + 0.012f * jaw : place.z * (1 - 0.3f * jaw);
    place += HeadOut(heading, rise) * over;
    return skeleton->Place(Bone::Head) + (Middle + place) * (scale * build.head);
}

float3 Form::HeadOut(float heading, float rise) const {
    return Unit(Direction(heading, rise) / float3(0.95f, 1.12f, 1));
}
