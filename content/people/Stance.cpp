#include "content/people/Stance.h"

namespace {

constexpr float3 X{1, 0, 0}, Y{0, 1, 0}, Z{0, 0, 1};

quat Around(float3 axis, float degrees) {
    return glm::angleAxis(glm::radians(degrees), axis);
}

quat Of(const Stance::Turn& turn) {
    return Euler(turn.bow, turn.right, turn.leanLeft);
}

class Director {
public:
    explicit Director(const Skeleton& skeleton)
        : skeleton(skeleton), posture(Posture::Standing(skeleton)) {}

    Posture Take(const Stance& stance) {
        posture.hips = stance.hips;
        Set(Bone::Hips, Of(stance.hipsTurn));
        Set(Bone::Spine, Of(stance.waist));
        Set(Bone::Chest, Of(stance.chest));
        placed.Place(skeleton, posture);
        TurnHead(Of(stance.gaze));
        for (Side side : LeftAndRight) {
            MoveArm(side, stance.arms[size_t(side)]);
            MoveLeg(side, stance.feet[size_t(side)]);
        }
        return std::move(posture);
    }

private:
    void Set(Bone bone, quat turn) {
        if (skeleton.Has(bone)) posture.turns[skeleton.Find(bone)] = turn;
    }

    // The neck takes half of the way from the chest.
    void TurnHead(quat gaze) {
        const quat chest = placed.turns[skeleton.Find(Bone::Chest)];
        Face(skeleton, posture, placed, Bone::Neck, glm::slerp(chest, gaze, 0.5f));
        Face(skeleton, posture, placed, Bone::Head, gaze);
    }

    void MoveArm(Side side, const Stance::Arm& arm) {
        const float out = Outwards(side);
        const Bone hand = On(side, Bone::LeftHand);
        Set(On(side, Bone::LeftArm),
            Around(X, -arm.forward) * Around(Z, arm.out * out) * Around(Y, -arm.inwards * out));
        Set(On(side, Bone::LeftForearm), Around(X, -arm.elbow));
        Set(hand, Around(Z, -arm.wrist * out));
        placed.Place(skeleton, posture);
        if (arm.at) {
            const Limb limb = Limb::Arm(side);
            const float3 shoulder = PlaceOf(limb.upper), elbow = PlaceOf(limb.lower),
                         wrist = PlaceOf(hand);
            const float3 hanging = Unit(elbow - (shoulder + wrist) / 2.0f);
            const quat turn = placed.turns[skeleton.Find(hand)];
            Reach(skeleton, posture, placed, limb, Blend(wrist, *arm.at, arm.reached),
                Blend(hanging, Unit(arm.elbowTo), arm.reached));
            if (arm.fingersTo && arm.backOfHandTo) {
                Face(skeleton, posture, placed, hand,
                    glm::slerp(
                        turn, HandTurn(side, *arm.fingersTo, *arm.backOfHandTo), arm.reached));
            }
        }
        for (Finger finger : Fingers)
            BendFinger(skeleton, posture, side, finger, arm.grip);
        BendThumb(skeleton, posture, side, arm.grip);
    }

    float3 PlaceOf(Bone bone) const { return placed.places[skeleton.Find(bone)]; }

    void MoveLeg(Side side, const Stance::Foot& foot) {
        const float out = Outwards(side);
        const Bone ankle = On(side, Bone::LeftFoot);
        Reach(skeleton, posture, placed, Limb::Leg(side), skeleton.Place(ankle) + foot.at,
            foot.kneeTo + float3(0.012f * foot.out * out, 0, 0));
        Face(skeleton, posture, placed, ankle, Around(Y, foot.out * out) * Around(X, -foot.toesUp));
        Set(On(side, Bone::LeftToes), Around(X, -foot.toesBent));
    }

    const Skeleton& skeleton;
    Posture posture;
    PlacedBody placed;
};

}  // namespace

Posture Take(const Skeleton& skeleton, const Stance& stance) {
    return Director(skeleton).Take(stance);
}
