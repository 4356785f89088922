#pragma once

#include "engine/canvas/Text.h"
#include "engine/scenes/Scenes.h"

class AppOpen;
class FeaturedGame;
class Interstitial;

// The loading screen. There is one in a run, and scenes change behind it.
class LoadingManager : public Component {
public:
    static inline Ref<LoadingManager> Instance;

    Ref<Object> LoadingPanel;  // active while it shows
    Ref<Image> circle;         // its fill is what has been loaded
    Ref<Text> percent, loadingInfo, tipText;
    std::vector<Ref<Image>> stagePills;
    Ref<Image> screenFade;  // covers the scene, but not the panel; only its alpha changes

    Ref<FeaturedGame> featuredGame;
    Ref<Object> AdsObject;  // off until the game has begun; its adverts load from then on
    int adsFrequency = 3;   // restarts from one advert to the next; 0 is never

    // Each bar lasts as long as there is something to load, and at least so many seconds.
    float startSeconds = 8, minPlayLoadingTime = 10;
    float pointsPerSecond = 30;  // of a bar's hundred, at most, or it would jump
    float fadeSpeed = 0.5f;      // with which the first menu comes out of the dark
    bool useStagedLoading = true;
    Colour stageDoneColor{1, 0.29f, 0}, stageIdleColor{1, 1, 1, 0.25f};
    float tipInterval = 3.5f;
    std::vector<std::string> tips{
        "Follow the GPS line to reach your destination faster.",
        "Change rims, livery and body kits in the Garage.",
        "Traffic in Indonesia keeps left - stay in your lane.",
        "Stop at red lights at big junctions.",
        "Slow down at railway crossings when the gate closes.",
        "Check your mirrors before changing lanes.",
        "Turn on the headlights when it gets dark.",
        "Finish your trip to earn income and buy new cars.",
    };
    bool useTipLibrary = true;  // the packaged ones in the player's language, where there are any
    std::string tipPrefix = "<color=#FFC400>TIP</color>   ";  // of those

    void LoadYourScene(std::string_view sceneName);  // not while another one is being loaded
    void RestartScene();                             // the same
    void LoadMenu();                                 // at any time: it cuts off what is under way
    void ShowInterstitialOnly(std::function<void()> onAdClosed);  // between two black fades

    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float) override;
    void OnLate(float) override;

private:
    void PrepareLoading();
    void LoadingUpdate();
    void ShowBar(double share, int percentage);
    void SetStage(int newStage);
    Box& Bar() const;

    Routine LoadAppOpenAds();
    Routine LoadSceneStaged(SceneLoad load);
    Routine LoadScene(SceneLoad load);
    Routine LoadWithAds(SceneLoad load);
    Routine ReloadScene(SceneLoad load);
    Routine FillBar(SceneLoad load, float most, float enough);
    Routine FinishWhenSceneReady();
    Routine LoadSceneMenu();
    Routine ShowInterstitialRoutine(std::function<void()> onAdClosed);
    Routine ShowInterstitial();
    Routine WaitForQuickFrames(int count, float longest);

    std::vector<std::string> TipsToShow() const;
    Routine TipLoop();
    Routine ScreenFadeIn(float speed);
    Routine ScreenFadeOut(float speed);

    Ref<AppOpen> appOpen;
    Ref<Interstitial> interstitial;
    int restartCounter = 0;

    float ActualLoadPercentage = 0, CurrentLerpPercentage = 0;  // the second follows the first
    bool prossesLoading = false;
    int stage = 0;  // 1 to 3 in a staged load
    Sequence tipRoutine;
};
