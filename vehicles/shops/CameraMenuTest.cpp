#include "vehicles/shops/CameraMenu.h"

#include "engine/device/Input.h"
#include "engine/objects/TestScene.h"
#include "vehicles/shops/CameraRotate.h"

class CameraMenuTest : public TestScene {
protected:
    CameraMenuTest() {
        camera.SpawnPointCar = World::ActiveScene().Add("Car");
        camera.SpawnPointCharacter = World::ActiveScene().Add("Character");
        camera.Owner().SetRotation(Euler(-5, 20));
        World::Step();
    }
    static void Pass(int frames) {
        for (int i = 0; i < frames; ++i)
            World::Step(1 / 60.0f);
    }
    float Away() const { return glm::length(camera.Owner().Position()); }

    CameraMenu& camera = World::ActiveScene().Add("Eye").Add<CameraMenu>();
};

TEST_F(CameraMenuTest, KnowsUpFromDown) {
    camera.ResetValues();
    EXPECT_NEAR(camera.rotationXAxis, 0, 5.1f) << "not 355 degrees";
}

// Whoever sends it somewhere says right after it how it is to look there.
TEST_F(CameraMenuTest, EndsWhereTheLastWordWas) {
    camera.TombolCameraCharacter();
    EXPECT_TRUE(camera.IsSwitching());
    EXPECT_EQ(camera.distance, 3.5f);
    camera.rotationXAxis = 38;
    camera.distance = 4;
    Pass(40);
    EXPECT_FALSE(camera.IsSwitching());
    EXPECT_NEAR(Away(), 4, 0.01f);
    EXPECT_NEAR(EulerOf(camera.Owner().Rotation()).x, 38, 0.1f);
    camera.TombolCameraCar();
    Pass(60);
    EXPECT_NEAR(Away(), 10, 0.01f) << "as the scene wanted it";
    camera.FocusCharacterPart({0, 1, 0}, 3, 2, 5, 70);
    EXPECT_EQ(camera.rotationXAxis, 50);
}

TEST_F(CameraMenuTest, TurnsWithAFingerAndComesNearerWithTwo) {
    const float before = camera.rotationYAxis;
    Input::PressTouch(1, Touch::State::Began, {400, 300});
    Pass(1);
    for (int i = 1; i <= 20; ++i) {
        Input::PressTouch(1, Touch::State::Moved, {400 + 10 * i, 300 - 60 * i});
        Pass(1);
    }
    EXPECT_GT(camera.rotationYAxis, before + 5);
    EXPECT_EQ(camera.rotationXAxis, 50) << "no higher";

    Input::PressTouch(2, Touch::State::Began, {100, 100});
    Pass(1);
    const float far = camera.distance;
    const float2 gap = float2(600, -900) - float2(100, 100), way = glm::normalize(gap) * 100.0f;
    Input::PressTouch(2, Touch::State::Moved, float2(100, 100) - way);
    Pass(1);
    EXPECT_NEAR(camera.distance, far - 1, 0.01f);
}

TEST_F(CameraMenuTest, LooksAsideAndBack) {
    auto& view = World::ActiveScene().Add("View").Add<CameraRotate>();
    const auto heading = [&] { return AngleBetween(0, EulerOf(view.Owner().LocalRotation()).y); };
    view.KeKiri();
    Pass(25);
    EXPECT_NEAR(heading(), -40, 0.1f);
    view.NoKiri();
    Pass(25);
    EXPECT_NEAR(heading(), 0, 0.1f);
}
