/*
 * Checks that a text in the world is measured in metres, sits centred on its object and picks its
 * size by the box.
 */
#include "engine/canvas/WorldText.h"

#include "engine/objects/TestScene.h"

using WorldTexts = TestScene;

TEST_F(WorldTexts, LieInTheirBoxInMetres) {
    Object& sign = World::ActiveScene().Add("Sign");
    auto& text = sign.Add<WorldText>();
    text.SetBox({20, 2});
    text.SetFormat({.size = 10, .align = Align::Centre});
    text.Set("KELVANE");

    EXPECT_NEAR(text.DrawnSize().y, 1.2f, 0.3f) << "a line of letters of one metre";
    const Bounds drawn = sign.Get<MeshRenderer>()->WorldBox();
    EXPECT_NEAR(drawn.Centre().x, 0, 0.1f);
    EXPECT_NEAR(drawn.Centre().y, 0, 0.2f);
    EXPECT_LT(drawn.Size().x, text.DrawnSize().x + 0.1f);

    text.SetFormat({.bestFit = true, .smallest = 2, .largest = 40});
    EXPECT_GT(text.FittedSize(), 10);
    // The width shrinks from 200 units to 20, too little for seven letters of size 10.
    text.SetBox({2, 2});
    EXPECT_LT(text.FittedSize(), 10);
}
