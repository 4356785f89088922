#include "bus_company/screens/develop/Pages.h"

void AddViewButton(CorvaUI& ui, Box& row, float fromRight, const std::string& place) {
    if (!CorvaUI::OnViewPool) return;
    Button& view = CorvaUI::RowBtn(
        row, "VIEW", fromRight, {160, 50}, CorvaUI::CardHi, [&ui, place] {
            ui.Click();
            ui.Close();
            CorvaUI::OnViewPool(place);
        });
    view.Owner().name = "View_" + place;
}

void CorvaUI::Develop(Box& body) {
    // TX
    const std::vector<std::pair<const char*, const char*>> tabs = {{"Main pool", ""},
        {"Branch pools", "branch"}, {"Rest stops", "rest"}, {"PO targets", "target"}};

    SubTabs(body, tabs);
    Box& area = Area(body, "Page", {.rightTop = {0, -50}});
    if (sub == "branch") return BranchesPage(*this, area);
    if (sub == "rest") return RestStopsPage(*this, area);
    if (sub == "target") return TargetsPage(*this, area);
    MainPoolPage(*this, area);
}
