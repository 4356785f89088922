/*
 * Tests where a passenger is set down and from where he can get in, using plain boxes for bus,
 * ground and walls. The expected places follow from a hull 2.5 wide and 12 long.
 */
#include "bus_company/test_drive/AroundBus.h"

#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"
#include "places/Layers.h"

namespace {

class Stop : public TestScene {
protected:
    Scene& scene = World::ActiveScene();
    Object& bus = AddBox({0, 2, 0}, {2.5f, 3, 12});

    Object& AddBox(float3 place, float3 size) {
        Object& box = scene.Add("Box");
        box.SetPosition(place);
        box.Add<BoxCollider>().size = size;
        return box;
    }
    void SetUp() override {
        bus.SetPosition({0, 0, 0});
        // The bus's origin goes down to the ground while its hull stays at height 2, since
        // FreeSpot measures from the origin.
        bus.Get<BoxCollider>()->centre = {0, 2, 0};
        AddBox({0, -1, 0}, {100, 2, 100}).SetLayer(Layers::Terrain);
    }
};

TEST_F(Stop, OneGetsOutWhereThereIsRoom) {
    struct Case {
        const char* what;
        float3 wall, size;  // stands there from now on
        float3 out;
    };
    // The walls add up from case to case. The third covers x from -3.75 to -2.25 and so blocks
    // both places on the left; the fourth closes the right side too, leaving z = -6 - 1.2 = -7.2
    // behind the bus.
    const Case cases[] = {
        {"at the door", {30, 1, 0}, {1, 2, 1}, {-2.15f, 0, 3.4f}},
        {"a step farther from a post", {-2.15f, 1, 3.4f}, {0.3f, 2, 0.3f}, {-2.95f, 0, 3.4f}},
        {"on the other side of a wall", {-3, 1, 0}, {1.5f, 2, 20}, {2.15f, 0, 2}},
        {"behind it in a narrow street", {3, 1, 0}, {1.5f, 2, 20}, {0, 0, -7.2f}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        AddBox(c.wall, c.size);
        World::Step();
        const float3 out = AroundBus(bus).FreeSpot();
        EXPECT_LT(glm::distance(out, c.out), 0.01f) << out.x << " " << out.y << " " << out.z;
    }
}

TEST_F(Stop, OneGetsInAtEitherDoor) {
    const AroundBus around(bus);
    EXPECT_TRUE(around.AtDoor({-3, 0, 4}));
    EXPECT_TRUE(around.AtDoor({3, 5, 4})) << "whatever the height";
    EXPECT_FALSE(around.AtDoor({-3, 0, -4}));
}

}  // namespace
