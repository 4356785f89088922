/*
 * Builds the panel of the daily reward and hands its parts to the manager that fills and runs it.
 * The texts with changing content start empty, since the manager writes them whenever it checks
 * its state. Names, outlines and the order of the slots are what the manager relies on to find the
 * parts again.
 */
#include "app/panels/Card.h"
#include "app/wallet/DailyRewardManager.h"
#include "app/wallet/WalletScreen.h"

namespace {

constexpr float Gap = 12, SlotWidth = 120, SlotHeight = 236, LastWidth = 190;

Object& AddSlot(Box& card, float x, bool last) {
    const float width = last ? LastWidth : SlotWidth, middle = width / 2;
    Box& slot = card.Add({.name = "Day",
        .pos = {x, -148},
        .size = {width, SlotHeight},
        .color = Field,
        .corner = 14});
    // UpdateVisuals colours this outline without asking whether there is one.
    slot.Owner().Add<Outline>();

    const float2 coin{middle, -122};
    if (last) AddIcon(slot, "Rays", coin, 190, Gold.WithAlpha(0.5f));
    // The manager looks for "TodayGlow" and "CheckMark", so these two are renamed from their
    // pictures.
    AddIcon(slot, "Glow", coin, width * 1.1f, Gold).Owner().name = "TodayGlow";
    AddIcon(slot, "Coin", coin, last ? 108 : 76);
    AddIcon(slot, "Check", {middle + 28, -150}, 36).Owner().name = "CheckMark";

    const auto write = [&](const char* name, float y, int font, Colour color) {
        // Leaves 6 on either side of the text, whatever the width of the slot.
        AddText(slot, "",
            {.name = name,
                .pos = {6, y},
                .size = {width - 12, 30},
                .font = font,
                .color = color,
                .align = Align::Centre,
                .bestFitFrom = 12});
    };
    write("DayText", -14, 20, Quiet);
    write("RewardText", -192, last ? 28 : 24, Cream);
    return slot.Owner();
}

}  // namespace

DailyRewardManager& BuildDailyReward(Box& screen) {
    // Added first because the buttons refer to it. Its daySlots have to be filled before its
    // OnCreate goes through them.
    DailyRewardManager& reward = screen.Owner().Add<DailyRewardManager>();
    Box& card = AddCard(screen, "DailyReward", {1046, 560}, [&reward] { reward.ClosePanel(); });
    // The parent is switched on and off as a whole; the card is the content that moves within it.
    reward.rewardPanel = card.Parent()->Owner();
    reward.panelContent = card;

    const auto centred = [&card](const char* name, float y, int font, Colour color) -> Text& {
        return AddText(card, "",
            {.name = name,
                .anchor = {0.5f, 1},
                .pos = {0, y},
                .size = {800, 48},
                .font = font,
                .color = color,
                .align = Align::Centre});
    };
    reward.mainTitleText = centred("Title", -30, 42, Gold);
    reward.progressText = centred("Progress", -82, 22, Quiet);

    for (size_t i = 0; i < reward.coinRewards.size(); ++i) {
        const bool last = i + 1 == reward.coinRewards.size();
        // Slots begin 132 apart. The last starts at 32 + 6 * 132 = 824 and, being 190 wide, ends
        // at 1014, which leaves 32 on the right of the 1046 as on the left.
        reward.daySlots.push_back(AddSlot(card, 32 + float(i) * (SlotWidth + Gap), last));
    }

    // Shares its place at the bottom with the box named Wait. The manager shows one of them at a
    // time, by whether there is something to claim.
    Box& buttons = card.Add(
        {.name = "Buttons", .anchor = {0.5f, 0}, .pos = {0, 40}, .size = {740, 76}});
    reward.buttonSet = buttons.Owner();
    AddButton(buttons, "CLAIM",
        {.pos = {180, -38}, .size = {320, 72}, .font = 28, .color = Field, .corner = 14},
        [&reward] { reward.ClaimNormal(); })
        .onEnter = true;
    const Button& claimDouble = AddIconButton(buttons, "CLAIM DOUBLE", "Watch",
        GoldenButton({540, -38}), [&reward] { reward.ClaimDouble(); });
    // Only the button with the advert wiggles, and only while a claim is open.
    reward.attentionWiggles = {claimDouble.Owner().Add<UIWiggle>()};

    Box& wait = card.Add({.name = "Wait", .anchor = {0.5f, 0}, .pos = {0, 34}, .size = {740, 84}});
    reward.timerSet = wait.Owner();
    AddText(wait, "Next reward",
        {.size = {740, 28}, .font = 20, .color = Quiet, .align = Align::Centre});
    // Shows the remaining time or, when the clock stands before the last claim, the longer
    // warning.
    reward.timerText = AddText(wait, "",
        {.name = "Timer",
            .pos = {0, -28},
            .size = {740, 52},
            .font = 40,
            .color = Cream,
            .align = Align::Centre,
            .bestFitFrom = 20});
    return reward;
}
