#include "engine/physics/OnFoot.h"

#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"

namespace {

class Walking : public TestScene {
protected:
    static Object& AddBox(float3 place, float3 size, float heading = 0) {
        Object& object = World::ActiveScene().Add("Box");
        object.SetPosition(place);
        object.SetRotation(Euler(0, heading));
        object.Add<BoxCollider>().size = size;
        return object;
    }
    // For some seconds, at an easy pace.
    float3 Go(float3 feet, float3 towards, float seconds = 3) const {
        for (float gone = 0; gone < seconds; gone += 0.05f)
            feet = walker.Walk(feet, towards * 1.7f * 0.05f);
        return feet;
    }
    OnFoot walker;
};

TEST_F(Walking, GetsOverWhatIsLowAndPastWhatIsHigh) {
    struct Case {
        const char* what;
        float3 boxPlace, boxSize;
        float boxHeading;
        float3 towards, from, to;  // where he must have got to
    };
    const float3 ahead{0, 0, 1}, slanted = Unit({0.4f, 0, 1});
    const Case cases[] = {
        {"nothing in the way", {0, 0, 50}, {1, 1, 1}, 0, ahead, {0, 0, 5}, {0, 0, 5.2f}},
        {"a kerb", {0, 0, 5}, {9, 0.5f, 6}, 0, ahead, {0, 0.24f, 5}, {0, 0.26f, 5.2f}},
        {"a bench", {0, 0, 5}, {9, 1.2f, 6}, 0, ahead, {-0.1f, 0, 1.5f}, {0.1f, 0, 1.8f}},
        {"a wall, straight on", {0, 1, 3}, {9, 2, 1}, 0, ahead, {-0.1f, 0, 2}, {0.1f, 0, 2.21f}},
        {"a post, straight on", {0, 1, 2}, {0.2f, 2, 0.2f}, 0, ahead, {-0.6f, 0, 3.5f},
            {0.6f, 0, 5}},
        {"along a wall", {0, 1, 3}, {30, 2, 1}, 0, slanted, {1.6f, 0, 2}, {2, 0, 2.21f}},
        {"along a slanted bus", {0, 1, 5}, {12, 4, 2.5f}, 45, ahead, {-3, 0, 2}, {-0.8f, 0, 5}},
        {"under a roof", {0, 3, 3}, {9, 0.2f, 6}, 0, ahead, {0, 0, 5}, {0, 0, 5.2f}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Object& box = AddBox(c.boxPlace, c.boxSize, c.boxHeading);
        const float3 feet = Go({0, 0, 0}, c.towards);
        for (int axis = 0; axis < 3; ++axis) {
            EXPECT_GE(feet[axis], c.from[axis] - 0.01f) << axis;
            EXPECT_LE(feet[axis], c.to[axis] + 0.01f) << axis;
        }
        box.DestroyNow();
    }
}

TEST_F(Walking, GetsOutOfWhatHasParkedOnHim) {
    AddBox({0, 2, 0}, {2.5f, 4, 12});
    EXPECT_FALSE(walker.CanStand({0, 0, 0}));
    EXPECT_GT(Go({0, 0, 0}, {1, 0, 0}).x, 4);
    walker.allowed = [](float3 feet) { return feet.x < 1; };
    EXPECT_LT(Go({0, 0, 0}, {1, 0, 0}).x, 1) << "but not out of the yard";
}

}  // namespace
