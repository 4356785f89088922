#pragma once

#include "engine/animation/Motion.h"
#include "engine/animation/Reach.h"
#include "engine/drawing/Listed.h"
#include "engine/drawing/MeshRenderer.h"

class Animator;

// What a kind of figure can do, by name. All figures of that kind share it.
struct Moves {
    struct State {
        std::string name;
        std::shared_ptr<const Motion> motion;
        float speed = 1;
    };
    std::shared_ptr<const Skeleton> skeleton;
    std::vector<State> states;  // the first one is played at the beginning

    // Taken by itself, as soon as `when` is true.
    struct Way {
        std::string from, to;  // from any state, if none is named
        std::function<bool(const Animator&)> when;
        float seconds = 0.25f;
        bool inStep = false;  // begins where in its clip the other one is
    };
    std::vector<Way> ways;

    const State* Find(std::string_view name) const;
    // The same, but with another clip wherever the one of that name is played.
    std::shared_ptr<const Moves> With(
        std::string_view clip, std::shared_ptr<const Motion> instead) const;
};

// Makes a figure move.
//
//   animator.CrossFade("Walk", 0.25f);
//
// While no camera sees the figure its bones rest, but time goes on; far away it moves in coarser
// steps. After each new pose OnPose comes to the components of its object: there they set goals.
class Animator : public Listed<Animator> {
public:
    std::shared_ptr<const Moves> moves;     // until it starts; then see Change
    std::vector<Ref<MeshRenderer>> bodies;  // all that bend with its bones
    float speed = 1;
    float farthest = 150;  // metres from the camera; beyond that its bones rest
    bool always = false;   // moves its bones unseen as well

    bool Has(std::string_view state) const { return moves && moves->Find(state); }
    // Begins at that share of the clip. False if there is no such state.
    bool Play(std::string_view state, float share = 0);
    // A state that plays already goes on.
    bool CrossFade(std::string_view state, float seconds, float share = 0);
    std::string_view State() const;  // the one that is faded to
    bool Fading() const { return before.state; }
    float Faded() const { return before.state ? Clamp01(fade) : 1; }
    float Share() const;  // how far its clip has come
    bool Ended() const;   // its clip, if that plays only once
    const Motion* Playing() const { return now.state ? now.state->motion.get() : nullptr; }

    // Goes on where it is, in the state of the same name.
    void Change(std::shared_ptr<const Moves> to);

    // Numbers by name, which the ways between states ask for; a switch is 0 or 1. One that was
    // never set is 0. With seconds the value follows softly.
    void Set(std::string_view parameter, float value, float seconds = 0);
    float Get(std::string_view parameter) const;
    using Component::Get;

    // How fast its object has to move for its feet to stand still on the ground, and how far its
    // feet carry it in so many seconds, also up stairs. Whoever moves the object asks for it.
    float GroundSpeed() const;
    float3 Carried(float seconds) const;

    void Evaluate();  // the present pose at once, with no time step

    // ---- Within OnPose. Places are in the world; goals last for this pose. ----
    void ReachFor(Side hand, float3 wrist, float weight = 1);
    void TurnHand(Side hand, float3 alongFingers, float3 outOfBack, float weight = 1);
    void Grip(Side hand, float share);  // 0 is flat, 1 a fist
    void Grip(Side hand, Finger finger, float share);
    void PutFoot(Side foot, float3 ankle, float weight = 1);
    void LookAt(float3 place, float weight = 1);  // as far as a neck turns
    void MoveHips(float3 by);                     // with all of the body; feet have to be put back

    // ---- From OnPose on, until the next pose ----
    mat4 Place(Bone bone) const;         // in the world
    void Turn(Bone bone, quat byWorld);  // on top of its pose

    void OnStart() override;

private:
    struct Player {
        const Moves::State* state = nullptr;
        float time = 0;
    };
    static void PoseAll();
    static void SendAll();
    friend struct AnimatorPhases;

    void Step(float dt);
    bool Seen(const class Camera& camera, float& distance) const;
    void Send();
    void ReachIn(const Limb& limb, float3 place, float weight);
    void PlaceFrom(Bone bone);

    struct Parameter {
        std::string name;
        float value = 0, target = 0, seconds = 0, speed = 0;
    };
    float Carried(float seconds, float Motion::*way) const;
    void FollowParameters(float dt);
    void TakeWays();

    std::vector<Parameter> parameters;
    Player now, before;
    float fade = 1, fadeSeconds = 0;
    int rest = 0;  // frames until the next pose
    bool posed = false;

    Posture posture;
    Posture blended, fadesFrom;  // as its clips have it while one fades, and where that fade began
    PlacedBody placed;
    std::shared_ptr<BoneMoves> sent = std::make_shared<BoneMoves>();
};
