/*
 * Looks at the quads that a canvas hands on for drawing: their order and colours, the area they
 * cover, their batches and the stamp that tells whether anything has changed. The tests build
 * boxes below the screen and read Canvas::Quads() directly or through Drawn and Colours. These two
 * take in all vertices, so whatever else is on a canvas counts as well.
 */
#include "engine/canvas/CanvasTest.h"
#include "engine/canvas/DebugBoxes.h"
#include "engine/canvas/Kit.h"

using testing::ElementsAre;

namespace {

class PainterTest : public CanvasTest {
protected:
    // What the vertices cover, in pixels.
    static Rect Drawn() {
        float2 low(1e9f), high(-1e9f);
        for (const QuadList::Vertex& each : Canvas::Quads().vertices) {
            low = glm::min(low, each.place);
            high = glm::max(high, each.place);
        }
        return {low.x, low.y, high.x, high.y};
    }
    // Neighbours of the same colour count once, so the four vertices of a quad give one entry, and
    // so do two quads of one colour in a row.
    static std::vector<uint32_t> Colours() {
        std::vector<uint32_t> colours;
        for (const QuadList::Vertex& each : Canvas::Quads().vertices) {
            if (colours.empty() || colours.back() != each.colour) colours.push_back(each.colour);
        }
        return colours;
    }
};

constexpr Colour Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};
// Red is in the lowest byte and opacity in the highest, as Ink packs them.
constexpr uint32_t RedInk = 0xFF0000FF, GreenInk = 0xFF00FF00, BlueInk = 0xFFFF0000;

TEST_F(PainterTest, ParentsThenChildrenInTheirOrder) {
    Box& a = screen.Add({.color = Red});
    Box& b = screen.Add({.color = Blue});
    a.Add({.color = Green});
    EXPECT_THAT(Colours(), ElementsAre(RedInk, GreenInk, BlueInk));
    b.Owner().SetIndex(0);
    EXPECT_THAT(Colours(), ElementsAre(BlueInk, RedInk, GreenInk));

    Canvas& lower = Canvas::Make("Lower", -1);
    lower.Get<Box>()->Add({.color = Green});
    EXPECT_THAT(Colours(), ElementsAre(GreenInk, BlueInk, RedInk, GreenInk));
    a.Owner().Add<Canvas>().order = -2;
    // The canvas on a takes its green child along to the front of the order. The green box of the
    // lower canvas comes right after it, so the two greens show up as one.
    EXPECT_THAT(Colours(), ElementsAre(RedInk, GreenInk, BlueInk))
        << "a canvas below another has its own order";
    a.Get<Canvas>()->SetEnabled(false);
    EXPECT_THAT(Colours(), ElementsAre(GreenInk, BlueInk));
}

TEST_F(PainterTest, WhatLiesOutsideTheClipIsNotDrawn) {
    Box& view = screen.Add({.pos = {100, -100}, .size = {200, 200}});
    view.Owner().Add<Clip>();
    for (int i = 0; i < 100; ++i) {
        Box& row = view.Add({.pos = {0, i * -50.0f}, .size = {200, 50}, .color = Red});
        AddText(row, "Row");
    }
    // Rows are 50 high in a view of 200, so the fifth begins just at the lower edge and adds
    // nothing. All hundred would come to 1600 vertices, not 64.
    const QuadList& quads = Canvas::Quads();
    EXPECT_EQ(quads.vertices.size(), 4 * 4 * 4u) << "a box and three letters in each of four rows";
    EXPECT_THAT(quads.batches,
        ElementsAre(testing::Field(&QuadList::Batch::clip, float4(100, 420, 300, 620))))
        << "plain colours and letters go in one batch";
}

TEST_F(PainterTest, NothingIsSentAgainUntilSomethingChanges) {
    Box& box = screen.Add({.color = Red});
    Text& text = AddText(box, "Day 1");
    Group& group = box.Owner().Add<Group>();
    const uint32_t stamp = Canvas::Quads().stamp;
    // A frame passes and the same values are set once more; none of it may move the stamp.
    World::Step();
    text.Set("Day 1");
    box.SetPos(box.Pos());
    group.opacity = 1;
    EXPECT_EQ(Canvas::Quads().stamp, stamp);

    // Their order matters: each acts on what the ones before have left, and Destroy comes last
    // because the others still use the box and its text.
    const std::function<void()> changes[] = {
        [&] { text.Set("Day 2"); },
        [&] { text.SetColor(Green); },
        [&] {
            box.SetPos({10, 10});
        },
        [&] { box.SetTurn(10); },
        [&] { group.opacity = 0.5f; },
        [&] { box.Get<Image>()->drawn = false; },
        [&] { box.Get<Image>()->SetEnabled(false); },
        [&] { text.Owner().SetActive(false); },
        [&] {
            Device::Now().screen = {1000, 1000};
        },
        [&] { box.Owner().Destroy(); },
    };
    for (const auto& change : changes) {
        const uint32_t before = Canvas::Quads().stamp;
        change();
        EXPECT_NE(Canvas::Quads().stamp, before) << "change " << &change - changes;
    }
}

