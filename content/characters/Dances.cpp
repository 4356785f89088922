#include "content/characters/Dances.h"

#include "content/people/Stance.h"
#include "content/shapes/Line.h"

namespace {

constexpr float Turn = 2 * std::numbers::pi_v<float>;

// A value that swings once in each of so many parts of the dance.
float Swing(float share, float times, float begins = 0) {
    return std::sin((share * times + begins) * Turn);
}
// From 0 to 1 and back, as often.
float Pulse(float share, float times, float begins = 0) {
    return (1 - std::cos((share * times + begins) * Turn)) / 2;
}

class Dancer {
public:
    explicit Dancer(const Build& build)
        : build(build), scale(build.Scale()), skeleton(MakeSkeleton(build)) {}

    // Each is a picture for each share of the dance, from 0 to 1.
    Stance HipHopMove(float s) const;
    Stance HandFreeze(float s) const;
    Stance HeadFreeze(float s) const;
    Stance Uprock(float s) const;
    Stance Chicken(float s) const;
    Stance Dancing(float s) const;
    Stance HipHop(float s) const;
    Stance Rumba(float s) const;
    Stance Silly(float s) const;
    Stance SwingDance(float s) const;
    Stance Twirl(float s) const;
    Stance Aerial(float s) const;
    Stance Roll(float s) const;
    Stance Twerk(float s) const;
    Stance PushUp(float s) const;
    Stance Clapping(float s) const;
    Stance Cheering(float s) const;
    Stance Throw(float s) const;
    Stance Victory(float s) const;
    Stance VictoryIdle(float s) const;
    Stance Salute(float s) const;

    Stance Leap(float s, float flight, bool running) const;
    Stance Climb(float s) const;

