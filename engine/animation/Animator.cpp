#include "engine/animation/Animator.h"

#include "engine/base/Clock.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Calls.h"
#include "engine/objects/World.h"

#include <algorithm>

struct AnimatorPhases {
    Subscription poses = World::At(Phase::Animation).Listen(Animator::PoseAll),
                 sending = World::At(Phase::Late).Listen(Animator::SendAll);
};

namespace {

const AnimatorPhases phases;

constexpr float EachFrameUpTo = 35;  // metres; from twice as far, every second frame is enough
constexpr int FewestPoses = 5;       // the farthest move in every fifth frame

// What may stand around a figure's place, with its shadow.
constexpr float3 Room{1.6f, 2.2f, 1.6f};

}  // namespace

const Moves::State* Moves::Find(std::string_view name) const {
    const auto found = std::ranges::find(states, name, &State::name);
    return found == states.end() ? nullptr : &*found;
}

std::shared_ptr<const Moves> Moves::With(
    std::string_view clip, std::shared_ptr<const Motion> instead) const {
    auto changed = std::make_shared<Moves>(*this);
    for (State& state : changed->states) {
        if (state.motion->name == clip) state.motion = instead;
    }
    return changed;
}

void Animator::Change(std::shared_ptr<const Moves> to) {
    const std::shared_ptr<const Moves> old = std::exchange(moves, std::move(to));
    for (Player* each : {&now, &before}) {
        if (!each->state) continue;
        const float share = each->time / each->state->motion->seconds;
        each->state = moves->Find(each->state->name);
        if (each->state) each->time = share * each->state->motion->seconds;
    }
    if (!now.state) Play(moves->states.front().name);
}

void Animator::Set(std::string_view name, float value, float seconds) {
    auto found = std::ranges::find(parameters, name, &Parameter::name);
    if (found == parameters.end()) found = parameters.insert(found, {.name = std::string(name)});
    found->target = value;
    found->seconds = seconds;
    if (seconds <= 0) found->value = value, found->speed = 0;
}

float Animator::Get(std::string_view name) const {
    const auto found = std::ranges::find(parameters, name, &Parameter::name);
    return found == parameters.end() ? 0 : found->value;
}

void Animator::FollowParameters(float dt) {
    for (Parameter& each : parameters) {
        if (each.value != each.target && dt > 0)
            each.value = Damp(each.value, each.target, each.speed, each.seconds, dt);
    }
}

void Animator::TakeWays() {
    for (const Moves::Way& way : moves->ways) {
        if ((way.from.empty() || way.from == State()) && way.to != State() && way.when(*this)) {
            CrossFade(way.to, way.seconds, way.inStep ? Share() : 0);
            return;
        }
    }
}

void Animator::OnStart() {
    if (!moves || moves->states.empty()) return;
    if (!now.state) now.state = &moves->states.front();
    for (Ref<MeshRenderer> body : bodies) {
        if (body) body->FollowBones(sent);
    }
}

bool Animator::Play(std::string_view state, float share) {
    const Moves::State* found = moves ? moves->Find(state) : nullptr;
    if (!found) return false;
    now = {found, share * found->motion->seconds};
    before = {};
    fadesFrom = {};
    fade = 1;
    return true;
}

bool Animator::CrossFade(std::string_view state, float seconds, float share) {
    const Moves::State* found = moves ? moves->Find(state) : nullptr;
    if (!found) return false;
    if (found == now.state) return true;
    // Within another fade it begins from the pose of this moment, or in the place of one that has
    // not been seen yet.
    const bool unseen = before.state && fade == 0;
    const Player old = unseen ? before : now;
    Posture held = unseen ? fadesFrom : before.state ? blended : Posture();
    Play(state, share);
    if (!old.state || seconds <= 0) return true;
    fadesFrom = std::move(held);
    before = old;
    fade = 0;
    fadeSeconds = seconds;
    return true;
}

std::string_view Animator::State() const {
    return now.state ? std::string_view(now.state->name) : std::string_view();
}

