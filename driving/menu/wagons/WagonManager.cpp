/*
 * Shows one wagon at a time in place of the player's vehicle while the garage is open by rail, and
 * saves which one is hitched on. Paging moves only the previewed index; the active one changes in
 * Apply, either at once or after an advert.
 */
#include "driving/menu/wagons/WagonManager.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/analytics/GameAnalytics.h"
#include "app/sound/SoundManager.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"

namespace {

constexpr const char *WagonID = "WagonID", *FirstTime = "WagonFirstTime";

}  // namespace

void WagonManager::OnStart() {
    if (wagons.empty()) return Log::Error("[Wagon] There is no wagon to choose");
    // The default is written just once. ResetWagon may later save -1, and that choice has to
    // survive the next start.
    if (!Preferences::Has(FirstTime)) {
        Preferences::SetInt(FirstTime, 1);
        Preferences::SetInt(WagonID, 0);
        Log::Info("First time → Wagon 0 auto aktif");
    }
    panels = menuManager->OnPanel.Listen([this] {
        const bool wanted = menuManager->Open() == MenuManager::Panel::Garage &&
                            menuManager->OnShow().byRail;
        wanted ? Open() : Close();
    });
}

void WagonManager::Open() {
    if (previewWagon) return;
    activeWagonIndex = Preferences::GetInt(WagonID, -1);
    // A saved -1, or an index beyond the list, still previews wagon 0, but activeWagonIndex keeps
    // its value, so Equipped() is false.
    const bool known = activeWagonIndex >= 0 && activeWagonIndex < std::ssize(wagons);
    currentPreviewIndex = known ? activeWagonIndex : 0;
    menuManager->Player->SetActive(false);
    ShowPreview();
}

void WagonManager::Close() {
    if (!previewWagon) return;
    previewWagon->Destroy();
    if (!menuManager->Player) return;
    menuManager->Player->SetActive(true);
    menuManager->PutOnShow(*menuManager->Player);
}

void WagonManager::ShowPreview() {
    if (previewWagon) previewWagon->Destroy();
    previewWagon = Place(OnShow().thing);
    if (previewWagon) menuManager->PutOnShow(*previewWagon);
    OnChange();
}

void WagonManager::PrevWagon() {
    if (HasPrev()) Step(-1);
}

void WagonManager::NextWagon() {
    if (HasNext()) Step(1);
}

void WagonManager::Step(int by) {
    currentPreviewIndex += by;
    ShowPreview();
    SoundManager::playClick();
}

void WagonManager::EquipWagon() {
    SoundManager::playClick();
    if (menuManager->setupAds) return Apply(currentPreviewIndex);
    if (!RewardedAdManager::Instance) return;
    GameAnalytics::SetAdPlacement("wagon_unlock");
    // The index is captured when the advert begins, so the reward goes to the wagon that was on
    // show then. The manager may be gone before the reward comes, hence the check of self.
    RewardedAdManager::Instance->ShowAd([self = Ref(this), wagon = currentPreviewIndex] {
        GameAnalytics::ItemUnlock("wagon", "wagon", "ad", 0);
        if (self) self->Apply(wagon);
    });
}

void WagonManager::Apply(int wagon) {
    activeWagonIndex = wagon;
    Preferences::SetInt(WagonID, wagon);
    Preferences::Save();
    OnChange();
}

void WagonManager::ResetWagon() {
    Apply(-1);
    currentPreviewIndex = 0;
    ShowPreview();
    SoundManager::playClick();
}
