#include "content/town_life/TownRailway.h"

#include "driving/town/level_crossings/PerlintasanCycle.h"
#include "engine/objects/TestScene.h"

namespace {

class TownTrains : public TestScene {};

// Whoever waits with his truck at one of the town's crossings sees a train go by, on the rails and
// between closed arms.
TEST_F(TownTrains, PassEachCrossingAtWhichSomebodyWaits) {
    Object* truck = nullptr;
    World::AddScene("Play", "", [&](Scene& scene) {
        AddTownRailway(scene);
        truck = &scene.Add("Truck");
        truck->tag = "Player";
    });
    const auto crossings = FindAll<PerlintasanCycle>();
    ASSERT_GE(crossings.size(), 2);
    for (const PerlintasanCycle* crossing : crossings) {
        const Object& place = crossing->Owner();
        truck->SetPosition(place.ToWorld({12, 0, -2}));
        float seconds = 0, seen = 0;
        for (; seconds < 300 && seen == 0; seconds += 0.1f) {
            World::Step(0.1f);
            if (!crossing->train->Active()) continue;
            for (const Object* car : crossing->train->Children()) {
                const float away = glm::distance(car->Position(), place.Position());
                if (away > 5) continue;
                seen = seconds;
                EXPECT_LT(std::abs(place.ToLocal(car->Position()).x), 0.5f) << "off the rails";
                EXPECT_LT(crossing->arms[0]->Forward().y, 0.01f) << "the arms are up";
            }
        }
        EXPECT_GT(seen, 0) << "no train in five minutes at " << place.Position().x;
    }
}

}  // namespace
