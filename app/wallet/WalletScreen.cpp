#include "app/wallet/WalletScreen.h"

#include "app/localisation/LocalizedText.h"
#include "app/panels/Card.h"
#include "app/wallet/CurrencyManager.h"

namespace {

constexpr int OverScenes = 20'000;

}  // namespace

void BuildWallet() {
    Box& screen = *Canvas::Make("Wallet", OverScenes).Get<Box>();
    CurrencyManager& wallet = screen.Owner().Add<CurrencyManager>();

    Box& card = AddCard(screen, "AdsOffer", {520, 470}, [&wallet] { wallet.CloseAdsOffer(); });
    wallet.adsOfferModal = card.Parent()->Owner();
    wallet.adsOfferContent = card;

    AddIcon(card, "Glow", {260, -132}, 250, Gold.WithAlpha(0.35f));
    AddIcon(card, "Coin", {260, -130}, 132);
    wallet.rewardAdText = AddText(card, "",
        {.name = "SyncText",
            .pos = {40, -212},
            .size = {440, 126},
            .font = 32,
            .color = Cream,
            .align = Align::Centre,
            .bestFitFrom = 20});
    wallet.rewardAdText->Owner().Add<NoLocalize>();
    AddIconButton(card, "WATCH AD", "Watch", GoldenButton({260, -384}),
        [&wallet] { wallet.WatchAdButton(); });
}
