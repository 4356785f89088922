/*
 * Drives the loading panel, the black fade and the adverts around a change of scene. A public call
 * starts a routine, which waits for a SceneLoad and sets ActualLoadPercentage; meanwhile OnFrame
 * lets CurrentLerpPercentage follow it and draws the bar, as long as prossesLoading is set. That
 * flag also refuses a second load, so a routine that set it has to clear it at its end. StopAll
 * precedes a new load, because the fades and bars of an older routine would write to the same
 * images.
 */
#include "app/loading/LoadingManager.h"

#include "app/adverts/AppOpen.h"
#include "app/adverts/Interstitial.h"
#include "app/analytics/GameAnalytics.h"
#include "app/localisation/Localization.h"
#include "app/promotion/FeaturedGame.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/base/Percent.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/base/Round.h"
#include "engine/drawing/Graphics.h"

#include <cmath>

namespace {

constexpr float LongestFrame = 0.05f;  // what a longer one takes is not seen
constexpr float EngineReady = 0.9f;    // a held load waits there
// TX
constexpr const char* StageWords[] = {
    "1/3  Loading map", "2/3  Preparing city & traffic", "3/3  Ready to drive!"};

// TX
const char* Words(int percentage, int almostDoneUntil) {
    if (percentage <= 33) return "Loading...";
    if (percentage <= 67) return "Please wait...";
    return percentage <= almostDoneUntil ? "Almost done..." : "Ready!";
}

// Quick at first, so that the player sees at once that something happens.
float Rise(float share) {
    return 1 - (1 - share) * (1 - share);
}

// Covers the same part of the way in the same time at different frame rates, and nears the target
// without passing it. At rate 0.9 a frame of 0.1 s covers about 8.6% of what is left.
float Creep(float value, float target, float rate) {
    const float seconds = std::min(Clock::RealFrameTime(), 0.1f);
    return value + (target - value) * (1 - std::exp(-rate * seconds));
}

// Shows each share of that time, also at time scale 0, and 1 at the end.
Routine Over(float seconds, std::function<void(float share)> show) {
    for (float passed = 0; passed < seconds; passed += Clock::RealFrameTime()) {
        show(passed / seconds);
        co_await NextFrame();
    }
    show(1);
}

// Grows to 1.18 halfway and is back at 1 at the end. The lambda keeps its own box, since Pop
// returns at once while Over still runs.
Routine Pop(Ref<Box> box, float seconds) {
    return Over(seconds, [box](float share) {
        if (box) box->SetScale(1 + 0.18f * std::sin(share * std::numbers::pi_v<float>));
    });
}

Routine FadeText(Ref<Text> text, float from, float to) {
    return Over(0.35f, [text, from, to](float share) {
        if (text) text->SetColor(text->Color().WithAlpha(Blend(from, to, share)));
    });
}

}  // namespace

void LoadingManager::OnCreate() {
    // A second one, made when its scene is loaded again, removes itself and leaves Instance alone.
    if (Instance) return Owner().Destroy();
    Instance = this;
    Owner().Keep();
}

void LoadingManager::OnStart() {
    if (AdsObject) {
        appOpen = AdsObject->Get<AppOpen>();
        interstitial = Interstitial::OfLoading = AdsObject->Get<Interstitial>();
        AdsObject->SetActive(true);
    }
    Start(LoadAppOpenAds());
}

void LoadingManager::OnFrame(float) {
    if (prossesLoading) LoadingUpdate();
}

// After the sequences, which hide the panel: the scene is drawn in the same frame.
void LoadingManager::OnLate(float) {
    // While this is true, CorvaGraphicsGuard throws away what it has measured.
    Graphics::SetCovered(
        LoadingPanel->Active() || screenFade->Color().a >= 1 || AdvertNetwork::Showing());
}

