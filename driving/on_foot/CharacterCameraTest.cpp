#include "driving/on_foot/CharacterCamera.h"

#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"

namespace {

class CameraOnFoot : public TestScene {};

TEST_F(CameraOnFoot, StaysOnHisSideOfWhatWouldHideHim) {
    struct Case {
        const char* what;
        float3 centre, size;
        float nearest, farthest;  // behind him
    };
    const Case cases[] = {
        {"nothing", {0, -5, 0}, {1, 1, 1}, 3.2f, 3.4f},
        {"a kerb", {0, 0, -2}, {20, 0.3f, 0.4f}, 3.2f, 3.4f},
        {"a garden wall that the eye could look over", {0, 0.8f, -2.2f}, {20, 1.6f, 0.2f}, 1.5f,
            2.1f},
        {"a high wall", {0, 2, -2.2f}, {20, 4, 0.2f}, 1.5f, 2.1f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Scene& scene = World::ActiveScene();
        Object& wall = scene.Add("Wall");
        wall.SetPosition(c.centre);
        wall.Add<BoxCollider>().size = c.size;
        Object& him = scene.Add("Driver");
        auto& camera = scene.Add("Eye").Add<CharacterCamera>();
        camera.target = him;
        World::Step();
        camera.SnapBehind(&him);
        const float behind = -camera.Owner().Position().z;
        EXPECT_GT(behind, c.nearest);
        EXPECT_LT(behind, c.farthest);
        for (Object* each : {&wall, &him, &camera.Owner()})
            each->Destroy();
        World::Step();
    }
}

}  // namespace
