/*
 * Builds the performance page: a strip of five tiles across the top, a chart of 30-day profits at
 * the lower left, and a scrolling ranking of routes and buses at the lower right. PerformancePage
 * hands the simulation, which is only read here, to one function for each part. Routes and buses
 * are first turned into the same Ranked rows, so that a single Ranking function can sort and draw
 * both.
 */
#include "bus_company/look/Words.h"
#include "bus_company/screens/finance/Pages.h"
#include "engine/base/Percent.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace {

using UI = Overlay;

// The tiles are 62 units high, so this leaves a gap of 8 above the two lower panels.
constexpr float TilesHeight = 70;
constexpr int PeriodDays = 30, MostPeriods = 12;

void KeyFigures(const CorvaSim& sim, Box& area) {
    const CorvaSave& save = sim.S;
    // Starts with the profit that is no longer in the books and adds each book still held, so a
    // day's profit must be in one or the other, not in both.
    Rupiah lifeProfit = save.lifeNetTrimmed;
    int firstDay = save.Day();
    for (const DayBook& book : save.books) {
        lifeProfit += book.NetProfit();
        firstDay = std::min(firstDay, book.day);
    }
    // An older company's first days are not in the books.
    const bool whole = save.lifeNetComplete || save.lifeNetTrimmed != 0 || firstDay < 1;
    // Cash less debt, plus the book value of each bus. It falls below zero when debt outweighs the
    // rest.
    Rupiah value = save.cash - sim.Debt();
    for (const BusState& bus : save.buses)
        value += bus.bookValue;

    // Days count from 0, hence the + 1 in the labels: on day 0 the first tile shows 1. If the
    // profit does not cover the company's whole life, its label names the first day it does cover.
    const struct {
        std::string label, value;
        Colour color = UI::White;
    } tiles[] = {
        {TX::T("Days in operation"), NumberText(save.Day() + 1, "N0")},
        {TX::T("Passengers"), CorvaSim::Rp(save.totalPaxEver)},
        {TX::T("Ticket revenue"), ShortRp(save.totalRevenueEver)},
        {whole ? TX::T("Net profit") : TX::F("Net profit since day {0}", firstDay + 1),
            ShortRp(lifeProfit), finance::GoodOrBad(lifeProfit)},
        {TX::T("Company value"), ShortRp(value), UI::Gold},
    };
    constexpr int Count = std::size(tiles);
    for (int i = 0; i < Count; ++i) {
        // The outer edges stay flush with the panels below, while inner edges give way by 2 each,
        // so neighbouring tiles stand 4 apart.
        const float left = i == 0 ? 0 : 2, right = i == Count - 1 ? 0 : -2;
        Box& tile = UI::Card(
            area, {{float(i) / Count, 1}, {float(i + 1) / Count, 1}, {left, -62}, {right, 0}});
        UI::Wide(tile, tiles[i].label, {10, 8, 6, 18},
            {.font = 12, .color = UI::Muted, .align = Align::Left, .bestFitFrom = 8});
        UI::Wide(tile, tiles[i].value, {10, 8, 26, 30},
            {.font = 20, .color = tiles[i].color, .align = Align::Left, .bestFitFrom = 10});
    }
}

// The profit of every 30 days, the latest first, as far back as the books go.
std::vector<Rupiah> Periods(const CorvaSave& save) {
    std::vector<Rupiah> periods;
    for (const DayBook& book : save.books) {
        // A book 29 days old falls in period 0, one 30 days old in period 1, and from 360 days on
        // a book is left out.
        const int period = (save.Day() - book.day) / PeriodDays;
        if (period < 0 || period >= MostPeriods) continue;
        // The list grows to the furthest period met, and max keeps a later, newer book from
        // cutting it short. A period without books in between stays 0 and keeps its place.
        periods.resize(std::max(periods.size(), size_t(period) + 1));
        periods[period] += book.NetProfit();
    }
    return periods;
}

void MonthlyChart(const CorvaSim& sim, Box& area) {
    Box& panel = finance::Panel(
        area, {{0, 0}, {0.58f, 1}, {0, 0}, {-4, -TilesHeight}}, TX::T("Net profit per 30 days"));
    std::vector<finance::Profit> profits;
    for (const Rupiah amount : Periods(sim.S)) {
        // The size before the push is the number of the period, so the labels go back from today
        // in steps of 0, 30, 60 days.
        const int daysAgo = PeriodDays * int(profits.size());
        profits.push_back({amount, DateText(sim.Now().AddDays(-daysAgo), "dd MMM")});
    }
    // Bars are drawn from the left, so the latest period has to come last. The dates are set by
    // then, as they depend on the old order.
    std::ranges::reverse(profits);
    // With fewer than four periods the bars keep the width of a quarter instead of filling the
    // panel.
    finance::ProfitBars(panel, profits, std::max<size_t>(profits.size(), 4));
}