void LoadingManager::LoadYourScene(std::string_view sceneName) {
    if (prossesLoading) return;
    SceneLoad load = Scenes::Load(sceneName);
    if (load.Failed()) return;  // there is no such scene: the player stays where he is

    // Only now that the scene is known to exist is anything cut off.
    StopAll();
    load.Hold();
    Start(useStagedLoading ? LoadSceneStaged(load) : LoadScene(load));
}

void LoadingManager::RestartScene() {
    if (prossesLoading) return;
    SceneLoad load = Scenes::Load(World::ActiveScene().name);
    if (load.Failed()) return;

    StopAll();
    ++restartCounter;
    // With 3, restarts 3, 6 and 9 bring an advert. The test for 0 comes first, as it guards the
    // remainder.
    if (interstitial && adsFrequency != 0 && restartCounter % adsFrequency == 0) {
        load.Hold();
        Start(LoadWithAds(load));
    } else {
        Start(ReloadScene(load));
    }
}

void LoadingManager::LoadMenu() {
    StopAll();  // nobody releases the load that one of them may have held, so it is dropped
    // The stopped routine can no longer clear it, and later loads would be refused.
    prossesLoading = false;
    Start(LoadSceneMenu());
}

void LoadingManager::ShowInterstitialOnly(std::function<void()> onAdClosed) {
    if (interstitial)
        Start(ShowInterstitialRoutine(std::move(onAdClosed)));
    else if (onAdClosed)
        onAdClosed();
}

void LoadingManager::PrepareLoading() {
    ActualLoadPercentage = CurrentLerpPercentage = 0;
    prossesLoading = true;
    SetStage(0);
    Bar().SetScale(1);  // a load that was cut off may have left it in the middle of a pop
    ShowBar(0, 0);
    if (tipText) tipText->Set("");
    loadingInfo->Set("Loading...");
    LoadingPanel->SetActive(true);
}

void LoadingManager::LoadingUpdate() {
    // Limits the speed of the visible bar: at 30 points a second a frame of 0.02 s adds at most
    // 0.6.
    CurrentLerpPercentage = MoveTowards(
        CurrentLerpPercentage, ActualLoadPercentage, pointsPerSecond * Clock::RealFrameTime());
    const int shown = HalfEven<int>(CurrentLerpPercentage);
    ShowBar(CurrentLerpPercentage / 100, shown);
    if (stage == 1 && CurrentLerpPercentage >= 45) SetStage(2);
    // Without stages the words stay as they are from 95 to 99, and change to "Ready!" at 100.
    if (stage > 0)
        loadingInfo->Set(StageWords[stage - 1]);
    else if (shown < 95 || shown >= 100)
        loadingInfo->Set(Words(shown, 94));
}

void LoadingManager::ShowBar(double share, int percentage) {
    circle->SetFill(share);
    percent->Set(PercentText(percentage));
}

void LoadingManager::SetStage(int newStage) {
    stage = newStage;
    // Scale 1 undoes a pop that was cut off. For stage 2 the first two pills are coloured and the
    // second one pops.
    for (int i = 0; i < int(stagePills.size()); ++i) {
        stagePills[i]->SetColor(i < stage ? stageDoneColor : stageIdleColor);
        stagePills[i]->Get<Box>()->SetScale(1);
        if (i + 1 == stage) Start(Pop(stagePills[i]->Get<Box>(), 0.2f));
    }
}

Box& LoadingManager::Bar() const {
    return *circle->Get<Box>()->Parent();
}

// The game has only just begun. The menu is made behind the panel.
Routine LoadingManager::LoadAppOpenAds() {
    LoadingPanel->SetActive(true);
    Start(ScreenFadeOut(1));
    // While the player is asked about preferences that cannot be read, nothing is loaded yet.
    for (float passed = 0;
         passed < startSeconds || Scenes::Loading() || !Preferences::Unread().empty();
         passed += Clock::FrameTime()) {
        // The slower of time and loading counts: after 4 of 8 s a finished load still shows 50%.
        const float share = std::min(passed / startSeconds, Scenes::Progress());
        const int shown = Cut<int>(100 * share);
        ShowBar(share, shown);
        loadingInfo->Set(Words(shown, 97));
        co_await NextFrame();
    }
    ShowBar(1, 100);
    loadingInfo->Set("Ready!");
    if (appOpen) {
        GameAnalytics::AdAppOpenShow(appOpen->IsReady());
        appOpen->ShowAd();
    }
    LoadingPanel->SetActive(false);
    co_await ScreenFadeOut(fadeSpeed);
}

