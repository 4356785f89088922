/*
 * Shows the sub-tabs of the develop screen and hands the area below them to one page function, and
 * offers the pages a common office cost text and VIEW button.
 */
#include "bus_company/screens/develop/DevelopScreen.h"

#include "bus_company/screens/develop/Pages.h"
#include "engine/base/TX.h"

std::string OfficeCost(Rupiah perDay) {
    return TX::F("Office cost Rp {0}/day", CorvaSim::RpShort(perDay));
}

void AddViewButton(Overlay& ui, Box& row, float fromRight, const std::string& place) {
    // Without a handler there is nothing to call, so the row goes without its button.
    if (!Overlay::OnViewPool) return;
    Button& view = Overlay::RowBtn(
        row, "VIEW", fromRight, {160, 50}, Overlay::CardHi, [&ui, place] {
            ui.Click();
            ui.Close();
            Overlay::OnViewPool(place);
        });
    view.Owner().name = "View_" + place;
}

void DevelopScreen::Fill(Box& body) {
    // TX
    const std::vector<std::pair<const char*, const char*>> tabs = {{"Main pool", ""},
        {"Branch pools", "branch"}, {"Rest stops", "rest"}, {"PO targets", "target"}};

    ui->SubTabs(body, tabs);
    Box& area = Area(body, "Page", {.rightTop = {0, -50}});
    if (ui->sub == "branch") return BranchesPage(*ui, area, island);
    if (ui->sub == "rest") return RestStopsPage(*ui, area);
    if (ui->sub == "target") return TargetsPage(*ui, area);
    // Also catches any sub that none of the lines above knows.
    MainPoolPage(*ui, area);
}
