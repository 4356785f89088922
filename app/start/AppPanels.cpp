/*
 * Sets up a scene's sounds and wallet, then its popups, and last a plain screen with the coins and
 * buttons that open them. The wallet comes before the coin text, which registers with it at its
 * start, and the popups come before the buttons, which hold references to them.
 */
#include "app/start/AppPanels.h"

#include "app/panels/Card.h"
#include "app/panels/RewardedAdverts.h"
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
        // Without a wallet the text is left unregistered and stays empty.
        if (CurrencyManager::Instance) CurrencyManager::Instance->RegisterUI(*Get<Text>());
    }
};

}  // namespace

void BuildAppPanels(Scene& scene) {
    AddSoundManager(scene);
    BuildWallet();
    Box& panels = *Canvas::Make("Panels", 1).Get<Box>();
    SettingManager& settings = BuildSettings(panels);
    DailyRewardManager& reward = BuildDailyReward(panels);
    AddRewardedAdverts(scene, panels);

    Box& screen = *Canvas::Make("AppPanels").Get<Box>();
    screen.Add({.name = "Ground", .color = Hex(0x14305C)}).Fill();
    AddIcon(screen, "Coin", {56, -52}, 48);
    AddText(screen, "",
        {.name = "Coins", .pos = {92, -32}, .size = {300, 40}, .font = 30, .align = Align::Left})
        .Owner()
        .Add<CoinText>();

    // Rows are 90 apart and 70 high, which leaves 20 between them: the three stand at -240, -330
    // and -420 from the top.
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
    AddButton(screen, "SPEND 75,000 COINS", style(2),
        [] { CurrencyManager::Instance->SpendMoney(75'000); });
}
