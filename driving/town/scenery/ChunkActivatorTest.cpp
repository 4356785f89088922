/*
 * Drives a player along a row of chunks and looks which trees are there, with the usual radii of
 * 600 and 700 m, with other ranges of sight and after a leap. The scene is stepped once before
 * each test, and in that step the activator finds the player by his tag.
 */
#include "driving/town/scenery/ChunkActivator.h"

#include "engine/objects/World.h"

#include <gmock/gmock.h>

using testing::Test;

namespace {

// Chunks in a row, 100 m apart, each with a tree and a road.
class Country : public Test {
protected:
    Country() {
        World::AddScene("Play", "Play", [this](Scene& scene) {
            Object& group = scene.Add("Content").Add("Group");
            for (int i = 0; i < Chunks; ++i) {
                Object& chunk = group.Add("Chunk");
                chunk.SetPosition({100.0f * float(i), 0, 0});
                trees[i] = chunk.Add("Tree 1");
                roads[i] = chunk.Add("Road 1");
            }
            player = scene.Add("Player");
            player->tag = "Player";
            scene.Add("Scenery").Add<ChunkActivator>();
        });
        World::Step();
    }
    ~Country() override { World::Clear(); }

    void DriveTo(float x) {
        while (player->Position().x != x) {
            // 10 m are far below a leap, and half a second is enough for a check in each step.
            player->SetPosition({MoveTowards(player->Position().x, x, 10), 0, 0});
            World::Step(0.5f);
        }
        // Time for the queues to empty, at three chunks a frame.
        for (int frame = 0; frame < 60; ++frame)
            World::Step();
    }
    // Of the trees, the first and the last one that are there.
    std::pair<int, int> There() const {
        int first = Chunks, last = -1;
        for (int i = 0; i < Chunks; ++i) {
            if (trees[i]->Active()) first = std::min(first, i), last = i;
        }
        return {first, last};
    }

    static constexpr int Chunks = 30;
    Ref<Object> trees[Chunks], roads[Chunks], player;
};

TEST_F(Country, ComesAndGoesWithThePlayer) {
    EXPECT_EQ(There(), std::pair(0, 6));
    DriveTo(50);  // what is there stays up to 700 m, what isn't comes at 600
    EXPECT_EQ(There(), std::pair(0, 6));
    DriveTo(100);
    EXPECT_EQ(There(), std::pair(0, 7));
    DriveTo(0);
    EXPECT_EQ(There(), std::pair(0, 7));
    DriveTo(1000);
    // Chunk 3 is 700 m behind and just stays; chunk 16 is 600 m ahead and just comes.
    EXPECT_EQ(There(), std::pair(3, 16));
    for (const Ref<Object>& road : roads)
        EXPECT_TRUE(road->Active());
}

TEST_F(Country, GoesAsFarAsThePlayerWantsToSee) {
    FindOne<ChunkActivator>()->SeeAsFarAs(2000);
    // Of 2000 m 0.6 are 1200 m. The 200 m below fall under the least, so 250 m count.
    EXPECT_EQ(There(), std::pair(0, 12));
    FindOne<ChunkActivator>()->SeeAsFarAs(200);
    EXPECT_EQ(There(), std::pair(0, 2));
}

TEST_F(Country, IsThereAtOnceAfterALeap) {
    player->SetPosition({2000, 0, 0});
    World::Step();
    // From 1400 to 2600 m after a single step; the queues would have let only three chunks
    // through.
    EXPECT_EQ(There(), std::pair(14, 26));
}

}  // namespace
