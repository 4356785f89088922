// How many small things that fly are made, told by the sparks of a grinder in the workshop.

#include "engine/objects/TestScene.h"
#include "engine/particles/Particles.h"

namespace {

Particles& AddSparks(Object& grinder) {
    auto& sparks = grinder.Add<Particles>(Material::Shared("particle", "Sparks"), 200);
    sparks.perSecond = 100;
    sparks.velocity = {{-1, 1, 2}, {1, 3, 4}};
    sparks.life = {0.3f, 0.5f};
    sparks.size = {0.01f, 0.02f};
    sparks.pull = Particles::Gravity;
    sparks.facing = Particles::Facing::Speed;
    sparks.streak = 0.05f;
    sparks.moments[3].colour = {1, 0.3f, 0, 0};  // they glow out
    return sparks;
}

TEST_F(TestScene, SparksComeByRateAndGo) {
    Particles& sparks = AddSparks(World::ActiveScene().Add("Grinder"));
    for (int frame = 0; frame < 60; ++frame)
        World::Step();
    EXPECT_NEAR(sparks.Count(), 40, 8) << "100 a second, each for 0.4 seconds";

    sparks.perSecond = 0;
    World::Step(0.5f);
    EXPECT_EQ(sparks.Count(), 0);
}

}  // namespace
