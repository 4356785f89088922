/*
 * Drives sliders, toggles and input fields as a player would, by presses, drags and keys, and
 * checks both the values and the events that they raise. Keys and letters given straight to Input
 * are followed by World::Step before anything is checked.
 */
#include "engine/canvas/CanvasTest.h"
#include "engine/canvas/Kit.h"
#include "engine/canvas/Probe.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using FieldsTest = CanvasTest;

TEST_F(FieldsTest, ASliderFollowsTheFinger) {
    std::vector<float> heard;
    Slider& slider = AddSlider(screen, {.name = "Volume", .pos = {100, -100}, .size = {222, 40}}, 0,
        [&](float value) { heard.push_back(value); });
    slider.most = 10;
    slider.wholeNumbers = true;

    slider.SetQuiet(2);
    slider.Set(2);
    EXPECT_THAT(heard, IsEmpty());
    slider.Set(30);
    EXPECT_THAT(heard, ElementsAre(10));
    heard.clear();

    Probe("Volume").Drag({60, 0});
    // The track is 200 wide, as 11 are left free at each side. The press at its middle gives 5; 60
    // further is 160 of 200, which gives 8.
    EXPECT_EQ(heard.front(), 5);
    EXPECT_EQ(slider.Value(), 8);
    EXPECT_EQ(Probe("Handle").Place().Centre(), float2(100 + 11 + 160, 600))
        << "on the value, not on the finger";
}

TEST_F(FieldsTest, AToggleShowsItsMark) {
    std::vector<bool> heard;
    Toggle& toggle = AddToggle(screen, {.name = "Music", .pos = {100, -100}, .size = {30, 30}},
        true, [&](bool on) { heard.push_back(on); });
    EXPECT_TRUE(toggle.mark->drawn);
    Probe("Music").Press();
    EXPECT_THAT(heard, ElementsAre(false));
    EXPECT_FALSE(toggle.mark->drawn);
    // Silent, but it turns the toggle on, so the Set below is a change and is heard.
    toggle.SetQuiet(true);
    toggle.Set(false);
    EXPECT_THAT(heard, ElementsAre(false, false));
}

class InputFieldTest : public CanvasTest {
protected:
    InputField& field = AddInput(
        screen, {.name = "Name", .pos = {100, -100}, .size = {300, 40}}, "Company name");
    std::vector<std::string> ended;
    // Declared after the list that it writes to, so it is destroyed first.
    Subscription end = field.OnEndEdit.Listen(
        [this](const std::string& value) { ended.push_back(value); });

    static void Press(Key key) {
        // Down and up both come before the step, as in a tap shorter than a frame.
        Input::PressKey(key, true);
        Input::PressKey(key, false);
        World::Step();
        World::Step();
    }
};

TEST_F(InputFieldTest, ThePlayerTypesAndCorrects) {
    EXPECT_EQ(Probe("Name").Words(), "Company name");
    Probe("Name").Type("PO Jaỳa");
    EXPECT_TRUE(field.Editing());
    Press(Key::Left);
    // The caret stands before the last letter, so this takes away the ỳ, as one letter though it
    // is several bytes in UTF-8.
    Press(Key::Backspace);
    Input::Type("y");
    World::Step();
    Press(Key::Home);
    Press(Key::Delete);
    Input::Type("B");
    World::Step();
    EXPECT_EQ(field.Value(), "BO Jaya");
    EXPECT_EQ(field.text->Get(), "BO Jaya");

    Press(Key::Enter);
    EXPECT_FALSE(field.Editing());
    EXPECT_THAT(ended, ElementsAre("BO Jaya"));
}

TEST_F(InputFieldTest, ThePlayerSelectsCopiesAndPastes) {
    const auto with = [](Key held, Key key) {
        Input::PressKey(held, true);
        Press(key);
        Input::PressKey(held, false);
        World::Step();
    };
    Probe("Name").Type("Jaya Abadi");
    for (int i = 0; i < 5; ++i)
        with(Key::Shift, Key::Left);
    // Five moves to the left have selected Abadi, which goes to the clipboard and is pasted twice
    // below.
    with(Key::Control, Key::X);
    EXPECT_EQ(field.Value(), "Jaya ");
    with(Key::Control, Key::V);
    with(Key::Control, Key::V);
    EXPECT_EQ(field.Value(), "Jaya AbadiAbadi");

    with(Key::Control, Key::A);
    with(Key::Control, Key::C);
    Input::Type("é");
    World::Step();
    EXPECT_EQ(field.Value(), "é") << "typing replaces what is selected";
    field.mostCharacters = 6;
    // The clipboard holds the 15 letters of Jaya AbadiAbadi, but after the é there is room for
    // five. Letters count here, not bytes: é alone is two in UTF-8.
    with(Key::Control, Key::V);
    EXPECT_EQ(field.Value(), "éJaya ");
}

TEST_F(InputFieldTest, ItEndsWhenThePlayerTurnsElsewhere) {
    AddButton(screen, "OK", {.pos = {600, -100}}, [this] { ended.push_back("ok"); });
    Probe("Name").Type("Jaya");
    Probe("Btn_OK").Press();
    // The press on the button ends the edit before the button acts, so its listener comes second.
    EXPECT_THAT(ended, ElementsAre("Jaya", "ok"));

    Probe("Name").Type(" Abadi");
    EXPECT_EQ(field.Value(), "Jaya Abadi");
    // Goes back to the value with which this second edit began, not to the empty one of the first.
    Press(Key::Escape);
    EXPECT_EQ(field.Value(), "Jaya") << "Escape takes the edit back";
}

TEST_F(InputFieldTest, LettersAreCountedAndFiltered) {
    field.mostCharacters = 4;
    field.filter = [](char32_t letter) {
        return letter == U'é' ? U'É' : letter == U' ' ? U'\0' : letter;
    };
    Probe("Name").Type("a é b\n");
    EXPECT_EQ(field.Value(), "aÉb");
    // Three of the four places are taken, so only the first of these letters fits.
    Input::Type("ờớ");
    World::Step();
    EXPECT_EQ(field.Value(), "aÉbờ");
    field.mostCharacters = 0;
    Input::Type(" 洗車 غسيل Мойка");
    World::Step();
    EXPECT_EQ(field.Value(), "aÉbờМойка") << "letters that cannot be shown are not taken";
}

}  // namespace
