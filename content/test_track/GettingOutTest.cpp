#include "bus_company/test_drive/AroundBus.h"
#include "content/test_track/Course.h"
#include "content/test_track/TestTrack.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/OnFoot.h"
#include "engine/scenes/Scenes.h"

namespace {

using TestTrack = TestScene;

TEST_F(TestTrack, OneCanGetOutAnywhereAndWalkRoundTheBus) {
    Scenes::SetTable({{"TestTrack", "TestTrack", BuildTestTrack, TestTrackAssets}});
    ASSERT_TRUE(Scenes::LoadNow("TestTrack"));
    Object& bus = World::ActiveScene().Add("Bus");
    auto& hull = bus.Add<BoxCollider>();
    hull.size = {2.5f, 3, 12.4f};
    hull.centre = {0, 2.3f, 0};

    for (size_t at = 0; at < Course::Line().size(); at += 25) {
        SCOPED_TRACE(at);
        const float3 place = Course::Lane(at) + Course::Offset;
        bus.SetPose(place, LookAlong(Course::Lane(at + 4) + Course::Offset - place));
        Physics::Sync();
        const AroundBus around(bus);
        const OnFoot walker;
        float3 feet = around.FreeSpot();
        EXPECT_TRUE(walker.CanStand(feet));
        EXPECT_TRUE(around.AtDoor(feet)) << "nothing blocks the door";

        // Ahead of the bus to its other door: past the nose, across, and back again.
        for (const float3 corner : {float3(-2.3f, 0, 7.6f), {2.3f, 0, 7.6f}, {2.2f, 0, 3.5f}}) {
            for (int step = 0; step < 200; ++step) {
                const float3 way = (bus.ToWorld(corner) - feet) * float3(1, 0, 1);
                if (glm::length(way) < 0.3f) break;
                feet = walker.Walk(feet, Unit(way) * 0.1f);
            }
        }
        const float3 end = bus.ToLocal(feet);
        EXPECT_LT(glm::distance(float2(end.x, end.z), float2(2.2f, 3.5f)), 0.8f)
            << end.x << " " << end.y << " " << end.z;
        EXPECT_LT(std::abs(end.y), 0.8f);
    }
}

}  // namespace
