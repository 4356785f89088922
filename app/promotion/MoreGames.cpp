/*
 * Builds a canvas of its own with one card on it and a tile for each mode that OwnGames::Others
 * returns from the packaged feed. The number of tiles and the shape of the window settle the
 * card's size before anything is placed; then a corner moves from tile to tile. A tap reports the
 * campaign and hands the link to OwnGames::Open, and closing the card destroys the canvas.
 */
#include "app/promotion/MoreGames.h"

#include "app/analytics/GameAnalytics.h"
#include "app/localisation/LocalizedText.h"
#include "app/panels/Card.h"
#include "app/promotion/OwnGames.h"
#include "engine/device/Device.h"

#include <algorithm>

namespace {

constexpr int OverScenes = 20'000;
constexpr float Margin = 36, Top = 92, Width = 400, Height = 225, Caption = 64;

void AddGame(Box& card, const PromoData& promo, float2 corner) {
    // The button is placed by its middle: a corner at (36, -92) gives (236, -236.5).
    Button& button = AddButton(card, "",
        {.name = "Game_" + promo.campaign,
            .pos = corner + float2(Width, -Height - Caption) / 2.0f,
            .size = {Width, Height + Caption},
            .color = Field,
            .corner = 14},
        {});
    Box& box = *button.Get<Box>();
    AddImage(box, {.texture = Texture::Packaged(promo.image)},
        {.name = "Picture", .pos = {8, -8}, .size = {Width - 16, Height - 9}})
        .takesTouches = false;
    Text& words = AddText(box, OwnGames::Title(promo.url),
        {.name = "Words_" + promo.campaign,
            .pos = {12, -Height},
            .size = {Width - 24, Caption},
            .font = 28,
            .color = Gold,
            .align = Align::Centre,
            .bold = true,
            .bestFitFrom = 16});
    words.takesTouches = false;
    // Title and Open both answer in the player's language already, so the words must not be looked
    // up again.
    words.Owner().Add<NoLocalize>();
    // promo is copied, because the list in ShowMoreGames is gone by the time of a tap.
    button.OnClick([promo, &words] {
        GameAnalytics::FeaturedGameClick(promo.campaign);
        const std::string first = OwnGames::Open(promo.url);
        if (!first.empty()) words.Set(first);
    });
}

}  // namespace

void ShowMoreGames() {
    const std::vector<PromoData> games = OwnGames::Others("Promotion/Feed");
    // Beside each other, or one below the other in a tall window.
    const int2 window = Device::Now().screen;
    const bool tall = window.x < window.y;
    const float2 step = tall ? float2(0, Height + Caption + Margin) : float2(Width + Margin, 0);
    // Cast to int first, as an unsigned 0 - 1 would wrap; an empty list still gets room for one
    // tile. Two games in a wide window give 436 more, so a card of 908 by 417.
    const float2 more = step * float(std::max<int>(int(games.size()) - 1, 0));
    const float2 size = more + float2(Width + 2 * Margin, Top + Height + Caption + Margin);
    Canvas& screen = Canvas::Make("MoreGames", OverScenes);
    if (tall) screen.reference = float2(720, 1280);
    Box& card = AddCard(*screen.Get<Box>(), "MoreGames", size,
        [&screen] { screen.Owner().Destroy(); });
    AddText(card, "More Games",
        {.name = "Title",
            .pos = {Margin, -24},
            .size = {size.x - 140, 48},
            .font = 34,
            .color = Cream,
            .align = Align::Left,
            .bold = true,
            .bestFitFrom = 20,
            .translate = true});
    float2 corner{Margin, -Top};
    for (const PromoData& promo : games) {
        AddGame(card, promo, corner);
        // Heights count downwards as negative numbers, hence the minus for y alone.
        corner += float2(step.x, -step.y);
    }
}
