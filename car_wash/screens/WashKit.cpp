#include "car_wash/screens/WashKit.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/localisation/Localization.h"
#include "app/localisation/LocalizedText.h"
#include "engine/base/TX.h"

#include <numbers>

namespace {

constexpr int Smallest = 16;

// Repeats its picture along the bar, however long that is.
class FoamEdge : public Component {
public:
    void OnCreate() override { OnLate(0); }
    void OnLate(float) override {
        constexpr float Length = 224;  // of one picture, in units
        Get<RawImage>()->uv = {0, 0, Get<Box>()->Width() / Length, 1};
    }
};

// The fonts have none.
class StarShape : public LineMesh {
    void Build() override {
        constexpr int Points = 5;
        constexpr float Waist = 0.45f;
        const float radius = Get<Box>()->Local().Height() / 2;
        const auto point = [&](int i) {
            const float turn = std::numbers::pi_v<float> * float(i) / Points;
            return float2(std::sin(turn), std::cos(turn)) * radius * (i % 2 ? Waist : 1.0f);
        };
        Clear();
        for (int i = 0; i < 2 * Points; ++i) {
            for (const float2 corner : {float2(0), point(i), point(i + 1)}) {
                indices.push_back(uint32_t(vertices.size()));
                vertices.push_back({corner, {1, 1, 1, 1}});
            }
        }
    }
};

// Words that stay as they were made follow the player's language. What has been changed since is
// kept true by whoever changed it.
class Words : public Component {
public:
    void Keep(Text& text, std::string english) {
        changes = Localization::Changed.Listen(
            [&text, english = std::move(english), shown = text.Get()]() mutable {
                if (text.Get() == shown) text.Set(shown = TX::T(english));
            });
    }

private:
    Subscription changes;
};

// Without words.
Button& Blank(Box& parent, const std::string& english, const ButtonStyle& style,
    std::function<void()> action) {
    Box& box = parent.Add({.name = style.name.empty() ? "Btn_" + english : style.name,
        .anchor = style.anchor,
        .pivot = style.pivot,
        .pos = style.pos,
        .size = style.size,
        .color = style.color,
        .corner = style.corner > 0 ? style.corner : wash::Corner});
    Button& button = box.Owner().Add<Button>();
    button.tints.pressed = {0.8f, 0.8f, 0.8f};
    button.OnClick(std::move(action));
    return button;
}

void Label(
    Button& button, const std::string& english, const ButtonStyle& style, float left, float top) {
    Text& label = wash::T(*button.Owner().Get<Box>(), english,
        {.font = style.font, .color = style.textColor, .align = Align::Centre, .bold = true});
    Box& box = *label.Owner().Get<Box>();
    box.SetAnchors({0, 0}, {1, 1});
    box.SetOffsets({left, 2}, {-6, -top});
}

}  // namespace

Text& wash::T(Box& parent, const std::string& english, TextStyle style) {
    if (style.bestFitFrom == 0) style.bestFitFrom = std::min(style.font, Smallest);
    Text& text = AddText(parent, TX::T(english), style);
    text.Owner().Add<NoLocalize>();
    if (!english.empty()) text.Owner().Add<Words>().Keep(text, english);
    return text;
}

Button& wash::Btn(
    Box& parent, const std::string& english, ButtonStyle style, std::function<void()> action) {
    Button& button = Blank(parent, english, style, std::move(action));
    Label(button, english, style, 6, 2);
    return button;
}

Button& wash::IconBtn(Box& parent, const std::string& english, const char* icon, ButtonStyle style,
    std::function<void()> action) {
    constexpr float High = 56;
    const float2 size = style.size;
    if (english.empty()) style.corner = std::min(size.x, size.y) / 2;
    Button& button = Blank(parent, english.empty() ? icon : english, style, std::move(action));
    Box& box = *button.Component::Get<Box>();
    if (english.empty()) {
        Icon(box, icon, {size.x / 2, -size.y / 2}, size.y * 0.56f, style.textColor);
    } else if (size.y >= High) {
        Icon(box, icon, {size.x / 2, -size.y * 0.34f}, size.y * 0.42f, style.textColor);
        Label(button, english, style, 6, size.y * 0.56f);
    } else {
        Icon(box, icon, {size.y * 0.5f, -size.y / 2}, size.y * 0.56f, style.textColor);
        Label(button, english, style, size.y * 0.86f, 2);
    }
    return button;
}

Colour wash::AdvertColour(bool offered) {
    return offered && RewardedAdManager::Instance ? Good : Idle;
}

Text& wash::LabelOf(const Button& button) {
    return *button.Owner().Below<Text>(Find::All);
}

Image& wash::Icon(Box& parent, const char* icon, float2 middle, float size, Colour color) {
    Image& image = AddImage(parent, {.texture = Texture::Packaged(std::string("Wash/") + icon)},
        {.name = icon, .pivot = float2(0.5f), .pos = middle, .size = float2(size), .color = color});
    image.takesTouches = false;
    return image;
}

Box& wash::Plate(Box& parent, BoxStyle style) {
    if (!style.color) style.color = Deep;
    if (style.corner == 0) style.corner = Corner;
    return parent.Add(style);
}

void wash::HangFoam(Box& bar) {
    constexpr float Height = 28, Overlap = 3;
    Box& foam = bar.Add({.name = "Foam",
        .anchor = {0, 0},
        .anchorTo = float2(1, 0),
        .pivot = float2(0.5f, 1),
        .pos = {0, Overlap},
        .size = {0, Height}});
    auto& picture = foam.Owner().Add<RawImage>();
    picture.texture = Texture::Packaged("Wash/Foam", {.wrapX = Wrap::Repeat, .mipmaps = true});
    picture.takesTouches = false;
    foam.Owner().Add<FoamEdge>();
}

Graphic& wash::Star(Box& parent, float2 middle, float size) {
    Box& star = parent.Add(
        {.name = "Star", .pivot = float2(0.5f), .pos = middle, .size = float2(size)});
    Graphic& shape = star.Owner().Add<StarShape>();
    shape.takesTouches = false;
    return shape;
}
