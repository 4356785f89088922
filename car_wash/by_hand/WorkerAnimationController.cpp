/*
 * Corrects the pose of the worker's clips so that hands, back and feet fit the car or the lance.
 * Play, SetSpeed, SetSurfaceTarget and SetLook set what is wanted; OnFrame measures how far he
 * moved, and OnPose eases the weights and changes the pose. Within a pose the order counts: the
 * trunk moves first, then the feet are put down, then the arms reach, since they reach from
 * shoulders that the trunk has moved. Each hand keeps its palm, weight and height from frame to
 * frame, so that contact comes and goes smoothly.
 */
#include "car_wash/by_hand/WorkerAnimationController.h"

#include "engine/base/Clock.h"
#include "engine/physics/Physics.h"

namespace {

constexpr float Pi = std::numbers::pi_v<float>;
constexpr float3 Up{0, 1, 0};
constexpr char Stands[] = "Locomotion";

float3 PlaceOf(const Animator& figure, Bone bone) {
    return float3(figure.Place(bone)[3]);
}

// Adds up upper arm and forearm, so the result is the full stretch however much the elbow is bent.
float ArmLength(const Animator& figure) {
    const float3 elbow = PlaceOf(figure, Bone::RightForearm);
    return glm::distance(PlaceOf(figure, Bone::RightArm), elbow) +
           glm::distance(elbow, PlaceOf(figure, Bone::RightHand));
}

// Takes out the part of the way that runs along the normal and leaves a direction in the surface.
// The normal must have length one, or the wrong amount is taken out.
float3 Within(float3 way, float3 normal) {
    return Unit(way - normal * glm::dot(way, normal));
}

}  // namespace

// ---- What he does ----

std::string_view WorkerAnimationController::StateFor(Action action) const {
    // Lets a figure without the special clip fall back on a plainer one.
    const auto orElse = [this](std::string_view state, std::string_view other) {
        return HasState(state) ? state : other;
    };
    switch (action) {
    case Action::None: return carryingLance ? orElse("SprayLance", Stands) : Stands;
    case Action::Spray: return carryingLance ? orElse("SprayLance", "Spray") : "Spray";
    case Action::ScrubMid:
    case Action::WipeMid: return "ScrubMid";
    case Action::ScrubLow:
    case Action::WipeLow: return orElse("ScrubLow", "CrouchIdle");
    case Action::ScrubHigh:
    case Action::WipeHigh: return "ScrubHigh";
    case Action::PickUp: return "PickUp";
    case Action::Sweat: return "Sweat";
    }
    return Stands;
}

void WorkerAnimationController::Play(Action action, float fade) {
    Current = action;
    // Forgetting the lance clip makes the next SetSpeed choose it anew.
    carryState.clear();
    auto* figure = Get<Animator>();
    if (!figure->CrossFade(StateFor(action), fade)) figure->CrossFade(Stands, fade);
}

void WorkerAnimationController::SetSpeed(float speed) {
    constexpr float Seconds = 0.12f, Walks = 0.25f, Fade = 0.25f;
    auto* figure = Get<Animator>();
    figure->Set("Speed", speed, Seconds);
    if (!carryingLance || Current != Action::None) return carryState.clear();
    const char* state = speed > Walks ? "LanceWalk" : "SprayLance";
    // Speed comes in every frame of a walk, so the fade starts only when the clip changes;
    // otherwise it would begin again each time.
    if (carryState == state || !HasState(state)) return;
    carryState = state;
    figure->CrossFade(state, Fade);
}

void WorkerAnimationController::SetSurfaceTarget(float3 place, float3 normal, bool wipe) {
    constexpr float NoDirection = 0.01f;
    surfacePoint = place;
    // The test is on the squared length, so a normal shorter than 0.1 has no usable direction and
    // the z axis stands in for it.
    surfaceNormal = glm::dot(normal, normal) > NoDirection ? Unit(normal) : float3(0, 0, 1);
    handOnSurface = true;
    // Wiping widens the circle sideways only: a radius of 0.13 m becomes 0.234 m to each side and
    // stays 0.13 m along the other axis.
    wipeStretch = wipe ? 1.8f : 1;
}

void WorkerAnimationController::SetLook(float3 place) {
    lookPoint = place;
    lookWeight = 1;
}