    const Build build;
    const float scale;
    const std::shared_ptr<const Skeleton> skeleton;

private:
    // Loose knees, the feet a little apart.
    Stance Ready(float lower = 0.05f, float apart = 0.03f) const {
        Stance stance;
        stance.hips.y = -lower * scale;
        for (Side side : LeftAndRight) {
            stance.FootOn(side).at.x = Outwards(side) * apart * scale;
            stance.FootOn(side).out = 14;
            stance.ArmOn(side).elbow = 30;
            stance.ArmOn(side).out = 4;
        }
        stance.waist.bow = stance.chest.bow = build.stoop * 0.3f;
        return stance;
    }
    void Sway(Stance& stance, float aside, float lean = 0) const {
        stance.hips.x += aside * scale;
        stance.hipsTurn.leanLeft += lean;
        stance.waist.leanLeft -= lean;
        stance.chest.leanLeft -= lean * 0.4f;
    }
    // A step: that foot goes there through the air. 0 is on the ground.
    void Step(Stance& stance, Side side, float3 to, float lifted) const {
        Stance::Foot& foot = stance.FootOn(side);
        foot.at += (to + float3(0, 0.10f * lifted, 0)) * scale;
        foot.toesUp = -18 * lifted;
    }
    // Legs that go with the body, wherever it turns: the ankle, as seen from the hips.
    void WithBody(Stance& stance, Side side, float3 ankle, float share = 1) const {
        const quat turn = Euler(
            stance.hipsTurn.bow, stance.hipsTurn.right, stance.hipsTurn.leanLeft);
        const float3 hips = skeleton->Place(Bone::Hips) + stance.hips;
        const float3 to = hips + turn * (ankle * float3(Outwards(side), 1, 1) * scale) -
                          skeleton->Place(On(side, Bone::LeftFoot));
        Stance::Foot& foot = stance.FootOn(side);
        foot.at = Blend(foot.at, to, share);
        foot.kneeTo = Blend(foot.kneeTo, turn * float3(0.15f * Outwards(side), 0, 1), share);
        foot.toesUp = Blend(foot.toesUp, -stance.hipsTurn.bow - 25, share);
        foot.out = stance.hipsTurn.right * Outwards(side) + 8;
    }
    void PutHand(Stance& stance, Side side, float3 at, float share, float3 fingers = {0, 0, 1},
        float3 back = {0, 1, 0}) const {
        Stance::Arm& arm = stance.ArmOn(side);
        arm.at = float3(at.x * Outwards(side), at.y, at.z) * scale;
        arm.reached = share;
        arm.elbowTo = {Outwards(side) * 0.7f, 0.1f, -0.7f};
        arm.fingersTo = Unit(fingers * float3(Outwards(side), 1, 1));
        arm.backOfHandTo = Unit(back * float3(Outwards(side), 1, 1));
        arm.grip = std::lerp(arm.grip, 0.08f, share);
    }
    // Its object goes ahead evenly; the body does so in its own time.
    void GoAhead(Stance& stance, float metres, float share, float done) const {
        const float ahead = metres * (done - share);
        stance.hips.z += ahead;
        for (Side side : LeftAndRight) {
            stance.FootOn(side).at.z += ahead;
            if (stance.ArmOn(side).at) stance.ArmOn(side).at->z += ahead;
        }
    }
};

Stance Dancer::HipHopMove(float s) const {
    const float bounce = Pulse(s, 8), side = Swing(s, 2);
    Stance stance = Ready(0.06f + 0.045f * bounce, 0.07f);
    Sway(stance, 0.06f * side, 5 * side);
    stance.hipsTurn.right = 12 * side;
    stance.chest = {9 - 5 * bounce, -20 * side, 0};
    for (Side each : LeftAndRight) {
        const float own = side * Outwards(each);
        Stance::Arm& arm = stance.ArmOn(each);
        arm.forward = 38 + 26 * own;
        arm.out = 12 + 10 * bounce;
        arm.inwards = 24;
        arm.elbow = 92 - 34 * own;
        arm.grip = 0.7f;
        Step(stance, each, {0.05f * Outwards(each) * Clamp01(own), 0, 0.05f * own},
            Clamp01(-own) * Pulse(s, 4));
    }
    stance.gaze = {4 * bounce, 14 * side, 0};
    return stance;
}

// Down on one hand, the legs in the air, and up again.
Stance Dancer::HandFreeze(float s) const {
    static const Line down{{0, 0}, {0.22f, 0.75f}, {0.36f, 1}, {0.66f, 1}, {0.80f, 0.75f}, {1, 0}},
        up{{0.2f, 0}, {0.38f, 1}, {0.64f, 1}, {0.80f, 0}};
    const float d = down(s), u = up(s), kick = Swing(s, 3) * u;
    Stance stance = Ready(0.04f + 0.42f * d - 0.10f * u, 0.05f);
    stance.hipsTurn = {62 * d + 40 * u, 0, -32 * u};
    stance.waist.bow = 22 * d - 10 * u;
    stance.gaze = {60 * d + 40 * u, 0, -20 * u};
    PutHand(
        stance, Side::Right, {0.20f, 0.07f, 0.42f}, SmoothStep(0.3f, 0.8f, d), {0.3f, -0.2f, 1});
    PutHand(stance, Side::Left, {0.16f, 0.07f, 0.36f}, SmoothStep(0.3f, 0.8f, d) * (1 - 0.8f * u),
        {0.3f, -0.2f, 1});
    WithBody(stance, Side::Left, {0.12f, -0.50f + 0.06f * kick, 0.30f}, u);
    WithBody(stance, Side::Right, {0.18f, -0.66f, -0.10f + 0.08f * kick}, u);
    GoAhead(stance, 0.7f, s, SmoothStep(0.1f, 0.9f, s));
    return stance;
}

// A handstand with the legs apart.
Stance Dancer::HeadFreeze(float s) const {
    static const Line down{{0, 0}, {0.2f, 1}, {0.8f, 1}, {1, 0}},
        up{{0.16f, 0}, {0.36f, 1}, {0.66f, 1}, {0.84f, 0}};
    const float d = down(s), u = up(s), split = Swing(s, 2);
    Stance stance = Ready(0.04f + 0.40f * d * (1 - u), 0.03f);
    stance.hips.y += 0.07f * u * scale;
    stance.hips.z += (0.30f * u) * scale;
    stance.hipsTurn.bow = 70 * d + 104 * u;
    stance.waist.bow = 16 * d * (1 - u);
    stance.gaze = {60 * d + 84 * u, 0, 0};
    for (Side side : LeftAndRight) {
        PutHand(stance, side, {0.19f, 0.07f, 0.40f}, SmoothStep(0.3f, 0.9f, d), {0.1f, -0.1f, 1});
        WithBody(stance, side,
            {0.16f + 0.16f * std::abs(split), -0.64f, 0.26f * Outwards(side) * split}, u);
    }
    GoAhead(stance, 0.6f, s, SmoothStep(0.1f, 0.9f, s));
    return stance;
}

Stance Dancer::Uprock(float s) const {
    const float bounce = Pulse(s, 8), cross = Swing(s, 2);
    Stance stance = Ready(0.08f + 0.04f * bounce, 0.04f);
    stance.hips.z = 0.05f * Swing(s, 4) * scale;
    stance.hipsTurn.right = 22 * cross;
    stance.chest = {12, -14 * cross, 0};
    for (Side side : LeftAndRight) {
        const float ahead = Clamp01(cross * Outwards(side));
        Step(
            stance, side, {-0.13f * Outwards(side) * ahead, 0, 0.24f * ahead}, Pulse(s, 4) * ahead);
        Stance::Arm& arm = stance.ArmOn(side);
        const float jab = Clamp01(-cross * Outwards(side)) * Pulse(s, 4, 0.25f);
        arm.forward = 40 + 48 * jab;
        arm.elbow = 108 - 92 * jab;
        arm.inwards = 18;
        arm.grip = 0.9f;
    }
    stance.gaze = {3, 8 * cross, 0};
    return stance;
}

Stance Dancer::Chicken(float s) const {
    const float flap = Pulse(s, 12), nod = Pulse(s, 6);
    Stance stance = Ready(0.12f + 0.05f * nod, 0.02f);
    stance.hipsTurn.bow = 16;
    stance.waist.bow = 8;
    Sway(stance, 0.04f * Swing(s, 3));
    for (Side side : LeftAndRight) {
        Stance::Arm& arm = stance.ArmOn(side);
        arm.out = 24 + 42 * flap;
        arm.forward = -12;
        arm.elbow = 142;
        arm.inwards = 70;
        arm.grip = 0.6f;
        stance.FootOn(side).out = 26;
        Step(stance, side, {0, 0, 0}, Clamp01(Swing(s, 3) * -Outwards(side)));
    }
    stance.gaze = {-8 + 22 * nod, 0, 0};
    return stance;
}

Stance Dancer::Dancing(float s) const {
    const float side = Swing(s, 2), bounce = Pulse(s, 4);
    Stance stance = Ready(0.04f + 0.03f * bounce, 0.05f);
    Sway(stance, 0.07f * side, 8 * side);
    stance.chest.right = -10 * side;
    for (Side each : LeftAndRight) {
        Stance::Arm& arm = stance.ArmOn(each);
        arm.out = 26 + 10 * Swing(s, 2, 0.2f) * Outwards(each);
        arm.forward = 122 + 20 * Swing(s, 4, each == Side::Left ? 0 : 0.25f);
        arm.elbow = 62 + 20 * bounce;
        Step(stance, each, {0, 0, 0}, 0.4f * Clamp01(side * -Outwards(each)));
    }
    stance.gaze = {-4, 10 * side, 5 * side};
    return stance;
}

Stance Dancer::HipHop(float s) const {
    const float bounce = Pulse(s, 8), wave = Swing(s, 2);
    Stance stance = Ready(0.13f + 0.05f * bounce, 0.11f);
    Sway(stance, 0.05f * wave, 4 * wave);
    stance.chest = {14 - 10 * bounce, 12 * wave, 0};
    for (Side side : LeftAndRight) {
        const float own = Swing(s, 2, side == Side::Left ? 0 : 0.5f);
        Stance::Arm& arm = stance.ArmOn(side);
        arm.out = 58 + 26 * own;
        arm.forward = 24;
        arm.elbow = 40 + 40 * Pulse(s, 4, side == Side::Left ? 0 : 0.5f);
        arm.inwards = 30 * own;
        stance.FootOn(side).out = 24;
    }
    stance.gaze = {6 * bounce, -16 * wave, 0};
    return stance;
}

// The hips draw an eight, the hands answer.
Stance Dancer::Rumba(float s) const {
    const float side = Swing(s, 2), ahead = Swing(s, 4);
    Stance stance = Ready(0.035f, 0.02f);
    stance.hips += float3(0.075f * side, 0, 0.03f * ahead) * scale;
    stance.hipsTurn = {0, 20 * Swing(s, 2, 0.2f), 11 * side};
    stance.waist = {-2, -16 * Swing(s, 2, 0.2f), -9 * side};
    stance.chest = {-2, 0, -3 * side};
    for (Side each : LeftAndRight) {
        const float own = side * Outwards(each);
        Stance::Arm& arm = stance.ArmOn(each);
        arm.out = 40 + 28 * own;
        arm.forward = 40 + 60 * Clamp01(own);
        arm.elbow = 58;
        arm.inwards = 10;
        arm.wrist = -18 * own;
        Step(stance, each, {0, 0, 0.10f * Clamp01(-own)}, 0.3f * Pulse(s, 4) * Clamp01(-own));
        stance.FootOn(each).kneeTo = {-0.25f * Outwards(each) * Clamp01(-own), 0, 1};
    }
    stance.gaze = {0, -12 * side, 0};
    return stance;
}

Stance Dancer::Silly(float s) const {
    const float knees = Swing(s, 4), side = Swing(s, 2);
    Stance stance = Ready(0.15f + 0.04f * Pulse(s, 8), 0.10f);
    Sway(stance, 0.05f * side, -6 * side);
    for (Side each : LeftAndRight) {
        Stance::Foot& foot = stance.FootOn(each);
        foot.kneeTo = {Outwards(each) * 0.75f * knees, 0, 1};
        foot.out = 14 + 24 * knees;
        Stance::Arm& arm = stance.ArmOn(each);
        arm.out = 34 + 20 * side * Outwards(each);
        arm.forward = 30;
        arm.elbow = 88 + 50 * Swing(s, 8, each == Side::Left ? 0 : 0.5f);
        arm.wrist = 40 * Swing(s, 8, 0.3f);
        arm.grip = 0.05f;
    }
    stance.gaze = {-6, 0, 16 * side};
    return stance;
}

Stance Dancer::SwingDance(float s) const {
    const float rock = Swing(s, 2), bounce = Pulse(s, 8);
    Stance stance = Ready(0.05f + 0.03f * bounce, 0.03f);
    stance.hipsTurn.right = 26 * rock;
    stance.chest.right = 12 * rock;
    stance.hips.z = 0.05f * rock * scale;
    for (Side side : LeftAndRight) {
        const float own = rock * Outwards(side);
        Step(stance, side, {0.04f * Outwards(side), 0, -0.22f * Clamp01(own)},
            Pulse(s, 4) * Clamp01(own));
        Stance::Arm& arm = stance.ArmOn(side);
        arm.forward = side == Side::Right ? 70 + 70 * Pulse(s, 1) : 40 - 20 * rock;
        arm.elbow = side == Side::Right ? 54 : 66;
        arm.out = 14;
    }
    stance.gaze = {0, 16 * rock, 0};
    return stance;
}

// Two turns on the way.
Stance Dancer::Twirl(float s) const {
    static const Line spin{{0.08f, -24}, {0.14f, -24}, {0.82f, 720}, {1, 720}},
        arms{{0.05f, 0}, {0.16f, 1}, {0.45f, 0.35f}, {0.8f, 1}, {1, 0}};
    const float angle = s < 0.08f ? -24 * SmoothStep(s / 0.08f) : spin(s), a = arms(s);
    const float turning = SmoothStep(0.10f, 0.2f, s) * SmoothStep(0.9f, 0.8f, s);
    Stance stance = Ready(0.05f - 0.03f * turning, 0);
    stance.hipsTurn.right = angle;
    stance.gaze = {0, angle, 0};
    for (Side side : LeftAndRight) {
        Stance::Arm& arm = stance.ArmOn(side);
        arm.out = 6 + 76 * a;
        arm.forward = 10 + 40 * (1 - a) * turning;
        arm.elbow = 24 + 70 * (1 - a) * turning;
        const bool free = side == Side::Left;
        WithBody(stance, side,
            free ? float3(0.05f, -0.72f + 0.16f * turning, 0.12f * turning)
                 : float3(0.03f, -0.82f + 0.01f * turning, 0));
        stance.FootOn(side).toesUp = free ? -40 * turning : -24 * turning;
    }
    GoAhead(stance, 1.5f, s, SmoothStep(0.12f, 0.85f, s));
    return stance;
}

// A somersault through the air.
Stance Dancer::Aerial(float s) const {
    static const Line crouch{{0, 0}, {0.20f, 1}, {0.32f, 0}, {0.72f, 0}, {0.82f, 1}, {1, 0}};
    const float air = Clamp01((s - 0.30f) / 0.44f), c = crouch(s);
    const float high = 4 * air * (1 - air),
                tuck = SmoothStep(0.05f, 0.3f, air) * SmoothStep(0.95f, 0.7f, air);
    Stance stance = Ready(0.04f + 0.30f * c, 0.03f);
    stance.hips.y += 0.62f * high * scale;
    stance.hipsTurn.bow = 30 * c + 360 * SmoothStep(0.02f, 0.98f, air);
    stance.waist.bow = 30 * tuck;
    stance.chest.bow = 18 * tuck;
    stance.gaze.bow = stance.hipsTurn.bow + 30 * tuck;
    for (Side side : LeftAndRight) {
        Stance::Arm& arm = stance.ArmOn(side);
        arm.forward = -46 * c + 150 * SmoothStep(0, 0.2f, air) * (1 - tuck) * (air < 1 ? 1 : 0) +
                      62 * tuck;
        arm.elbow = 20 + 60 * tuck;
        WithBody(stance, side, Blend(float3(0.09f, -0.80f, 0), float3(0.10f, -0.38f, 0.26f), tuck),
            air > 0 && air < 1 ? SmoothStep(0, 0.12f, air) * SmoothStep(1, 0.88f, air) : 0);
    }
    GoAhead(stance, 2.2f, s, SmoothStep(0.26f, 0.78f, s));
    return stance;
}

// Over the shoulders and onto the feet again.
Stance Dancer::Roll(float s) const {
    static const Line down{{0, 0}, {0.22f, 1}, {0.78f, 1}, {1, 0}};
    // The hips go up over the shoulders, and down on the back.
    static const Line hips{{0, -0.54f}, {0.2f, -0.42f}, {0.35f, -0.42f}, {0.52f, -0.72f},
        {0.65f, -0.80f}, {0.85f, -0.70f}, {1, -0.54f}};
    const float d = down(s), over = SmoothStep(0.18f, 0.80f, s),
                tuck = SmoothStep(0.1f, 0.26f, s) * SmoothStep(0.92f, 0.76f, s);
    Stance stance = Ready(std::lerp(0.04f, -hips(over), d), 0.03f);
    stance.hipsTurn.bow = 40 * d * (1 - over) + 360 * over;
    stance.waist.bow = 38 * tuck;
    stance.chest.bow = 26 * tuck;
    stance.gaze.bow = stance.hipsTurn.bow + 66 * tuck;
    for (Side side : LeftAndRight) {
        Stance::Arm& arm = stance.ArmOn(side);
        arm.forward = 60 * tuck + 40 * d;
        arm.elbow = 40 + 40 * tuck;
        arm.inwards = 12;
        WithBody(stance, side, {0.10f, -0.36f, 0.28f}, tuck);
    }
    GoAhead(stance, 1.7f, s, SmoothStep(0.16f, 0.84f, s));
    return stance;
}

Stance Dancer::Twerk(float s) const {
    const float shake = Swing(s, 16), bounce = Pulse(s, 8);
    Stance stance = Ready(0.24f + 0.03f * bounce, 0.10f);
    stance.hips.z = -0.10f * scale;
    stance.hipsTurn = {40 + 13 * shake, 8 * Swing(s, 2), 0};
    stance.waist.bow = -8 - 9 * shake;
    stance.chest.bow = 6;
    for (Side side : LeftAndRight) {
        stance.FootOn(side).out = 28;
        stance.FootOn(side).kneeTo = {0.4f * Outwards(side), 0, 1};
        PutHand(
            stance, side, {0.19f, 0.60f, 0.19f}, 1, {-0.25f, -0.75f, 0.6f}, {0.2f, 0.6f, 0.75f});
    }
    stance.gaze = {6, 18 * Swing(s, 2), 0};
    return stance;
}

Stance Dancer::PushUp(float s) const {
    const float low = Pulse(s, 4);
    Stance stance;
    const float lean = 77 + 8 * low;
    stance.hips = float3(0, -0.47f - 0.20f * low, 0.10f) * scale;
    stance.hipsTurn.bow = lean;
    stance.gaze.bow = 46;
    for (Side side : LeftAndRight) {
        Stance::Foot& foot = stance.FootOn(side);
        foot.at = float3(0, 0.035f, -0.66f) * scale;
        foot.toesUp = -62;
        foot.toesBent = 58;
        foot.out = 0;
        foot.kneeTo = {0, -1, 0.2f};
        PutHand(stance, side, {0.24f, 0.065f, 0.50f}, 1, {0.1f, -0.05f, 1});
        stance.ArmOn(side).elbowTo = {Outwards(side) * 0.8f, 0.5f, -0.6f};
    }
    return stance;
}

Stance Dancer::Clapping(float s) const {
    const float open = Pulse(s, 8), side = Swing(s, 2);
    Stance stance = Ready(0.03f + 0.02f * open, 0.03f);
    Sway(stance, 0.035f * side, 4 * side);
    for (Side each : LeftAndRight)
        PutHand(stance, each, {0.024f + 0.115f * open, 1.19f + 0.02f * open, 0.33f}, 1,
            {-0.25f, 0.75f, 0.6f}, {1, 0.1f, -0.2f});
    stance.gaze = {0, 10 * side, 0};
    return stance;
}

Stance Dancer::Cheering(float s) const {
    const float jump = Pulse(s, 4), side = Swing(s, 1);
    Stance stance = Ready(0.12f * (1 - jump), 0.04f);
    for (Side each : LeftAndRight) {
        Stance::Foot& foot = stance.FootOn(each);
        foot.at.y += 0.10f * std::max(jump - 0.45f, 0.0f) * scale;
        foot.toesUp = -50 * std::max(jump - 0.45f, 0.0f);
        Stance::Arm& arm = stance.ArmOn(each);
        arm.forward = 148 + 20 * jump;
        arm.out = 16;
        arm.elbow = 66 - 46 * jump;
        arm.grip = 0.9f;
    }
    stance.hips.y += 0.10f * std::max(jump - 0.45f, 0.0f) * scale;
    stance.chest = {-6, 14 * side, 0};
    stance.gaze = {-12, 12 * side, 0};
    return stance;
}

Stance Dancer::Throw(float s) const {
    static const Line back{
        {0.05f, 0}, {0.36f, 1}, {0.46f, 0.9f}, {0.58f, -1}, {0.72f, -0.8f}, {1, 0}};
    const float b = back(s);
    Stance stance = Ready(0.06f, 0.05f);
    stance.hips.z = -0.07f * b * scale;
    stance.hipsTurn = {0, 24 * b, 0};
    stance.waist = {-5 * b, 12 * b, 0};
    stance.chest = {-9 * b, 20 * b, 0};
    Step(stance, Side::Left, {0, 0, 0.26f * SmoothStep(0.2f, 0.46f, s) * SmoothStep(1, 0.8f, s)},
        Pulse(SmoothStep(0.16f, 0.48f, s), 1));
    Stance::Arm& throws = stance.ArmOn(Side::Right);
    throws.out = 22 + 40 * Clamp01(b);
    throws.forward = b > 0 ? 60 + 70 * b : 60 - 40 * b;
    throws.elbow = b > 0 ? 40 + 66 * b : 26;
    throws.grip = b > 0 ? 0.7f : 0.1f;
    Stance::Arm& points = stance.ArmOn(Side::Left);
    points.forward = 20 + 66 * Clamp01(b);
    points.elbow = 34;
    return stance;
}

Stance Dancer::Victory(float s) const {
    const float pump = Pulse(s, 4), side = Swing(s, 2);
    Stance stance = Ready(0.09f + 0.05f * pump, 0.09f);
    Sway(stance, 0.03f * side);
    stance.chest = {-2 + 8 * pump, 12 * side, 0};
    Stance::Arm& fist = stance.ArmOn(Side::Right);
    fist.forward = 150;
    fist.out = 10;
    fist.elbow = 24 + 72 * pump;
    fist.grip = 1;
    Stance::Arm& other = stance.ArmOn(Side::Left);
    other.forward = 30;
    other.elbow = 92 + 20 * pump;
    other.inwards = 40;
    other.grip = 1;
    stance.gaze = {-10, 0, 0};
    return stance;
}

Stance Dancer::VictoryIdle(float s) const {
    const float breath = Swing(s, 2);
    Stance stance = Ready(0.02f, 0.06f);
    Sway(stance, 0.02f * Swing(s, 1), 2 * Swing(s, 1));
    stance.chest.bow = -5 - 1.5f * breath;
    for (Side side : LeftAndRight) {  // hands on the hips
        const float3 hip{0.185f * build.girth, 0.985f, 0.025f};
        PutHand(stance, side, hip, 1, {-0.5f, -0.35f, 0.8f}, {0.85f, 0.1f, 0.45f});
        stance.ArmOn(side).elbowTo = {Outwards(side), 0, -0.25f};
        stance.ArmOn(side).grip = 0.35f;
    }
    stance.gaze = {-6, 16 * Swing(s, 1, 0.2f), 0};
    return stance;
}

Stance Dancer::Salute(float s) const {
    static const Line up{{0, 0}, {0.16f, 1}, {0.80f, 1}, {1, 0}};
    const float u = up(s);
    Stance stance = Ready(0.012f, -0.03f * u);
    stance.chest.bow = -3 * u;
    const float3 brow = skeleton->Place(Bone::Head) / scale;
    PutHand(stance, Side::Right, {0.135f, brow.y + 0.135f * build.head, 0.085f}, u,
        {-0.72f, 0.45f, 0.25f}, {0.2f, 0.75f, 0.55f});
    stance.ArmOn(Side::Right).elbowTo = {1, -0.15f, 0.1f};
    return stance;
}

// Off the ground, through the air and down again.
Stance Dancer::Leap(float s, float flight, bool running) const {
    const float before = running ? 0 : 0.19f, whole = before + flight + 0.25f, time = s * whole;
    const float air = Clamp01((time - before) / flight),
                crouch = time < before ? SmoothStep(time / before)
                                       : SmoothStep(0.9f, 1, air) *
                                                 (1 - Clamp01((time - before - flight) / 0.25f)) +
                                             SmoothStep(0.12f, 0, air);
    const float up = SmoothStep(0, 0.25f, air) * SmoothStep(1, 0.75f, air);
    Stance stance = Ready(0.03f + 0.17f * Clamp01(crouch), 0.02f);
    stance.hipsTurn.bow = (running ? 12.0f : 4.0f) + 10 * Clamp01(crouch);
    for (Side side : LeftAndRight) {
        const bool leads = side == Side::Left;
        Stance::Arm& arm = stance.ArmOn(side);
        arm.forward = -30 * Clamp01(crouch) + up * (running ? (leads ? -34.0f : 74.0f) : 104.0f);
        arm.elbow = 26 + up * (running ? 60.0f : 34.0f);
        arm.out = 6 + 16 * up;
        const float3 bent = running ? (leads ? float3(0.08f, -0.56f, 0.34f)
                                             : float3(0.08f, -0.62f, -0.36f))
                                    : float3(0.09f, -0.66f, leads ? 0.14f : 0.02f);
        WithBody(stance, side, bent, up);
        stance.FootOn(side).toesUp = -34 * up;
    }
    return stance;
}

// Hand under hand along the grab handles, one foot after the other.
Stance Dancer::Climb(float s) const {
    Stance stance;
    stance.hips = float3(0.02f * Swing(s, 1), -0.10f, -0.03f) * scale;
    stance.hipsTurn.bow = 6;
    stance.gaze = {24, -14, 0};
    for (Side side : LeftAndRight) {
        const float own = s + (side == Side::Left ? 0 : 0.5f), lifted = Clamp01(Swing(own, 1));
        Step(stance, side,
            {0.02f * Outwards(side), 0.14f * (1 - Pulse(own, 1)), 0.07f - 0.08f * lifted}, 0);
        PutHand(stance, side, {0.21f, 1.30f + 0.10f * Swing(own, 1, 0.5f), 0.36f}, 1,
            {0, 0.7f, 0.7f}, {0.9f, 0.1f, -0.3f});
        stance.ArmOn(side).elbowTo = {Outwards(side) * 0.5f, -1, -0.3f};
        stance.ArmOn(side).grip = 0.8f;
    }
    return stance;
}

struct Dance {
    Stance (Dancer::*picture)(float) const;
    float seconds;
    float carries = 0;  // metres
    bool ends = false;
};
constexpr Dance Dances[] = {
    {&Dancer::HipHopMove, 4.4f},
    {&Dancer::HandFreeze, 3.4f, 0.7f, true},
    {&Dancer::HeadFreeze, 3.6f, 0.6f, true},
    {&Dancer::Uprock, 4.2f},
    {&Dancer::Chicken, 4.8f},
    {&Dancer::Dancing, 4.4f},
    {&Dancer::HipHop, 4.6f},
    {&Dancer::Rumba, 4.8f},
    {&Dancer::Silly, 4.4f},
    {&Dancer::SwingDance, 4.0f},
    {&Dancer::Twirl, 2.4f, 1.5f, true},
    {&Dancer::Aerial, 1.9f, 2.2f, true},
    {&Dancer::Roll, 1.7f, 1.7f, true},
    {&Dancer::Twerk, 4.4f},
    {&Dancer::PushUp, 5.2f},
    {&Dancer::Clapping, 4.2f},
    {&Dancer::Cheering, 3.2f},
    {&Dancer::Throw, 2.2f, 0, true},
    {&Dancer::Victory, 3.2f},
    {&Dancer::VictoryIdle, 6.0f},
    {&Dancer::Salute, 2.8f, 0, true},
};

}  // namespace

