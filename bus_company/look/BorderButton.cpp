#include "bus_company/look/BorderButton.h"

Button& AddBorderButton(Box& parent, BoxStyle place, std::string label, const char* icon,
    std::function<void()> action, bool main) {
    using Kit = OverlayKit;
    constexpr float IconSize = 44;
    const Colour navy = Kit::Navy.WithAlpha(1);
    place.pivot = float2(0.5f);
    place.color = Kit::Gold;
    place.corner = Kit::Corner + 4;
    Box& border = Kit::Plain(parent, place);
    const bool alone = label.empty();
    Button& button = Kit::Btn(border, std::move(label),
        {.name = "Btn_" + place.name,
            .anchor = {0.5f, 0.5f},
            .size = place.size - float2(8),
            .font = 30,
            .color = main ? Kit::Gold : navy},
        std::move(action));

    Text& text = *button.Owner().Below<Text>(Find::All);
    TextFormat format = text.Format();
    format.bold = true;
    text.SetFormat(format);
    text.Component::Get<Box>()->SetOffsets({20 + IconSize, 4}, {-10, -4});
    AddImage(*button.Component::Get<Box>(), {Texture::Packaged(icon)},
        {.name = "Icon",
            .anchor = {alone ? 0.5f : 0, 0.5f},
            .pivot = float2(0.5f),
            .pos = {alone ? 0 : 38.0f, 0},
            .size = float2(IconSize),
            .color = main ? navy : Kit::Gold})
        .takesTouches = false;
    return button;
}
