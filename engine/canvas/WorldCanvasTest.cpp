/*
 * Tests that a canvas in the world is seen and pressed through the main camera, and that a screen
 * canvas takes the press where both overlap. The members sign and eye are made before the
 * constructor's body sets them up, though they are declared below it.
 */
#include "engine/canvas/CanvasTest.h"
#include "engine/canvas/Kit.h"
#include "engine/canvas/Probe.h"
#include "engine/drawing/Camera.h"

namespace {

// A sign of 2 x 1 metres, ten metres before the camera.
class WorldCanvasTest : public CanvasTest {
protected:
    WorldCanvasTest() {
        sign.place = Canvas::Place::World;
        sign.Get<Box>()->SetSize({200, 100});
        sign.Owner().SetLocalScale(float3(0.01f));
        sign.Owner().SetPosition({0, 0, 10});
        eye.tag = "MainCamera";
        eye.Add<Camera>();
        AddButton(
            *sign.Get<Box>(), "OPEN", {.pos = {50, -50}, .size = {60, 60}}, [this] { ++opened; });
    }

    Canvas& sign = Canvas::Make("Sign");
    Object& eye = World::ActiveScene().Add("Eye");
    int opened = 0;
};

TEST_F(WorldCanvasTest, IsTouchedThroughTheMainCamera) {
    const Rect before = Probe("Btn_OPEN").Place();
    EXPECT_LT(before.right, 640) << "left of the middle";
    Probe("Btn_OPEN").Press();
    EXPECT_EQ(opened, 1);

    // From 5 metres instead of 10 the button looks twice as wide, and from 2 metres further left
    // it appears in the right half.
    eye.SetPosition({-2, 0, 5});
    const Rect now = Probe("Btn_OPEN").Place();
    EXPECT_GT(now.left, 640);
    EXPECT_NEAR(now.Width(), 2 * before.Width(), 0.1f);
    Probe("Btn_OPEN").Press();
    EXPECT_EQ(opened, 2);

    eye.SetRotation(Euler(0, 180));
    EXPECT_TRUE(Canvas::Quads().vertices.empty()) << "behind the camera";
}

TEST_F(WorldCanvasTest, ScreensLieOverIt) {
    // Put over the place of OPEN, so that the press meets both buttons.
    AddButton(screen, "MENU", {.anchor = {0, 0}, .pos = Probe("Btn_OPEN").Place().Centre()}, [] {});
    Probe("Btn_OPEN").Press();
    EXPECT_EQ(opened, 0);
}

}  // namespace
