#pragma once

#include "app/motion/UIWiggle.h"
#include "app/panels/PanelMotion.h"
#include "engine/base/Date.h"
#include "engine/canvas/Text.h"

#include <array>

// Coins for coming back: one claim a day, and seven days in a row are worth more and more. A missed
// day begins again with the first.
class DailyRewardManager : public Component {
public:
    static inline bool hasShownThisSession = false;  // by itself
    static constexpr std::array coinRewards{
        100'000, 150'000, 200'000, 300'000, 400'000, 600'000, 1'000'000};

    static constexpr const char* STREAK_KEY = "Game_Daily_Streak";
    static constexpr const char* LAST_CLAIM_KEY = "Game_Daily_LastClaim";
    static constexpr const char* FIRST_TIME_KEY = "Game_First_Time_Setup";

    Ref<Object> rewardPanel;
    Ref<Box> panelContent;
    Ref<Text> mainTitleText, progressText, timerText;
    // One for each day, with an outline and with parts named "DayText", "RewardText", "CheckMark"
    // and "TodayGlow"; "Rays" belong to the last.
    std::vector<Ref<Object>> daySlots;
    Ref<Object> buttonSet, timerSet;  // to claim, or the time until one can
    std::vector<Ref<UIWiggle>> attentionWiggles;
    float animDuration = 0.3f;
    Colour activeOutlineColor{1, 0.5f, 0}, lockedOutlineColor{0.5f, 0.5f, 0.5f};

    int currentStreak = 0;  // the next day to claim, from 0
    bool canClaimToday = false;
    bool isProcessingClaim = false;
    bool timeManipulationDetected = false;  // the clock stands before the last claim

    void ShowDailyReward();
    void ClosePanel();
    void ClaimNormal();
    void ClaimDouble();  // for an advert
    void CheckRewardStatus();
    void Debug_ResetTime();
    void Debug_ResetAll();

    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float) override;
    void OnDisable() override { isProcessingClaim = false; }

private:
    void Claim(int day, int amount, bool doubled);
    Routine FreeClaimAfterAdvert();
    void UpdateVisuals();
    void Shine();
    void CountDown();

    std::vector<Ref<Text>> dayTexts, rewardTexts;
    std::vector<Ref<Object>> checkMarks;
    std::vector<Ref<Image>> todayGlows;
    Ref<Box> day7Rays;
    PanelMotion motion;
    Subscription others;  // modes, in which he may claim it
    std::optional<Date> lastClaim;  // local time
};
