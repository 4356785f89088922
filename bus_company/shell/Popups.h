#pragma once

#include "bus_company/shell/Overlay.h"

#include <deque>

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

    // A subsidy against each, and not answered yet. The one on the screen comes first.
    std::deque<EventState> offered;
};
