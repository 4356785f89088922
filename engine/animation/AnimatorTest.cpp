#include "engine/animation/Animator.h"

#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/TestScene.h"

namespace {

// A head, and one arm that hangs from the shoulder.
std::shared_ptr<const Skeleton> HeadAndArm() {
    Skeleton skeleton;
    skeleton.Add(Bone::Chest, -1, {0, 1.4f, 0});
    skeleton.Add(Bone::RightArm, 0, {0.2f, 1.4f, 0});
    skeleton.Add(Bone::RightForearm, 1, {0.2f, 1.1f, 0});
    skeleton.Add(Bone::RightHand, 2, {0.2f, 0.8f, 0});
    skeleton.Add(Bone::Neck, 0, {0, 1.5f, 0});
    skeleton.Add(Bone::Head, 4, {0, 1.6f, 0});
    return std::make_shared<const Skeleton>(std::move(skeleton));
}

// Keeps its hand at one place in the world, and its eyes on another.
class Holds : public Component {
public:
    std::optional<float3> place, seen;
    int poses = 0;

    void OnPose() override {
        ++poses;
        if (place) Get<Animator>()->ReachFor(Side::Right, *place);
        if (seen) Get<Animator>()->LookAt(*seen);
    }
};

class Animators : public TestScene {
protected:
    Animators() {
        Object& eye = World::ActiveScene().Add("Eye");
        eye.tag = "MainCamera";
        eye.Add<Camera>();
        eye.SetPosition({0, 1.5f, -6});

        // "Wave" turns the whole arm up within a second.
        auto made = std::make_shared<Moves>();
        made->skeleton = HeadAndArm();
        const auto turned = [skeleton = made->skeleton](float degrees) {
            Posture posture = Posture::Standing(*skeleton);
            posture.turns[1] = Euler(-degrees, 0);
            return posture;
        };
        made->states = {{"Hang", Motion::Make({.name = "Hang"}, [=](float) { return turned(0); })},
            {"Wave", Motion::Make({.name = "Wave", .loops = false},
                         [=](float share) { return turned(90 * share); })}};
        animator.moves = made;
    }

    float3 Hand() const { return float3(animator.Place(Bone::RightHand)[3]); }

    Object& figure = World::ActiveScene().Add("Figure");
    Animator& animator = figure.Add<Animator>();
    Holds& holds = figure.Add<Holds>();
};

#define EXPECT_NEAR_PLACE(a, b) EXPECT_LT(glm::distance(a, b), 0.002f)

}  // namespace

TEST_F(Animators, FadeFromOneStateToTheNext) {
    World::Step();
    EXPECT_EQ(animator.State(), "Hang");
    EXPECT_FALSE(animator.CrossFade("Dance", 0.2f));
    EXPECT_EQ(animator.State(), "Hang");

    EXPECT_TRUE(animator.CrossFade("Wave", 0.5f));
    World::Step(0.25f);
    EXPECT_TRUE(animator.Fading());
    EXPECT_GT(Hand().y, 0.8f);
    World::Step(1);
    EXPECT_FALSE(animator.Fading());
    EXPECT_NEAR_PLACE(Hand(), float3(0.2f, 1.4f, 0.6f));
}

TEST_F(Animators, TakeTheirWaysByThemselves) {
    auto made = std::make_shared<Moves>(*animator.moves);
    made->ways = {
        {.from = "Hang", .to = "Wave", .when = [](const Animator& a) { return a.Get("Seen") > 0; }},
        {.to = "Hang", .when = [](const Animator& a) { return a.Ended(); }}};
    animator.moves = made;
    World::Step(1);
    EXPECT_EQ(animator.State(), "Hang");
    animator.Set("Seen", 1);
    World::Step(0.5f);
    EXPECT_EQ(animator.State(), "Wave");
    animator.Set("Seen", 0);
    World::Step(1);
    World::Step();
    EXPECT_EQ(animator.State(), "Hang");
}

TEST_F(Animators, ParametersFollowSoftly) {
    World::Step();
    animator.Set("Speed", 2, 0.2f);
    float last = 0;
    for (int i = 0; i < 60; ++i) {
        World::Step();
        EXPECT_GE(animator.Get("Speed"), last);
        EXPECT_LT(animator.Get("Speed") - last, 0.3f);
        last = animator.Get("Speed");
    }
    EXPECT_NEAR(last, 2, 0.02f);
}

TEST_F(Animators, GoOnWhenOneClipIsSwapped) {
    World::Step();
    animator.Play("Wave", 0.4f);
    World::Step(0);
    const float3 before = Hand();
    const Motion& wave = *animator.Playing();
    auto slow = std::make_shared<Motion>(wave);
    slow->name = "Slow wave";
    slow->seconds = 10;
    animator.Change(animator.moves->With(wave.name, slow));
    World::Step(0);
    EXPECT_EQ(animator.Playing()->name, "Slow wave");
    EXPECT_NEAR_PLACE(Hand(), before);
}

TEST_F(Animators, RestUnseenWhileTimeGoesOn) {
    World::Step();
    animator.Play("Wave");
    figure.SetPosition({0, 0, -60});  // behind the camera
    const int before = holds.poses;
    World::Step(2);
    EXPECT_EQ(holds.poses, before);

    figure.SetPosition({0, 0, 0});
    World::Step(0.001f);
    EXPECT_GT(holds.poses, before);
    EXPECT_NEAR_PLACE(Hand(), float3(0.2f, 1.4f, 0.6f));
}

TEST_F(Animators, HandsReachTheirGoals) {
    struct Case {
        const char* what;
        float3 figure;
        float yaw;
        float3 goal, hand;
    };
    const Case cases[] = {
        {"near by", {0, 0, 0}, 0, {0.3f, 1.2f, 0.3f}, {0.3f, 1.2f, 0.3f}},
        {"for somebody who stands elsewhere and looks aside", {2, 0, 1}, 90, {2.4f, 1.3f, 0.9f},
            {2.4f, 1.3f, 0.9f}},
        {"too far away: the arm stretches", {0, 0, 0}, 0, {0.2f, 1.4f, 9}, {0.2f, 1.4f, 0.6f}},
        {"at the shoulder itself", {0, 0, 0}, 0, {0.2f, 1.4f, 0.0f}, {0.2f, 1.4f, 0}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        figure.SetPose(c.figure, Euler(0, c.yaw));
        holds.place = c.goal;
        animator.always = true;
        World::Step();
        EXPECT_LT(glm::distance(Hand(), c.hand), 0.01f);
    }
}

TEST_F(Animators, HeadsTurnAsFarAsANeckDoes) {
    struct Case {
        const char* what;
        float towards, turned;
    };
    const Case cases[] = {{"aside", 50, 50}, {"to the left", -50, -50},
        {"farther than it goes", 100, 75}, {"behind", 180, 0}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        holds.seen = float3(0, 1.6f, 0) + Euler(0, c.towards) * float3(0, 0, 5);
        World::Step();
        const float3 ahead = float3(animator.Place(Bone::Head)[2]);
        EXPECT_NEAR(glm::degrees(std::atan2(ahead.x, ahead.z)), c.turned, 1);
    }
}
