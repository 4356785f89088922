#include "bus_company/screens/CorvaUI.h"
#include "bus_company/screens/FleetScreen.h"
#include "bus_company/screens/RoutesScreen.h"
#include "bus_company/screens/Settings.h"
#include "bus_company/screens/StaffScreen.h"
#include "bus_company/screens/WorkshopScreen.h"
#include "bus_company/screens/develop/DevelopScreen.h"
#include "bus_company/screens/finance/FinanceScreen.h"
#include "bus_company/screens/map/OperationsMap.h"
#include "bus_company/shell/Dashboard.h"

namespace {

template <class T> void Fill(Overlay& ui, Box& body) {
    ui.Part<T>().Fill(body);
}

// TX
constexpr Overlay::Screen Screens[] = {
    {"Dashboard", "Dashboard", Fill<Dashboard>},
    {"Fleet", "Fleet", Fill<FleetScreen>},
    {"Routes", "Routes & Schedule", Fill<RoutesScreen>},
    {"Finance", "Finance", Fill<FinanceScreen>},
    {"Staff", "Employees", Fill<StaffScreen>},
    {"Workshop", "Workshop", Fill<WorkshopScreen>},
    {"Map", "Operations Map", Fill<OperationsMap>},
    {"Develop", "Company Development", Fill<DevelopScreen>},
    {"Menu", "Settings", Fill<SettingsScreen>},
};

}  // namespace

std::span<const Overlay::Screen> CorvaUI::AllScreens() {
    return Screens;
}
