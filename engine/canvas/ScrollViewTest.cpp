/*
 * Drives a list of rows through drags, wheel turns and direct positions, and reads the outcome
 * from where the first row lies on the screen. After wheel turns and changes to the rows the tests
 * call World::Step before they measure. The expected numbers follow from rows of 50 with gaps of
 * 10 in a viewport of 300.
 */
#include "engine/canvas/CanvasTest.h"
#include "engine/canvas/Kit.h"
#include "engine/canvas/Probe.h"

namespace {

class ScrollViewTest : public CanvasTest {
protected:
    ScrollView& list = AddList(screen, {.pos = {100, -100}, .size = {400, 300}, .spacing = 10});
    int pressed = 0;

    // 20 rows take 20 * 50 + 19 * 10 = 1190 units.
    void AddRows(int count) {
        for (int i = 0; i < count; ++i) {
            Box& row = AddRow(
                list, 50, {.name = "Row" + std::to_string(i), .color = Colour{1, 1, 1, 1}});
            AddButton(row, std::to_string(i), {.pos = {100, -25}}, [this] { ++pressed; });
        }
        World::Step();
    }
    float Top() const { return Probe("Row0").Place().top; }
};

TEST_F(ScrollViewTest, ADragThatBeginsOnAButtonScrolls) {
    AddRows(20);  // 1190 units
    EXPECT_EQ(list.Position(), float2(0, 1));
    EXPECT_FLOAT_EQ(Top(), 620);

    int moves = 0;
    const Subscription moved = list.OnMoved.Listen([&](float2) { ++moves; });
    Probe("Btn_2").Drag({0, 100});
    EXPECT_EQ(pressed, 0);
    EXPECT_GE(Top(), 700) << "the finger has it from the moment when the drag begins";
    EXPECT_GT(moves, 2);

    for (int i = 0; i < 300; ++i)
        World::Step();
    EXPECT_GT(Top(), 1000) << "it rolls on";
    const float resting = Top();
    World::Step();
    EXPECT_EQ(Top(), resting) << "and comes to rest";

    Probe("Btn_14").Press();
    EXPECT_EQ(pressed, 1);
}

TEST_F(ScrollViewTest, TheContentAlwaysCoversTheViewport) {
    AddRows(20);
    Input::MoveMouse({300, 500});
    // Three notches of 100 units move the rows up from 620 to 920; the ten back would pass the
    // start by 700 and are held there.
    Input::TurnWheel(-3);
    World::Step();
    EXPECT_FLOAT_EQ(Top(), 920);
    Input::TurnWheel(10);
    World::Step();
    EXPECT_FLOAT_EQ(Top(), 620);

    list.SetPosition({0, 0});
    EXPECT_FLOAT_EQ(Top(), 620 + 1190 - 300);
    // Eight rows are left, 8 * 50 + 7 * 10 = 470 units, so the content has to come back from 890
    // units of room to 170.
    for (int i = 8; i < 20; ++i)
        list.content->Owner().Child("Row" + std::to_string(i))->Destroy();
    World::Step();
    EXPECT_FLOAT_EQ(Top(), 620 + 470 - 300) << "a shorter list does not leave a gap";

    // Four rows need only 230 of the 300 units.
    for (int i = 4; i < 8; ++i)
        list.content->Owner().Child("Row" + std::to_string(i))->Destroy();
    World::Step();
    EXPECT_FLOAT_EQ(Top(), 620) << "all fits";
    EXPECT_FALSE(list.bar->Owner().Active());
    Input::TurnWheel(-3);
    World::Step();
    EXPECT_FLOAT_EQ(Top(), 620);
}

TEST_F(ScrollViewTest, TheBarLeadsTheContent) {
    AddRows(20);
    EXPECT_NEAR(list.handle->Height(), list.bar->Height() * 300 / 1190, 0.1f);
    Probe("Handle").Drag({0, -100});
    // The handle can travel the bar's height less its own, so the position falls by 100 over that
    // travel.
    EXPECT_NEAR(list.Position().y, 1 - 100 / (list.bar->Height() * (1 - 300 / 1190.0f)), 0.01f);
}

// A screen that is built anew keeps its place in the list without showing the top for a frame.
TEST_F(ScrollViewTest, APositionCanBeSetWhileTheScreenIsBuilt) {
    for (int i = 0; i < 20; ++i)
        AddRow(list, 50, {.name = "Row" + std::to_string(i)});
    // Run by hand, the layout gives the content its height before the first step; 200 lies within
    // the 890 units of room and is kept.
    list.content->Get<Layout>()->Now();
    EXPECT_EQ(list.content->Height(), 1190);
    list.content->SetPos({0, 200});
    World::Step();
    EXPECT_FLOAT_EQ(Top(), 820);
}

}  // namespace
