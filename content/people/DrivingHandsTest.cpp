#include "people/DrivingHands.h"

#include "content/people/Motions.h"
#include "engine/objects/TestScene.h"

class Drivers : public TestScene {};

TEST_F(Drivers, OneHandAlwaysHoldsTheWheel) {
    constexpr float WristFromRim = 0.095f;  // the palm lies between them
    Object& driver = World::ActiveScene().Add("Driver");
    Object& wheel = driver.Add("Wheel");
    wheel.SetLocalPosition({0, 0.77f, 0.46f});
    auto& animator = driver.Add<Animator>();
    animator.moves = MovesFor({});
    animator.always = true;
    animator.Play("Drive");
    auto& hands = driver.Add<DrivingHands>();
    hands.wheel = wheel;

    int changes = 0;
    for (int frame = 0; frame < 1200; ++frame) {
        const float turned = 450 * std::sin(frame / 200.0f);  // to one side, then to the other
        wheel.SetLocalRotation(Euler(55, 0) * Euler(0, 0, turned));
        World::Step(1 / 60.0f);
        int holding = 0;
        for (Side side : LeftAndRight) {
            const float3 wrist = wheel.ToLocal(float3(animator.Place(On(side, Bone::LeftHand))[3]));
            const float toRim = std::hypot(glm::length(float2(wrist)) - hands.radius, wrist.z);
            holding += toRim < WristFromRim;
        }
        EXPECT_GE(holding, 1) << "turned by " << turned;
        changes += holding == 1;
    }
    EXPECT_GT(changes, 0);
}
