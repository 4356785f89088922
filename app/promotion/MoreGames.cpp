#include "app/promotion/MoreGames.h"

#include "app/analytics/GameAnalytics.h"
#include "app/localisation/LocalizedText.h"
#include "app/panels/Card.h"
#include "app/promotion/OwnGames.h"

namespace {

constexpr int OverScenes = 20'000;
constexpr float Margin = 36, Width = 400, Height = 225, Caption = 64;

void AddGame(Box& card, const PromoData& promo, float left) {
    Button& button = AddButton(card, "",
        {.name = "Game_" + promo.campaign,
            .pos = {left + Width / 2, -92 - (Height + Caption) / 2},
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
    words.Owner().Add<NoLocalize>();
    button.OnClick([promo, &words] {
        GameAnalytics::FeaturedGameClick(promo.campaign);
        const std::string first = OwnGames::Open(promo.url);
        if (!first.empty()) words.Set(first);
    });
}

}  // namespace

void ShowMoreGames() {
    const std::vector<PromoData> games = OwnGames::Others("Promotion/Feed");
    const float width = Margin + float(games.size()) * (Width + Margin);
    Canvas& screen = Canvas::Make("MoreGames", OverScenes);
    Box& card = AddCard(*screen.Get<Box>(), "MoreGames", {width, 92 + Height + Caption + Margin},
        [&screen] { screen.Owner().Destroy(); });
    AddText(card, "More Games",
        {.name = "Title",
            .pos = {Margin, -24},
            .size = {width - 140, 48},
            .font = 34,
            .color = Cream,
            .align = Align::Left,
            .bold = true,
            .bestFitFrom = 20});
    float left = Margin;
    for (const PromoData& promo : games) {
        AddGame(card, promo, left);
        left += Width + Margin;
    }
}
