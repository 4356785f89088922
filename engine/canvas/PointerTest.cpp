/*
 * Feeds made-up input to buttons, groups and plain pointer listeners and checks who hears it and
 * in what order. A Probe picks a place by its widget, PressAt takes a bare point, and
 * World::Step() then turns the input into calls on whatever lies on top there. Actions write words
 * into one shared list, which Heard() hands over and empties, so an expectation covers what has
 * come since the one before. Positions hang from the upper left corner while pixels count from the
 * lower left: a button at {200, -200} is pressed at {200, 520}, the canvas being 720 high.
 */
#include "engine/canvas/CanvasTest.h"
#include "engine/canvas/Kit.h"
#include "engine/canvas/Probe.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class PointerTest : public CanvasTest {
protected:
    std::vector<std::string> heard;

    // The word is captured by value, since the action runs long after the argument has gone.
    auto Say(std::string what) {
        return [this, what] { heard.push_back(what); };
    }
    // Presses a point rather than a widget, for places where no widget has its middle. Both
    // changes of the button are handed in before the first frame runs; the two steps then give
    // them time to arrive.
    static void PressAt(float2 place, double afterSeconds = 1) {
        Input::MoveMouse(place);
        Input::PressButton(0, true, afterSeconds);
        Input::PressButton(0, false);
        World::Step();
        World::Step();
    }
    // Reading also clears, so asking twice in a row gives an empty list the second time.
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }
};

