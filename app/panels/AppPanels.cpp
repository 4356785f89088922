/*
 * Builds the managers and panels of the app, and a screen with the coins and three buttons that
 * lead to them. The managers come first, because the buttons keep references to what the build
 * functions return. The card for missing adverts is made here too, hidden until something switches
 * it on.
 */
#include "app/panels/AppPanels.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/panels/Card.h"
#include "app/settings/SettingManager.h"
#include "app/settings/SettingsScreen.h"
#include "app/sound/SoundManager.h"
#include "app/wallet/CurrencyManager.h"
#include "app/wallet/DailyRewardManager.h"
#include "app/wallet/WalletScreen.h"

namespace {

// Registers itself once there is a wallet.
class CoinText : public Component {
    void OnStart() override {
        // Without a wallet the text just stays empty.
        if (CurrencyManager::Instance) CurrencyManager::Instance->RegisterUI(*Get<Text>());
    }
};

void AddAdverts(Scene& scene, Box& panels) {
    auto& adverts = scene.Add("Adverts").Add<RewardedAdManager>();
    // Looks the panel up when it is called, so it can be made before ModalAdsNotReady is set
    // below. It holds the manager by reference, which therefore has to live as long as the card.
    // The cross and the OK button share it.
    const auto close = [&adverts] { adverts.ModalAdsNotReady->SetActive(false); };
    Box& card = AddCard(panels, "AdsNotReady", {520, 280}, close);
    // The parent is the dimmed ground; switching it off hides the card as well.
    card.Parent()->Owner().SetActive(false);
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

}  // namespace

void BuildAppPanels(Scene& scene) {
    AddSoundManager(scene);
    BuildWallet();
    // Settings, daily reward and the advert card all go into this canvas, apart from the screen
    // with the buttons.
    Box& panels = *Canvas::Make("Panels", 1).Get<Box>();
    SettingManager& settings = BuildSettings(panels);
    DailyRewardManager& reward = BuildDailyReward(panels);
    AddAdverts(scene, panels);

    Box& screen = *Canvas::Make("AppPanels").Get<Box>();
    screen.Add({.name = "Ground", .color = Hex(0x14305C)}).Fill();
    AddIcon(screen, "Coin", {56, -52}, 48);
    // Empty at first; CoinText hands it to the CurrencyManager when it starts.
    AddText(screen, "",
        {.name = "Coins", .pos = {92, -32}, .size = {300, 40}, .font = 30, .align = Align::Left})
        .Owner()
        .Add<CoinText>();

    // Rows are 90 apart and 70 high, which leaves a gap of 20: row 0 lies at -240, row 2 at -420.
    const auto style = [](int row) -> ButtonStyle {
        return {.anchor = {0.5f, 1},
            .pos = {0, -240 - 90 * float(row)},
            .size = {360, 70},
            .font = 24,
            .color = Field,
            .corner = 14};
    };
    AddButton(screen, "SETTINGS", style(0), [&settings] { settings.OpenSettings(); });
    AddButton(screen, "DAILY REWARD", style(1), [&reward] { reward.ShowDailyReward(); });
    // The manager is looked up at the press, not when the button is made.
    AddButton(screen, "SPEND 75,000 COINS", style(2),
        [] { CurrencyManager::Instance->SpendMoney(75'000); });
}
