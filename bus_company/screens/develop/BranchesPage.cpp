/*
 * Builds the page of branch pools: island filters, a summary, the main pool, then a row for each
 * city on the chosen island. Cities fixes the order once and both the filter counts and the rows
 * use it. City shows either an offer to open a branch or its state with an upgrade, and both go
 * through Purchase, which asks, changes the simulation and renders the screen again. The place ""
 * stands for the main pool throughout.
 */
#include "bus_company/look/Words.h"
#include "bus_company/screens/develop/Pages.h"
#include "bus_company/sim/ClampedAt.h"
#include "bus_company/sim/tables/Geography.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

using UI = Overlay;

// TX
constexpr const char* TierNames[] = {"Big city", "City", "Town"};

// False for an id without a home base, whatever the island. BranchesPage relies on this when it
// dereferences Home(id) right after. An empty island accepts every city that is found.
bool OnIsland(const CorvaSim& sim, const std::string& id, std::string_view island) {
    const HomeBaseDef* home = sim.D->Home(id);
    return home && (island.empty() || Geography::IslandOf(home->city) == island);
}

// The company's own come first.
std::vector<std::string> Cities(const CorvaSim& sim) {
    std::vector<std::string> ids;
    for (const BranchState& branch : sim.S.branches)
        ids.push_back(branch.id);
    for (const HomeBaseDef& home : *CorvaData::Load()->homeBases) {
        // Leaves out the main pool's city, which has its own row, and cities that are in the list
        // as branches already, so that none appears twice.
        if (home.id != sim.S.homeBase && !sim.Branch(home.id)) ids.push_back(home.id);
    }
    return ids;
}

// The buttons write to chosen when pressed, long after this function has returned, so it must
// outlive them. DevelopScreen keeps it as a member.
void IslandButtons(
    UI& ui, ScrollView& list, const std::vector<std::string>& cities, std::string& chosen) {
    Box& row = UI::Row(list, 56);
    float x = 86;
    for (const std::string island : UI::RpIslands) {
        const auto count = std::ranges::count_if(
            cities, [&](const std::string& id) { return OnIsland(*ui.sim, id, island); });
        // Islands without cities get no button and, as x moves on only below, no gap either. The
        // one for all is kept even at 0.
        if (count == 0 && !island.empty()) continue;
        UI::Btn(row, TX::T(island.empty() ? "All" : island) + " (" + Digits(count) + ")",
            {.name = "Island_" + island,
                .anchor = {0, 0.5f},
                .pos = {x, 0},
                .size = {156, 40},
                .font = 13,
                .color = island == chosen ? UI::Gold : UI::CardHi},
            ui.Do([&chosen, island] { chosen = island; }));
        // The width of 156 and a gap of 8.
        x += 164;
    }
}

// Whose places are taken already.
std::string OnOrder(const CorvaSim& sim, const std::string& pool) {
    const int orders = sim.OrdersFor(pool);
    return orders > 0 ? Dot + TX::F("{0} on order", orders) : "";
}

void MainPool(UI& ui, ScrollView& list) {
    const CorvaSim& sim = *ui.sim;
    Box& row = UI::Row(list, 70);
    // Levels are stored from 0 and shown from 1: garageLevel 0 reads "Level 1".
    UI::Wide(row,
        TX::F("Main pool {0}", sim.HomeCity()) +
            Aside(TX::F("Level {0} · {1}/{2} buses", sim.S.garageLevel + 1, sim.BusesIn(""),
                      sim.Capacity()) +
                  OnOrder(sim, "")),
        {20, 400, 20, 30}, {.font = 18, .color = UI::Gold, .bestFitFrom = 10});
    AddViewButton(ui, row, 96, "");
}

// A trimmed home base carries its own count, which is used instead of the number of routes in the
// data.
int RoutesFrom(const CorvaSim& sim, const HomeBaseDef& home) {
    return home.trimmed ? home.RouteCount() : int(sim.D->RoutesOf(home.id).size());
}

std::string BranchOffice(const CorvaSim& sim, int level) {
    return OfficeCost(ClampedAt(sim.BD().officePerDay, level));
}

std::string Facts(const CorvaSim& sim, const HomeBaseDef& home, const BranchState* branch) {
    const BranchDef& rules = sim.BD();
    const int routes = RoutesFrom(sim, home);
    // With a branch, the facts are its present level and buses. Without one they are the terms of
    // a first level: area, land price, capacity and office cost at index 0.
    if (branch)
        return TX::F("Level {0} · {1}/{2} buses · {3} routes from {4}", branch->level + 1,
                   sim.BusesIn(home.id), sim.CapacityOf(home.id), routes, home.city) +
               OnOrder(sim, home.id) + "\n" + BranchOffice(sim, branch->level);
    return TX::F("Land {0} m² x Rp {1}/m² + buildings · room for {2} buses",
               NumberText(rules.areaM2[0], "N0"), CorvaSim::RpShort(sim.LandPerM2(home.id)),
               rules.capacity[0]) +
           "\n" + TX::F("Opens {0} routes from {1}", routes, home.city) + Dot +
           BranchOffice(sim, 0);
}

