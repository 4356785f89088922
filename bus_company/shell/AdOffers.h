#pragma once

#include "bus_company/shell/Overlay.h"

// What the company gets for an advert, and the popups and buttons that offer it.
class AdOffers : public OverlayPart {
public:
    std::string SponsorTitle() const;
    std::string SponsorCaption() const;
    void WatchAdBonus();
    void WatchInvestor();
    void WatchOvertime();
    void WatchFixNow(int busUid);
    void WatchPromo(const std::string& routeId);
    void WatchShortfall(Rupiah price, std::function<void()> after);  // which buys at last

    void RefreshFloats();  // buttons over the depot
    void CheckInvestorOffer();
    void ShowCashbackOffer(int busUid);
    void ServiceChoice(int busUid);

private:
    void ShowInvestorOffer();

    Ref<Box> sponsorFloat, fixFloat;
    int lastHealthSeen = 0;
};
