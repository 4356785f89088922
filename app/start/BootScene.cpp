#include "app/start/BootScene.h"

#include "app/localisation/Localization.h"
#include "app/start/LoadingScreen.h"
#include "app/start/Services.h"
#include "app/wallet/WalletScreen.h"
#include "engine/base/Log.h"

namespace {

const char* modeTitle = "";

class CorvaBootScene : public Component {
public:
    void OnStart() override { Start(LoadMenu()); }

private:
    Routine LoadMenu() {
        co_await Frames(2);
        Log::Info("[Corva] mulai memuat Menu");
        co_await Scenes::Load("Menu");
    }
};

}  // namespace

void BuildBoot(Scene& scene) {
    BuildLoadingScreen(modeTitle);
    BuildWallet();
    BuildServices();
    scene.Add("Boot").Add<CorvaBootScene>();
}

std::vector<Asset> BootAssets() {
    return Panorama::Pictures();
}

SceneEntry BootEntry(ModeLook look) {
    modeTitle = look.title;
    Localization::tipsFor = std::move(look.tips);
    Panorama::view = std::move(look.view);
    return {"Boot", "Boot", BuildBoot, BootAssets};
}

const char* ModeTitle() {
    return modeTitle;
}
