/*
 * Lists the roadside restaurants from a fixed table, one row for each, and says how many of the
 * player's buses run by way of its town. The count is taken while drawing.
 */
#include "bus_company/look/Words.h"
#include "bus_company/screens/develop/Pages.h"
#include "bus_company/sim/tables/RestStops.h"
#include "engine/base/TX.h"

void RestStopsPage(Overlay& ui, Box& area) {
    using UI = Overlay;
    ScrollView& list = UI::Scroll(area);
    UI::Wide(UI::Row(list, 52),
        TX::T("Long-distance buses stop at roadside restaurants for meals and rest. Your buses on "
              "routes through these towns stop here."),
        {20, 20, 4, 44}, {.font = 13, .color = UI::Muted, .align = Align::Left, .bestFitFrom = 9});
    for (const RestStop& stop : RestStops) {
        const size_t buses = BusesVia(*ui.sim, stop.city).size();
        Box& row = UI::Row(list, 84);
        // The right margin of 200 keeps both texts clear of the view button, which is placed 96
        // from the right edge.
        UI::Wide(row, stop.name + Aside(stop.city), {20, 200, 8, 28},
            {.font = 19, .color = buses > 0 ? UI::Gold : UI::White, .bestFitFrom = 11});
        UI::Wide(row,
            std::string(stop.corridor) + "\n" +
                (buses > 0 ? TX::F("{0} of your buses are stopping here", buses)
                           : TX::T("None of your buses pass here right now")),
            {20, 200, 36, 44}, {.font = 13, .color = UI::Muted, .bestFitFrom = 9});
        // The place is asked for by the prefix "rm:" followed by the stop's id.
        AddViewButton(ui, row, 96, std::string("rm:") + stop.id);
    }
}
