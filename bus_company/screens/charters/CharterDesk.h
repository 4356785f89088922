#pragma once

#include "bus_company/shell/Overlay.h"

// Groups that want a bus for some days, and the bus that the player sends them. It remembers both
// choices while he looks at other screens.
class CharterDesk : public OverlayPart {
public:
    void Fill(Box& body);  // a tab of the fleet screen
    void WatchForVip();    // an advert that finds a group which pays more

private:
    const CharterOffer* Chosen();
    std::vector<const BusState*> Ranked(const CharterOffer& offer) const;
    const BusState* ChosenBus(const CharterOffer& offer);
    void Requests(Box& panel, const CharterOffer* chosen);
    void RequestRow(ScrollView& list, const CharterOffer& offer, bool chosen);
    void Bus(Box& panel, const CharterOffer& offer);
    void Terms(Box& panel, const CharterOffer& offer, const BusState& bus);
    void Away(Box& panel) const;
    void Cycle(int offerId, int direction);

    void PickBus(int offerId);
    void PickRow(ScrollView& list, const CharterOffer& offer, const BusState& bus);

    int request = -1, busUid = -1;
};
