#include "engine/particles/Particles.h"

#include "engine/base/Clock.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Quality.h"
#include "engine/objects/TestScene.h"

namespace {

// ---- An example: the sparks of a grinder in the workshop ----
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

class ParticlesTest : public TestScene {
protected:
    Object& object = World::ActiveScene().Add("Emitter");

    static Particle Only(Particles& particles) {
        Particle found;
        particles.Each([&](Particle& each) { found = each; });
        return found;
    }
    Particles& Add(size_t most = 10) {
        return object.Add<Particles>(Material::Shared("particle", "Test"), most);
    }
};

TEST_F(ParticlesTest, ComeByRateAndGo) {
    Particles& sparks = AddSparks(object);
    for (int frame = 0; frame < 60; ++frame)
        World::Step();
    EXPECT_NEAR(sparks.Count(), 40, 8) << "100 a second, each for 0.4 seconds";

    sparks.perSecond = 0;
    World::Step(0.5f);
    EXPECT_EQ(sparks.Count(), 0);
}

TEST_F(ParticlesTest, FlyAsTheyWouldOutside) {
    Particles& drops = Add();
    drops.pull = Particles::Gravity;
    drops.Emit({.velocity = {2, 0, 0}, .life = 10});
    for (int frame = 0; frame < 60; ++frame)
        World::Step();
    EXPECT_NEAR(Only(drops).place.x, 2, 0.02f);
    EXPECT_NEAR(Only(drops).place.y, -4.9f, 0.05f);
    EXPECT_NEAR(Only(drops).velocity.y, -9.81f, 0.1f);

    drops.drag = 5;
    World::Step(8);
    EXPECT_NEAR(Only(drops).velocity.y, -9.81f / 5, 0.02f) << "as fast as the air lets them";
}

TEST_F(ParticlesTest, CanBeReadAndChanged) {
    Particles& drops = Add();
    for (float x : {1, 2, 3})
        drops.Emit({.place = {x, 0, 0}, .velocity = {0, -1, 0}, .life = 5});
    World::Step(1);
    drops.Each([](Particle& drop) {
        if (drop.place.x == 1) drop.life = 0;
        if (drop.place.x == 2) drop.velocity = {0, 1, 0};
    });
    World::Step(1);
    std::vector<float> heights;
    drops.Each([&](Particle& drop) { heights.push_back(drop.place.y); });
    ASSERT_EQ(heights.size(), 2);
    EXPECT_NEAR(heights[0], 0, 0.02f) << "turned back";
    EXPECT_NEAR(heights[1], -2, 0.02f) << "left alone";
}

TEST_F(ParticlesTest, TheOldestMakeRoom) {
    Particles& drops = Add(2);
    for (float x : {1, 2, 3})
        drops.Emit({.place = {x, 0, 0}});
    float sum = 0;
    drops.Each([&](Particle& drop) { sum += drop.place.x; });
    EXPECT_EQ(sum, 5);
}

TEST_F(ParticlesTest, FollowTheirClock) {
    Particles& smoke = Add();
    smoke.Emit({.life = 1});
    Clock::SetScale(0);
    World::Step(2);
    EXPECT_EQ(smoke.Count(), 1) << "the game stands still";
    smoke.realTime = true;
    World::Step(2);
    EXPECT_EQ(smoke.Count(), 0);

    // After a night of rain a drop still falls as smoothly as the first one.
    for (int minute = 0; minute < 600; ++minute)
        World::Step(60);
    smoke.Emit({.velocity = {0, 0, 24}, .life = 1});
    World::Step(0.001f);
    EXPECT_NEAR(Only(smoke).place.z, 0.024f, 0.001f);
}

TEST_F(ParticlesTest, AreSeenWhereTheyAre) {
    if (!Graphics::Open({.width = 64, .height = 64})) GTEST_SKIP() << "There is no display";
    Object& eye = World::ActiveScene().Add("Eye");
    eye.SetPosition({100, 2, -10});
    eye.tag = "MainCamera";
    eye.Add<Camera>();
    Particles& snow = Add();
    snow.Emit({.place = {98, 2, 0}, .velocity = {4, 0, 0}, .life = 10, .size = 2});
    World::Step(1);  // two metres to the right by now
    for (const bool plain : {false, true}) {
        SCOPED_TRACE(plain ? "on the lowest tier" : "on the others");
        Quality::Now().plain = plain;
        Graphics::Draw({});  // the card gets other materials
        World::Step(0);
        Graphics::Draw({});
        const PictureData picture = Graphics::Picture();
        const auto green = [&](int x) { return picture.At(x, 32) >> 8 & 0xFF; };
        EXPECT_GT(green(50), 100);
        EXPECT_EQ(green(14), 0);
    }
    Quality::Now().plain = false;
    World::Clear();
    Graphics::Close();
}

}  // namespace