float Animator::Share() const {
    if (!now.state) return 0;
    const float share = now.time / now.state->motion->seconds;
    return now.state->motion->loops ? share - std::floor(share) : Clamp01(share);
}

bool Animator::Ended() const {
    return now.state && !now.state->motion->loops && now.time >= now.state->motion->seconds;
}

float Animator::GroundSpeed() const {
    return Carried(1, &Motion::speed);
}

float3 Animator::Carried(float seconds) const {
    return Owner().Rotation() *
           float3(0, Carried(seconds, &Motion::climb), Carried(seconds, &Motion::speed));
}

float Animator::Carried(float seconds, float Motion::*way) const {
    const auto own = [&](const Player& player) {
        if (!player.state) return 0.0f;
        const Motion& motion = *player.state->motion;
        float played = seconds * speed * player.state->speed;
        if (!motion.loops) played = std::clamp(motion.seconds - player.time, 0.0f, played);
        return motion.*way * played;
    };
    // What plays only once ends at a certain place, such as a seat.
    const bool aims = now.state && !now.state->motion->loops;
    return before.state && !aims ? Blend(own(before), own(now), SmoothStep(fade)) : own(now);
}

void Animator::Step(float dt) {
    FollowParameters(dt);
    TakeWays();
    dt *= speed;
    now.time += dt * now.state->speed;
    if (!before.state) return;
    before.time += dt * before.state->speed;
    fade += dt / fadeSeconds;
    if (fade >= 1) before = {};
}

void Animator::Evaluate() {
    if (!now.state) return;
    if (before.state) {
        static Posture next;
        if (fadesFrom.turns.empty())
            before.state->motion->At(before.time, posture);
        else
            posture = fadesFrom;
        now.state->motion->At(now.time, next);
        BlendInto(posture, next, SmoothStep(fade));
        blended = posture;
    } else {
        now.state->motion->At(now.time, posture);
    }
    placed.Place(*moves->skeleton, posture);
    Calls::Pose(Owner());
    posed = true;
}

bool Animator::Seen(const Camera& camera, float& distance) const {
    const float3 place = Owner().Position();
    distance = glm::distance(camera.Owner().Position(), place);
    return distance < farthest && camera.Sees({place - Room, place + Room});
}

void Animator::PoseAll() {
    const float dt = Clock::FrameTime();
    const Camera* camera = Camera::Main();
    for (Animator* each : All()) {
        if (!each->now.state) continue;
        each->Step(dt);
        float distance = 0;
        if (!each->always && (!camera || !each->Seen(*camera, distance))) continue;
        if (each->rest-- > 0) continue;
        const int rest = std::min(int(distance / EachFrameUpTo), FewestPoses - 1);
        // After the first pose they take turns.
        static int turn = 0;
        each->rest = each->sent->empty() ? turn++ % (rest + 1) : rest;
        each->Evaluate();
    }
}

void Animator::SendAll() {
    for (Animator* each : All()) {
        if (std::exchange(each->posed, false)) each->Send();
    }
}

void Animator::Send() {
    const std::span<const Skeleton::Joint> joints = moves->skeleton->Joints();
    sent->resize(joints.size());
    for (size_t i = 0; i < joints.size(); ++i)
        (*sent)[i] = {placed.turns[i], placed.places[i] - placed.turns[i] * joints[i].place};
    for (Ref<MeshRenderer> body : bodies) {
        if (body && body->InUse()) body->BonesMoved();
    }
}

void Animator::ReachIn(const Limb& limb, float3 place, float weight) {
    const Skeleton& skeleton = *moves->skeleton;
    const int upper = skeleton.Find(limb.upper), lower = skeleton.Find(limb.lower),
              end = skeleton.Find(limb.end);
    if (end < 0 || weight <= 0) return;

    // The middle joint stays on the side where the clip has it.
    const float3 line = placed.places[end] - placed.places[upper],
                 middle = placed.places[lower] - placed.places[upper];
    const float3 off = middle -
                       line * (glm::dot(middle, line) / std::max(glm::dot(line, line), 1e-6f));
    const float3 standing = placed.turns[upper] * limb.bendsTowards * 0.03f;
    const quat end2 = placed.turns[end];
    Reach(skeleton, posture, placed, limb,
        Blend(placed.places[end], Owner().ToLocal(place), weight), off + standing);
    Face(skeleton, posture, placed, limb.end, end2);
}

