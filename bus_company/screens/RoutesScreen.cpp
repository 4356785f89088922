#include "bus_company/shell/CorvaUI.h"
#include "engine/base/TX.h"

#include <algorithm>

// The routes screen: on the left the buses, on the right the schedule of the chosen one.

namespace {

using UI = CorvaUI;

// TX
constexpr std::array Filters{"All", "In pool", "On the road"};

bool Passes(const UI& ui, const BusState& bus, int filter) {
    if (!ui.InRoutesPool(bus)) return false;
    return filter == 0 || ui.OutOfPool(bus) == (filter == 2);
}

void FilterTabs(UI& ui, Box& column) {
    const float width = (column.Width() - 8) / 3;
    for (int i = 0; i < int(Filters.size()); ++i) {
        const auto count = std::ranges::count_if(
            ui.sim->S.buses, [&](const BusState& bus) { return Passes(ui, bus, i); });
        ui.Btn(column, TX::T(Filters[i]) + " (" + Digits(count) + ")",
            {.pivot = {0, 0.5f},
                .pos = {float(i) * (width + 4), -20},
                .size = {width, 40},
                .font = 13,
                .color = ui.routesFilter == i ? UI::Gold : UI::CardHi},
            ui.Do([&ui, i] { ui.routesFilter = i; }));
    }
}

void BusRow(UI& ui, ScrollView& list, const BusState& bus) {
    const bool chosen = bus.uid == ui.selBus;
    Box& row = ui.Row(list, 62);
    if (chosen) {
        row.Get<Image>()->SetColor(UI::CardHi);
        ui.Stripe(row, UI::Gold);
    }
    ui.Wide(row, ui.sim->BusName(bus), {14, 8, 6, 24},
        {.font = 15, .color = chosen ? UI::Gold : UI::White, .bestFitFrom = 9});
    ui.Wide(row, ui.StatusText(bus), {14, 8, 32, 24},
        {.font = 12, .color = UI::Muted, .bestFitFrom = 9});
    row.Owner().Add<Button>().OnClick(ui.Do([&ui, uid = bus.uid] { ui.selBus = uid; }));
}

}  // namespace

void CorvaUI::Routes(Box& body) {
    constexpr float ListShare = 0.27f;
    if (sim->S.buses.empty()) return Empty(body, TX::T("Buy a bus first (Fleet > Buy bus)."));
    ChooseBus();
    LoadEdit(*sim->Bus(selBus));
    if (!sim->S.branches.empty()) PoolTabs(body, false);

    Box& column = Area(body, "Buses", {{0, 0}, {ListShare, 1}});
    FilterTabs(*this, column);
    ScrollView& list = Scroll(column, 46);
    for (const BusState& bus : sim->S.buses) {
        if (Passes(*this, bus, routesFilter)) BusRow(*this, list, bus);
    }
    if (list.content->Owner().Children().empty())
        Empty(*list.content, TX::T("No bus in this pool yet"));

    SchedulePanel(Area(body, "Schedule", {{ListShare, 0}, {1, 1}, {14, 0}}), *sim->Bus(selBus));
}

bool CorvaUI::InRoutesPool(const BusState& bus) const {
    return !routesPool || sim->PoolOf(bus) == *routesPool;
}

// The bus may have been sold or moved since the last time.
void CorvaUI::ChooseBus() {
    const auto& buses = sim->S.buses;
    if (!sim->Bus(selBus)) selBus = buses.begin()->uid;
    if (sim->S.branches.empty()) return routesPool.reset();
    if (routesPool && !std::ranges::count(sim->Pools(), *routesPool)) routesPool.reset();
    if (!routesPool) routesPool = sim->PoolOf(*sim->Bus(selBus));
    if (InRoutesPool(*sim->Bus(selBus))) return;
    const auto first = std::ranges::find_if(
        buses, [this](const BusState& bus) { return InRoutesPool(bus); });
    if (first != buses.end()) selBus = first->uid;
}

// What the player changes stays until he saves it or looks at another bus.
void CorvaUI::LoadEdit(const BusState& bus) {
    if (editFor == bus.uid) return;
    editFor = bus.uid;
    editRoute = bus.pendSched ? bus.pendRoute : bus.routeId;
    editPrice = bus.pendSched ? bus.pendPrice : bus.ticketPrice;
    editHour = bus.pendSched ? bus.pendHour : bus.departHour;
    editDaily = bus.pendSched ? bus.pendDaily : bus.autoDaily;
    editDays = CorvaSim::DaysOf(bus.pendSched ? bus.pendDays : bus.dayMask);
    if (editRoute.empty()) editRoute = FirstRouteOf(bus);
    const RouteDef* route = sim->D->Route(editRoute);
    if (editPrice < 1 && route) editPrice = sim->D->BaseTicket(*route, sim->Spec(bus).cls);
}

std::string CorvaUI::FirstRouteOf(const BusState& bus) const {
    const std::vector<RouteDef>& routes = sim->D->routes;
    const std::string city = sim->CityOf(bus);
    const auto first = [&](auto fits) { return std::ranges::find_if(routes, fits); };
    auto found = first(
        [&](const RouteDef& route) { return route.from == city && sim->RouteOffered(route); });
    if (found == routes.end())
        found = first([&](const RouteDef& route) { return route.from == city; });
    if (found == routes.end()) found = routes.begin();
    return found == routes.end() ? "" : found->id;
}

// Lies beside the panel's title and scrolls if there are many pools.
void CorvaUI::PoolTabs(Box& body, bool withAll) {
    constexpr float Gap = 8, CloseButton = 90;
    const Text& title = *body.Parent()->Owner().Below("Title")->Get<Text>();
    const float from = std::max(300.0f, title.WidthUnwrapped() + 36);

    Box& strip = Area(body, "PoolTabs", {{0, 1}, {1, 1}, {from, 8}, {-CloseButton, 52}});
    Box& tabs = strip.Add({.name = "Content", .anchor = {0, 0}, .size = {0, 44}});
    strip.Add({.name = "Ground", .color = Colour{0, 0, 0, 0}}).Fill();  // takes the drag
    strip.Owner().Child("Ground")->SetIndex(0);
    strip.Owner().Add<Clip>();
    ScrollView& scroll = strip.Owner().Add<ScrollView>();
    scroll.viewport = strip;
    scroll.content = tabs;
    scroll.horizontal = true;
    scroll.vertical = false;

    float x = 0, chosen = 0;  // the middle of that tab
    const auto tab = [&](std::string label, int buses, std::optional<std::string> pool) {
        label += " (" + Digits(buses) + ")";
        const float width = std::clamp(10 * float(CharCount(label)) + 36, 112.0f, 230.0f);
        Btn(tabs, label,
            {.anchor = {0, 0.5f},
                .pivot = {0, 0.5f},
                .pos = {x, 0},
                .size = {width, 42},
                .font = 16,
                .color = routesPool == pool ? Gold : CardHi},
            Do([this, pool] {
                routesPool = pool;
                editFor = -2;
            }));
        if (routesPool == pool) chosen = x + width / 2;
        x += width + Gap;
    };
    if (withAll) tab(TX::T("All"), int(sim->S.buses.size()), {});
    for (const std::string& pool : sim->Pools())
        tab(sim->PoolCity(pool), sim->BusesIn(pool), pool);
    tabs.SetSize({x, 44});
    const float room = std::max(0.0f, x - strip.Width());
    tabs.SetPos({-std::clamp(chosen - strip.Width() / 2, 0.0f, room), 0});
}