// A golden button that costs something and asks first.
void Purchase(UI& ui, Box& row, const std::string& label, Rupiah cost, std::string question,
    std::function<void()> buy) {
    UI::Btn(row, label,
        {.name = "Purchase",
            .anchor = {1, 0.5f},
            .pos = {-116, 0},
            .size = {200, 50},
            .font = 15,
            .color = UI::Gold},
        [&ui, question = std::move(question), buy = std::move(buy)] {
            ui.Confirm(question, [&ui, buy] {
                buy();
                ui.Render();
            });
        })
        .interactable = ui.sim->S.cash >= cost;
}

void City(UI& ui, ScrollView& list, const HomeBaseDef& home) {
    CorvaSim& sim = *ui.sim;
    const BranchState* branch = sim.Branch(home.id);
    Box& row = UI::Row(list, 92);
    if (branch) UI::Stripe(row, UI::Gold);
    UI::Wide(row, home.city + Aside(home.region + " · " + TX::T(TierNames[sim.Tier(home.id)])),
        {20, 400, 8, 28}, {.font = 19, .color = branch ? UI::Gold : UI::White, .bestFitFrom = 11});
    UI::Wide(row, Facts(sim, home, branch), {20, 400, 38, 48},
        {.font = 13, .color = UI::Muted, .bestFitFrom = 9});

    // Copied so that the actions below own their id, whatever happens to the row's data before
    // they are pressed.
    const std::string id = home.id;
    if (!branch) {
        const Rupiah cost = sim.BranchCost(id, 0);
        return Purchase(ui, row, TX::F("OPEN Rp {0}", CorvaSim::RpShort(cost)), cost,
            TX::F("Open a branch pool in {0} for Rp {1}?", home.city, CorvaSim::Rp(cost)) + "\n" +
                BranchOffice(sim, 0),
            [&sim, id] { sim.OpenBranch(id); });
    }
    AddViewButton(ui, row, 306, id);
    const int next = branch->level + 1;
    // Must come before the cost and the capacity of the next level are looked up. With three
    // capacities the levels are 0 to 2, and a branch at 2 has next 3, which has no entry.
    if (next >= std::ssize(sim.BD().capacity)) {
        UI::T(row, TX::T("MAX LEVEL"),
            {.anchor = {1, 0.5f},
                .pivot = float2(0.5f),
                .pos = {-116, 0},
                .size = {200, 50},
                .font = 15,
                .color = UI::Green,
                .align = Align::Centre});
        return;
    }
    const Rupiah cost = sim.BranchCost(id, next);
    Purchase(ui, row, TX::F("UPGRADE Rp {0}", CorvaSim::RpShort(cost)), cost,
        TX::F("Upgrade pool {0} to {1} buses for Rp {2}?", home.city, sim.BD().capacity[next],
            CorvaSim::Rp(cost)) +
            "\n" + BranchOffice(sim, next),
        [&sim, id] { sim.UpgradeBranch(id); });
}

}  // namespace

void BranchesPage(Overlay& ui, Box& area, std::string& island) {
    const CorvaSim& sim = *ui.sim;
    const std::vector<std::string> cities = Cities(sim);
    ScrollView& list = UI::Scroll(area);
    IslandButtons(ui, list, cities, island);
    // Sums up all branches, whichever island is chosen below. The singular text leaves out {0} but
    // keeps {1} and {2}, so both can take the same arguments.
    UI::Wide(AddRow(list, 28, {.name = "Summary"}),
        TX::F(sim.S.branches.size() == 1
                  ? "1 branch pool · total capacity {1} buses · branch office Rp {2}/day"
                  : "{0} branch pools · total capacity {1} buses · branch offices Rp {2}/day",
            sim.S.branches.size(), sim.TotalCapacity(),
            CorvaSim::RpShort(sim.BranchOfficePerDay())),
        {20, 20, 2, 24}, {.font = 13, .color = UI::Muted, .align = Align::Left, .bestFitFrom = 9});
    MainPool(ui, list);
    for (const std::string& id : cities) {
        if (OnIsland(sim, id, island)) City(ui, list, *sim.D->Home(id));
    }
}
