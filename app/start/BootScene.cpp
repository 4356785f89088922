/*
 * Brings up what the whole run needs and hands over to Menu. BootEntry comes first: it keeps the
 * mode's look in shared state, from which BuildBoot later takes the title. Once the scene stands,
 * a routine waits for the player to deal with unreadable preferences, if there are any, and then
 * loads Menu.
 */
#include "app/start/BootScene.h"

#include "app/localisation/Localization.h"
#include "app/start/DiskNotice.h"
#include "app/start/LoadingScreen.h"
#include "app/start/Services.h"
#include "app/start/UnreadCard.h"
#include "app/wallet/WalletScreen.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/sequences/Waits.h"

namespace {

const char* modeTitle = "";

class CorvaBootScene : public Component {
public:
    void OnStart() override { Start(LoadMenu()); }

private:
    Routine LoadMenu() {
        // Lets the loading screen be drawn before the load begins.
        co_await Frames(2);
        if (!Preferences::Unread().empty()) {
            const Ref<UnreadCard> card = UnreadCard::Make();
            // Destroying the card empties the Ref, which ends the wait.
            co_await Until([card] { return !card; });
        }
        Log::Info("[Corva] mulai memuat Menu");
        co_await Scenes::Load("Menu");
    }
};

}  // namespace

void BuildBoot(Scene& scene) {
    BuildLoadingScreen(modeTitle);
    BuildWallet();
    BuildServices();
    if (*modeTitle) DiskNotice::Add();  // the company tells of its own saves
    scene.Add("Boot").Add<CorvaBootScene>();
}

std::vector<Asset> BootAssets() {
    return Panorama::Pictures();
}

SceneEntry BootEntry(ModeLook look) {
    // Only the pointer is kept, so the text must last as long as the run, as a literal does.
    modeTitle = look.title;
    Localization::tipsFor = std::move(look.tips);
    Panorama::view = std::move(look.view);
    return {"Boot", "Boot", BuildBoot, BootAssets};
}

const char* ModeTitle() {
    return modeTitle;
}
