// How a figure is made to move, told by a signalman who raises an arm when a bus may go.

#include "engine/animation/Posed.h"
#include "engine/objects/TestScene.h"

namespace {

// ---- A body: its joints, parents first, as it stands with hanging arms ----

std::shared_ptr<const Skeleton> MakeBody() {
    Skeleton body;
    body.Add(Bone::Chest, -1, {0, 1.4f, 0});
    body.Add(Bone::RightArm, 0, {0.2f, 1.4f, 0});
    body.Add(Bone::RightForearm, 1, {0.2f, 1.1f, 0});
    body.Add(Bone::RightHand, 2, {0.2f, 0.8f, 0});
    return std::make_shared<const Skeleton>(std::move(body));
}

// ---- What it can do: clips, the states that play them, and the ways between these ----

std::shared_ptr<const Moves> MakeMoves() {
    auto moves = std::make_shared<Moves>();
    moves->skeleton = MakeBody();
    const auto raised = [body = moves->skeleton](float degrees) {
        Posture posture = Posture::Standing(*body);
        posture.turns[body->Find(Bone::RightArm)] = Euler(-degrees, 0);
        return posture;
    };
    moves->states = {{"Wait", Motion::Make({}, [=](float) { return raised(0); })},
        {"Signal",
            Motion::Make({.loops = false}, [=](float share) { return raised(90 * share); })}};
    moves->ways = {{"Wait", "Signal", [](const Animator& man) { return man.Get("WayIsFree") > 0; }},
        {"Signal", "Wait", [](const Animator& man) { return man.Get("WayIsFree") == 0; }}};
    return moves;
}

// ---- Goals: what no clip can know, such as where the lever stands ----

class HoldsLever : public Component {
public:
    float3 lever{0.3f, 1.1f, 0.3f};

    void OnPose() override {
        auto* animator = Get<Animator>();
        if (animator->State() == "Wait") animator->ReachFor(Side::Right, lever);
    }
};

TEST_F(TestScene, TheSignalmanRaisesHisArm) {
    Object& man = World::ActiveScene().Add("Signalman");
    auto& animator = man.Add<Animator>();
    animator.moves = MakeMoves();
    animator.always = true;  // there is no camera here that could see him
    const auto& holds = man.Add<HoldsLever>();
    const auto hand = [&] { return float3(animator.Place(Bone::RightHand)[3]); };

    World::Step();
    EXPECT_LT(glm::distance(hand(), holds.lever), 0.01f);

    animator.Set("WayIsFree", 1);
    World::Step(2);
    World::Step();
    EXPECT_NEAR(hand().y, 1.4f, 0.01f);

    // What he wears bends with him: a glove, and a sleeve that ends between two joints.
    MeshData clothes;
    clothes.positions = {{0.2f, 0.7f, 0}, {0.2f, 1.1f, 0}};
    clothes.bones = {0x03, 0x0201};  // by the order of the joints, from the lowest byte up
    clothes.weights = {0xFF, 0x7F80};
    const std::vector<float3> worn = PosedVertices(animator, clothes);
    EXPECT_LT(glm::distance(worn[0], {0.2f, 1.4f, 0.7f}), 0.01f);
    EXPECT_LT(glm::distance(worn[1], {0.2f, 1.4f, 0.3f}), 0.01f);
}

}  // namespace
