/*
 * Builds ready-made parts of a screen as children of a given box: texts, buttons, images, lists,
 * sliders, toggles and input fields. Each function adds boxes from a style, puts the component on
 * them and links the inner parts it needs, then returns the component, or the box in the case of a
 * row. Sliders and toggles get their first value through SetQuiet before onChange is attached, so
 * building them does not call it. AddButton and AddInput make their texts with AddText and then
 * stretch them over their box.
 */
#include "engine/canvas/Kit.h"

#include "engine/base/TX.h"
#include "engine/canvas/Translated.h"

namespace {

// Nothing is a colour with alpha 0, which is not the same as leaving a style's colour unset: a box
// with it can still take touches.
constexpr Colour Gold = Hex(0xE0A83A), Cream = Hex(0xF3EEE2), Ground = Hex(0x070E1C),
                 Nothing{0, 0, 0, 0};
constexpr int SmallestLabel = 9;
constexpr float LabelMargin = 4;
constexpr float HandleSize = 22;
constexpr float TextMargin = 8;

// The mark of a toggle.
class Tick : public LineMesh {
    void Build() override {
        const Rect area = Get<Box>()->Local();
        const float2 points[] = {
            area.At({0.24f, 0.52f}), area.At({0.43f, 0.32f}), area.At({0.77f, 0.72f})};
        // Build comes again whenever the size changes; without this the old lines would stay below
        // the new ones.
        Clear();
        Path(points, area.Height() * 0.12f, Gold);
    }
};

// A slim bar at the right edge, over the rows.
void AddBar(ScrollView& list) {
    // Anchored along the whole right edge, so the size adds to the viewport's height: -8 leaves 4
    // units free at each end. It needs list.viewport to be set already.
    Box& bar = list.viewport->Add({.name = "Bar",
        .anchor = {1, 0},
        .anchorTo = float2(1, 1),
        .pivot = float2(1, 0.5f),
        .pos = {-2, 0},
        .size = {6, -8},
        .color = Cream.WithAlpha(0.08f),
        .corner = 3});
    list.bar = bar;
    list.handle = bar.Add({.name = "Handle",
        .anchor = {0, 0},
        .anchorTo = float2(1, 1),
        .size = {0, 0},
        .color = Cream.WithAlpha(0.35f),
        .corner = 3});
    PointerEvents& events = bar.Owner().Add<PointerEvents>();
    // A press and a drag share one handler. It holds the list by reference, and the bar sits
    // inside the list's own box.
    events.down = events.drag = {
        [&list](const PointerEvent& event) { list.FollowBar(event.place); }};
}

}  // namespace

Text& AddText(Box& parent, std::string text, const TextStyle& style) {
    Box& box = parent.Add({.name = style.name,
        .anchor = style.anchor,
        .pivot = style.pivot,
        .pos = style.pos,
        .size = style.size});
    Text& added = box.Owner().Add<Text>();
    added.SetColor(style.color);
    added.SetFormat({.size = style.font,
        .bold = style.bold,
        .align = style.align,
        .wrap = style.wrap,
        .bestFit = style.bestFitFrom > 0,
        .smallest = style.bestFitFrom,
        .largest = style.font});
    // The text is read here and moved on the next line, so these two must keep their order.
    added.Set(style.translate ? TX::T(text) : text);
    if (style.translate) box.Owner().Add<Translated>().english = std::move(text);
    return added;
}

Button& AddButton(
    Box& parent, std::string text, const ButtonStyle& style, std::function<void()> action) {
    // The default name has an effect: a "+" or "-" button becomes "Btn_+" or "Btn_-", the names
    // that HeldButton looks for.
    Box& box = parent.Add({.name = style.name.empty() ? "Btn_" + text : style.name,
        .anchor = style.anchor,
        .pivot = style.pivot,
        .pos = style.pos,
        .size = style.size,
        .color = style.color,
        .corner = style.corner});
    if (style.sprite.texture) box.Get<Image>()->SetSprite(style.sprite);
    Button& button = box.Owner().Add<Button>();
    button.OnClick(std::move(action));

    Text& label = AddText(box, std::move(text),
        {.font = style.font,
            .color = style.textColor,
            .align = Align::Centre,
            .bestFitFrom = std::min(style.font, SmallestLabel),
            .translate = style.translate});
    label.Get<Box>()->Fill(LabelMargin);
    return button;
}

Image& AddImage(Box& parent, Sprite sprite, const BoxStyle& style) {
    BoxStyle shown = style;
    // The Image is taken from the box without a check, so a colour is set in any case. White
    // leaves the sprite's own colours as they are.
    if (!shown.color) shown.color = Colour{1, 1, 1, 1};
    Image& image = *parent.Add(shown).Get<Image>();
    image.SetSprite(std::move(sprite));
    return image;
}

