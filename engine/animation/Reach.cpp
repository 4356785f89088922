#include "engine/animation/Reach.h"

namespace {

constexpr float Stretched = 0.999f;  // fully straight, a joint would not know where to bend

// Turns what points along `from` and bends towards `fromSide` so that it points along `to`.
quat TurnOver(float3 from, float3 fromSide, float3 to, float3 toSide) {
    return LookAlong(to, toSide) * glm::inverse(LookAlong(from, fromSide));
}

void SetTurn(const Skeleton& skeleton, Posture& posture, const PlacedBody& placed, int joint,
    const quat& turn) {
    const int parent = skeleton.Joints()[joint].parent;
    posture.turns[joint] = parent < 0 ? turn : glm::inverse(placed.turns[parent]) * turn;
}

}  // namespace

Limb Limb::Arm(Side side) {
    return {
        On(side, Bone::LeftArm), On(side, Bone::LeftForearm), On(side, Bone::LeftHand), {0, 0, -1}};
}

Limb Limb::Leg(Side side) {
    return {
        On(side, Bone::LeftThigh), On(side, Bone::LeftShin), On(side, Bone::LeftFoot), {0, 0, 1}};
}

void Reach(const Skeleton& skeleton, Posture& posture, PlacedBody& placed, const Limb& limb,
    float3 target, float3 towards) {
    const int upper = skeleton.Find(limb.upper), lower = skeleton.Find(limb.lower),
              end = skeleton.Find(limb.end);
    if (upper < 0 || lower < 0 || end < 0) return;

    const float3 standingUpper = skeleton.Place(limb.lower) - skeleton.Place(limb.upper),
                 standingLower = skeleton.Place(limb.end) - skeleton.Place(limb.lower);
    const float a = glm::length(standingUpper), b = glm::length(standingLower);
    const float3 root = placed.places[upper], way = target - root;
    const float distance = std::clamp(
        glm::length(way), std::abs(a - b) * 1.01f, (a + b) * Stretched);
    const float3 line = Unit(way);

    // The middle joint stands off the line from root to target, on the side of `towards`.
    float3 side = Unit(towards - line * glm::dot(towards, line));
    if (side == float3(0)) side = Unit(glm::cross(line, float3(1, 0, 0)));
    const float along = (a * a - b * b + distance * distance) / (2 * distance);
    const float off = std::sqrt(std::max(a * a - along * along, 0.0f));
    const float3 middle = root + line * along + side * off;
    const float3 toMiddle = (middle - root) / a, toEnd = (root + line * distance - middle) / b;

    const float3 hinge = glm::cross(line, side);
    const auto standingSide = [&](float3 bone) {
        return glm::cross(glm::cross(Unit(standingUpper), limb.bendsTowards), Unit(bone));
    };
    SetTurn(skeleton, posture, placed, upper,
        TurnOver(
            standingUpper, standingSide(standingUpper), toMiddle, glm::cross(hinge, toMiddle)));
    placed.Place(skeleton, posture, upper);
    SetTurn(skeleton, posture, placed, lower,
        TurnOver(standingLower, standingSide(standingLower), toEnd, glm::cross(hinge, toEnd)));
    placed.Place(skeleton, posture, lower);
}

void Face(const Skeleton& skeleton, Posture& posture, PlacedBody& placed, Bone bone, quat turn) {
    const int joint = skeleton.Find(bone);
    if (joint < 0) return;
    SetTurn(skeleton, posture, placed, joint, turn);
    placed.Place(skeleton, posture, joint);
}

namespace {

// Both joints of a finger, by so many degrees.
void Bend(const Skeleton& skeleton, Posture& posture, Side hand, Bone knuckle, float2 degrees) {
    for (int i = 0; i < 2; ++i) {
        const int joint = skeleton.Find(Bone(int(knuckle) + i));
        if (joint < 0) continue;
        posture.turns[joint] = glm::angleAxis(
            glm::radians(-degrees[i] * Outwards(hand)), float3(0, 0, 1));
    }
}

}  // namespace

void BendFinger(const Skeleton& skeleton, Posture& posture, Side hand, Finger finger, float share) {
    Bend(skeleton, posture, hand, Knuckle(hand, finger), float2(85, 95) * share);
}

void BendThumb(const Skeleton& skeleton, Posture& posture, Side hand, float share) {
    Bend(skeleton, posture, hand, On(hand, Bone::LeftThumb), float2(30, 45) * share);
}

quat HandTurn(Side side, float3 alongFingers, float3 outOfBack) {
    // Hanging, the fingers point down and the back of the hand looks away from the body.
    return LookAlong(alongFingers, outOfBack) *
           glm::inverse(LookAlong({0, -1, 0}, {Outwards(side), 0, 0}));
}
