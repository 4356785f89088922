#pragma once

#include "bus_company/shell/Overlay.h"

// What the player has to hear at once.
class Popups : public OverlayPart {
public:
    void ShowEvent(const EventState& event);
    void CheckNotice45();
    void ShowNotice45();
    void ShowBankrupt();

    void OnFrame(float) override;

private:
    bool NothingElseOpen() const;
};