Routine LoadingManager::LoadSceneStaged(SceneLoad load) {
    PrepareLoading();
    if (featuredGame) featuredGame->Show();
    SetStage(1);
    if (tipText && !tips.empty()) tipRoutine = Start(TipLoop());
    // The visible bar lags behind its target, so 88 is enough where the target ends at 90.
    co_await FillBar(load, 90, 88);

    SetStage(3);
    // Both percentages are set together, so that LoadingUpdate has nothing to catch up and
    // pointsPerSecond does not slow the bar.
    co_await Over(0.4f, [this, from = CurrentLerpPercentage](float share) {
        ActualLoadPercentage = CurrentLerpPercentage = Blend(from, 100.0f, SmoothStep(share));
    });
    LoadingUpdate();
    co_await Pop(Bar(), 0.25f);

    load.Release();
    co_await load;
    co_await WaitForQuickFrames(3, 1.5f);

    // TipLoop does not end by itself while tipText exists.
    Stop(tipRoutine);
    stage = 0;
    prossesLoading = false;
    // StopAll may have cut off a fade halfway, which would leave the new scene dark.
    if (screenFade) screenFade->SetColor(screenFade->Color().WithAlpha(0));
    LoadingPanel->SetActive(false);
}

Routine LoadingManager::LoadScene(SceneLoad load) {
    PrepareLoading();
    if (featuredGame) featuredGame->Show();
    co_await FillBar(load, 85, 84);
    loadingInfo->Set("Almost done...");
    load.Release();
    co_await load;
    co_await FinishWhenSceneReady();
}

// Until the engine is ready, the player has seen enough of the panel, and the bar is full enough.
Routine LoadingManager::FillBar(SceneLoad load, float most, float enough) {
    float seen = 0;
    while (seen < minPlayLoadingTime || load.Progress() < EngineReady ||
           CurrentLerpPercentage < enough) {
        co_await NextFrame();
        // Frames of 0.1 s count half, so 10 s of panel then take 20.
        seen += std::min(Clock::RealFrameTime(), LongestFrame);
        const float target = most * Rise(Clamp01(seen / minPlayLoadingTime));
        // The target never pulls the bar back. Once it is reached and the engine is still busy, an
        // unstaged load creeps on towards 95 so as not to stand still, while a staged one waits at
        // its 90.
        if (ActualLoadPercentage < target)
            ActualLoadPercentage = target;
        else if (stage == 0 && seen >= minPlayLoadingTime)
            ActualLoadPercentage = Creep(ActualLoadPercentage, 95, 0.25f);
    }
}

Routine LoadingManager::LoadWithAds(SceneLoad load) {
    co_await ScreenFadeIn(2);
    co_await ShowInterstitial();
    load.Release();
    co_await ReloadScene(load);
}

Routine LoadingManager::ReloadScene(SceneLoad load) {
    PrepareLoading();
    while (!load.Done()) {
        // Progress 0.45 gives 85 * 0.5 = 42.5. There is no minimum time here.
        ActualLoadPercentage = CurrentLerpPercentage = 85 * Clamp01(load.Progress() / EngineReady);
        co_await NextFrame();
    }
    co_await FinishWhenSceneReady();
}

Routine LoadingManager::FinishWhenSceneReady() {
    co_await WaitForQuickFrames(5, 8);
    ActualLoadPercentage = 100;
    // OnFrame moves the bar meanwhile, so prossesLoading must still be set; without it this wait
    // would not end.
    co_await Until([this] { return CurrentLerpPercentage >= 99.5f; });
    CurrentLerpPercentage = 100;
    LoadingUpdate();
    co_await Frames(3);

    prossesLoading = false;
    LoadingPanel->SetActive(false);
    co_await ScreenFadeOut(1);
}