std::vector<std::shared_ptr<const Motion>> MakeDances(const Build& build) {
    const Dancer dancer(build);
    std::vector<std::shared_ptr<const Motion>> all;
    for (const Dance& dance : Dances) {
        all.push_back(Motion::Make({.name = "Dance " + std::to_string(all.size() + 1),
                                       .seconds = dance.seconds,
                                       .loops = !dance.ends,
                                       .speed = dance.carries / dance.seconds},
            [&](float share) { return Take(*dancer.skeleton, (dancer.*dance.picture)(share)); }));
    }
    return all;
}

std::shared_ptr<const Motion> MakeClimb(const Build& build) {
    const Dancer dancer(build);
    return Motion::Make({.name = "ClimbDown", .seconds = 1.1f},
        [&](float share) { return Take(*dancer.skeleton, dancer.Climb(share)); });
}

std::vector<std::shared_ptr<const Motion>> MakeJumps(const Build& build, float flight) {
    const Dancer dancer(build);
    std::vector<std::shared_ptr<const Motion>> both;
    for (const bool running : {false, true}) {
        both.push_back(Motion::Make({.name = running ? "JumpRun" : "Jump",
                                        .seconds = flight + (running ? 0.25f : 0.44f),
                                        .loops = false},
            [&](float share) {
                return Take(*dancer.skeleton, dancer.Leap(share, flight, running));
            }));
    }
    return both;
}
