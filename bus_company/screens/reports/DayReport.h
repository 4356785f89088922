#pragma once

#include "bus_company/shell/Overlay.h"

// Tells how the day went that has just been closed. It waits until the player has nothing else
// before him, and closes by itself.
class DayReport : public OverlayPart {
public:
    static constexpr int Order = Overlay::Order + 1;

    static bool On();
    static void SetOn(bool on);

    void OnCreate() override;
    void OnFrame(float) override;

private:
    void TryShow();
    void Show(const DayBook& book, const DayBook* before);
    void CountDown();
    void Dismiss();

    int pendingDay = -1;     // only the latest waits
    std::vector<int> built;  // buses that came from the coachbuilder since the last report
    Ref<Object> shown;       // the dialog, while it is this one
    Ref<Text> goOn;          // counts the seconds left
    double closeAt = 0;
    Subscription closedDays, newBuses;
};
