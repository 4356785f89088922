#include "bus_company/look/OverlayKit.h"

#include "app/localisation/Localization.h"
#include "app/localisation/LocalizedText.h"
#include "bus_company/look/CorvaFont.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int SmallestLine = 11;

// The answers with which a dialog closes and nothing else changes.
constexpr std::string_view Leaving[] = {"BACK", "CANCEL", "CLOSE", "COLLECT", "CONTINUE",
    "KEEP GROWING", "LATER", "NO THANKS", "OK", "SKIP", "UNDERSTOOD"};

constexpr Colour ClassColours[] = {
    {0.4f, 0.75f, 1},
    {0.35f, 0.9f, 0.7f},
    CorvaTheme::Green,
    CorvaTheme::Gold,
    {0.85f, 0.5f, 1},
    {1, 0.55f, 0.3f},
};

// Says the same in another language.
class Retold : public Component {
public:
    std::function<std::string()> words;

    void OnCreate() override {
        changes = Localization::Changed.Listen([this] { Get<Text>()->Set(words()); });
    }

private:
    Subscription changes;
};

}  // namespace

Box& OverlayKit::Plain(Box& parent, const BoxStyle& style) {
    Box& box = parent.Add(style);
    box.Get<Image>()->takesTouches = false;
    return box;
}

Text& OverlayKit::T(Box& parent, std::string text, TextStyle style) {
    const bool centred = style.align == Align::Top || style.align == Align::Centre ||
                         style.align == Align::Bottom;
    if (!style.pivot) style.pivot = float2(centred ? 0.5f : style.anchor.x, style.anchor.y);
    Text& added = AddText(parent, std::move(text), style);
    added.Owner().Add<NoLocalize>();
    CorvaFont::Apply(added);
    return added;
}

Text& OverlayKit::T(Box& parent, std::string text, const Span& span, TextStyle style) {
    Text& added = T(parent, std::move(text), std::move(style));
    added.Component::Get<Box>()->SetSpan(span);
    return added;
}

Button& OverlayKit::Btn(
    Box& parent, std::string label, ButtonStyle style, std::function<void()> action) {
    if (style.corner == 0) style.corner = Corner;
    if (style.color == Gold) style.textColor = Navy.WithAlpha(1);
    Button& button = AddButton(parent, label, style, std::move(action));
    button.onEscape = label == "X";
    button.tints.pressed = {0.8f, 0.8f, 0.8f};
    // Off, but to be read: "SERVICE Rp 9.5 M" is what one wants to know while the bus is away.
    button.tints.disabled = style.color == Gold ? Colour{0.5f, 0.72f, 3}
                                                : Colour{0.7f, 0.7f, 0.7f, 0.4f};

    Text& text = *button.Owner().Below<Text>(Find::All);
    text.Owner().Add<NoLocalize>();
    CorvaFont::Apply(text);
    text.Component::Get<Box>()->SetOffsets({8, 3}, {-8, -3});
    return button;
}

ScrollView& OverlayKit::Scroll(Box& parent, float fromTop, float fromBottom) {
    ScrollView& list = AddList(parent, {.name = "Scroll",
                                           .anchor = {0, 0},
                                           .anchorTo = float2(1, 1),
                                           .spacing = 8,
                                           .padding = {2, 2, 2, 2}});
    list.viewport->SetOffsets({0, fromBottom}, {0, -fromTop});
    return list;
}

Box& OverlayKit::Row(ScrollView& list, float height) {
    return AddRow(list, height, {.name = "Row", .color = CardC, .corner = Corner});
}

void OverlayKit::Clear(Box& box) {
    while (!box.Owner().Children().empty())
        box.Owner().Children().front()->Destroy();
}

void OverlayKit::Bar(Box& row, int busClass) {
    const int last = static_cast<int>(std::size(ClassColours)) - 1;
    Plain(row, {.name = "Cls",
                   .anchor = {0, 0},
                   .anchorTo = float2(0, 1),
                   .pivot = float2(0, 0.5f),
                   .size = {8, 0},
                   .color = ClassColours[std::clamp(busClass, 0, last)],
                   .corner = 4});
}

Box& OverlayKit::Area(Box& parent, const char* name, const Span& span) {
    Box& area = parent.Add({.name = name});
    area.SetSpan(span);
    return area;
}

Box& OverlayKit::Card(Box& parent, const Span& span, Colour color) {
    Box& card = parent.Add({.name = "Card", .color = color, .corner = Corner});
    card.SetSpan(span);
    return card;
}

void OverlayKit::Empty(Box& parent, std::string message) {
    Text& text = T(parent, std::move(message),
        {.name = "Empty",
            .anchor = {0.5f, 0.5f},
            .size = {900, 80},
            .font = 18,
            .color = Muted,
            .align = Align::Centre});
    LayoutElement& element = text.Owner().Add<LayoutElement>();
    element.least = element.preferred = float2(-1, 120);
}

void OverlayKit::Note(ScrollView& list, std::string text) {
    Text& note = Wide(*list.content, std::move(text), {0, 0, 0, 44},
        {.name = "Note", .font = 13, .color = Muted, .align = Align::Centre, .bestFitFrom = 9});
    LayoutElement& element = note.Owner().Add<LayoutElement>();
    element.least = element.preferred = float2(-1, 44);
}

Text& OverlayKit::Wide(Box& row, std::string text, const Strip& place, TextStyle style) {
    return T(row, std::move(text),
        {{0, 1}, {1, 1}, {place.left, -place.top - place.height}, {-place.right, -place.top}},
        std::move(style));
}

