/*
 * Builds the tow's button, its offer card and a black fade, and hands them to the CraneManager
 * that it adds to the control object. The callbacks keep a reference to that component, so it has
 * to outlive the buttons.
 */
#include "driving/delivery/tow/TowScreen.h"

#include "driving/delivery/screen/ScreenKit.h"
#include "driving/delivery/tow/CraneManager.h"

void AddTow(Object& control, Box& row) {
    constexpr int OverAll = 30;
    constexpr float Gap = 8;
    auto& tow = control.Add<CraneManager>();
    // The row's height gives the button's side, so the row must have its size by now.
    const float size = row.Size().y;
    tow.craneButton = AddPlateButton(row,
        {.name = "Tow", .anchor = {1, 1}, .pos = {-Gap, 0}, .size = float2(size)}, "Driving/Tow",
        [&tow] { tow.OpenPanel(); });

    Box& screen = *Canvas::Make("TowScreen", OverAll).Get<Box>();
    Box& card = AddCard(screen, "TowPanel", {540, 370}, [&tow] { tow.ClosePanel(); });
    // The manager gets the card's parent as its panel, not the card itself.
    tow.cranePanel = card.Parent()->Owner();
    card.Owner().Child("CloseButton")->Get<Button>()->onEscape = true;
    AddIcon(card, "Glow", {270, -96}, 190, Gold.WithAlpha(0.3f));
    AddImage(card, {Texture::Packaged("Driving/Tow")},
        {.name = "Truck", .pivot = float2(0.5f), .pos = {270, -96}, .size = float2(96)})
        .takesTouches = false;
    AddText(card, "Stuck? For an advert, a tow truck puts you back on the road.",
        {.anchor = {0.5f, 1},
            .pos = {0, -168},
            .size = {440, 76},
            .font = 26,
            .color = Cream,
            .align = Align::Centre,
            .bestFitFrom = 16,
            .translate = true});
    AddIconButton(card, "WATCH AD", "Watch", GoldenButton({270, -304}), [&tow] {
        tow.WatchAdButton();
    }).onEnter = true;

    // Begins transparent and switched off, so that nothing covers the screen at first.
    Box& fade = screen.Add({.name = "Fade", .color = Colour{0, 0, 0, 0}});
    fade.Fill();
    fade.Owner().SetActive(false);
    tow.screenFade = fade.Get<Image>();
}