// His feet go as fast as he does.
void WorkerAnimationController::OnFrame(float dt) {
    constexpr float Slowest = 0.45f, Fastest = 1.6f;
    const float3 place = Owner().Position();
    auto* figure = Get<Animator>();
    const Motion* motion = figure->Playing();
    figure->speed = 1;
    // The clip runs at his real speed divided by its own: 0.75 m/s with a clip made for 1.5 gives
    // 0.5. A clip that goes nowhere keeps speed 1, which also avoids dividing by zero, and so does
    // the first frame, when there is no earlier place.
    if (lastPlace && dt > 0 && motion && motion->speed > 0) {
        const float speed = glm::distance(place, *lastPlace) / dt;
        figure->speed = std::clamp(speed / motion->speed, Slowest, Fastest);
    }
    moved = lastPlace ? place - *lastPlace : float3(0);
    lastPlace = place;
}

// ---- His hands, back and feet ----

void WorkerAnimationController::OnPose() {
    constexpr float HandPerSecond = 3, LeftPerSecond = 4, LookPerSecond = 4;
    constexpr float BackAt = 0.86f;  // of his way to a tool and back
    const float seconds = Clock::FrameTime();
    auto* figure = Get<Animator>();
    auto* tools = Get<WashToolController>();
    handWeight = MoveTowards(handWeight, handOnSurface ? 1 : 0, HandPerSecond * seconds);
    leftWeight = MoveTowards(leftWeight, leftGrip ? 1 : 0, LeftPerSecond * seconds);
    looks = MoveTowards(looks, lookWeight, LookPerSecond * seconds);

    // Must come before the trunk is moved; both branches below put the feet down after that.
    feet.Remember(*figure);
    const bool holdsLance = carryingLance && tools->CurrentEntry();
    if (holdsLance)
        HoldLance(seconds);
    else
        WorkOnCar(seconds);
    // The state is checked too, because Play falls back on another clip if there is no PickUp, and
    // during a fade the share might belong to that one.
    if (Current == Action::PickUp && figure->State() == "PickUp") {
        // Half a sine wave over the first 86 percent of the clip: the reach is greatest at a share
        // of 0.43, back to nothing at 0.86, and stays there.
        const float reaches = std::sin(Pi * std::min(figure->Share() / BackAt, 1.0f));
        figure->ReachFor(Side::Right, lookPoint, looks * SmoothStep(1.3f * reaches));
    }
    // HoldLance places its tool itself before the hands grip it. Other tools go where the arm has
    // ended up, so they wait until it is posed.
    if (!holdsLance) tools->FollowHand();
    if (looks > 0) figure->LookAt(lookPoint, looks);
}