ScrollView& AddList(Box& parent, const ListStyle& style) {
    // Drags may begin between the rows, so it takes touches whatever its colour.
    Box& box = parent.Add({.name = style.name,
        .anchor = style.anchor,
        .anchorTo = style.anchorTo,
        .pivot = style.pivot,
        .pos = style.pos,
        .size = style.size,
        .color = style.color});
    box.Owner().Add<Clip>();
    // Spans the upper edge of the list at full width. With its pivot at the top, it grows
    // downwards when rows are added.
    Box& content = box.Add(
        {.name = "Content", .anchorTo = float2(1, 1), .pivot = float2(0.5f, 1), .size = {0, 0}});
    Layout& layout = content.Owner().Add<Layout>();
    layout.padding = style.padding;
    layout.spacing = float2(style.spacing);
    layout.stretchesWidth = true;
    content.Owner().Add<FitContent>();

    ScrollView& list = box.Owner().Add<ScrollView>();
    list.viewport = box;
    list.content = content;
    // Comes after the content, so that the bar lies over the rows, and after the viewport is set,
    // since the bar is added there.
    AddBar(list);
    return list;
}

Box& AddRow(ScrollView& list, float height, const BoxStyle& style) {
    Box& row = list.content->Add(style);
    LayoutElement& element = row.Owner().Add<LayoutElement>();
    // Least and preferred are equal, so a full layout does not shrink the row. The -1 states no
    // width and leaves that to what the row itself asks for.
    element.least = element.preferred = float2(-1, height);
    return row;
}

Slider& AddSlider(
    Box& parent, const BoxStyle& style, float value, std::function<void(float)> onChange) {
    BoxStyle whole = style;  // all of its height can be touched
    whole.color = Nothing;
    Box& box = parent.Add(whole);
    const Colour color = style.color.value_or(Gold);
    BoxStyle line{.name = "Background",
        .anchor = {0, 0.5f},
        .anchorTo = float2(1, 0.5f),
        .size = {0, 6},
        .color = color.WithAlpha(0.25f),
        .corner = 3};
    box.Add(line);
    // Narrower by one handle, 11 units at each side, so that a handle centred on either end of the
    // area stays within the slider.
    Box& area = box.Add({.name = "Fill Area",
        .anchor = {0, 0},
        .anchorTo = float2(1, 1),
        .size = {-HandleSize, 0}});
    line.name = "Fill";
    line.color = color;
    // The extra 11 units of width go to the left of the area, which is just the gap to the start
    // of the background.
    line.pivot = float2(1, 0.5f);  // it begins where the background does
    line.size.x = HandleSize / 2;
    area.Add(line);
    area.Add({.name = "Handle",
        .anchor = {0, 0.5f},
        .pivot = float2(0.5f),
        .size = float2(HandleSize),
        .color = Cream,
        .corner = HandleSize / 2});

    Slider& slider = box.Owner().Add<Slider>();
    slider.SetQuiet(value);
    // An empty function is not attached, as calling one would throw.
    if (onChange) slider.Keep(slider.OnChange.Listen(std::move(onChange)));
    return slider;
}

Toggle& AddToggle(Box& parent, const BoxStyle& style, bool on, std::function<void(bool)> onChange) {
    BoxStyle square = style;
    if (!square.color) square.color = Ground;
    Box& box = parent.Add(square);
    Box& mark = box.Add({.name = "Mark"});
    mark.Fill();
    Toggle& toggle = box.Owner().Add<Toggle>();
    toggle.mark = mark.Owner().Add<Tick>();
    // The mark covers the whole toggle and would otherwise take the touches meant for the box
    // below it.
    toggle.mark->takesTouches = false;
    toggle.SetQuiet(on);
    if (onChange) toggle.Keep(toggle.OnChange.Listen(std::move(onChange)));
    return toggle;
}

InputField& AddInput(Box& parent, const BoxStyle& style, std::string placeholder) {
    BoxStyle ground = style;
    if (!ground.color) ground.color = Ground;
    Box& box = parent.Add(ground);
    // InputField shifts the text box within this one and adds its selection mark here, so the clip
    // cuts off both.
    Box& inside = box.Add({.name = "Inside"});  // a long text is cut off here, not at the border
    inside.Fill(TextMargin);
    inside.Owner().Add<Clip>();
    auto text = [&](std::string name, std::string words, Colour color) -> Text& {
        Text& added = AddText(inside, std::move(words),
            {.name = std::move(name),
                .font = 18,
                .color = color,
                .align = Align::Left,
                .wrap = false});
        added.Get<Box>()->Fill();
        return added;
    };
    InputField& field = box.Owner().Add<InputField>();
    field.placeholder = text("Placeholder", std::move(placeholder), Cream.WithAlpha(0.45f));
    field.text = text("Text", "", Cream);
    return field;
}
