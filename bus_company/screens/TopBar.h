#pragma once

#include "bus_company/shell/Overlay.h"

// Whose company this is, when, how fast time goes, and how much money there is.
class TopBar : public OverlayPart {
public:
    void OnCreate() override;
    void Refresh();

private:
    void BuildCompanyName();
    void BuildClock();
    void BuildCash();
    void ShowStanding();
    void ShowRewards();

    Box* bar = nullptr;
    Text *tCompany = nullptr, *tRep = nullptr, *tDate = nullptr, *tCash = nullptr,
         *tHealth = nullptr, *tVersion = nullptr;
    Image* healthChip = nullptr;
    std::vector<Button*> speedBtns;
    Button* giftBtn = nullptr;  // REWARDS
    Text* giftBadge = nullptr;
};
