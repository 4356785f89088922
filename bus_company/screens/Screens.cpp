#include "bus_company/shell/CorvaUI.h"

#include <algorithm>

namespace {

// TX
constexpr CorvaUI::Screen Screens[] = {
    {"Dashboard", "Dashboard", &CorvaUI::Dashboard},
    {"Fleet", "Fleet", &CorvaUI::Fleet},
    {"Routes", "Routes & Schedule", &CorvaUI::Routes},
    {"Finance", "Finance", &CorvaUI::Finance},
    {"Staff", "Employees", &CorvaUI::StaffScreen},
    {"Workshop", "Workshop", &CorvaUI::Workshop},
    {"Map", "Operations Map", &CorvaUI::Map},
    {"Develop", "Company Development", &CorvaUI::Develop},
    {"Menu", "Settings", &CorvaUI::MenuScreen},
};

}  // namespace

const CorvaUI::Screen& CorvaUI::ScreenOf(std::string_view name) {
    const auto found = std::ranges::find(Screens, name, &Screen::name);
    return found == std::end(Screens) ? Screens[0] : *found;
}
