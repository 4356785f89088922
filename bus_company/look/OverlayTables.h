#pragma once

#include "bus_company/look/CorvaTheme.h"
#include "engine/base/Math.h"

#include <array>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// What the company's screens share. CorvaUI has it as a base, so everybody reads CorvaUI::Tabs.
// The texts are English and are translated where they are shown.
struct OverlayTables : CorvaTheme {
    // TX
    static constexpr std::array<const char*, 10> Tabs{"Dashboard", "Fleet", "Dealer", "Routes",
        "Finance", "Staff", "Workshop", "Map", "Develop", "Menu"};
    static constexpr float StripColW = 150;  // the narrowest tab of a pool
    static constexpr float ModalMarginX = 60, ModalMarginY = 48;
    static constexpr float ReportAutoSeconds = 8;  // then the report of the day closes by itself

    // Days count from Sunday, but a list of them begins on Monday.
    // TX
    static constexpr std::array<const char*, 7> DayShort{
        "Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
    static constexpr std::array<const char*, 7> DayFull{
        "Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};
    static constexpr std::array<int, 7> DayOrder{1, 2, 3, 4, 5, 6, 0};
    static std::string DaysText(int mask);  // translated

    // TX
    static constexpr std::array<const char*, 3> CrewSlotName{
        "Driver", "Second driver", "Conductor"};

    // The route picker. Until the game ends it remembers what was looked for; "" is everywhere.
    // TX
    static constexpr std::array<const char*, 7> RpIslands{
        "", "Java", "Bali", "Nusa Tenggara", "Sumatra", "Kalimantan", "Sulawesi"};
    static constexpr std::array<const char*, 4> RpSorts2{
        "Most profit", "Nearest", "Busiest", "A-Z"};
    static constexpr int RpPage = 30;  // rows
    static constexpr float RpSearchDelay = 0.25f;
    static inline std::string rpSearch, rpIsland, rpProv;
    static inline int rpSort = 0;

    // The map. Its picture is so many times as wide as the view at each zoom step.
    static constexpr std::array<float, 7> MapZoomW{1, 2.29f, 3.44f, 5.01f, 7.16f, 10.74f, 15.75f};
    static constexpr int FocusZoom = 5;              // near enough to see a single bus
    static int LabelledFrom(std::string_view city);  // the zoom step that has room for its name
    static bool MajorCity(std::string_view city) { return LabelledFrom(city) == 0; }
    enum class Side { Usual, Left, Right, Below, Above };
    static Side LabelSide(std::string_view city);
    static inline std::map<std::string, std::vector<float2>> chainCache;  // roads, by "from>to"

    // The tutorial, by step: what it says, and the tab that it points at.
    // TX
    static constexpr std::array<const char*, 9> TutText{"",
        "Open FLEET, then BUY BUS. A used microbus or medium bus is a safe start.",
        "Open STAFF, then RECRUIT and hire a driver. He will be assigned to your bus "
        "automatically.",
        "Open ROUTES and assign a driver to your bus.",
        "In ROUTES pick a destination, set the ticket price and departure time. Watch the "
        "forecast: price too high = empty seats.",
        "Press DEPART NOW, or keep AUTO on: the bus waits in the pool and departs every "
        "day exactly at the schedule time. Passengers board at the bus door, then the bus leaves "
        "through the EXIT gate.",
        "The bus is on the road. Open the MAP and click the bus in the list to zoom in on "
        "it. Use 2x or 4x speed to wait faster.",
        "The bus is back! Open FINANCE to see ticket revenue, fuel, toll and your profit.",
        "Great! Next goals: service buses, hire drivers, open routes and upgrade the garage in "
        "DEVELOP. Liveries and mods: press MODIFY on a bus in FLEET (free with an ad)."};
    static constexpr std::array<const char*, 9> TutTab{
        "", "Fleet", "Staff", "Routes", "Routes", "Routes", "Map", "Finance", "Develop"};

    static inline bool targetTour = false;  // the targets screen shows those of the tours

    // Shows a depot or a rest stop in the world: "" is home, "rm:" stands before a rest stop. None
    // outside the company's world.
    static inline std::function<void(const std::string& id)> OnViewPool;
};
