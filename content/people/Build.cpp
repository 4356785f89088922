#include "content/people/Build.h"

namespace {

constexpr float HipHeight = 0.865f, NeckHeight = 1.385f;

}  // namespace

float Build::Trunk(float usual) const {
    if (usual > NeckHeight) return usual;
    const float hips = HipHeight * legs;
    return hips + (usual - HipHeight) * (NeckHeight - hips) / (NeckHeight - HipHeight);
}

std::shared_ptr<const Skeleton> MakeSkeleton(const Build& build) {
    const float scale = build.Scale(), hipHeight = HipHeight * build.legs;
    Skeleton skeleton;
    const auto add = [&](Bone bone, Bone parent, float3 place) {
        skeleton.Add(bone, skeleton.Find(parent), place * scale);
    };
    skeleton.Add(Bone::Hips, -1, float3(0, build.Trunk(0.93f), 0) * scale);
    add(Bone::Spine, Bone::Hips, {0, build.Trunk(1.03f), -0.01f});
    add(Bone::Chest, Bone::Spine, {0, build.Trunk(1.17f), -0.01f});
    add(Bone::Neck, Bone::Chest, {0, NeckHeight, -0.01f});
    add(Bone::Head, Bone::Neck, {0, 1.462f, 0});

    for (Side side : LeftAndRight) {
        const float out = Outwards(side);
        const auto on = [&](Bone left) { return On(side, left); };
        // Arms hang a little away from the body, so that there is room between them in the mesh.
        const float3 shoulder{out * 0.170f * build.shoulders, 1.305f, -0.01f};
        const float3 down = Unit({out * 0.17f, -1, 0.02f});
        add(on(Bone::LeftArm), Bone::Chest, shoulder);
        add(on(Bone::LeftForearm), on(Bone::LeftArm), shoulder + down * 0.265f);
        add(on(Bone::LeftHand), on(Bone::LeftForearm), shoulder + down * 0.50f);
        for (Finger finger : Fingers) {
            if (!build.fingers && finger != Finger::Middle) continue;
            const Bone knuckle = Knuckle(side, finger);
            const float3 place = shoulder + float3(0, 0, build.fingers ? FingerPlace(finger) : 0);
            add(knuckle, on(Bone::LeftHand), place + down * 0.585f);
            add(Bone(int(knuckle) + 1), knuckle, place + down * 0.625f);
        }
        const float3 thumb = shoulder + down * 0.53f + float3(-out * 0.004f, 0, 0.028f);
        add(on(Bone::LeftThumb), on(Bone::LeftHand), thumb);
        add(on(Bone::LeftThumbTip), on(Bone::LeftThumb),
            thumb + down * 0.03f + float3(0, 0, 0.018f));

        const float hip = out * 0.088f;
        add(on(Bone::LeftThigh), Bone::Hips, {hip, hipHeight, 0});
        add(on(Bone::LeftShin), on(Bone::LeftThigh),
            {hip, std::lerp(AnkleHeight, hipHeight, 0.5f), 0.004f});
        add(on(Bone::LeftFoot), on(Bone::LeftShin), {hip, AnkleHeight, -0.004f});
        add(on(Bone::LeftToes), on(Bone::LeftFoot),
            float3(hip, AnkleHeight, 0) + BallOfFoot + float3(0, 0.02f, 0));
    }
    return std::make_shared<const Skeleton>(std::move(skeleton));
}
