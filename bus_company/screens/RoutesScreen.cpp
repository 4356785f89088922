#include "bus_company/screens/RoutesScreen.h"

#include "bus_company/look/LongList.h"
#include "bus_company/screens/Guide.h"
#include "bus_company/screens/SchedulePanel.h"
#include "bus_company/shell/BusTexts.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

// TX
constexpr std::array Filters{"All", "In pool", "On the road"};

}  // namespace

void RoutesScreen::Choose(int busUid) {
    selBus = busUid;
    routesPool.reset();  // it may stand in another city than the bus before
}

void RoutesScreen::Fill(Box& whole) {
    constexpr float ListShare = 0.27f;
    if (sim->S.buses.empty()) return Empty(whole, TX::T("Buy a bus first (Fleet > Buy bus)."));
    ChooseBus();
    Box& body = sim->S.branches.empty() ? whole : PoolTabs(whole, false);

    Box& column = Area(body, "Buses", {{0, 0}, {ListShare, 1}});
    FilterTabs(column);
    ScrollView& list = Scroll(column, 46);
    std::vector<int> uids;
    for (const BusState& bus : sim->S.buses) {
        if (Passes(bus, routesFilter)) uids.push_back(bus.uid);
    }
    LongList::Add(list, 62, uids.size(), [this, uids](Box& row, size_t place) {
        if (const BusState* bus = sim->Bus(uids[place])) BusRow(row, *bus);
    });
    if (uids.empty()) Empty(*list.content, TX::T("No bus in this pool yet"));

    ui->Part<SchedulePanel>().Fill(
        Area(body, "Schedule", {{ListShare, 0}, {1, 1}, {14, 0}}), *sim->Bus(selBus));
}

bool RoutesScreen::InRoutesPool(const BusState& bus) const {
    return !routesPool || sim->PoolOf(bus) == *routesPool;
}

bool RoutesScreen::Passes(const BusState& bus, int filter) const {
    return InRoutesPool(bus) && (filter == 0 || OutOfPool(*sim, bus) == (filter == 2));
}

void RoutesScreen::FilterTabs(Box& column) {
    const float width = (column.Width() - 8) / 3;
    for (int i = 0; i < int(Filters.size()); ++i) {
        const auto count = std::ranges::count_if(
            sim->S.buses, [&](const BusState& bus) { return Passes(bus, i); });
        Btn(column, TX::T(Filters[i]) + " (" + Digits(count) + ")",
            {.pivot = {0, 0.5f},
                .pos = {float(i) * (width + 4), -20},
                .size = {width, 40},
                .font = 13,
                .color = routesFilter == i ? Gold : CardHi},
            ui->Do([this, i] { routesFilter = i; }));
    }
}

void RoutesScreen::BusRow(Box& row, const BusState& bus) {
    const bool chosen = bus.uid == selBus;
    if (chosen) {
        row.Get<Image>()->SetColor(CardHi);
        Stripe(row, Gold);
    }
    Wide(row, sim->BusName(bus), {14, 8, 6, 24},
        {.font = 15, .color = chosen ? Gold : White, .bestFitFrom = 9});
    Wide(row, StatusText(*sim, bus), {14, 8, 32, 24},
        {.font = 12, .color = Muted, .bestFitFrom = 9});
    row.Owner().Add<Button>().OnClick(ui->Do([this, uid = bus.uid] { selBus = uid; }));
}

// The bus may have been sold or moved since the last time.
void RoutesScreen::ChooseBus() {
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

// Lies beside the panel's title and scrolls if there are many pools. While the guide has that
// place, it lies below.
Box& RoutesScreen::PoolTabs(Box& body, bool withAll) {
    constexpr float Gap = 8, CloseButton = 90;
    const Text& title = *body.Parent()->Owner().Below("Title")->Get<Text>();
    const float from = std::max(300.0f, title.WidthUnwrapped() + 36);
    const bool below = ui->Part<Guide>().Guiding();

    Box& strip = below ? Area(body, "PoolTabs", {{0, 1}, {1, 1}, {0, -44}, {0, 0}})
                       : Area(body, "PoolTabs", {{0, 1}, {1, 1}, {from, 8}, {-CloseButton, 52}});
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
            ui->Do([this, pool] {
                routesPool = pool;
                ui->Part<SchedulePanel>().editFor = -2;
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
    return below ? Area(body, "Rest", {{0, 0}, {1, 1}, {0, 0}, {0, -50}}) : body;
}
