#pragma once

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"

// When people on foot may step off the kerb. Whoever runs the signals says so.
class FootSignal : public Component {
public:
    Ref<Object> green;  // its lamp
    // Not at once, as somebody may still drive through, and not when it is too late to get across.
    float firstStart = 1.2f, lastStart = 3.2f;  // seconds

    bool MayGo() {
        asked = 0;
        return since >= firstStart && since <= lastStart;
    }
    bool Wanted() const { return asked < 1; }  // somebody waits

    void OnFrame(float dt) override;

private:
    float since = -1;   // it is green
    float asked = 100;  // seconds since then
};

// What somebody in the streets does all day.
struct NPCHabits {
    enum class Mode {
        Diam,        // stands
        BolakBalik,  // walks to the end of his way, rests there and comes back
        SekaliJalan  // walks it once, then along another one or straight on
    };
    Mode mode = Mode::Diam;
    std::vector<float3> points;                // his way, in the space of his parent
    float speed = 1.3f, animBaseSpeed = 1.3f;  // metres a second; the second is that of his steps
    int appearsOn = 0;  // the first so many stretches of his way; 0: anywhere
    std::string moveState = "Walk", stopState = "Idle";
    float2 pauseRange{2, 7};  // seconds
    float activeDistance = 180, respawnDistance = 70;
    bool reverseInLHD = false;

    // Between these two of his points lies a street, which he crosses when the signal lets him.
    Ref<FootSignal> signal;
    int2 kerbs{0};  // the lower one first
};

// One of the people in the streets. Only those near the camera are there and move.
class NPCAgent : public Component, public NPCHabits {
public:
    static inline float MaxActiveDistance = 100;  // for everybody, also in the next scene

    Ref<Object> body;  // what one sees of him

    NPCHabits& Habits() { return *this; }
    float ActiveDist() const { return std::min(activeDistance, MaxActiveDistance); }
    void ResetForPool();

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame(float dt) override;
    void OnDisable() override;

private:
    void Begin();
    void Play(const std::string& state, bool randomTime = false);
    void Show();
    void EnsureState();
    void SetNear(bool isNear);
    void Face(float3 direction, float share);
    void Check();
    void Respawn();

    float3 InWorld(float3 point) const;
    int Kerb(bool behind) const { return (dir > 0) == behind ? kerbs.x : kerbs.y; }
    bool OnStreet() const {
        return signal && idx * dir >= Kerb(true) * dir && idx * dir < Kerb(false) * dir;
    }
    bool Circles() const {
        return mode == Mode::SekaliJalan && points.size() > 2 && points.front() == points.back();
    }
    bool Held(float3 ahead);
    void Walk(float dt);
    void Advance(float dt);
    void Arrive();
    void EndOfPath();
    void Coast(float dt);
    float SideToPass() const;
    void StepAside(float dt);
    float3 WayOut(const Collider& vehicle) const;
    void MakeWay(float dt);
    void LetPass(float dt);

    static inline std::vector<NPCAgent*> all, cyclists;  // the second ones' ways others may join

    Animator* anim = nullptr;
    int idx = 0, dir = 1;  // the point reached last, and the way on
    float pause = 0;
    double nextCheck = 0;
    bool near = true, waiting = false;
    std::string current;
    bool coasting = false;
    float3 coastDir{0};
    float coastDist = 0;

    bool mayCross = false;
    bool blocked = false;  // by what stands there
    float toNextLook = 0;
    bool looksNow = false;
    float aside = 0, wantedAside = 0, stepping = 0;  // past somebody
    std::vector<Ref<Collider>> vehicles;             // beside him
    float3 pushed{0};                                // out of their way
    float3 sidestep{0};                              // in the last frame
};
