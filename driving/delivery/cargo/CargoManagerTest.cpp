/*
 * Plays whole deliveries in a small scene with a truck and a CargoManager, and compares condition
 * and pay with a table. Each case stores its job, lets the scene begin, hits the cargo, lets time
 * pass and finishes the delivery.
 */
#include "driving/delivery/cargo/CargoManager.h"

#include "engine/objects/TestScene.h"

namespace {

class CargoManagerTest : public TestScene {
protected:
    void Begin() {
        World::AddScene("Play", "Play", [](Scene& scene) {
            scene.Add("Truck").tag = "Player";
            scene.Add("Cargo").Add<CargoManager>();
        });
        // Longer than the 0.3 s that Begin waits, so the cargo is on the truck afterwards.
        Pass(1);
    }
    static void Pass(float seconds) {
        constexpr float Frame = 0.125f;
        // Rounds up to whole frames: 0.3 s takes three of them.
        for (float time = 0; time < seconds; time += Frame)
            World::Step(Frame);
    }
};

// The client pays less for what is broken and for what comes late, but not for what he forgives.
TEST_F(CargoManagerTest, PaysForWhatArrivesAndWhen) {
    constexpr int Reward = 243'000;
    struct Hit {
        float after, speed;  // seconds since the last one; m/s
    };
    struct Case {
        const char* what;
        bool fragile, overload;
        std::vector<Hit> hits;
        // Seconds; late counts from the limit, so -1 finishes a second before it.
        float limit, late, forgiven;
        int condition, pay;
    };
    const Case cases[] = {
        {"in time and in one piece", false, false, {}, 60, -1, 0, 100, 291'500},
        {"no limit, no bonus", false, false, {}, 0, 0, 0, 100, 243'000},
        {"a soft knock does no harm", true, true, {{1, 2.9f}}, 0, 0, 0, 100, 243'000},
        {"a crash is many knocks", false, false, {{1, 13}, {0.25f, 13}}, 0, 0, 0, 85, 206'500},
        {"glass breaks sooner", true, false, {{1, 13}}, 0, 0, 0, 62, 152'000},
        {"half of it always survives", true, true, {{1, 40}, {1, 40}}, 0, 0, 0, 50, 121'500},
        {"late", false, false, {}, 20, 45, 0, 100, 223'500},
        {"late, but forgiven", false, false, {}, 20, 45, 40, 100, 243'000},
        {"very late", false, false, {}, 20, 500, 0, 100, 146'000},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Preferences::SetFloat("Job_TimeLimit", c.limit);
        Preferences::SetInt("Job_Fragile", c.fragile);
        Preferences::SetInt("Job_Overload", c.overload);
        Begin();
        CargoManager& cargo = *CargoManager::Instance;
        ASSERT_TRUE(cargo.IsLoaded);
        for (const Hit& hit : c.hits) {
            Pass(hit.after);
            cargo.OnImpact(hit.speed);
        }
        // Begin and the hits have already used some of the limit, so what is left is asked for
        // here.
        if (c.limit > 0) Pass(cargo.TimeLeft() + c.late);
        cargo.LateGrace = c.forgiven;
        // Fragile cargo ends at 0.625 and is listed as 62. The small addition keeps a float just
        // below 0.85 from counting as 84.
        EXPECT_EQ(std::lround(std::floor(cargo.Condition * 100 + 0.01f)), c.condition);
        EXPECT_EQ(cargo.FinishDelivery(Reward), c.pay);
        World::Clear();
    }
}

}  // namespace