TEST_F(PointerTest, AButtonIsPressedAndReleasedOnIt) {
    Button& button = AddButton(screen, "GO", {.pos = {200, -200}}, Say("go"));
    Probe("Btn_GO").Press();
    EXPECT_THAT(Heard(), ElementsAre("go"));
    EXPECT_EQ(Pointer::Selected(), &button.Owner());

    // The press begins on the button but ends 300 pixels to its right, and a release elsewhere is
    // no click.
    Probe("Btn_GO").Drag({300, 0});
    EXPECT_THAT(Heard(), IsEmpty()) << "released beside it";

    button.interactable = false;
    // Looked up by its words this time, so the press aims at the label, and the button that holds
    // it still decides.
    Probe("GO").Press();
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(PointerTest, WhatIsOnTopTakesTheTouch) {
    AddButton(screen, "BELOW", {.pos = {200, -200}}, Say("below"));
    Box& card = screen.Add(
        {.name = "Card", .pos = {100, -100}, .size = {300, 300}, .color = Colour{0, 0, 0, 0}});
    // A probe lends its place and nothing more. The press lands on the topmost thing there, here
    // the card, which was added after the button and so covers it.
    Probe("Btn_BELOW").Press();
    EXPECT_THAT(Heard(), IsEmpty()) << "a card blocks even if nobody sees it";
    EXPECT_TRUE(Pointer::OverCanvas());

    card.Get<Image>()->takesTouches = false;
    Probe("Btn_BELOW").Press();
    EXPECT_THAT(Heard(), ElementsAre("below"));

    // Order 5 puts this canvas over the screen's, so ABOVE wins although LATER is built after it.
    Canvas& higher = Canvas::Make("Higher", 5);
    AddButton(*higher.Get<Box>(), "ABOVE", {.pos = {200, -200}}, Say("above"));
    AddButton(screen, "LATER", {.pos = {200, -200}}, Say("later"));
    Probe("Btn_BELOW").Press();
    EXPECT_THAT(Heard(), ElementsAre("above"))
        << "the higher canvas comes first, whoever was built later";

    // With the higher canvas off, LATER is on top: it shares the place of BELOW and was added
    // after it.
    higher.SetEnabled(false);
    Probe("Btn_BELOW").Press();
    EXPECT_THAT(Heard(), ElementsAre("later"));
}

TEST_F(PointerTest, RowsAreButtonsThatHoldButtons) {
    Button& row = AddButton(screen, "ROW", {.pos = {300, -200}, .size = {400, 80}}, Say("row"));
    Button& buy = AddButton(
        *row.Get<Box>(), "BUY", {.pos = {350, -40}, .size = {40, 40}}, Say("buy"));
    // An invisible child makes it easier to hit.
    buy.Get<Box>()->Add(
        {.name = "HitArea", .anchor = {0.5f, 0.5f}, .size = {90, 70}, .color = Colour{0, 0, 0, 0}});

    Probe("BUY").Press();
    EXPECT_THAT(Heard(), ElementsAre("buy"));
    // The row's middle is at x 300, so it spans 100 to 500. BUY sits 350 from its left edge, at
    // 450, and its hit area of 90 spans 405 to 495. So 410 belongs to BUY, though the button
    // itself begins at 430, and 390 falls through to the row.
    PressAt({410, 520});
    EXPECT_THAT(Heard(), ElementsAre("buy"));
    PressAt({390, 520});
    EXPECT_THAT(Heard(), ElementsAre("row"));
}

TEST_F(PointerTest, GroupsSpeakForAllBelow) {
    Box& panel = screen.Add({.size = {600, 600}});
    Group& group = panel.Owner().Add<Group>();
    // Moved to index 0 because it is added after the panel and would otherwise lie over it.
    AddButton(screen, "BEHIND", {.pos = {200, -200}}, Say("behind")).Owner().SetIndex(0);
    AddButton(panel, "GO", {.pos = {200, -200}}, Say("go"));

    group.opacity = 0;
    Probe("Btn_GO").Press();
    EXPECT_THAT(Heard(), ElementsAre("go")) << "nobody sees it, but it is there";

    // A group that can't be used still stops the touch: GO stays silent, and BEHIND isn't pressed
    // in its stead. Letting touches pass takes the other switch, takesTouches, below.
    group.interactable = false;
    EXPECT_FALSE(Probe("Btn_GO").CanPress());
    Probe("Btn_GO").Press();
    EXPECT_THAT(Heard(), IsEmpty());

    group.takesTouches = false;
    Probe("Btn_GO").Press();
    EXPECT_THAT(Heard(), ElementsAre("behind"));
}

TEST_F(PointerTest, AScreenMayRebuildItselfInItsOwnClick) {
    Box& panel = screen.Add({.size = {600, 600}});
    // The action destroys the panel its own button lies on and then goes on using what it has
    // captured, so the running call has to outlive the button.
    AddButton(panel, "AGAIN", {.pos = {200, -200}}, [&] {
        panel.Owner().Destroy();
        AddButton(screen, "NEW", {.pos = {200, -200}}, Say("new"));
    });
    Probe("Btn_AGAIN").Press();
    EXPECT_FALSE(Probe("Btn_AGAIN").Found());
    Probe("Btn_NEW").Press();
    EXPECT_THAT(Heard(), ElementsAre("new"));
}

TEST_F(PointerTest, AButtonThatClosesItsDialogStillSounds) {
    Box& dialog = screen.Add({.name = "Dialog"});
    Button& close = AddButton(dialog, "X", {.pos = {200, -200}}, [&] { dialog.Owner().Destroy(); });
    // This second listener sits on the same object as the button. The click must still reach it
    // after the button's action has destroyed the dialog around both.
    close.Owner().Add<PointerEvents>().click.push_back(
        [&](const PointerEvent&) { heard.push_back("click"); });
    Probe("X").Press();
    EXPECT_FALSE(FindObject("Dialog"));
    EXPECT_THAT(Heard(), ElementsAre("click"));
}

TEST_F(PointerTest, KeysAnswerTheTopmostDialogOnly) {
    const auto press = [](Key key) {
        // Down and up get a frame apiece, so that both are seen as changes.
        for (const bool down : {true, false}) {
            Input::PressKey(key, down);
            World::Step();
        }
    };
    Button& close = AddButton(screen, "X", {.pos = {200, -200}}, Say("close the screen"));
    close.onEscape = true;
    Box& larger = close.Component::Get<Box>()->Add({.name = "Easier to hit", .color = Colour{}});
    // Reaches 20 units beyond the button on each side. Such a child lies over its own button and
    // must not count as something that covers it, or Escape would fail even without the dialog.
    larger.Fill(-20);
    Box& shade = screen.Add({.name = "Shade", .color = Colour{0, 0, 0, 0.5f}});
    shade.Fill();
    AddButton(shade, "YES", {.pos = {600, -400}}, Say("yes")).onEnter = true;
    World::Step();
    // The shade covers the screen's button, and the dialog has none for Escape, so the key is lost
    // instead of going through to what lies below.
    press(Key::Escape);
    press(Key::Enter);
    EXPECT_THAT(Heard(), ElementsAre("yes")) << "the dialog has no way back";
    shade.Owner().Destroy();
    World::Step(1);
    press(Key::Escape);
    EXPECT_THAT(Heard(), ElementsAre("close the screen"));
}

TEST_F(PointerTest, ADoubleClickPressesNothingThatItsFirstHalfHasBrought) {
    struct Case {
        const char *what, *next;
        bool once;
        float frame;
        std::vector<std::string> heard;
    };
    // What comes up under the second click decides: another button stays unpressed, the same one
    // drawn anew is pressed again, unless it is marked once. The second case stretches the six
    // frames to 1.5 seconds, to show that slow frames don't turn a double click into two separate
    // ones.
    const Case cases[] = {
        {"the next page's button lies there", "PAY", false, 1 / 60.0f, {"NEXT"}},
        {"four pictures a second", "PAY", false, 0.25f, {"NEXT"}},
        {"the same button, drawn anew", "NEXT", false, 1 / 60.0f, {"NEXT", "NEXT"}},
        {"the next row's one, and it spends", "NEXT", true, 1 / 60.0f, {"NEXT"}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Box& page = screen.Add({.size = {600, 600}});
        const std::string next = c.next;
        const auto add = [&](const std::string& name, std::function<void()> action) -> Button& {
            return AddButton(page, name, {.pos = {200, -200}}, [this, name, action] {
                heard.push_back(name);
                action();
            });
        };
        // The action refers to first before it has a value. That works because it runs with the
        // click, long after add() has returned.
        Ref<Button> first = add("NEXT", [&] {
            first->Owner().Destroy();
            add(next, [] {}).once = c.once;
        });
        Input::MoveMouse({200, 520});
        // The whole double click is handed in before a frame runs. Just its first press carries a
        // pause of a second; the other three changes follow without one.
        Input::PressButton(0, true, 1);
        for (const bool down : {false, true, false})
            Input::PressButton(0, down);
        for (int frames = 0; frames < 6; ++frames)
            World::Step(c.frame);
        EXPECT_EQ(Heard(), c.heard);

        // PressAt puts a second before its press, time enough for the new button to be seen, so
        // this click counts.
        PressAt({200, 520});
        EXPECT_THAT(Heard(), ElementsAre(next)) << "whoever has seen it presses it";
        page.Owner().Destroy();
    }
}

TEST_F(PointerTest, WhatOpensByItselfIsNotPressedByWhoMeantSomethingElse) {
    AddButton(screen, "OK", {.pos = {200, -200}}, Say("ok"));
    // Stands for a dialog that opens unasked. The press sent with 0.3 seconds still falls into the
    // guarded moment and is lost, the next one, sent with 0.4, is past it.
    Pointer::Opened();
    PressAt({200, 520}, 0.3);
    EXPECT_THAT(Heard(), IsEmpty());
    PressAt({200, 520}, 0.4);
    EXPECT_THAT(Heard(), ElementsAre("ok"));
}

TEST_F(PointerTest, RemovingActionsSparesThoseOfTheScene) {
    Button* button = nullptr;
    // What is added inside World::Build() belongs to the scene and survives RemoveActions(); the
    // action added after it does not.
    World::Build([&] { button = &AddButton(screen, "GO", {.pos = {200, -200}}, Say("built")); });
    button->OnClick(Say("added"));
    button->Press();
    EXPECT_THAT(Heard(), ElementsAre("built", "added"));

    button->RemoveActions();
    button->Press();
    EXPECT_THAT(Heard(), ElementsAre("built"));
}

// Town lies on Map and listens to presses but not to drags or the wheel, so those climb to its
// parent.
TEST_F(PointerTest, EachKindOfEventGoesToWhoListensToIt) {
    Box& map = screen.Add({.name = "Map", .size = {600, 600}, .color = Colour{}});
    Box& town = map.Add({.name = "Town", .pos = {100, -100}, .size = {50, 50}, .color = Colour{}});
    auto say = [this](std::string what) {
        return [this, what](const PointerEvent&) { heard.push_back(what); };
    };
    PointerEvents& onMap = map.Owner().Add<PointerEvents>();
    onMap.beginDrag = {say("map drag")};
    onMap.endDrag = {say("map let go")};
    onMap.wheel = {
        [this](float notches) { heard.push_back("wheel " + std::to_string(int(notches))); }};
    PointerEvents& onTown = town.Owner().Add<PointerEvents>();
    onTown.enter = {say("enter")};
    onTown.exit = {say("exit")};
    onTown.down = {say("down")};
    onTown.up = {say("up")};
    onTown.click = {say("click")};

    Probe("Town").Press();
    EXPECT_THAT(Heard(), ElementsAre("enter", "down", "up", "click"));
    // No enter this time, because the mouse has stayed on the town since the last press. Eight
    // pixels are too few for a drag, so it remains a click.
    Probe("Town").Drag({8, 0});
    EXPECT_THAT(Heard(), ElementsAre("down", "up", "click")) << "a finger is never quite still";
    // The probe goes in steps of 12 pixels and the town ends 25 from its middle, so exit comes
    // with the third step, at 36. By then the map has taken the drag, which gave the town its up
    // and cost it the click.
    Probe("Town").Drag({60, 0});
    EXPECT_THAT(Heard(), ElementsAre("down", "up", "map drag", "exit", "map let go"));

    Input::TurnWheel(-2);
    World::Step();
    EXPECT_THAT(Heard(), ElementsAre("wheel -2"));
}

// A pedal that vanishes under the finger must not stay pressed, whichever way it goes.
TEST_F(PointerTest, WhatGoesAwayWhileItIsHeldIsLetGo) {
    struct Case {
        const char* what;
        std::function<void(Object& panel, Object& pedal)> away;
    };
    const Case cases[] = {
        {"hidden with its panel", [](Object& panel, Object&) { panel.SetActive(false); }},
        {"destroyed", [](Object&, Object& pedal) { pedal.Destroy(); }},
        {"switched off", [](Object&, Object& p) { p.Get<PointerEvents>()->SetEnabled(false); }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Box& panel = screen.Add({.name = "Panel", .size = {600, 600}});
        Box& pedal = panel.Add({.pos = {100, -100}, .size = {200, 200}, .color = Colour{}});
        auto& events = pedal.Owner().Add<PointerEvents>();
        events.down = {[this](const PointerEvent&) { heard.push_back("down"); }};
        events.up = {[this](const PointerEvent&) { heard.push_back("up"); }};
        World::Step();
        Input::MoveMouse({200, 520});
        Input::PressButton(0, true, 1);
        World::Step();
        EXPECT_THAT(Heard(), ElementsAre("down"));
        c.away(panel.Owner(), pedal.Owner());
        // No frame has run since the pedal went, so up has to come from within the call that took
        // it away.
        EXPECT_THAT(Heard(), ElementsAre("up"));
        // The real release comes later and must not bring a second up.
        Input::PressButton(0, false);
        World::Step();
        EXPECT_THAT(Heard(), IsEmpty());
        panel.Owner().Destroy();
    }
}

TEST_F(PointerTest, TwoFingersPressTwoButtons) {
    using enum Touch::State;
    AddButton(screen, "LEFT", {.pos = {100, -100}}, Say("left"));
    AddButton(screen, "RIGHT", {.pos = {500, -100}}, Say("right"));
    Input::PressTouch(3, Began, {100, 620});
    Input::PressTouch(4, Began, {500, 620});
    World::Step();
    EXPECT_TRUE(Pointer::OverCanvas(4));
    Input::PressTouch(4, Ended, {500, 620});
    // A cancelled touch lets go without a click, so LEFT stays silent while RIGHT is pressed by
    // the finger that ended.
    Input::PressTouch(3, Cancelled, {100, 620});
    World::Step();
    EXPECT_THAT(Heard(), ElementsAre("right"));
}

TEST_F(PointerTest, AProbePinchesWithTwoFingers) {
    screen.Add({.name = "Map", .size = {400, 400}, .color = Colour{}});
    std::vector<float> apart;
    // Pinch() runs its frames within the call, so the distances in between can be gathered only by
    // listening to the frames.
    const Subscription frames = World::At(Phase::Frame).Listen([&] {
        const std::span<const Touch> touches = Input::Touches();
        if (touches.size() == 2) apart.push_back(glm::distance(touches[0].place, touches[1].place));
    });
    Probe("Map").Pinch(2);
    ASSERT_GT(apart.size(), 3u);
    EXPECT_FLOAT_EQ(apart.back(), 2 * apart.front());
}

TEST_F(PointerTest, AButtonShowsItsStateByAFadingTint) {
    AddButton(screen, "GO", {.pos = {200, -200}, .color = {1, 1, 1, 1}, .textColor = {0, 0, 0, 0}},
        [] {});
    // Reads one colour channel of the first vertex drawn, from 0 to 255.
    auto shown = [] { return Canvas::Quads().vertices.at(0).colour & 0xFF; };
    World::Step();
    EXPECT_EQ(shown(), 255u);

    Input::MoveMouse({200, 520});
    Input::PressButton(0, true);
    World::Step();
    EXPECT_EQ(shown(), 255u);
    // Half way through the fade: 255 * (1 - 0.22 / 2) is 227. The frame before showed full white
    // because the fade had only begun.
    World::Step(0.05f);
    EXPECT_EQ(shown(), 227u);
    // Now 0.11 seconds in, past the end of a fade of 0.1, and the tint stays at its goal: 255 *
    // 0.78 is 199.
    World::Step(0.06f);
    EXPECT_EQ(shown(), 199u) << "0.78 of white";
}

}  // namespace
