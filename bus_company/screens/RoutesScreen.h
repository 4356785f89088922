#pragma once

#include "bus_company/shell/Overlay.h"

#include <optional>

// On the left the buses, on the right the schedule of the chosen one.
class RoutesScreen : public OverlayPart {
public:
    void Fill(Box& body);
    void Choose(int busUid);
    Box& PoolTabs(Box& body, bool withAll);  // answers what is left of the body
    bool InRoutesPool(const BusState& bus) const;

    int selBus = -1;
    std::optional<std::string> routesPool;  // also of the map; none is all
    int routesFilter = 0;                   // all, in the pool, on the road

private:
    bool Passes(const BusState& bus, int filter) const;
    void FilterTabs(Box& column);
    void BusRow(Box& row, const BusState& bus);
    void ChooseBus();
};
