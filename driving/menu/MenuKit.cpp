/*
 * Makes the pieces that the menu's panels are put together from: areas, words, buttons, plates and
 * striped bands. They go through Area, which adds a box below a parent and sets its span, and then
 * add text, clicks or a drawing to it. The three classes at the top draw or update themselves
 * inside such a box. Callers get a reference to what was made, while the box itself hangs below
 * the parent it was given.
 */
#include "driving/menu/MenuKit.h"

#include "app/localisation/LocalizedText.h"
#include "app/motion/ButtonScale.h"
#include "app/wallet/CurrencyManager.h"
#include "engine/base/Number.h"

namespace {

// Slanted, red, gold and cream in turn.
class StripeBand : public LineMesh {
    void Build() override {
        const Rect area = Get<Box>()->Local();
        // All sizes follow the height: a band 10 high has stripes 24 wide, whose tops lean 8 to
        // the right.
        const float high = area.Height(), slant = high * 0.8f, wide = high * 2.4f;
        const Colour colours[] = {MenuKit::Red, Gold, Cream, Gold};
        Clear();
        int number = 0;
        // Starts one slant early, so that the top of the first stripe begins right at the left
        // edge and leaves no gap there.
        for (float x = area.left - slant; x < area.right; x += wide) {
            const Colour colour = colours[number++ % std::size(colours)];
            // Adds one vertex and returns its index. The clamp keeps the slanted ends from
            // sticking out of the area.
            const auto corner = [&](float place, float top) {
                const float2 at{std::clamp(place + slant * top, area.left, area.right),
                    area.bottom + high * top};
                vertices.push_back({at, colour});
                return uint32_t(vertices.size() - 1);
            };
            // Bottom left, top left, top right, bottom right: the two triangles below count on
            // this order.
            const uint32_t first = corner(x, 0);
            corner(x, 1);
            corner(x + wide, 1);
            corner(x + wide, 0);
            for (const uint32_t each : {0, 1, 2, 0, 2, 3})
                indices.push_back(first + each);
        }
    }
};

class ArrowHead : public LineMesh {
public:
    bool left = false;

private:
    void Build() override {
        const Rect area = Get<Box>()->Local();
        // Shares of the width: a tip at 0.64 with its ends at 0.36 points right, and left swaps
        // the two.
        const float tip = left ? 0.36f : 0.64f, end = 1 - tip;
        const float2 points[] = {area.At({end, 0.70f}), area.At({tip, 0.5f}), area.At({end, 0.3f})};
        Clear();
        Path(points, 5, Cream);
    }
};

// How much of a price the player has by now. Red is what he can't pay yet.
class Savings : public Component {
public:
    // A divisor, so it must not be 0. NamePlate adds Savings only for a price above 0, and has to
    // set written as well before the first frame.
    int price = 1;
    Ref<Text> written;

    void OnFrame(float) override {
        const CurrencyManager* wallet = CurrencyManager::Instance.Get();
        // Without a wallet the bar is empty. 30'000 saved towards 40'000 gives 0.75, three
        // quarters of the line; past the price it stays full.
        const float saved = wallet ? float(wallet->GetDisplayBalance()) / float(price) : 0;
        Get<Box>()->SetAnchors({0, 0}, {std::min(saved, 1.0f), 1});
        written->SetColor(saved < 1 ? MenuKit::Red : MenuKit::Ink);
    }
};

}  // namespace

Box& MenuKit::Area(Box& parent, const char* name, const Span& span, std::optional<Colour> color) {
    // Without a colour the box serves only to lay things out, and its corners are not rounded.
    Box& area = parent.Add({.name = name, .color = color, .corner = color ? Corner : 0});
    area.SetSpan(span);
    return area;
}

Text& MenuKit::Words(Box& parent, std::string text, const Span& span, TextStyle style) {
    constexpr int Smallest = 11;
    // Unless the caller sets a limit, words may shrink down to 11, or not at all if their font is
    // smaller than that.
    if (!style.bestFitFrom) style.bestFitFrom = std::min(style.font, Smallest);
    Text& added = AddText(parent, std::move(text), style);
    added.Owner().Add<NoLocalize>();
    added.Component::Get<Box>()->SetSpan(span);
    return added;
}