// perTrip decides the order, but the colour comes from loses, which is taken from the total
// profit.
struct Ranked {
    std::string name, value;
    Rupiah perTrip = 0;
    bool loses = false;
};

std::vector<Ranked> Routes(const CorvaSim& sim) {
    std::vector<Ranked> ranking;
    for (const RouteStat& stat : sim.S.routeStats) {
        const RouteDef* route = sim.D->Route(stat.id);
        // Leaves out a route that is no longer known, and one without arrivals, which would divide
        // by zero below.
        if (!route || stat.arrivals < 1) continue;
        const Rupiah perTrip = stat.profit / stat.arrivals;
        // 45 passengers on 60 seats give 75%. Without any seats counted there is nothing to divide
        // by, so a dash stands instead.
        const std::string filled = stat.seats > 0
                                       ? PercentText(int(std::nearbyint(
                                             double(stat.pax) * 100 / double(stat.seats))))
                                       : "-";
        ranking.push_back({(route->from.empty() ? sim.HomeCity() : route->from) + " - " + route->to,
            ShortRp(perTrip) + " · " + filled, perTrip, stat.profit < 0});
    }
    return ranking;
}

std::vector<Ranked> Buses(const CorvaSim& sim) {
    std::vector<Ranked> ranking;
    for (const BusState& bus : sim.S.buses) {
        if (bus.lifeTrips < 1) continue;
        const Rupiah perTrip = bus.lifeProfit / bus.lifeTrips;
        ranking.push_back({sim.BusName(bus), ShortRp(perTrip) + " · " + Digits(bus.lifeTrips) + "x",
            perTrip, bus.lifeProfit < 0});
    }
    return ranking;
}

void RankingRow(ScrollView& list, const Ranked& each) {
    Box& row = UI::Row(list, 30);
    UI::T(row, each.name, {{0, 0}, {0.64f, 1}, {10, 0}, {0, 0}},
        {.font = 13, .align = Align::Left, .bestFitFrom = 8});
    UI::T(row, each.value, {{0.64f, 0}, {1, 1}, {0, 0}, {-10, 0}},
        {.font = 13,
            .color = each.loses ? UI::Red : UI::Green,
            .align = Align::Right,
            .bestFitFrom = 8});
}

// The best three, and the weakest of the others.
void Ranking(ScrollView& list, const char* best, const char* weakest, std::vector<Ranked> ranking) {
    constexpr size_t Places = 3;
    const auto heading = [&](const char* text) {
        Box& box = AddRow(list, 24, {.name = "Heading"});
        UI::Wide(box, TX::T(text), {6, 6, 0, 24},
            {.font = 14, .color = UI::Gold, .align = Align::Left, .bestFitFrom = 9});
    };
    // Highest profit per trip first. Equal ones keep the order in which they were collected.
    std::ranges::stable_sort(ranking, std::greater(), &Ranked::perTrip);
    heading(best);
    if (ranking.empty()) RankingRow(list, {TX::T("Recorded from this update onward"), ""});
    for (size_t i = 0; i < std::min(Places, ranking.size()); ++i)
        RankingRow(list, ranking[i]);
    if (ranking.size() <= Places) return;
    heading(weakest);
    // Starting no earlier than the fourth keeps the best three from showing twice: of five entries
    // this lists the last two, of ten the last three.
    for (size_t i = std::max(Places, ranking.size() - Places); i < ranking.size(); ++i)
        RankingRow(list, ranking[i]);
}

}  // namespace

void PerformancePage(Overlay& ui, Box& area) {
    const CorvaSim& sim = *ui.sim;
    KeyFigures(sim, area);
    MonthlyChart(sim, area);
    Box& panel = UI::Card(area, {{0.58f, 0}, {1, 1}, {4, 0}, {0, -TilesHeight}});
    ScrollView& list = UI::Scroll(UI::Area(panel, "List", {{0, 0}, {1, 1}, {8, 8}, {-8, -8}}));
    // TX
    Ranking(list, "Best routes (profit per trip · seats filled)", "Weakest routes", Routes(sim));
    Ranking(list, "Best buses (profit per trip · trips)", "Weakest buses", Buses(sim));
}