void Animator::ReachFor(Side hand, float3 wrist, float weight) {
    ReachIn(Limb::Arm(hand), wrist, weight);
}

void Animator::PutFoot(Side foot, float3 ankle, float weight) {
    ReachIn(Limb::Leg(foot), ankle, weight);
}

void Animator::TurnHand(Side hand, float3 alongFingers, float3 outOfBack, float weight) {
    const Bone bone = On(hand, Bone::LeftHand);
    const int joint = moves->skeleton->Find(bone);
    if (joint < 0) return;
    const quat inBody = glm::inverse(Owner().Rotation());
    const quat turn = HandTurn(hand, inBody * alongFingers, inBody * outOfBack);
    Face(*moves->skeleton, posture, placed, bone, glm::slerp(placed.turns[joint], turn, weight));
}

void Animator::Grip(Side hand, float share) {
    for (Finger finger : Fingers)
        BendFinger(*moves->skeleton, posture, hand, finger, share);
    BendThumb(*moves->skeleton, posture, hand, share);
    PlaceFrom(On(hand, Bone::LeftHand));
}

void Animator::Grip(Side hand, Finger finger, float share) {
    BendFinger(*moves->skeleton, posture, hand, finger, share);
    PlaceFrom(Knuckle(hand, finger));
}

void Animator::MoveHips(float3 by) {
    posture.hips += glm::inverse(Owner().Rotation()) * by;
    placed.Place(*moves->skeleton, posture);
}

void Animator::PlaceFrom(Bone bone) {
    const int joint = moves->skeleton->Find(bone);
    if (joint >= 0) placed.Place(*moves->skeleton, posture, joint);
}

void Animator::LookAt(float3 place, float weight) {
    constexpr float MostYaw = 75, MostPitch = 40, OfNeck = 0.45f;
    const Skeleton& skeleton = *moves->skeleton;
    const int head = skeleton.Find(Bone::Head), neck = skeleton.Find(Bone::Neck);
    if (head < 0 || neck < 0) return;
    const int chest = skeleton.Joints()[neck].parent;

    const float3 way = glm::inverse(placed.turns[chest]) *
                       (Owner().ToLocal(place) - placed.places[head]);
    const float yaw = glm::degrees(std::atan2(way.x, way.z)),
                pitch = -glm::degrees(std::atan2(way.y, std::hypot(way.x, way.z)));
    // Nobody looks behind: there the head turns back to where the clip has it.
    weight *= 1 - SmoothStep(110, 150, std::abs(yaw));
    const float turn = std::clamp(yaw, -MostYaw, MostYaw),
                nod = std::clamp(pitch, -MostPitch, MostPitch);
    const auto take = [&](int joint, float share) {
        posture.turns[joint] = glm::slerp(
            posture.turns[joint], Euler(nod * share, turn * share), Clamp01(weight));
    };
    take(neck, OfNeck);
    take(head, 1 - OfNeck);
    placed.Place(skeleton, posture, neck);
}

mat4 Animator::Place(Bone bone) const {
    const int joint = moves->skeleton->Find(bone);
    if (joint < 0 || placed.places.empty()) return Owner().World();
    return Owner().World() * glm::translate(mat4(1), placed.places[joint]) *
           glm::mat4_cast(placed.turns[joint]);
}

void Animator::Turn(Bone bone, quat byWorld) {
    const int joint = moves->skeleton->Find(bone);
    if (joint < 0 || placed.turns.empty()) return;
    const quat body = Owner().Rotation();
    Face(*moves->skeleton, posture, placed, bone,
        glm::inverse(body) * byWorld * body * placed.turns[joint]);
    posed = true;
}
