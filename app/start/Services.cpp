/*
 * Sets up one canvas with the components for adverts, consent, notifications and the cloud, and
 * builds the update card for CloudServices. The card starts hidden, and the code here only ever
 * hides it; its buttons reach CloudServices by reference, which sits on the same canvas as they
 * do.
 */
#include "app/start/Services.h"

#include "app/adverts/AdsBootstrap.h"
#include "app/adverts/ConsentPrompt.h"
#include "app/cloud/CloudServices.h"
#include "app/cloud/MobileNotificationManager.h"
#include "app/panels/Card.h"

namespace {

constexpr int OverScenes = 20'001;

}  // namespace

void BuildServices() {
    Box& screen = *Canvas::Make("Services", OverScenes).Get<Box>();
    screen.Owner().Add<AdsBootstrap>();
    screen.Owner().Add<ConsentPrompt>();
    screen.Owner().Add<MobileNotificationManager>();
    CloudServices& cloud = screen.Owner().Add<CloudServices>();

    // Reads UpdatePanel when pressed, not now, so it can be made before the panel that it closes.
    const auto close = [&cloud] { cloud.UpdatePanel->SetActive(false); };
    Box& card = AddCard(screen, "UpdatePanel", {560, 330}, close);
    // The card's parent is switched, so that what AddCard puts around the card goes with it.
    cloud.UpdatePanel = card.Parent()->Owner();
    cloud.UpdatePanel->SetActive(false);
    AddText(card, "A new version is here",
        {.pos = {40, -56},
            .size = {440, 50},
            .font = 36,
            .color = Gold,
            .bold = true,
            .bestFitFrom = 24});
    AddText(card, "It makes the game better, and your company comes along.",
        {.pos = {40, -120}, .size = {480, 70}, .font = 24, .color = Cream, .bestFitFrom = 16});
    AddButton(card, "GET IT",
        {.name = "Btn_UPDATE",
            .pos = {280, -256},
            .size = {360, 72},
            .font = 28,
            .color = Gold,
            .textColor = Navy,
            .corner = 14},
        [&cloud] { cloud.updateLink(); });
}
