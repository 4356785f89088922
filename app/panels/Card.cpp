/*
 * Makes the parts that the cards have in common. AddCard nests a card in a dimmed ground and
 * returns the card, so callers reach the ground through its parent. AddIconButton takes an
 * ordinary button, puts an icon into it and lets a row lay out both.
 */
#include "app/panels/Card.h"

Box& AddCard(Box& screen, std::string name, float2 size, std::function<void()> onClose) {
    Box& dimmed = screen.Add({.name = std::move(name), .color = Hex(0x05080F, 0.72f)});
    dimmed.Fill();
    // PanelMotion looks for this group on the panel it fades; without one it opens and closes at
    // once.
    dimmed.Owner().Add<Group>();

    Box& card = dimmed.Add(
        {.name = "Content", .anchor = {0.5f, 0.5f}, .size = size, .color = Navy, .corner = 22});
    Button& close = AddButton(card, "",
        {.name = "CloseButton",
            .anchor = {1, 1},
            .pos = {-40, -40},
            .size = {48, 48},
            .color = Field,
            .corner = 24},
        std::move(onClose));
    close.onEscape = true;
    // The middle of the 48 wide button, counted from its upper left corner.
    AddIcon(*close.Get<Box>(), "Close", {24, -24}, 24);
    return card;
}

Image& AddIcon(Box& parent, std::string_view picture, float2 pos, float size, Colour color) {
    Image& icon = AddImage(parent, {.texture = Texture::Packaged("Panels/" + std::string(picture))},
        {.name = std::string(picture),
            .pivot = float2(0.5f),
            .pos = pos,
            .size = float2(size),
            .color = color});
    // The icon lies on top of its button and would otherwise catch the touches meant for it.
    icon.takesTouches = false;
    return icon;
}

ButtonStyle GoldenButton(float2 pos) {
    return {
        .pos = pos, .size = {360, 72}, .font = 28, .color = Gold, .textColor = Navy, .corner = 14};
}

Button& AddIconButton(Box& parent, std::string text, std::string_view picture,
    const ButtonStyle& style, std::function<void()> action) {
    Button& button = AddButton(parent, std::move(text), style, std::move(action));
    // The other measures follow from this one: a button 72 high gets an icon of 36, a padding of
    // 18 and a spacing of 14.4.
    const float size = style.size.y / 2;
    Image& icon = AddIcon(*button.Get<Box>(), picture, {0, 0}, size, style.textColor);
    // The row goes by the order of the children, so the icon has to come before the text.
    icon.Owner().SetIndex(0);
    LayoutElement& element = icon.Owner().Add<LayoutElement>();
    // With both the same, the row has no reason to squeeze the icon for a long text.
    element.least = element.preferred = float2(size);

    Layout& layout = button.Owner().Add<Layout>();
    layout.kind = Layout::Kind::Row;
    layout.align = float2(0.5f);
    layout.padding = Padding{.left = size / 2, .right = size / 2};
    layout.spacing = float2(size * 0.4f);
    return button;
}
