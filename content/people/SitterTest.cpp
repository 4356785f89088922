#include "people/Sitter.h"

#include "content/people/People.h"
#include "engine/objects/TestScene.h"

#include <optional>

// Whoever sits down lands on the seat again, and the feet stay where they are meanwhile.
TEST_F(TestScene, SittersComeBackToTheirSeat) {
    const Figure& figure = Figures().front();
    Object& object = World::ActiveScene().Add("Sitter");
    auto& animator = object.Add<Animator>();
    animator.moves = MovesFor(figure.build);
    animator.always = true;
    auto& sitter = object.Add<Sitter>();
    sitter.sitsSeconds = 2;
    sitter.standsSeconds = 3;
    World::Step();
    animator.Play("Sit");
    World::Step();
    const float3 seat = object.Position();
    const auto foot = [&] { return float3(animator.Place(Bone::LeftFoot)[3]); };

    bool stood = false;
    std::optional<float3> planted;
    for (float time = 0; time < 12; time += 1 / 60.0f) {
        World::Step();
        const std::string_view state = animator.State();
        stood |= state == "Look";
        if (state != "SitDown" || animator.Fading())
            planted.reset();
        else if (!planted)
            planted = foot();
        else
            EXPECT_LT(glm::distance(*planted, foot()), 0.02f);
        if (stood && state == "Sit") break;
    }
    EXPECT_TRUE(stood);
    EXPECT_EQ(animator.State(), "Sit");
    EXPECT_LT(glm::distance(object.Position(), seat), 0.01f);
}

TEST(Figures, AreAHundredTrianglesFromAfar) {
    for (const Figure& figure : Figures().first(9))
        EXPECT_LE(MakeFigures({&figure, 1}, 2).front().Triangles(), 110u) << figure.name;
}
