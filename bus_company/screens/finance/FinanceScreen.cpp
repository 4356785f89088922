/*
 * Sets up the tabs of the finance screen and hands the rest of the body to the page that ui->sub
 * names. Any value but "perf" and "loan" goes to the statement page, which therefore serves all
 * three periods.
 */
#include "bus_company/screens/finance/FinanceScreen.h"

#include "bus_company/screens/finance/Pages.h"
#include "engine/base/TX.h"

Box& finance::Panel(Box& area, const Span& span, std::string heading) {
    Box& panel = Overlay::Card(area, span);
    Overlay::T(panel, std::move(heading),
        {.pos = {14, -8}, .size = {500, 22}, .font = 14, .color = Overlay::Gold});
    return panel;
}

void FinanceScreen::Fill(Box& body) {
    // TX
    const std::vector<std::pair<const char*, const char*>> tabs = {{"Today", ""},
        {"Yesterday", "y"}, {"30 days", "m"}, {"Performance", "perf"}, {"Loans & rescue", "loan"}};

    ui->SubTabs(body, tabs);
    Box& area = Area(body, "Page", {.rightTop = {0, -50}});
    if (ui->sub == "perf") return PerformancePage(*ui, area);
    if (ui->sub == "loan") return LoansPage(*ui, area);
    StatementPage(*ui, area);
}
