/*
 * Scans a scene of boxes and lets drops fall on them, then checks the height at which their lives
 * end.
 */
#include "places/weather/Roofs.h"

#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/TestScene.h"
#include "engine/particles/Particles.h"

namespace {

class RoofsTest : public TestScene {
protected:
    void Add(const char* name, float3 place, float3 size) {
        Object& object = World::ActiveScene().Add(name);
        object.SetPosition(place);
        object.SetScale(size);
        object.Add<MeshRenderer>(UnitBox(), nullptr);
    }
};

TEST_F(RoofsTest, ADropEndsWhereItMeetsARoofOrTheGround) {
    Add("Kanopi_3", {0, 4.75f, 0}, {20, 0.5f, 10});
    Add("Bus_7 canopy", {30, 4, 0}, {12, 0.5f, 12});
    Add("ShedDoor", {60, 4, 0}, {3, 3, 0.2f});
    // Its bottom is at 2.75, above 2.5, which makes it a slab; its top of 3.25 less 0.6 gives
    // 2.65.
    Add("Slab", {90, 3, 0}, {30, 0.5f, 30});
    // Hangs high enough too, but is 5 high, where a slab is under 4.
    Add("Block", {130, 5.5f, 0}, {30, 5, 30});
    Add("FirstOffice", {160, 2.5f, 0}, {18, 5, 12});
    Roofs roofs;
    roofs.Scan(float3(0));

    struct Case {
        const char* what;
        float3 place, velocity;
        float end;  // its height there
    };
    // From 20 down to 4.4 at 20 a second takes 0.78 seconds: a sideways speed of 10 brings x from
    // 14 to 6.2, within the canopy's edge at 10, while 3 brings it to 11.7, outside.
    const Case cases[] = {
        {"over the canopy", {0, 20, 0}, {0, -20, 0}, 4.4f},
        {"beside it", {12, 20, 0}, {0, -20, 0}, 0},
        {"blown onto it", {14, 20, 0}, {-10, -20, 0}, 4.4f},
        {"blown in under it", {14, 20, 0}, {-3, -20, 0}, 0},
        {"already under it", {0, 3, 0}, {0, -20, 0}, 3},
        {"a bus is no roof", {30, 20, 0}, {0, -20, 0}, 0},
        {"a slab needs no name", {90, 20, 0}, {0, -20, 0}, 2.65f},
        {"a block is none", {130, 20, 0}, {0, -20, 0}, 0},
        {"the first ticket hall stays dry", {160, 20, 0}, {0, -20, 0}, 4.4f},
        {"too small to keep anything dry", {60, 20, 0}, {0, -20, 0}, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Particle drop{.place = c.place, .velocity = c.velocity, .life = 5};
        roofs.EndOnThem(drop);
        EXPECT_NEAR((drop.place + drop.velocity * drop.life).y, c.end, 0.05f);
    }
}

}  // namespace
