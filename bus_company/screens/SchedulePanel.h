#pragma once

#include "bus_company/shell/Overlay.h"

// The schedule of one bus. Every press changes only what is being edited; the two buttons below
// hand it over to the company.
class SchedulePanel : public OverlayPart {
public:
    void Fill(Box& area, const BusState& bus);
    bool OutOfDate() const;  // the bus can leave by now, or no longer
    static Rupiah RoundTripRevenue(Rupiah price, int passengers);

    Schedule edit;     // as the player has changed it, until he saves it or looks at another bus
    int editFor = -2;  // the bus; any other number loads it anew

private:
    void LoadEdit(const BusState& bus);
    std::string FirstRouteOf(const BusState& bus) const;
    void PriceBox(Box& box, const BusState& bus, const RouteDef* route);
    void HourBox(Box& box);
    void DaysRow(Box& row, const std::string& rest, float height);
    void ActionRow(Box& area, const BusState& bus);
    bool CanDepart(const BusState& bus) const;
    void SaveSchedule(int busUid);
    void DepartNow(int busUid);

    // Says for a moment why the price can't go any further.
    void PriceNote(int busUid, std::string words);
    struct {
        std::string words, route;
        int bus = -1;
        double until = 0;
    } priceNote;
    Sequence priceNoteEnd;
    bool readyOnShow = false;
};