// Where a palm comes to lie that is put there, and how it is turned. Car bodies bulge, and what
// stands out below the hand lifts it.
std::optional<WorkerAnimationController::Palm> WorkerAnimationController::Feel(
    Side side, float3 place, float3 normal) {
    // Rays start 0.3 m above the working plane and go 0.6 m against the normal, so the car is felt
    // only within 0.3 m on either side of it. Five of them, at the middle and the four edges of
    // the palm, give its height and tilt.
    constexpr float Above = 0.3f, HalfLength = 0.07f, HalfWidth = 0.045f, Steepest = 0.035f;
    constexpr float Gap = 0.04f, RisesPerSecond = 1.5f, SinksPerSecond = 0.8f,
                    FallsPerSecond = 0.2f;
    const float3 shoulder = PlaceOf(*Get<Animator>(), On(side, Bone::LeftArm));
    const float3 fingers = Within(Unit(place - shoulder) + 0.6f * Up, normal),
                 across = glm::cross(normal, fingers);
    const auto height = [&](float along, float aside) -> std::optional<float> {
        const auto hit = Physics::Ray(place + fingers * along + across * aside + normal * Above,
            -normal, 2 * Above, {.triggers = false});
        // Turns distance into height over the plane: a hit after 0.25 m lies 0.05 m above it.
        return hit ? std::optional(Above - hit->distance) : std::nullopt;
    };
    const auto centre = height(0, 0);
    // No car under the middle means no palm; WorkOnCar answers that with a smaller circle.
    if (!centre) return {};
    const auto off = [&](float along, float aside) {
        // An edge of the palm that finds nothing counts as level with the middle, and the limit of
        // 3.5 cm keeps a step or gap from tipping the hand over.
        return std::clamp(height(along, aside).value_or(*centre) - *centre, -Steepest, Steepest);
    };
    const float ahead = off(HalfLength, 0), behind = off(-HalfLength, 0), right = off(0, HalfWidth),
                left = off(0, -HalfWidth);
    // Slope is rise over the length of the palm. With 0.014 m ahead and -0.014 m behind it is
    // 0.028 / 0.14 = 0.2, and the normal leans back from the fingers by that much.
    const float3 tilted = Unit(normal - fingers * ((ahead - behind) / (2 * HalfLength)) -
                               across * ((right - left) / (2 * HalfWidth)));
    // On an even slope opposite edges cancel out, so nothing is added. If both stand higher than
    // the middle, their mean lifts the palm out of the hollow; if both lie lower, the middle
    // counts.
    const float high = *centre + std::max({0.0f, (ahead + behind) / 2, (right + left) / 2});
    // It slides over gaps, such as those round a wheel, and does not fall into them.
    Hand& hand = hands[size_t(side)];
    // Up is fastest, so that the hand does not sink into a bulge. A drop of more than 4 cm is
    // taken for a gap and followed at only 0.2 m/s, which lets the circle carry the hand across.
    const float pace = high > hand.height         ? RisesPerSecond
                       : high > hand.height - Gap ? SinksPerSecond
                                                  : FallsPerSecond;
    // A hand that is not yet on the car has no height worth easing from and takes the new one at
    // once.
    hand.height = hand.weight > 0 ? MoveTowards(hand.height, high, pace * Clock::FrameTime())
                                  : high;
    return Palm{place + normal * hand.height, tilted, Within(fingers, tilted)};
}

// Eases one hand towards its palm, or away when there is none, and poses the arm by the weight
// reached. The lift is the room between palm and car, for a tool or the hand's own thickness.
void WorkerAnimationController::Lay(
    Side side, const std::optional<Palm>& palm, float weight, float lift) {
    constexpr float ToPalm = 0.057f, PerSecond = 3, TurnsPerSecond = 12, MovesPerSecond = 25,
                    LeavesPerSecond = 0.7f;
    const float seconds = Clock::FrameTime();
    Hand& hand = hands[size_t(side)];
    const auto follow = [&](float3 now, float3 next, float perSecond) {
        // While the weight is zero the new value is taken whole; otherwise the hand would slide in
        // from where it last touched the car.
        return hand.weight > 0 ? Blend(now, next, perSecond * seconds) : next;
    };
    if (palm) {
        hand.palm = {follow(hand.palm.place, palm->place, MovesPerSecond),
            Unit(follow(hand.palm.normal, palm->normal, TurnsPerSecond)),
            Unit(follow(hand.palm.fingers, palm->fingers, TurnsPerSecond))};
    } else {
        // The old palm travels along with his body and rises from the surface while the weight
        // fades, so a leaving hand neither stays behind nor scrapes along. From full weight that
        // takes a third of a second, or about 0.23 m.
        hand.palm.place += moved + hand.palm.normal * (LeavesPerSecond * seconds);
    }
    hand.weight = MoveTowards(hand.weight, palm ? weight : 0, PerSecond * seconds);
    if (hand.weight <= 0) return;
    const float eased = SmoothStep(hand.weight);
    // Normal and fingers were blended separately and may no longer be at right angles; this
    // restores it before the hand is turned.
    const float3 normal = hand.palm.normal, fingers = Within(hand.palm.fingers, normal);
    auto* figure = Get<Animator>();
    // The arm is steered by the wrist, which lies ToPalm behind the middle of the palm.
    figure->ReachFor(side, hand.palm.place + normal * lift - fingers * ToPalm, eased);
    figure->TurnHand(side, fingers, normal, eased);
    figure->Grip(side, 0.12f * eased);
}

