/*
 * Moves a lamp along the lap and counts where the sheet of light that RoadShine lays on the road
 * sinks beneath the ground. At each stop it tries three places across the road and three
 * directions, steps the world so that the sheet follows, and then casts rays down at sample points
 * of the bright triangles.
 */
#include "content/test_track/Course.h"
#include "content/test_track/TestTrack.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/Physics.h"
#include "engine/scenes/Scenes.h"
#include "places/Layers.h"
#include "places/light/CarWashLighting.h"
#include "vehicles/driving/RoadShine.h"

namespace {

using TrackLight = TestScene;

// Where the road sticks out of the light that lies over it, it is a black hole at night.
TEST_F(TrackLight, CoversTheRoadAndItsEdges) {
    Scenes::SetTable({{"TestTrack", "TestTrack", BuildTestTrack, TestTrackAssets}});
    ASSERT_TRUE(Scenes::LoadNow("TestTrack"));
    Scene& scene = World::ActiveScene();
    Object& lamp = scene.Add("Lamp");
    auto& light = lamp.Add<Light>();
    lamp.Add<RoadShine>().light = light;
    CarWashLighting::Night = true;

    int seen = 0, dark = 0;
    for (size_t at = 0; at < Course::Line().size(); at += 40) {
        for (const float aside : {-7.0f, -2.0f, 3.5f}) {
            for (const float turn : {-25.0f, 0.0f, 12.0f}) {
                const float3 place = Course::Line()[at] + Course::Right(at) * aside;
                // The line is in the course's coordinates while the built scene is shifted, hence
                // the offset.
                lamp.SetPose(place + Course::Offset + float3(0, 0.85f, 0),
                    LookAlong(Course::Ahead(at)) * Euler(0, turn));
                World::Step(0.02f);
                // Looked up among the roots after the step, as it is an object of its own and not
                // a child of the lamp.
                const auto sheet = std::ranges::find(scene.Roots(), "RoadShine", &Object::name);
                const MeshData& shape = (*sheet)->Get<MeshRenderer>()->GetMesh()->Data();
                for (size_t i = 0; i < shape.indices.size(); i += 3) {
                    const auto corner = [&](size_t by) { return shape.indices[i + by]; };
                    uint32_t glow = 0;
                    for (const size_t by : {0, 1, 2})
                        glow += shape.colours[corner(by)] & 0xFF;
                    // The sum over three corners, so on average less than 40 of 255.
                    if (glow < 3 * 40) continue;  // too faint for anybody to miss it
                    for (const float3 share : {float3(1, 1, 1) / 3.0f, {0.5f, 0.5f, 0}, {0, 0.5f, 0.5f}}) {
                        // The sheet's points count from the lamp's position but do not turn with
                        // it, so no rotation is applied.
                        const float3 spot = lamp.Position() + share.x * shape.positions[corner(0)] +
                                            share.y * shape.positions[corner(1)] +
                                            share.z * shape.positions[corner(2)];
                        // From 5 m above the spot to 15 m below it, and against terrain alone, so
                        // that houses and trees do not count as ground.
                        const auto below = Physics::Ray(spot + float3(0, 5, 0), {0, -1, 0}, 20,
                            {.layers = MaskOf(int(Layers::Terrain)), .triggers = false});
                        ++seen;
                        dark += below && below->point.y > spot.y;
                    }
                }
            }
        }
    }
    // Fewer than one in 200 may be dark. With under 200 samples the bound is 0 and the test fails,
    // so a missing light cannot pass unnoticed.
    EXPECT_LT(dark, seen / 200) << "of " << seen;
}

}  // namespace
