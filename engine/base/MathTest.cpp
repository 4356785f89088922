#include "engine/base/Math.h"

#include <gtest/gtest.h>

namespace {

void ExpectNear(float3 a, float3 b, float tolerance = 1e-4f) {
    EXPECT_LT(glm::distance(a, b), tolerance)
        << a.x << ' ' << a.y << ' ' << a.z << " is not " << b.x << ' ' << b.y << ' ' << b.z;
}

TEST(Math, TurnsClockwiseFromAboveAndLooksDownByPitch) {
    constexpr float3 Forward{0, 0, 1};
    ExpectNear(Euler(0, 90) * Forward, {1, 0, 0});
    ExpectNear(Euler(90, 0) * Forward, {0, -1, 0});
    ExpectNear(Euler(0, 0, 90) * float3(1, 0, 0), {0, 1, 0});
    ExpectNear(
        Euler(30, 90, 0) * Forward, {std::cos(glm::radians(30.0f)), -0.5f, 0});  // pitch before yaw
    ExpectNear(LookAlong({3, 0, 0}) * Forward, {1, 0, 0});
    ExpectNear(LookAlong({0, 2, 0}) * Forward, {0, 1, 0});
    EXPECT_EQ(LookAlong({0, 0, 0}), quat(1, 0, 0, 0));
}

TEST(Math, ReadsAnglesBack) {
    struct Case {
        float3 set, read;
    };
    const Case cases[] = {
        {{10, 20, 30}, {10, 20, 30}}, {{-10, -20, -30}, {350, 340, 330}},
        {{90, 40, 0}, {90, 40, 0}},
        {{-90, 40, 10}, {270, 50, 0}},  // straight up, yaw and roll are one turn
    };
    for (const Case& c : cases)
        ExpectNear(EulerOf(Euler(c.set.x, c.set.y, c.set.z)), c.read, 0.05f);
}

TEST(Math, FindsNoDirectionInAPoint) {
    EXPECT_EQ(Unit({1e-5f, 0, 0}), float3(0));
    ExpectNear(Unit({0, 2e-5f, 0}), {0, 1, 0});
}

TEST(Math, GoesTheShortWayAndNeverTooFar) {
    EXPECT_EQ(MoveTowards(1.0f, 2.0f, 0.3f), 1.3f);
    EXPECT_EQ(MoveTowards(2.0f, 1.9f, 0.3f), 1.9f);
    ExpectNear(MoveTowards(float3(0), float3(3, 4, 0), 2.5f), {1.5f, 2, 0});
    EXPECT_EQ(Blend(2.0f, 4.0f, 7.0f), 4);
    EXPECT_EQ(BlendAngle(350, 10, 0.5f), 360);
    EXPECT_EQ(MoveAngle(10, 350, 5), 5);
    EXPECT_NEAR(SignedAngle({0, 0, 1}, {1, 0, 0}, {0, 1, 0}), 90, 1e-4);
    EXPECT_NEAR(SignedAngle({0, 0, 1}, {1, 0, 0}, {0, -1, 0}), -90, 1e-4);
}

TEST(Math, DampsWithoutSwingingOver) {
    // The course is the same at 10 and at 100 frames a second.
    float slow = 0, fast = 0, slowSpeed = 0, fastSpeed = 0;
    for (int i = 0; i < 10; i++)
        slow = Damp(slow, 10, slowSpeed, 1, 0.1f);
    for (int i = 0; i < 100; i++)
        fast = Damp(fast, 10, fastSpeed, 1, 0.01f);
    EXPECT_NEAR(slow, fast, 0.001f);
    EXPECT_GT(fast, 5);
    EXPECT_LT(fast, 10);

    float value = 0, speed = 0, highest = 0;
    for (int i = 0; i < 1000; i++) {
        const float next = Damp(value, 100, speed, 0.5f, 0.02f, 20);
        highest = std::max(highest, (next - value) / 0.02f);
        value = next;
    }
    EXPECT_LE(highest, 20.5f);
    EXPECT_NEAR(value, 100, 0.001f);
    EXPECT_EQ(Damp(3, 5, speed, 1, 0), 3);
}

TEST(Math, DrawsACurveThroughItsKeys) {
    const Curve night{{{0, 1}, {5, 1}, {6, 0}, {17, 0}, {18, 1}, {24, 1}}};
    for (const Curve::Key& key : night.keys)
        EXPECT_FLOAT_EQ(night.At(key.time), key.value);
    EXPECT_NEAR(night.At(5.5f), 0.5f, 1e-5);
    EXPECT_EQ(night.At(-3), 1);
    EXPECT_EQ(night.At(30), 1);
    EXPECT_EQ(Curve{}.At(1), 0);
    EXPECT_EQ((Curve{{{2, 7}}}.At(2)), 7);
}

TEST(Math, MakesSmoothNoise) {
    float lowest = 1, highest = 0;
    for (float x = -20; x < 20; x += 0.05f) {
        const float here = Noise({x, x * 0.7f});
        EXPECT_NEAR(Noise({x + 0.001f, x * 0.7f}), here, 0.01f);
        lowest = std::min(lowest, here);
        highest = std::max(highest, here);
    }
    EXPECT_LT(lowest, 0.25f);
    EXPECT_GT(highest, 0.75f);
}

}  // namespace
