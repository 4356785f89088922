#pragma once

#include "bus_company/screens/SchedulePanel.h"

// The dialog in which the player chooses a route for one bus. What each would bring is worked out
// once, when it opens; after that the player only looks at the rows in other ways.
class RoutePicker : public OverlayPart {
public:
    void Open(int busUid);

    struct RpRow {
        const RouteDef* r = nullptr;
        std::string prov, isl, low;  // of the destination; what the search looks at
        int pax = 0, comp = 0;
        int trips = 1, days = 1;  // round trips a day, or days for one
        CorvaSim::Share share;
        Rupiah price = 0, rev = 0, cost = 0, trip = 0, perDay = 0;
        bool multi = false;  // several round trips a day
        bool cur = false;    // the bus drives it now
    };

    void OnCreate() override;
    void OnFrame(float) override;  // the list follows shortly after the last letter

private:
    void BuildRpCache(const BusState& bus);
    void RpHeader(Box& card, const BusState& bus);
    void RpSearchBox(Box& card);
    void RpSorts(Box& card, float width);
    void RpChips(Box& card, float width);
    void RpRedraw();
    void SortShown();
    void FillRouteList();
    void RouteRow(const RpRow& row);
    void RpSelect(const std::string& routeId);
    void FillRpPanel();
    void RpFacts(Box& panel, const RpRow& row);
    void ChooseRoute(const std::string& routeId);
    struct RpDrawn {
        std::string routeId;
        Ref<Box> box, mark;
    };
    int rpBus = -1;
    std::shared_ptr<const CorvaData> rpData;
    std::vector<RpRow> rpAll;
    std::vector<const RpRow*> rpShown;
    std::vector<RpDrawn> rpRows;
    Ref<ScrollView> rpList;
    Ref<Box> rpPanel;
    std::string rpSel;
    int rpLimit = RpPage, rpSeats = 1;
    Rupiah rpBestFrom = 0, rpMost = 1;  // a day
    double rpSearchAt = -1;
    SchedulePanel* schedule = nullptr;  // gets the chosen route
};
