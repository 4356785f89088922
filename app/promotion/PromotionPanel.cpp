/*
 * Builds the promotion's objects and hands them to the FeaturedGame component as its references.
 * The component sits on the outer box and the button inside it is the panel, so the panel can be
 * switched off while the component's own object stays active.
 */
#include "app/promotion/PromotionPanel.h"

#include "app/localisation/LocalizedText.h"
#include "engine/canvas/Kit.h"

namespace {

constexpr Colour Gold = Hex(0xE0A83A), Navy = Hex(0x0B1630);

}  // namespace

FeaturedGame& AddPromotion(Box& loadingPanel) {
    Box& corner = loadingPanel.Add(
        {.name = "Promotion", .anchor = {1, 1}, .pos = {-30, -130}, .size = {384, 264}});
    FeaturedGame& game = corner.Owner().Add<FeaturedGame>();

    Button& button = AddButton(corner, "",
        {.name = "FeaturedGame",
            .pos = {192, -132},
            .size = {384, 264},
            .color = Navy,
            .corner = 14},
        [&game] { game.TombolDownloadGame(); });
    game.featuredPanel = button.Owner();
    Box& card = *button.Get<Box>();
    // 368 by 207 keeps the picture at 16:9. It ends at 215, and the caption runs from 219 to 259
    // of the 264.
    Box& picture = card.Add({.pos = {8, -8}, .size = {368, 207}});
    game.featuredImage = picture.Owner().Add<RawImage>();
    game.featuredImage->takesTouches = false;
    game.caption = AddText(card, "",
        {.pos = {8, -219},
            .size = {368, 40},
            .font = 22,
            .color = Gold,
            .align = Align::Centre,
            .bestFitFrom = 14});
    game.caption->Owner().Add<NoLocalize>();
    return game;
}
