#pragma once

#include "app/panels/PanelMotion.h"
#include "driving/menu/MenuKit.h"
#include "engine/base/Date.h"
#include "engine/sound/SoundSource.h"

// A wheel of fortune on a truck's own wheel. The player has one spin a day, and up to five more for
// adverts. What he wins is drawn when the spin begins, and paid when the wheel stands.
//
// It runs on while the game is paused.
class SpinWheelManager : public Component, public MenuKit {
public:
    static constexpr int MaxAdSpinsPerDay = 5;
    static constexpr float SegmentAngle = 45;

    bool canFreeSpin = false, isSpinning = false;
    bool timeManipulationDetected = false;  // the clock stands before the last free spin
    int adSpinsUsed = 0;                    // today
    int lastPrizeIndex = -1;

    static SpinWheelManager& Make(int order);  // on a screen of its own
    void ShowOnHome(Box& place);               // the button that opens it
    void ShowSpinWheel();
    void ClosePanel();
    void SpinFree();
    void SpinWithAd();
    void ClaimResult();  // only closes: the coins are there already
    void CheckSpinStatus();

    void OnStart() override;
    void OnFrame(float) override;
    void OnDisable() override;

private:
    // ---- Who may spin, and what for ----
    void WinAdSpin();
    void UpdatePendingAdSpin();
    void StartSpin(int prize, bool withAd);
    Routine SpinRoutine(int prize, bool withAd);
    int Draw();
    void PayOut();

    // ---- SpinWheelScreen.cpp ----
    void Build();
    void BuildWheel(Box& place);
    void BuildButtons(Box& bar);
    void BuildResult();
    void RefreshUI();
    void UpdateTimerToMidnight();

    // ---- SpinWheelShow.cpp ----
    void MoveDecorations(float dt);
    Routine TurnTo(int prize);
    void Turn(float degrees);
    void ShowResult(int prize);
    Routine CountUp(int amount);
    Routine MakeFanfare();
    void PlayFanfare();

    struct Popup {
        Ref<Object> panel;
        Ref<Box> content;
        PanelMotion motion;
    };
    Popup spin, result;
    Ref<Box> wheel, lights, burst, resultGlow, homeWheelIcon, freeBadge;
    Ref<Text> timerText, adSpinCountText, resultTitleText, resultAmountText;
    Ref<Object> timerSet;
    Ref<Button> freeSpinButton, adSpinButton, closeButton;

    std::optional<Date> lastFree;  // local time
    int adPrize = -1;              // drawn for an advert; the wheel has yet to turn for it
    double adSpinReadyTime = 0;
    float angle = 0;  // of the wheel, counterclockwise
    double lastTick = 0;
    float lightTime = 0;
    bool lightPhase = false;
    Ref<Sound> fanfare;
};