Box& OverlayKit::Stripe(Box& row, Colour color) {
    return Plain(row, {.name = "Stripe",
                          .anchor = {0, 0},
                          .anchorTo = float2(0, 1),
                          .pivot = float2(0, 0.5f),
                          .size = {6, 0},
                          .color = color,
                          .corner = 3});
}

Box& OverlayKit::Gauge(Box& parent, const BoxStyle& place, float share, Colour color) {
    BoxStyle track = place;
    track.name = "Gauge";
    track.color = White.WithAlpha(0.12f);
    track.corner = place.size.y / 2;
    Box& gauge = Plain(parent, track);
    Plain(gauge, {.name = "Fill",
                     .anchor = {0, 0},
                     .anchorTo = float2(std::clamp(share, 0.0f, 1.0f), 1),
                     .size = {0, 0},
                     .color = color,
                     .corner = track.corner});
    return gauge;
}

Button& OverlayKit::RowBtn(Box& row, std::string label, float fromRight, float2 size, Colour color,
    std::function<void()> action) {
    return Btn(row, std::move(label),
        {.anchor = {1, 0.5f},
            .pos = {-fromRight, 0},
            .size = size,
            .font = size.y < 50 ? 14 : 17,
            .color = color,
            .translate = true},
        std::move(action));
}

void OverlayKit::BarBleed(Box& bar, bool goldOnTop) {
    // The bar's colour and its gold line go on for so long, also beyond the safe area.
    constexpr float Far = 600, Overlap = 2, Line = 3;
    const Image* own = bar.Get<Image>();
    const Colour colour = (own ? own->Color() : Navy).WithAlpha(1);
    const float edge = goldOnTop ? 1 : 0, out = goldOnTop ? -Far : Far;
    const auto piece = [&](const char* name, float2 from, float2 to, float2 min, float2 max,
                           Colour ink) {
        Box& box = Plain(bar, {.name = name, .color = ink});
        box.SetAnchors(from, to);
        box.SetOffsets(glm::min(min, max), glm::max(min, max));
        box.Owner().Add<LayoutElement>().leftOut = true;
        box.Owner().SetIndex(0);
    };
    const float2 gold = goldOnTop ? float2(-Line, 0) : float2(0, Line);
    piece("BleedGoldL", {0, edge}, {0, edge}, {-Far, gold.x}, {0, gold.y}, Gold);
    piece("BleedGoldR", {1, edge}, {1, edge}, {0, gold.x}, {Far, gold.y}, Gold);
    piece("BleedL", {0, 0}, {0, 1}, {-Far, std::min(out, 0.0f)}, {Overlap, std::max(out, 0.0f)},
        colour);
    piece("BleedR", {1, 0}, {1, 1}, {-Overlap, std::min(out, 0.0f)}, {Far, std::max(out, 0.0f)},
        colour);
    piece(goldOnTop ? "BleedB" : "BleedT", {0, 1 - edge}, {1, 1 - edge}, {0, out},
        {0, goldOnTop ? Overlap : -Overlap}, colour);
}

Text& OverlayKit::Line(
    Box& card, std::string text, float fromTop, float2 size, int font, Colour color) {
    return T(card, std::move(text),
        {.anchor = {0.5f, 1},
            .pos = {0, -fromTop},
            .size = size,
            .font = font,
            .color = color,
            .align = Align::Centre,
            .bestFitFrom = std::min(font, SmallestLine)});
}

Button& OverlayKit::Choice(Box& card, const char* label, float2 pos, float2 size, Colour color,
    std::function<void()> action) {
    Button& button = Btn(card, label,
        {.anchor = {0.5f, 0},
            .pos = pos,
            .size = size,
            .font = 17,
            .color = color,
            .translate = true},
        std::move(action));
    button.once = true;  // the next dialog may have the same one, and he has not read it yet
    button.onEnter = color == Gold;
    button.onEscape = std::ranges::find(Leaving, std::string_view(label)) != std::end(Leaving);
    return button;
}

void OverlayKit::KeepTranslated(Text& text, std::function<std::string()> words) {
    text.Set(words());
    text.Owner().Add<Retold>().words = std::move(words);
}

void OverlayKit::PickerEmpty(ScrollView& list, const std::string& message) {
    Wide(Row(list, 120), message, {20, 20, 8, 104},
        {.font = 18, .color = Muted, .align = Align::Centre, .bestFitFrom = 10});
}

void OverlayKit::CondBar(Box& row, float x, float y, float condition, float width) {
    const Colour colour = condition > 60 ? Green : condition > 35 ? Gold : Red;
    const float2 corner{x < 0 ? 1 : 0, 1};
    T(row, TX::F("Condition {0}%", int(std::nearbyint(condition))),
        {.anchor = corner,
            .pivot = float2(0, 1),
            .pos = {x, y + 16},
            .size = {width, 23},
            .font = 16,
            .color = Muted,
            .align = Align::BottomLeft});
    Gauge(row, {.anchor = corner, .pivot = float2(0, 1), .pos = {x, y - 8}, .size = {width, 8}},
        condition / 100, colour);
}

void OverlayKit::FatigueBar(Box& parent, const BoxStyle& place, float fatigue) {
    const float rested = std::clamp(1 - fatigue / 100, 0.0f, 1.0f);
    Gauge(parent, place, rested, rested > 0.5f ? Green : rested > 0.25f ? Gold : Red);
}
