#pragma once

#include "engine/animation/Animator.h"

#include <span>

// Goes along a way on foot, past whoever is in it, and stands at its end. Sets off and stops while
// the feet pass each other: at any other moment they would slide over the ground.
class Walker : public Component {
public:
    std::string gait = "Walk", rest = "Idle";
    float speed = 0;           // metres a second; 0 is what its legs like best
    bool held = false;         // by whatever is in the way: it stands until that has gone
    bool findsGround = false;  // up and down kerbs; else it stays as high as it is

    void Go(std::vector<float3> newWay);
    void MoveEnd(float3 place);  // of its way
    void Halt();                 // at once, because it was put elsewhere
    // In each frame: turns on the spot, until it looks there.
    bool Face(float3 direction, float degreesPerSecond = 200);

    std::span<const float3> Way() const { return {way.begin() + next, way.end()}; }
    bool Arrived() const { return Way().empty() && !Get<Animator>()->Fading(); }

    void OnFrame(float dt) override;
    void OnPose() override;

private:
    float Pace() const;
    void SetOff();
    void Stop();
    void Turn(float3 to, float dt);
    float PastOthers(float3 to) const;
    bool StopsNow(float distance, float step);
    void StepOnGround(float dt);

    std::vector<float3> way;
    size_t next = 0;
    bool walks = false;
    Side steps = Side::Left;  // the foot that bears nothing while a walk begins or ends
    float turning = 0, rising = 0;
    float aside = 0;       // degrees, past somebody
    float toNextLook = 0;  // seconds
    float sharp = 0;       // degrees that it still has to turn
    float hurry = 1;       // a little longer or shorter steps, to arrive with the feet together
};