TEST_F(PainterTest, OpacityMultipliesDownTheBranch) {
    Box& outer = screen.Add();
    outer.Owner().Add<Group>().opacity = 0.5f;
    Box& inner = outer.Add({.color = Red});
    Group& group = inner.Owner().Add<Group>();
    group.opacity = 0.5f;
    // 0.5 * 0.5 leaves a quarter of 255, rounded to 64 or 0x40. Without its parents the inner
    // group has a half, 128 or 0x80.
    EXPECT_THAT(Colours(), ElementsAre(0x400000FF));
    group.ignoresParents = true;
    EXPECT_THAT(Colours(), ElementsAre(0x800000FF));
}

TEST_F(PainterTest, ImagesFillTheirBoxAsAsked) {
    struct Case {
        const char* what;
        std::function<void(Image&)> set;
        Rect drawn;
    };
    // The box covers 100 to 300 across and 420 to 620 upwards. The picture is twice as wide as
    // high, so as a whole it gets 200 by 100 in the middle. A quarter from the left is 50 wide; a
    // quarter round is the upper right one from the middle at 200, 520, with one pixel more to the
    // left and below.
    const Case cases[] = {
        {"stretched", [](Image&) {}, {100, 420, 300, 620}},
        {"as a whole", [](Image& image) { image.aspect = Image::Aspect::Inside; },
            {100, 470, 300, 570}},
        {"a quarter from the left",
            [](Image& image) {
                image.kind = Image::Kind::Filled;
                image.SetFill(0.25f);
            },
            {100, 420, 150, 620}},
        {"a quarter round",
            [](Image& image) {
                image.kind = Image::Kind::Filled;
                image.fillFrom = Image::FillFrom::Round;
                image.SetFill(0.25f);
            },
            {199, 519, 300, 620}},
    };
    const Ref<Texture> wide = Texture::Make(PictureData::Filled(20, 10));
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Image& image = AddImage(
            screen, {.texture = wide}, {.pos = {100, -100}, .size = {200, 200}});
        c.set(image);
        EXPECT_EQ(Drawn(), c.drawn);
        // Drawn would otherwise measure this image together with the next one.
        image.Owner().Destroy();
    }
    wide->Destroy();
}

TEST_F(PainterTest, SlicedBordersShrinkWhenThereIsNoRoom) {
    const Ref<Texture> frame = Texture::Make(PictureData::Filled(40, 40));
    Image& image = AddImage(screen, {.texture = frame, .border = float4(10)}, {.size = {100, 100}});
    image.kind = Image::Kind::Sliced;
    image.borderMultiplier = 2;
    // A net's vertices come row by row, so the first four are the column borders of one row.
    auto columns = [] {
        std::vector<float> found;
        for (int i = 0; i < 4; ++i)
            found.push_back(Canvas::Quads().vertices.at(i).place.x);
        return found;
    };
    // The border of 10 is divided by the multiplier of 2, which gives 5 on either side. In a width
    // of 6 the two would need 10, so they shrink to 3 each and leave nothing between them.
    EXPECT_THAT(columns(), ElementsAre(0, 5, 95, 100));
    image.Get<Box>()->SetSize({6, 100});
    EXPECT_THAT(columns(), ElementsAre(0, 3, 3, 6));
    frame->Destroy();
}

TEST_F(PainterTest, LinesHaveSoftEdgesAndLimitedCorners) {
    Box& map = screen.Add({.anchor = {0, 0}, .size = {400, 400}});
    LineMesh& lines = map.Owner().Add<LineMesh>();
    lines.Line({100, 100}, {200, 100}, 4, Red);
    // Half the line reaches 1.5 solid and 1 faded, so 2.5 to either side of 100. Lengthwise
    // nothing is added at the ends.
    EXPECT_EQ(Drawn(), (Rect{100, 97.5f, 200, 102.5f}));

    lines.Clear();
    // The path turns almost right back. Without the limit its corner would reach out about 200
    // times the outer half width of 5.5; with it, twice that, to 211.
    const float2 sharp[] = {{100, 100}, {200, 100}, {100, 101}};
    lines.Path(sharp, 10, Red);
    EXPECT_LT(Drawn().right, 212);
}

TEST_F(PainterTest, DebugBoxesLastForOneFrame) {
    screen.Add({.color = Red});
    World::Step();
    DebugBoxes::Box({0, 0, 10, 10}, Blue);
    EXPECT_FALSE(DebugBoxes::Button({0, 0, 10, 10}, ""));
    EXPECT_THAT(Colours(), testing::Contains(BlueInk));

    Input::MoveMouse({5, 5});
    // Press and release are both given before the first step, yet the button answers after the
    // second.
    Input::PressButton(0, true);
    Input::PressButton(0, false);
    World::Step();
    EXPECT_THAT(Colours(), ElementsAre(RedInk));
    EXPECT_FALSE(DebugBoxes::Button({0, 0, 10, 10}, ""));
    World::Step();
    EXPECT_TRUE(DebugBoxes::Button({0, 0, 10, 10}, ""));
}

}  // namespace
