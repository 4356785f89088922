#pragma once

#include "engine/base/Math.h"

#include <array>
#include <cstdint>
#include <span>
#include <vector>

// The joints of a figure, by what they are in a human being. In a crowd the middle finger's joints
// bend all four long fingers.
enum class Bone : uint8_t {
    Hips,
    Spine,
    Chest,
    Neck,
    Head,
    LeftShoulder,
    LeftArm,
    LeftForearm,
    LeftHand,
    LeftIndex,
    LeftIndexTip,
    LeftMiddle,
    LeftMiddleTip,
    LeftRing,
    LeftRingTip,
    LeftLittle,
    LeftLittleTip,
    LeftThumb,
    LeftThumbTip,
    LeftThigh,
    LeftShin,
    LeftFoot,
    LeftToes,
    RightShoulder,
    RightArm,
    RightForearm,
    RightHand,
    RightIndex,
    RightIndexTip,
    RightMiddle,
    RightMiddleTip,
    RightRing,
    RightRingTip,
    RightLittle,
    RightLittleTip,
    RightThumb,
    RightThumbTip,
    RightThigh,
    RightShin,
    RightFoot,
    RightToes,
    Count
};
enum class Side { Left, Right };
constexpr std::array LeftAndRight{Side::Left, Side::Right};

// The same bone on that side, told by the left one.
constexpr Bone On(Side side, Bone left) {
    constexpr int Apart = int(Bone::RightShoulder) - int(Bone::LeftShoulder);
    return Bone(int(left) + (side == Side::Right ? Apart : 0));
}

enum class Finger { Index, Middle, Ring, Little };
constexpr std::array Fingers{Finger::Index, Finger::Middle, Finger::Ring, Finger::Little};
constexpr Bone Knuckle(Side side, Finger finger) {  // the next bone after it is the finger's tip
    return On(side, Bone(int(Bone::LeftIndex) + 2 * int(finger)));
}

constexpr float Outwards(Side side) {
    return side == Side::Right ? 1.0f : -1.0f;
}

// Where the joints of a body lie while it stands upright with hanging arms, as its mesh was made.
// No joint is turned there, so all turns count from this pose.
class Skeleton {
public:
    struct Joint {
        Bone bone;
        int parent = -1;
        float3 place{0};
    };

    void Add(Bone bone, int parent, float3 place);  // parents first
    std::span<const Joint> Joints() const { return joints; }

    // Any bone may be missing: then the index is -1.
    int Find(Bone bone) const { return byRole[size_t(bone)]; }
    bool Has(Bone bone) const { return Find(bone) >= 0; }
    float3 Place(Bone bone) const { return Has(bone) ? joints[Find(bone)].place : float3(0); }

private:
    std::vector<Joint> joints;
    std::array<int8_t, size_t(Bone::Count)> byRole = [] {
        std::array<int8_t, size_t(Bone::Count)> none;
        none.fill(-1);
        return none;
    }();
};

// How a body holds itself: each joint against its parent.
struct Posture {
    float3 hips{0};  // away from where they are when standing
    std::vector<quat> turns;

    static Posture Standing(const Skeleton& skeleton);
};
void BlendInto(Posture& posture, const Posture& other, float share);

// The same posture in the space of the figure.
struct PlacedBody {
    std::vector<quat> turns;
    std::vector<float3> places;

    void Place(const Skeleton& skeleton, const Posture& posture, int from = 0);
};