void WorkerAnimationController::WorkOnCar(float seconds) {
    constexpr float ApartFromLeft = 0.32f, BareHand = 0.024f, LowestForLeft = 0.75f;
    std::optional<Palm> right, left;
    if (handWeight > 0) {
        phase += seconds * scrubHz * 2 * Pi;
        const float3 aside = Within(Owner().Right(), surfaceNormal),
                     along = glm::cross(surfaceNormal, aside);
        const float3 circle = (aside * (std::cos(phase) * wipeStretch) + along * std::sin(phase)) *
                              scrubRadius;
        right = Feel(Side::Right, surfacePoint + circle * spread, surfaceNormal);
        // Near an edge it goes in smaller circles.
        spread = MoveTowards(spread, right ? 1 : 0, (right ? 0.7f : 6) * seconds);
        // When the circle leaves the car, the last palm holds the hand there while the spread
        // shrinks, from full to nothing in a sixth of a second. It grows back much more slowly, so
        // the hand does not jump over the edge again at once.
        if (!right) right = hands[size_t(Side::Right)].palm;
        const float3 rests = surfacePoint - aside * ApartFromLeft + 0.05f * Up;
        // Asks for handOnSurface and not for the weight, so the left hand lets go as soon as the
        // target is cleared, while the right one is still fading out.
        if (handOnSurface && rests.y - Owner().Position().y > LowestForLeft)
            left = Feel(Side::Left, rests, surfaceNormal);
    }
    // Comes before both Lay calls and the test of the left arm's length, as all of them depend on
    // where the shoulders end up.
    BendTowards(surfacePoint, seconds);
    feet.Put(*Get<Animator>());

    Lay(Side::Right, right, handWeight, handSurfaceOffset);
    // The other hand leans on the car where it gets there without effort, and not on a mirror.
    constexpr float StandsOut = 0.08f;
    const float arm = ArmLength(*Get<Animator>());
    if (left && (glm::distance(left->place, PlaceOf(*Get<Animator>(), Bone::LeftArm)) > arm ||
                    glm::dot(left->place - surfacePoint, surfaceNormal) > StandsOut))
        left = {};
    Lay(Side::Left, left, 1, BareHand);
    // Last, because it reads the wrists where Lay has left them.
    for (Side side : LeftAndRight)
        KeepOut(side, seconds);
}

// A hand that has nothing to do stops before the car, and one that leaves a roof does not come down
// through the door.
void WorkerAnimationController::KeepOut(Side side, float seconds) {
    constexpr float Fingers = 0.17f, Room = 0.03f, PerSecond = 2.5f;
    auto* figure = Get<Animator>();
    Hand& hand = hands[size_t(side)];
    const float3 shoulder = PlaceOf(*figure, On(side, Bone::LeftArm)),
                 wrist = PlaceOf(*figure, On(side, Bone::LeftHand)), way = Unit(wrist - shoulder);
    // The fingers count in full for an idle hand and less as it is laid on the car, where it is
    // meant to touch.
    const float length = glm::distance(shoulder, wrist), fingers = Fingers * (1 - hand.weight);
    float tooFar = 0;
    if (hand.weight < 1) {
        const auto car = Physics::Ray(shoulder, way, length + fingers, {.triggers = false});
        // Example for an idle hand: the wrist is 0.5 m from the shoulder and the car 0.6 m, so it
        // is drawn back by 0.5 - (0.6 - 0.17 - 0.03) = 0.1 m.
        if (car) tooFar = length - (car->distance - fingers - Room);
    }
    hand.heldBack = MoveTowards(hand.heldBack, tooFar, PerSecond * seconds);
    if (hand.heldBack > 0) figure->ReachFor(side, wrist - way * hand.heldBack);
}

