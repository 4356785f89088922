#include "driving/delivery/screen/ScreenKit.h"

Box& AddPlate(Box& parent, BoxStyle style, Colour ground) {
    constexpr float Corner = 14, RimWidth = 1.5f;
    style.color = PlateRim;
    style.corner = Corner;
    Box& plate = parent.Add(style);
    plate.Add({.name = "Ground", .color = ground, .corner = Corner - RimWidth}).Fill(RimWidth);
    return plate;
}

Button& AddPlateButton(
    Box& parent, const BoxStyle& style, const char* icon, std::function<void()> action) {
    Box& plate = AddPlate(parent, style);
    plate.Owner().Child("Ground")->Get<Image>()->takesTouches = false;
    AddImage(plate, {Texture::Packaged(icon)},
        {.name = "Icon", .anchor = {0.5f, 0.5f}, .size = style.size * 0.62f})
        .takesTouches = false;
    Button& button = plate.Owner().Add<Button>();
    button.OnClick(std::move(action));
    return button;
}

Box& AddPanel(Box& screen, const BoxStyle& style, const char* title) {
    Box& dimmed = screen.Add({.name = style.name, .color = Hex(0x05080F, 0.6f)});
    dimmed.Fill();
    Box& card = dimmed.Add(
        {.name = "Card", .anchor = {0.5f, 0.5f}, .size = style.size, .color = Navy, .corner = 22});
    AddText(card, title,
        {.name = "Title",
            .anchor = {0.5f, 1},
            .pos = {0, -28},
            .size = {style.size.x - 60, 48},
            .font = 38,
            .color = Cream,
            .align = Align::Centre,
            .bold = true,
            .bestFitFrom = 18,
            .translate = true});
    return card;
}

Button& Choice(
    Box& card, const char* words, float down, bool golden, std::function<void()> action) {
    return AddButton(card, words,
        {.anchor = {0.5f, 1},
            .pos = {0, -down},
            .size = {340, 68},
            .font = 26,
            .color = golden ? Gold : Field,
            .textColor = golden ? Navy : Cream,
            .corner = 12,
            .translate = true},
        std::move(action));
}
