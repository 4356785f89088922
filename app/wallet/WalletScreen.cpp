/*
 * Builds the wallet on a canvas of its own, with the card that offers coins for an advert. The
 * card's parts are handed to the wallet, which opens and closes it, while the button asks the
 * wallet in every frame how long the offer still rests.
 */
#include "app/wallet/WalletScreen.h"

#include "app/localisation/LocalizedText.h"
#include "app/panels/Card.h"
#include "app/wallet/CurrencyManager.h"
#include "engine/base/Number.h"

namespace {

constexpr int OverScenes = 20'000;

// Says instead for how long the offer rests.
class WatchButton : public Component {
public:
    Ref<CurrencyManager> wallet;

    void OnFrame(float) override {
        // Rounded up, so that the last fraction of a second still counts as 1 and the button opens
        // no sooner than the wait is over.
        const int seconds = int(std::ceil(wallet->AdsOfferWait()));
        // Touches the button when the number of seconds changes. The initial 0 fits the button as
        // it is built.
        if (std::exchange(shown, seconds) == seconds) return;
        Get<Button>()->interactable = seconds == 0;
        // 125 seconds read 2:05.
        Owner().Below<Text>(Find::All)->Set(
            seconds == 0 ? "WATCH AD"
                         : std::to_string(seconds / 60) + ":" + NumberText(seconds % 60, "00"));
    }

private:
    int shown = 0;
};

}  // namespace

void BuildWallet() {
    Box& screen = *Canvas::Make("Wallet", OverScenes).Get<Box>();
    CurrencyManager& wallet = screen.Owner().Add<CurrencyManager>();

    // The functions keep a reference to the wallet, which sits on the same canvas as the buttons
    // that call them.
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
    Button& watch = AddIconButton(card, "WATCH AD", "Watch", GoldenButton({260, -384}),
        [&wallet] { wallet.WatchAdButton(); });
    watch.Owner().Add<WatchButton>().wallet = wallet;
}
