#pragma once

#include "bus_company/shell/Overlay.h"

#include <optional>

// The company works on while the game is closed. Whoever comes back hears what happened.
class WelcomeBack : public OverlayPart {
public:
    static constexpr int Order = Overlay::Order + 2;  // after the report of the day

    void OnFrame(float) override;
    void Show(const CorvaSim::AwayResult& result);

private:
    void CountAbsence();
    void OfferAgain();
    void AddOffers(Box& card);
    void Collect();

    std::optional<CorvaSim::AwayResult> told;  // the last one, as long as the game is open
};
