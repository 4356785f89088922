#include "people/Sitter.h"

#include "content/people/Belongings.h"
#include "content/people/People.h"
#include "engine/objects/TestScene.h"
#include "people/CorvaPaxProps.h"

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

// Whatever the people on a bench have with them stands on the floor, and nothing in another.
TEST_F(TestScene, SittersFindRoomForTheirLuggage) {
    for (Asset& asset : LuggageAssets())
        asset.make()();
    AddLuggage(World::ActiveScene().Add("Luggage"));
    std::vector<Object*> sitters;
    for (int i = 0; i < 8; ++i) {
        Object& sitter = World::ActiveScene().Add("Sitter");
        sitter.SetPosition({float(i) * 0.61f, 0.22f, 0});
        sitter.Add<Animator>().moves = MovesFor(Figures()[size_t(i)].build);
        sitter.Get<Animator>()->always = true;
        sitter.Get<Animator>()->Play("Sit");
        sitter.Add<CorvaPaxProps>().seed = i + 1;
        sitters.push_back(&sitter);
    }
    World::Step();
    World::Step();
    std::vector<Bounds> standing;
    for (const Object* sitter : sitters) {
        for (const Object* each : sitter->Children()) {
            if (!each->Active() || each->name == "TasSelempang") continue;
            const Bounds box = each->Get<MeshRenderer>()->WorldBox();
            EXPECT_NEAR(box.low.y, 0.22f, 0.01f) << each->name;
            for (const Bounds& other : standing) {
                EXPECT_FALSE(box.low.x < other.high.x && other.low.x < box.high.x &&
                             box.low.z < other.high.z && other.low.z < box.high.z)
                    << each->name;
            }
            standing.push_back(box);
        }
    }
    EXPECT_GE(standing.size(), 4u);
}

// Figures are lent out again, also those who sat when they went.
TEST_F(TestScene, LuggageIsWhereItsOwnerComesBack) {
    for (Asset& asset : LuggageAssets())
        asset.make()();
    AddLuggage(World::ActiveScene().Add("Luggage"));
    for (int seed = 1; seed < 9; ++seed) {
        Object& owner = World::ActiveScene().Add("Owner");
        owner.SetPosition({float(seed) * 3, 0, 0});
        owner.Add<Animator>().moves = MovesFor({});
        owner.Get<Animator>()->always = true;
        owner.Get<Animator>()->Play("Sit");
        owner.Add<CorvaPaxProps>().seed = seed;
        World::Step();
        World::Step();
        owner.SetActive(false);
        owner.SetPosition({float(seed) * 3, 0, 50});
        owner.SetActive(true);
        owner.Get<Animator>()->Play("Idle");
        World::Step();
        for (const Object* each : owner.Children())
            EXPECT_LT(glm::distance(each->Position(), owner.Position()), 2) << each->name;
    }
}

TEST(Figures, AreAHundredTrianglesFromAfar) {
    for (const Figure& figure : Figures().first(9))
        EXPECT_LE(MakeFigures({&figure, 1}, 2).front().Triangles(), 110u) << figure.name;
}
