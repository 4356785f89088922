#include "bus_company/screens/TestOverlay.h"

namespace {

class Kit : public TestOverlay {
protected:
    Kit() { SkipGuide(); }
};

TEST_F(Kit, ADialogTakesEveryTouch) {
    bool pressed = false;
    Ui().Btn(*Ui().safe, "BEHIND", {.pos = {200, -200}}, [&] { pressed = true; });
    Ui().Modal(300, 200);
    Probe("BEHIND").Press();
    EXPECT_FALSE(pressed);
    EXPECT_TRUE(Ui().modal);
    Ui().CloseModal();
    Probe("BEHIND").Press();
    EXPECT_TRUE(pressed);
}

TEST_F(Kit, ADialogFitsTheWindow) {
    struct Case {
        const char* what;
        int2 window;
        float2 card;
        float scale;
    };
    for (const Case& c : {
             Case{"there is room", {1280, 720}, {560, 230}, 1},
             Case{"low", {1280, 720}, {600, 780}, 0.8f},
             Case{"narrow", {1280, 720}, {1450, 200}, 0.8f},
             Case{"still to be read", {1280, 720}, {600, 2000}, 0.6f},
         }) {
        SCOPED_TRACE(c.what);
        Device::Now().screen = c.window;
        World::Step();
        Box& card = Ui().Modal(c.card.x, c.card.y);
        for (const char* layer : {"Card", "CardFrame", "CardShadow"})
            EXPECT_NEAR(card.Parent()->Owner().Child(layer)->LocalScale().x, c.scale, 1e-3f);
    }
}

// Its own dialog is closed by then, and its button gone.
TEST_F(Kit, YesMayOpenTheNextQuestion) {
    Ui().Confirm("Sell the bus?", [] { Ui().Confirm("Really?", [] { Ui().Toast("Sold"); }); });
    Probe("Btn_YES").Press();
    EXPECT_TRUE(Probe("Really?").Found());
    Probe("Btn_YES").Press();
    EXPECT_FALSE(Ui().modal);
    EXPECT_EQ(ToastText(), "Sold");

    Ui().Confirm("Sell the bus?", [] { FAIL(); });
    Probe("Btn_CANCEL").Press();
    EXPECT_FALSE(Ui().modal);
}

}  // namespace
