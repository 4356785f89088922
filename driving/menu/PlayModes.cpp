/*
 * Starts a drive without a job. Play leaves the hour, the game type and the route in the
 * preferences and then loads the scene; WatchAd unlocks a mode by an advert and goes on to Play
 * once that is closed.
 */
#include "driving/menu/PlayModes.h"

#include "app/adverts/RewardedAdManager.h"
#include "app/analytics/GameAnalytics.h"
#include "app/loading/SceneLoading.h"
#include "app/sound/SoundManager.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"
#include "engine/sequences/Waits.h"

namespace {

// Only this very number unlocks a mode.
constexpr int Bought = 3;

std::string UnlockKey(const PlayMode& mode) {
    return std::string("Unlock_") + mode.key;
}

// Nobody wants to be on the road behind it.
Routine PlayAfterAdvert(PlayMode mode, Ref<RouteManager> way) {
    co_await Until([] { return !AdvertNetwork::Showing(); });
    mode.Play(way);
}

}  // namespace

bool PlayMode::Unlocked() const {
    return isFree || Preferences::GetInt(UnlockKey(*this)) == Bought;
}

void PlayMode::Play(Ref<RouteManager> way) const {
    SoundManager::playClick();
    // With a route manager its route is handed over without a job. Otherwise the last job is
    // forgotten, or it would be driven again.
    way ? way->HandOver(nullptr) : RouteManager::Forget();
    Preferences::SetText("GameType", gameType);
    Preferences::SetInt("TimeCycleSetting", timePasses ? 0 : 1);
    Preferences::SetFloat("StartTimeSetting", hour);
    GameAnalytics::PlayStart(Lower(key));
    Preferences::Save();
    Log::Info(std::string("Loading Scene: ") + scene);
    SceneLoading::Load(scene);
}

void PlayMode::WatchAd(Ref<RouteManager> way) const {
    SoundManager::playClick();
    GameAnalytics::SetAdPlacement("play_mode_unlock");
    if (!RewardedAdManager::Instance) return;
    // Everything is copied, as the menu may be gone when the reward comes.
    RewardedAdManager::Instance->ShowAd([mode = *this, way, manager = RewardedAdManager::Instance] {
        GameAnalytics::ItemUnlock("play_mode", mode.key, "ad", 0);
        // Saved before the wait, so the unlocking doesn't depend on the drive.
        Preferences::SetInt(UnlockKey(mode), Bought);
        if (manager) manager->Start(PlayAfterAdvert(mode, way));
    });
}
