#pragma once

#include "bus_company/shell/CorvaUI.h"

// The pages of the finance screen. Each fills the area below its tabs.
void StatementPage(CorvaUI& ui, Box& area);
void PerformancePage(CorvaUI& ui, Box& area);
void LoansPage(CorvaUI& ui, Box& area);

namespace finance {

constexpr Colour GoodOrBad(Rupiah amount) {
    return amount < 0 ? CorvaUI::Red : CorvaUI::Green;
}

// A card with a golden heading.
Box& Panel(Box& area, const CorvaUI::Span& span, std::string heading);

}  // namespace finance
