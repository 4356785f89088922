#pragma once

#include "bus_company/shell/Overlay.h"

// Whose company this is, when, how fast time goes, and how much money there is.
class TopBar : public OverlayPart {
public:
    void OnCreate() override;
    void Refresh();

private:
    void BuildCompanyName(Box& bar);
    void BuildClock(Box& bar);
    void BuildCash(Box& bar);
    void ShowRewards();

    Text *tCompany = nullptr, *tRep = nullptr, *tDate = nullptr, *tCash = nullptr,
         *tHealth = nullptr;
    Image* healthChip = nullptr;
    std::vector<Button*> speedBtns;
    Button* giftBtn = nullptr;  // REWARDS
    Text* giftBadge = nullptr;
};