Button& MenuKit::Btn(Box& parent, std::string label, const Span& span, const Press& style,
    std::function<void()> action) {
    Box& box = Area(parent, style.name.c_str(), span, style.color);
    Button& button = box.Owner().Add<Button>();
    button.OnClick(std::move(action));
    box.Owner().Add<ButtonScale>();
    // Gold is light, so its label is dark and bold; on other colours it is cream.
    const Colour ink = style.color == Gold ? Ink : Cream;
    // The icon ends at 16 + 28 = 44, and 8 more keep the words off it.
    const float room = style.icon ? 52 : 10;
    // The icon takes no touches, so that a press on it still reaches the button.
    if (style.icon)
        AddImage(box, {Texture::Packaged(style.icon)},
            {.name = "Icon", .anchor = {0, 0.5f}, .pos = {16, 0}, .size = {28, 28}, .color = ink})
            .takesTouches = false;
    Words(box, std::move(label), {{0, 0}, {1, 1}, {room, 4}, {-10, -4}},
        {.name = "Label",
            .font = style.font,
            .color = ink,
            .align = style.icon ? Align::Left : Align::Centre,
            .bold = style.color == Gold});
    return button;
}

Box& MenuKit::Plate(Box& parent, const Span& span) {
    constexpr float Line = 3, Inside = 6, Bolt = 10;
    Box& plate = Area(parent, "Plate", span, Paper);
    // The line is a dark box with a paper one laid over it: insets of 6 and 9 leave 3 of the dark
    // one showing. The order of the two matters.
    Area(plate, "Line", {{0, 0}, {1, 1}, float2(Inside), float2(-Inside)}, Ink);
    Area(plate, "Inside", {{0, 0}, {1, 1}, float2(Inside + Line), float2(-Inside - Line)}, Paper);
    for (const float side : {0.0f, 1.0f}) {
        const float x = side > 0 ? -30.0f : 30;
        plate.Add({.name = "Bolt",
            .anchor = {side, 0.5f},
            .pivot = float2(0.5f),
            .pos = {x, 0},
            .size = float2(Bolt),
            .color = PaperShade,
            .corner = Bolt / 2});
    }
    return plate;
}

void MenuKit::NamePlate(Box& place, bool tall, const Sign& sign) {
    // The same 64 as Wide in PageButton. Change both together, or the plate runs under the arrows.
    constexpr float Turn = 64;  // for the buttons beside it
    Box& plate = Plate(place, {{0, 0}, {1, 1}, {Turn + 8, 0}, {-Turn - 8, tall ? 0.0f : 14}});
    Words(plate, sign.name, {{0, 0.44f}, {1, 1}, {48, 0}, {-48, -7}},
        {.name = "Name", .font = 32, .color = Ink, .align = Align::Centre, .bold = true});
    // A price of 0 stands for a vehicle already owned; the line below the name then gets the whole
    // width.
    const bool forSale = sign.price > 0;
    Words(plate, sign.below,
        {{0, 0}, {forSale ? 0.5f : 1, 0.48f}, {48, 14}, {forSale ? -6.0f : -48, 0}},
        {.font = 18, .color = Ink, .align = forSale ? Align::Right : Align::Centre});
    if (!forSale) return;
    Box& price = Area(plate, "Price", {{0.5f, 0}, {1, 0.48f}, {10, 14}, {-48, 0}});
    AddIcon(price, "Coin", {12, -11}, 22);
    Text& written = Words(price, NumberText(sign.price, "N0"), {{0, 0}, {1, 1}, {30, 0}, {0, 0}},
        {.name = "PriceText", .font = 22, .color = Red, .align = Align::Left, .bold = true});
    Box& line = Area(plate, "Saved", {{0, 0}, {1, 0}, {12, 9}, {-12, 14}}, PaperShade);
    // Starts with no width; Savings moves its right anchor in every frame.
    auto& savings = Area(line, "Share", {{0, 0}, {0, 1}}, Gold).Owner().Add<Savings>();
    savings.price = sign.price;
    savings.written = written;
}

void MenuKit::Stripes(Box& parent, const Span& span) {
    Area(parent, "Stripes", span).Owner().Add<StripeBand>().takesTouches = false;
}

void MenuKit::PageButton(Box& bar, const char* name, bool left, std::function<void()> turn) {
    constexpr float Wide = 64;
    const float side = left ? 0.0f : 1;
    Button& button = Btn(bar, "",
        {{side, 0}, {side, 1}, {left ? 0 : -Wide, 0}, {left ? Wide : 0, 0}}, {.name = name},
        std::move(turn));
    auto& arrow = Area(*button.Component::Get<Box>(), "Arrow", {}).Owner().Add<ArrowHead>();
    arrow.left = left;
    // PressIfSeen wants the button itself foremost at its middle, just where this arrow lies.
    arrow.takesTouches = false;
}
