#include "people/FeetOnGround.h"

#include "content/people/Motions.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"

// One foot may stand on the kerb and one on the road.
TEST_F(TestScene, FeetFindTheGround) {
    const auto addGround = [](float x, float height) {
        Object& ground = World::ActiveScene().Add("Ground");
        ground.SetPosition({x, height, 0});
        auto& box = ground.Add<BoxCollider>();
        box.size = {1, 1, 4};
        box.centre = {0, -0.5f, 0};
        return Ref<Object>(ground);
    };
    struct Case {
        const char* what;
        float left, right;  // how high the ground is there
    };
    const Case cases[] = {{"level", 0, 0}, {"a kerb to the right", 0, 0.15f},
        {"a hole to the left", -0.2f, 0}, {"both lower", -0.1f, -0.12f}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const Ref<Object> left = addGround(-0.5f, c.left), right = addGround(0.5f, c.right);
        Object& person = World::ActiveScene().Add("Person");
        auto& animator = person.Add<Animator>();
        animator.moves = MovesFor({});
        animator.always = true;
        person.Add<FeetOnGround>();
        for (int i = 0; i < 60; ++i)
            World::Step();
        for (Side side : LeftAndRight) {
            const float ankle = animator.Place(On(side, Bone::LeftFoot))[3].y;
            EXPECT_NEAR(ankle - AnkleHeight, side == Side::Left ? c.left : c.right, 0.015f);
        }
        for (Ref<Object> each : {left, right, Ref<Object>(person)})
            each->Destroy();
        World::Step();
    }
}
