#pragma once

#include "engine/animation/Animator.h"

#include <array>

// What a player holds in the right hand, ready for the ball.
class PadelRacket : public Component {
public:
    Ref<Object> model;  // z from the grip to its head
    float swing = 0;    // -1 far back, 0 at the ball, 1 at its end and lowered again

    void OnPose() override;
};

// Two against two on the court beside the car wash. The ball flies to and fro, bounces once, and
// whoever it is meant for runs to meet it. All places are the court's own, whose net lies along x.
class PadelGame : public Component {
public:
    std::array<Ref<Object>, 4> players;  // the first two play towards +z
    Ref<Object> ball;
    float halfWidth = 4.6f;

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    float3 Hand(int player) const;
    float3 TargetFor(int player) const;
    void Hit();
    void FlyBall();
    void MovePlayer(int player, float dt);

    std::array<float3, 4> homes{};
    int hitter = 0, receiver = 2;
    float3 from{0}, to{0};
    float flight = 1.25f, flown = 0;  // seconds, and the share that has passed
};
