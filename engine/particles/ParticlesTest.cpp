#include "engine/particles/Particles.h"

#include "engine/base/Clock.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Quality.h"
#include "engine/objects/TestScene.h"

namespace {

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

// An exhaust pipe that points backwards, on a bus that drives round a bend.
TEST_F(ParticlesTest, LeaveAPipeWhereItIsAndPoints) {
    Particles& smoke = Add(100);
    smoke.turned = true;
    smoke.perSecond = 300;
    smoke.velocity = {{0, 0, -1}, {0, 0, -1}};
    World::Step(0.1f);
    smoke.Clear();
    object.SetPose({2, 0, 0}, Euler(0, 90));
    World::Step(0.1f);
    float least = 9, most = -9;
    smoke.Each([&](Particle& puff) {
        EXPECT_NEAR(puff.velocity.x, -1, 0.02f);
        least = std::min(least, puff.place.x), most = std::max(most, puff.place.x);
    });
    EXPECT_LT(least, 0.4f) << "no gaps behind a fast bus";
    EXPECT_GT(most, 1.5f);

    smoke.Clear();
    object.SetPosition({500, 0, 0});
    World::Step(0.1f);
    smoke.Each([](Particle& puff) { EXPECT_GT(puff.place.x, 499); });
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
