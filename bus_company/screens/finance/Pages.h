#pragma once

#include "bus_company/shell/Overlay.h"

// The pages of the finance screen. Each fills the area below its tabs.
void StatementPage(Overlay& ui, Box& area);
void PerformancePage(Overlay& ui, Box& area);
void LoansPage(Overlay& ui, Box& area);

namespace finance {

constexpr Colour GoodOrBad(Rupiah amount) {
    return amount < 0 ? Overlay::Red : Overlay::Green;
}

// A card with a golden heading.
Box& Panel(Box& area, const Span& span, std::string heading);

// A bar for each, from the left, in a panel with room for so many.
struct Profit {
    Rupiah amount;
    std::string name;  // of its time
};
void ProfitBars(Box& panel, const std::vector<Profit>& profits, size_t places);

}  // namespace finance