// As far as his arm is too short, the shoulder comes nearer: out of the back, the hips and the
// knees.
void WorkerAnimationController::BendTowards(float3 work, float seconds) {
    constexpr float Comfortable = 0.82f, PerSecond = 5, Farthest = 0.5f;
    constexpr float OfKnees = 0.75f, BackLength = 0.42f, MostBent = 0.9f, HalfHead = 0.1f;
    auto* figure = Get<Animator>();
    // Crouching, his head would be in the car before his hand got there.
    const bool low = Current == Action::ScrubLow || Current == Action::WipeLow;
    ofHips = MoveTowards(ofHips, low ? 0.85f : 0.55f, 2 * seconds);
    float3 wanted(0);
    if (handWeight > 0) {
        const float3 way = work - PlaceOf(*figure, Bone::RightArm);
        // Only what lies beyond 82 percent of the arm is made up for: an arm of 0.6 m reaches
        // 0.492 m at ease, so work 0.7 m away asks for 0.208 m, and never more than 0.5 m.
        const float missing = glm::length(way) - Comfortable * ArmLength(*figure);
        wanted = Unit(way) * std::clamp(missing, 0.0f, Farthest);
        // The shoulders may go down to the work but are not lifted towards it, which would take
        // his feet off the ground.
        wanted.y = std::min(wanted.y, 0.0f);
    }
    bent = Blend(bent, wanted * handWeight, PerSecond * seconds);
    if (glm::length(bent) < 0.001f) return;

    figure->MoveHips(bent * float3(ofHips, OfKnees, ofHips));
    const float3 ahead = bent * float3(1, 0, 1), axis = Unit(glm::cross(Up, ahead));
    // If he only sinks straight down there is no direction to bow in, and no axis to turn about.
    if (axis == float3(0)) return;
    // The back covers what the hips leave over, as an angle: 0.2 m ahead with hips at 0.55 gives
    // 0.2 * 0.45 / 0.42, about 0.21 radians, shared equally by spine and chest.
    const float bow = std::min(glm::length(ahead) * (1 - ofHips) / BackLength, mostBow);
    for (Bone bone : {Bone::Spine, Bone::Chest})
        figure->Turn(bone, glm::angleAxis(bow / 2, axis));

    const float3 back = PlaceOf(*figure, Bone::Spine),
                 head = PlaceOf(*figure, Bone::Head) + float3(0, HalfHead, 0),
                 way = Unit(head - back);
    const bool bumps = Physics::Ray(
        back, way, glm::distance(back, head) + HalfHead, {.triggers = false})
                           .has_value();
    // Acts on the next frame. A bump lowers the limit quickly from the present bow, if need be
    // until he leans back a little; it loosens ten times more slowly, so that his head does not
    // nod against the car.
    mostBow = bumps ? std::max(std::min(bow, mostBow) - 2 * seconds, -0.3f)
                    : std::min(mostBow + 0.2f * seconds, MostBent);
}

// Both hands go with the lance, wherever that points.
void WorkerAnimationController::HoldLance(float seconds) {
    constexpr float OfChest = 0.5f, PerSecond = 6;
    auto* figure = Get<Animator>();
    auto* tools = Get<WashToolController>();
    // Relies on OnPose having found a current entry.
    const Object& lance = *tools->CurrentEntry()->model;
    // Flattened to the ground first, so that aiming up or down does not twist him. Half the angle
    // goes to the chest: a lance 40 degrees aside turns it 20, ten for each bone.
    const float aside = SignedAngle(Owner().Forward(), Within(lance.Forward(), Up), Up);
    twist = std::lerp(twist, aside * OfChest, Clamp01(PerSecond * seconds));
    for (Bone bone : {Bone::Spine, Bone::Chest})
        figure->Turn(bone, Euler(0, twist / 2));
    feet.Put(*figure);
    // The lance is placed after the twist and before the grips are read from it below; in another
    // order the hands would close where it was before.
    tools->FollowHand();

    TakeHold(Side::Right, lance, lance.Forward(), lance.Right(), 1);
    // Keeps the grip after leftGrip is cleared, so the hand has something to let go of while
    // leftWeight falls to zero.
    if (leftGrip) held = leftGrip;
    if (held && leftWeight > 0) {
        TakeHold(Side::Left, *held, Unit(lance.Right() + 0.5f * lance.Forward()), -lance.Up(),
            leftWeight);
    }
}

void WorkerAnimationController::TakeHold(
    Side side, const Object& grip, float3 fingers, float3 back, float weight) {
    constexpr float FromWrist = 0.078f, BelowBones = 0.032f;
    auto* figure = Get<Animator>();
    // Sets the wrist back from the grip along the fingers and out towards the back of the hand, so
    // that the grip lies in the palm and not in the bones.
    figure->ReachFor(side, grip.Position() - fingers * FromWrist + back * BelowBones, weight);
    figure->TurnHand(side, fingers, back, weight);
    figure->Grip(side, 0.85f * weight);
}
