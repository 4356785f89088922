#include "bus_company/screens/PoolPickers.h"

#include "bus_company/look/Words.h"
#include "bus_company/screens/SchedulePanel.h"
#include "bus_company/shell/BusTexts.h"
#include "bus_company/sim/tables/Geography.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <tuple>

namespace {

using UI = Overlay;

std::vector<std::string> Sorted(const CorvaSim& sim, const std::string& first) {
    std::vector<std::string> pools = sim.Pools();
    std::ranges::sort(pools, {}, [&](const std::string& pool) {
        const std::string city = sim.PoolCity(pool);
        return std::tuple(
            pool != first, !pool.empty(), Geography::IslandRank(Geography::IslandOf(city)), city);
    });
    return pools;
}

struct Heading {
    std::string title, subtitle;
    float below;  // what the list leaves free for the button
};

ScrollView& PoolList(UI& ui, const Heading& heading, size_t pools, Box*& card) {
    card = &ui.Modal(820, std::min(float(pools) * 92 + 106 + heading.below, 600.0f));
    ui.Line(*card, heading.title, 22, {760, 32}, 24, UI::Gold);
    ui.Line(*card, heading.subtitle, 58, {760, 24}, 16, UI::Muted);
    return ui.Scroll(ui.Area(*card, "Pools", {{0, 0}, {1, 1}, {22, heading.below}, {-22, -92}}));
}

Box& PoolRow(UI& ui, ScrollView& list, const std::string& pool, bool current, Colour nameColor,
    const std::string& facts, Colour factsColor) {
    Box& row = ui.Row(list, 84);
    if (current) {
        row.Get<Image>()->SetColor(UI::CardHi);
        ui.Stripe(row, UI::Gold);
    }
    const std::string island(Geography::IslandOf(ui.sim->PoolCity(pool)));
    ui.Wide(row, PoolName(*ui.sim, pool) + Aside(TX::T(island), 14), {22, 300, 10, 32},
        {.font = 21, .color = nameColor, .bestFitFrom = 12});
    ui.Wide(row, facts, {22, 300, 46, 26}, {.font = 15, .color = factsColor, .bestFitFrom = 10});
    return row;
}

void Verdict(UI& ui, Box& row, const std::string& word, Colour color) {
    ui.T(row, word,
        {.anchor = {1, 0.5f},
            .pos = {-24, 0},
            .size = {200, 34},
            .font = 17,
            .color = color,
            .align = Align::Right});
}

int RoutesFrom(const CorvaSim& sim, const std::string& pool) {
    const auto offered = [&sim](const RouteDef& route) { return sim.RouteOffered(route); };
    if (!pool.empty()) return int(std::ranges::count_if(sim.D->RoutesOf(pool), offered));
    return int(std::ranges::count_if(sim.D->routes,
        [&](const RouteDef& route) { return route.from == sim.PoolCity(pool) && offered(route); }));
}

}  // namespace

void PoolPickers::PoolPicker(ScrollView& list) {
    if (!sim->Branch(sim->BuyPool)) sim->BuyPool.clear();
    const std::vector<std::string> pools = sim->Pools();
    if (pools.size() < 2) {
        Wide(AddRow(list, 28, {.name = "Capacity"}),
            TX::F("Garage capacity {0}/{1}", sim->BusesIn(""), sim->Capacity()), {20, 20, 2, 24},
            {.font = 15, .color = Muted, .align = Align::Left});
        return;
    }
    const std::string& pool = sim->BuyPool;
    Btn(AddRow(list, 44, {.name = "Capacity"}),
        TX::F("Buy to pool {0}: {1}/{2}", sim->PoolCity(pool), sim->BusesIn(pool),
            sim->CapacityOf(pool)) +
            "  >",
        {.anchor = {0, 0.5f}, .pos = {180, 0}, .size = {360, 40}, .font = 14, .color = CardHi},
        ui->Do([this, pools] {
            const auto at = std::ranges::find(pools, sim->BuyPool);
            sim->BuyPool = pools[size_t(at - pools.begin() + 1) % pools.size()];
        }));
}

void PoolPickers::BuyPoolModal(const std::string& title, Rupiah price, std::function<void()> buy) {
    const std::vector<std::string> pools = Sorted(*sim, "");
    Box* card = nullptr;
    ScrollView& list = PoolList(*ui,
        {TX::T("Send the bus to which pool?"), title + Dot + FullRp(price), 84}, pools.size(),
        card);
    for (const std::string& pool : pools) {
        const int buses = sim->BusesIn(pool), places = sim->CapacityOf(pool);
        const bool room = buses < places;
        Box& row = PoolRow(*ui, list, pool, pool == sim->BuyPool, White,
            TX::F("{0}/{1} buses", buses, places), room ? Muted : Red);
        if (!room) {
            Verdict(*ui, row, TX::T("FULL"), Red);
            continue;
        }
        RowBtn(row, "BUY HERE", 94, {170, 50}, Gold, [this, pool, buy] {
            ui->Dismiss();
            sim->BuyPool = pool;
            buy();
        });
    }
    Choice(*card, "CANCEL", {0, 44}, {200, 52}, CardHi, [this] { ui->Dismiss(); });
}

void PoolPickers::PoolPicker(int busUid) {
    const BusState* bus = sim->Bus(busUid);
    if (!bus) return;
    const std::string current = sim->PoolOf(*bus);
    const std::vector<std::string> pools = Sorted(*sim, current);
    Box* card = nullptr;
    ScrollView& list = PoolList(
        *ui, {TX::T("Move to another pool"), sim->BusName(*bus), 78}, pools.size(), card);
    for (const std::string& pool : pools) {
        const int buses = sim->BusesIn(pool), places = sim->CapacityOf(pool);
        const bool here = pool == current, room = buses < places;
        Box& row = PoolRow(*ui, list, pool, here, here ? Gold : White,
            TX::F("{0}/{1} buses · {2} routes", buses, places, RoutesFrom(*sim, pool)),
            here || room ? Muted : Red);
        if (here) {
            Verdict(*ui, row, Upper(TX::T("Current"), Culture::Game), Gold);
        } else if (!room) {
            Verdict(*ui, row, TX::T("FULL"), Red);
        } else {
            const Rupiah cost = sim->MoveCost(*bus, pool);
            T(row, TX::F("Moving cost Rp {0}", CorvaSim::RpShort(cost)),
                {.anchor = {1, 0.5f},
                    .pivot = float2(1, 0.5f),
                    .pos = {-180, 0},
                    .size = {170, 30},
                    .font = 14,
                    .color = sim->S.cash < cost ? Red : Muted,
                    .align = Align::Right,
                    .bestFitFrom = 9});
            RowBtn(row, "MOVE", 94, {150, 50}, Gold,
                [this, busUid, pool, cost] { Move(busUid, pool, cost); });
        }
    }
    Choice(*card, "CLOSE", {0, 42}, {220, 50}, CardHi, [this] { ui->Dismiss(); });
}

void PoolPickers::Move(int busUid, const std::string& pool, Rupiah cost) {
    const BusState* bus = sim->Bus(busUid);
    if (!bus) return;
    ui->Confirm(TX::F("Move {0} to pool {1}? Fuel, toll and driver allowance Rp {2}",
                    sim->BusName(*bus), sim->PoolCity(pool), CorvaSim::Rp(cost)),
        [this, busUid, pool] {
            if (sim->MoveBus(busUid, pool))
                ui->Part<SchedulePanel>().editFor = -1;  // its old route starts elsewhere
            ui->Render();
        });
}
