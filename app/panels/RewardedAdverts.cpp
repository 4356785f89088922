/*
 * Adds the manager of rewarded adverts to the scene and a hidden card that it can show when no
 * advert is ready. The cross and the OK button both close that card.
 */
#include "app/panels/RewardedAdverts.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/panels/Card.h"

void AddRewardedAdverts(Scene& scene, Box& panels) {
    auto& adverts = scene.Add("Adverts").Add<RewardedAdManager>();
    // Reads ModalAdsNotReady at the press, so it may be set further down. The manager has to
    // outlive the card.
    const auto close = [&adverts] { adverts.ModalAdsNotReady->SetActive(false); };
    Box& card = AddCard(panels, "AdsNotReady", {520, 280}, close);
    card.Parent()->Owner().SetActive(false);
    // The whole dimmed ground, not just the card in it.
    adverts.ModalAdsNotReady = card.Parent()->Owner();
    AddText(card, "No advert is ready.\nPlease try again later.",
        {.anchor = {0.5f, 1},
            .pos = {0, -80},
            .size = {440, 80},
            .font = 26,
            .color = Cream,
            .align = Align::Centre,
            .bestFitFrom = 16});
    AddButton(card, "OK",
        {.anchor = {0.5f, 0},
            .pos = {0, 64},
            .size = {200, 60},
            .font = 24,
            .color = Field,
            .corner = 12},
        close);
}
