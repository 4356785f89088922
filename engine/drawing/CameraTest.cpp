#include "engine/drawing/Camera.h"

#include "engine/device/Device.h"
#include "engine/objects/TestScene.h"

class CameraInScene : public TestScene {
protected:
    CameraInScene() {
        Device::Now().screen = {1600, 800};
        Object& object = World::ActiveScene().Add("Eye");
        object.SetPose({0, 2, 0}, Euler(0, 90));  // looks along x
        camera = &object.Add<Camera>();
        camera->fieldOfView = 90;
    }
    ~CameraInScene() override { Device::Now() = {}; }

    Camera* camera;
};

TEST_F(CameraInScene, KnowsWhereAPointIsOnTheScreen) {
    // 10 m ahead the picture is 20 m high and 40 m wide; its right side is towards -z.
    const float3 point = camera->ToScreen({10, 7, -10});
    EXPECT_NEAR(point.x, 1200, 0.01f);
    EXPECT_NEAR(point.y, 600, 0.01f);
    EXPECT_NEAR(point.z, 10, 1e-4f);
    EXPECT_LT(camera->ToScreen({-10, 2, 0}).z, 0);

    const Camera::Ray ray = camera->Through({1200, 600});
    EXPECT_NEAR(glm::distance(ray.along, Unit({10, 5, -10})), 0, 1e-5f);
    EXPECT_EQ(ray.from, float3(0, 2, 0));
}

TEST_F(CameraInScene, CanHaveItsMiddleAside) {
    camera->shift = {-0.5f, 0};
    EXPECT_NEAR(camera->ToScreen({10, 2, 0}).x, 400, 0.01f);
    EXPECT_NEAR(glm::distance(camera->Through({400, 400}).along, float3(1, 0, 0)), 0, 1e-5f);
    const auto sees = [this](float3 at) { return camera->Sees({at - 0.5f, at + 0.5f}); };
    EXPECT_TRUE(sees({10, 2, -25}));
    EXPECT_FALSE(sees({10, 2, 15}));
}

TEST_F(CameraInScene, SeesWhatReachesIntoThePicture) {
    struct Case {
        const char* what;
        float3 centre;
        float size;
        bool seen;
    };
    const Case cases[] = {
        {"straight ahead", {10, 2, 0}, 1, true},
        {"behind", {-10, 2, 0}, 1, false},
        {"beyond the left edge", {10, 2, 25}, 1, false},
        {"a large one beyond the edge reaches in", {10, 2, 25}, 20, true},
        {"above", {10, 15, 0}, 1, false},
        {"too far", {2000, 2, 0}, 1, false},
        {"all around the eye", {0, 2, 0}, 5, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(camera->Sees({c.centre - c.size / 2, c.centre + c.size / 2}), c.seen);
    }
}

TEST_F(CameraInScene, TheMainOneIsTheFirstThatIsOn) {
    EXPECT_EQ(Camera::Main(), nullptr);
    camera->Owner().tag = "MainCamera";
    EXPECT_EQ(Camera::Main(), camera);
    camera->SetEnabled(false);
    EXPECT_EQ(Camera::Main(), nullptr);
    camera->SetEnabled(true);
    camera->Owner().SetActive(false);
    EXPECT_EQ(Camera::Main(), nullptr);
}