Routine LoadingManager::ShowInterstitialRoutine(std::function<void()> onAdClosed) {
    co_await ScreenFadeIn(2);
    co_await ShowInterstitial();
    co_await ScreenFadeOut(2);
    if (onAdClosed) onAdClosed();
}

Routine LoadingManager::ShowInterstitial() {
    GameAnalytics::AdInterstitialShow("loading", interstitial->IsReady());
    // Shared, since the advert may outlive this routine.
    const auto closed = std::make_shared<bool>(false);
    interstitial->ShowAd([closed] { *closed = true; });
    // Nothing else ends this wait, so it relies on ShowAd calling back whether or not an advert
    // was shown.
    co_await Until([closed] { return *closed; });
}

// A new scene stutters at first, which the player need not see.
Routine LoadingManager::WaitForQuickFrames(int count, float longest) {
    int quick = 0;
    for (float waited = 0; quick < count && waited < longest; co_await NextFrame()) {
        const float frame = Clock::RealFrameTime();
        // A single long hitch counts as 0.1 s, so it cannot use up the whole limit: with 1.5 there
        // are about 15 frames at least.
        waited += std::min(frame, 0.1f);
        // The quick frames must follow one another; a slow one starts the count anew.
        quick = frame < 0.07f && Graphics::Ready() ? quick + 1 : 0;
        if (ActualLoadPercentage < 99) ActualLoadPercentage = Creep(ActualLoadPercentage, 99, 0.9f);
    }
    Texture::ReleaseUnused();  // those of the scene before
}

Routine LoadingManager::LoadSceneMenu() {
    co_await ScreenFadeIn(2);
    LoadingPanel->SetActive(false);  // it still shows if a load was cut off
    stage = 0;
    if (interstitial) co_await ShowInterstitial();
    co_await Scenes::Load("menu");
    co_await WaitForQuickFrames(3, 1.5f);
    co_await ScreenFadeOut(1.5f);
}

std::vector<std::string> LoadingManager::TipsToShow() const {
    std::vector<std::string> library;
    if (useTipLibrary) library = Localization::Tips();
    if (library.empty()) {
        std::vector<std::string> own = tips;
        // Keeps the order but starts at random: from the second of three it is 2, 3, 1. The list
        // must not be empty, which LoadSceneStaged checks before it starts TipLoop.
        std::ranges::rotate(own, own.begin() + Random::Int(0, int(own.size()) - 1));
        return own;
    }
    for (int last = int(library.size()) - 1; last > 0; --last)
        std::swap(library[last], library[Random::Int(0, last)]);
    for (std::string& tip : library)
        tip = tipPrefix + tip;
    return library;
}

Routine LoadingManager::TipLoop() {
    const std::vector<std::string> shown = TipsToShow();
    for (size_t i = 0; tipText; ++i) {
        // Starts again after the last tip. With the default interval one takes 0.35 + 3.5 + 0.35 =
        // 4.2 s.
        tipText->Set(shown[i % shown.size()]);
        co_await FadeText(tipText, 0, 1);
        co_await RealSeconds(tipInterval);
        co_await FadeText(tipText, 1, 0);
    }
}

Routine LoadingManager::ScreenFadeIn(float speed) {
    // Starts at 0 whatever the alpha was, and ends at 1 or just above, which OnLate counts as
    // covered. Speed 2 takes half a second.
    for (float alpha = 0; alpha < 1; co_await NextFrame()) {
        alpha += Clock::FrameTime() * speed;
        screenFade->SetColor(screenFade->Color().WithAlpha(alpha));
    }
}

Routine LoadingManager::ScreenFadeOut(float speed) {
    for (float alpha = 1; alpha > 0; co_await NextFrame()) {
        alpha -= Clock::FrameTime() * speed;
        screenFade->SetColor(screenFade->Color().WithAlpha(alpha));
    }
}
