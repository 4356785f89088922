#include "bus_company/screens/finance/Pages.h"
#include "engine/base/TX.h"

Box& finance::Panel(Box& area, const CorvaUI::Span& span, std::string heading) {
    Box& panel = CorvaUI::Card(area, span);
    CorvaUI::T(panel, std::move(heading),
        {.pos = {14, -8}, .size = {500, 22}, .font = 14, .color = CorvaUI::Gold});
    return panel;
}

void CorvaUI::Finance(Box& body) {
    // TX
    const std::vector<std::pair<const char*, const char*>> tabs = {{"Today", ""},
        {"Yesterday", "y"}, {"30 days", "m"}, {"Performance", "perf"}, {"Loans & rescue", "loan"}};

    SubTabs(body, tabs);
    Box& area = Area(body, "Page", {.rightTop = {0, -50}});
    if (sub == "perf") return PerformancePage(*this, area);
    if (sub == "loan") return LoansPage(*this, area);
    StatementPage(*this, area);
}
