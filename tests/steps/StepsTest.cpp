#include "tests/steps/Steps.h"

#include "engine/canvas/Kit.h"
#include "engine/device/Input.h"
#include "engine/objects/TestScene.h"

namespace {

class Steps : public TestScene {
protected:
    ~Steps() override { Input::Clear(); }

    Canvas& canvas = Canvas::Make("Screen");
    Box& screen = *canvas.Get<Box>();
};

}  // namespace

TEST_F(Steps, PlayAWholeVisit) {
    std::string company;
    int departures = 0;
    InputField& field = AddInput(
        screen, {.name = "Company name", .pos = {20, -20}, .size = {300, 40}}, "Your company");
    const Subscription named = field.OnEndEdit.Listen(
        [&](const std::string& name) { company = name; });
    AddButton(screen, "DEPART NOW", {.pos = {200, -200}}, [&] { ++departures; });
    Slider& volume = AddSlider(
        screen, {.name = "Volume", .pos = {400, -20}, .size = {200, 40}}, 0.5f, [](float) {});

    const double start = Clock::Time();
    EXPECT_EQ(PlaySteps("type \"Company name\" PO Jaya; press DEPART NOW; wait 2;"
                        "press Btn_DEPART NOW; drag Volume 60 0; pref corva_gfx 1; pref mirror 0.5;"
                        "pref corva_name PO Jaya"),
        "");
    EXPECT_EQ(company, "PO Jaya");
    EXPECT_EQ(departures, 2);
    EXPECT_GT(Clock::Time() - start, 2);
    EXPECT_GT(volume.Value(), 0.6f);
    EXPECT_EQ(Preferences::GetInt("corva_gfx"), 1);
    EXPECT_EQ(Preferences::GetFloat("mirror"), 0.5f);
    EXPECT_EQ(Preferences::GetText("corva_name"), "PO Jaya");
}

TEST_F(Steps, StopAtWhatCannotBePlayed) {
    for (const char* step :
        {"press Btn_GONE", "type Gone x", "drag Gone 0 1", "wait long", "jump"}) {
        EXPECT_EQ(PlaySteps(std::string("wait 0.1; ") + step + "; wait 0.1"), step);
    }
}
