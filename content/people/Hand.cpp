#include "content/people/Hand.h"

#include <algorithm>

namespace {

// Rings at their places on the way from one point to another, with half widths and depths.
void AddRings(
    BodyShape& shape, float3 from, float3 to, std::vector<Ring> rings, float scale, int corners) {
    const auto moved = shape.Move(UpAlong(from, to));
    for (Ring& ring : rings)
        ring = {ring.height * scale, ring.halfWidth * scale, ring.halfDepth * scale};
    shape.Loft(rings, corners, 1);
}

// The same for what is round, with (share of the way, radius).
void AddFinger(BodyShape& shape, float3 from, float3 to, std::initializer_list<float2> radii,
    float scale, int corners) {
    const float length = glm::distance(from, to) / scale;
    std::vector<Ring> rings;
    for (float2 each : radii)
        rings.push_back({each.x * length, each.y, each.y});
    AddRings(shape, from, to, std::move(rings), scale, corners);
}

}  // namespace

void AddHand(
    BodyShape& shape, const Skeleton& skeleton, Side side, const Build& build, int corners) {
    const float scale = build.Scale();
    const int few = std::max(corners * 3 / 4, 4);
    const auto joint = [&](Bone left) { return skeleton.Place(On(side, left)); };
    const float3 wrist = joint(Bone::LeftHand), down = Unit(wrist - joint(Bone::LeftForearm)),
                 knuckles = wrist + down * (0.085f * scale);
    AddRings(shape, wrist, knuckles,
        {{-0.012f, 0.010f, 0.012f}, {0.0f, 0.022f, 0.026f}, {0.045f, 0.021f, 0.039f},
            {0.085f, 0.017f, 0.040f}, {0.097f, 0.008f, 0.030f}},
        scale, corners);
    shape.Fixed(On(side, Bone::LeftHand));

    const auto hang = [&](Finger finger, float soft) {
        const Bone knuckle = Knuckle(side, finger);
        shape.Along({On(side, Bone::LeftHand), knuckle, Bone(int(knuckle) + 1)}, soft * scale);
    };
    if (build.fingers) {
        constexpr float Length[] = {0.074f, 0.082f, 0.077f, 0.060f};
        for (Finger finger : Fingers) {
            const float3 from = knuckles +
                                (float3(0, 0, FingerPlace(finger)) - down * 0.008f) * scale;
            const float3 to = from + (down * Length[int(finger)] +
                                         float3(0, 0, 0.004f - int(finger) * 0.003f)) *
                                         scale;
            AddFinger(shape, from, to,
                {{0, 0.0095f}, {0.3f, 0.0108f}, {0.55f, 0.0100f}, {0.86f, 0.0092f},
                    {0.96f, 0.0062f}, {1, 0}},
                scale, few);
            hang(finger, 0.008f);
        }
    } else {
        AddRings(shape, knuckles, knuckles + down,
            {{-0.01f, 0.012f, 0.030f}, {0.005f, 0.0150f, 0.039f}, {0.045f, 0.0130f, 0.036f},
                {0.074f, 0.0100f, 0.027f}, {0.082f, 0.003f, 0.010f}},
            scale, few);
        hang(Finger::Middle, 0.012f);
    }
    const float3 thumb = joint(Bone::LeftThumb), tip = joint(Bone::LeftThumbTip);
    AddFinger(shape, thumb - (tip - thumb) * 0.5f, tip + (tip - thumb) * 0.9f,
        {{0, 0.010f}, {0.25f, 0.0145f}, {0.6f, 0.0120f}, {0.9f, 0.0105f}, {1, 0}}, scale, few);
    shape.Along({On(side, Bone::LeftThumb), On(side, Bone::LeftThumbTip)}, 0.008f * scale);
}
