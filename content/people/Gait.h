#pragma once

#include "content/people/Build.h"
#include "engine/animation/Motion.h"

// A way to get ahead on two feet. The left one lands at the beginning of a cycle, the right one
// half a cycle later. While a foot is on the ground it goes back as fast as the body goes ahead, so
// it stands still for whoever looks on.
struct Gait {
    std::string name;
    float seconds = 1.05f;                   // two steps
    float speed = 1.17f;                     // metres a second
    float climb = 0;                         // upwards, on stairs
    float onGround = 0.62f;                  // the share of the cycle that a foot stays there
    float ahead = -0.075f;                   // where its middle lies, from the hips
    float lands = 20, leaves = -52;          // degrees that the toes are up
    float flatFrom = 0.15f, flatTo = 0.52f;  // shares of its time on the ground
    float lift = 0.035f;                     // of the ankle in the air, beside what the step gives
    float pullBack = 0.25f;                  // how much of the way back a foot has before it lands
    float stamp = 0.14f;                     // how hard it comes down
    float narrow = 0.022f;                   // how far the feet come to the middle

    float bow = 1.5f;
    float bob = 0.021f, highest = 0.31f;  // where in the cycle
    float sway = 0.024f;
    float hipsTurn = 6, hipsDrop = 4.5f, chestTurn = 7;
    float straight = 0.997f;  // how far the legs may stretch

    bool waves = false;  // with the right hand, high over the head
    float armsAhead = 22, armsBack = 20, elbow = 14, elbowAhead = 20, inwards = 6;
};

std::shared_ptr<const Motion> MakeGait(const Skeleton& skeleton, const Build& build, Gait gait);
