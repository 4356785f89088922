/*
 * Draws the garage page, with up to four level cards side by side and a panel of business goals
 * beneath them. MainPoolPage chooses which levels are seen, and LevelCard draws one of them; the
 * card just above the present level also gets an estimate of the gain and is handed on to Upgrade.
 * Upgrade shows either an advert for the missing cash or a button with a question, and gives both
 * the same callback, which upgrades the garage and renders again. Nothing is kept between
 * drawings, as all figures come from the simulation.
 */
#include "bus_company/look/Words.h"
#include "bus_company/screens/develop/Pages.h"
#include "bus_company/shell/AdOffers.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

using UI = Overlay;

// Indexed by the garage level from 0, while the cards show the level plus one. The texts are
// translated only when they are drawn.
struct Level {
    const char *name, *look;
};
// TX
constexpr Level Levels[] = {
    {"Starter Pool", "Small yard, simple office"},
    {"City Depot", "Steel canopy, ticket counter, waiting area"},
    {"Regional Garage", "Workshop, bus wash, more bays"},
    {"Grand Terminal", "Big terminal hall, 20 bays, flagship PO"},
    {"Mega Pool", "Second parking yard, 40 bus slots"},
    {"National Hub", "Huge yard with 4 rows, 80 bus slots"},
};
constexpr int Cards = 4;  // as many levels are seen at once
// Share of the height, from the bottom up, that the goals take. The cards begin where it ends, so
// both use this one value.
constexpr float GoalsShare = 0.36f;

// What a bus brought in on an average day of the last week, before the fixed costs.
Rupiah EarningPerBus(const CorvaSim& sim) {
    constexpr size_t Week = 7;
    const auto& books = sim.S.books;
    const size_t days = std::min(books.size(), Week);
    // Without books or without buses there is nothing to average, and the divisions below would be
    // by zero.
    if (days == 0 || sim.S.buses.empty()) return 0;
    Rupiah sum = 0;
    // Walks over the newest entries, which stand at the end. Fixed costs are added back because
    // the operating result already has them taken off.
    for (size_t i = books.size() - days; i < books.size(); ++i)
        sum += books[i].OperatingResult() + books[i].FixedCost();
    // Seven days that bring 70 million in all with 5 buses give 10 million a day and 2 million per
    // bus. The divisor is today's fleet, even if it was smaller on those days.
    return sum / Rupiah(days) / Rupiah(sim.S.buses.size());
}

// What the next level would change.
std::string Gain(const CorvaSim& sim, int level) {
    constexpr size_t EnoughDays = 7;
    // Needs a level of at least 1, as it reads the office cost of the level below. LevelCard asks
    // only for the level after the present one, which keeps to that. Slots are compared with the
    // capacity the simulation reports now.
    std::string text = TX::F("+{0} bus slots, office +Rp {1}/day",
        sim.D->garageCapacity[level] - sim.Capacity(),
        CorvaSim::RpShort(sim.D->officeCostPerDay[level] - sim.D->officeCostPerDay[level - 1]));
    text += "\n" + TX::F("Each bus earns ~Rp {0}/day before fixed costs",
                       CorvaSim::RpShort(EarningPerBus(sim)));
    if (sim.S.books.size() < EnoughDays) text += " (" + TX::T("little data") + ")";
    return "\n" + Ink(GoldInk, text);
}

void Upgrade(UI& ui, Box& card) {
    CorvaSim& sim = *ui.sim;
    const Rupiah cost = sim.UpgradeCost();
    // Takes no price along: the simulation carries out the upgrade by itself, and the cost
    // captured further down serves the texts and the advert offer.
    const auto upgrade = [&ui] {
        ui.sim->UpgradeGarage();
        ui.Render();
    };
    if (const Rupiah missing = sim.ShortfallFor(cost); missing > 0) {
        ui.AdBtn(card, TX::F("+Rp {0} & upgrade", CorvaSim::RpShort(missing)), TX::T("WATCH AD"),
            {.anchor = {0.5f, 0}, .pos = {0, 32}, .size = {250, 54}, .under = true}, true,
            [&ui, cost, upgrade] { ui.Part<AdOffers>().WatchShortfall(cost, upgrade); });
        return;
    }
    // Reached whenever no positive shortfall is reported, which alone doesn't prove that the cash
    // is there. So the button compares cash and cost itself and is disabled if the money is short.
    UI::Btn(card, TX::F("UPGRADE Rp {0}", CorvaSim::RpShort(cost)),
        {.name = "Upgrade",
            .anchor = {0.5f, 0},
            .pos = {0, 32},
            .size = {240, 46},
            .font = 15,
            .color = UI::Gold},
        [&ui, cost, upgrade] {
            ui.Confirm(TX::F("Upgrade garage for Rp {0}?", CorvaSim::Rp(cost)) + "\n" +
                           OfficeCost(ui.sim->D->officeCostPerDay[ui.sim->S.garageLevel + 1]),
                upgrade);
        })
        .interactable = sim.S.cash >= cost;
}

// The column is the place on the screen, the level is the index into the tables. Column 2 spans
// the width from 0.5 to 0.75, less 4 units on either side.
void LevelCard(UI& ui, Box& area, int column, int level) {
    const CorvaSim& sim = *ui.sim;
    const int current = sim.S.garageLevel;
    const bool next = level == current + 1;
    Box& card = UI::Card(area,
        {{float(column) / Cards, GoalsShare}, {float(column + 1) / Cards, 1}, {4, 0}, {-4, 0}},
        level == current ? UI::CardHi : UI::CardC);
    if (level == current)
        UI::Plain(card, {.name = "Gold",
                            .anchor = {0, 1},
                            .anchorTo = float2(1, 1),
                            .pivot = float2(0.5f, 1),
                            .size = {-16, 5},
                            .color = UI::Gold});
    UI::Wide(card, TX::F("LEVEL {0}", level + 1), {14, 14, 10, 20},
        {.font = 14, .color = level > current ? UI::Muted : UI::Gold});
    UI::Wide(card, TX::T(Levels[level].name), {14, 14, 32, 28}, {.font = 20, .bestFitFrom = 12});

    std::string facts = TX::T(Levels[level].look) + "\n" +
                        TX::F("Capacity {0} buses", sim.D->garageCapacity[level]) + "\n" +
                        OfficeCost(sim.D->officeCostPerDay[level]);
    if (next) facts += Gain(sim, level);
    // The text of the next level ends higher, at 58 instead of 40, because a button stands below
    // it rather than one word.
    UI::T(card, facts, {{0, 0}, {1, 1}, {12, next ? 58.0f : 40.0f}, {-10, -60}},
        {.font = 13, .color = UI::Muted, .bestFitFrom = 8});
    if (next) return Upgrade(ui, card);
    UI::T(card, TX::T(level > current ? "LOCKED" : "OWNED"),
        {.anchor = {0.5f, 0},
            .pos = {0, 10},
            .size = {240, 30},
            .font = 15,
            .color = level > current ? UI::Muted : UI::Green,
            .align = Align::Centre});
}

void BusinessGoals(const CorvaSim& sim, Box& area) {
    const CorvaSave& save = sim.S;
    constexpr Rupiah ManyTickets = 10'000'000'000;
    // Worked out afresh from the save, so a goal that depends on the present fleet, reputation or
    // debt loses its mark if the company falls back. Garage level 3 is the fourth entry of Levels,
    // the Grand Terminal.
    const struct {
        std::string text;
        bool reached;
    } goals[] = {
        {TX::T("Buy your first bus"), !save.buses.empty()},
        {TX::T("Complete the first round trip"), save.totalPaxEver > 0},
        {TX::F("Own {0} buses", 5), save.buses.size() >= 5},
        {TX::F("Carry {0} passengers", CorvaSim::Rp(10'000)), save.totalPaxEver >= 10'000},
        {TX::F("Ticket revenue Rp {0}", CorvaSim::RpShort(ManyTickets)),
            save.totalRevenueEver >= ManyTickets},
        {TX::T("Reach reputation 4.5"), save.reputation >= 4.5f},
        {TX::T("Build the Grand Terminal"), save.garageLevel >= 3},
        {TX::T("Become debt free with 20 buses"), save.buses.size() >= 20 && sim.Debt() == 0},
    };
    Box& panel = UI::Card(area, {{0, 0}, {1, GoalsShare}, {4, 0}, {-4, -8}});
    UI::Wide(panel, TX::T("Business goals"), {14, 14, 8, 22}, {.font = 14, .color = UI::Gold});
    // Eight goals in two columns make four rows. A panel 120 high gives (120 - 34) / 4 = 21.5 per
    // row; from 142 on the step stays at 27.
    const float step = std::min(27.0f, (panel.Height() - 34) / 4);
    for (int i = 0; i < int(std::size(goals)); ++i) {
        // Even indices go to the left column, odd ones to the right. Goal 5 stands right in the
        // third row, at -30 - 2 * 27 = -84 with the full step.
        const float left = float(i % 2) / 2, top = -30 - step * float(i / 2);
        const std::string sign = goals[i].reached ? Ink(GoodInk, "[" + TX::T("DONE") + "]")
                                                  : Ink(QuietInk, "[  ]");
        UI::T(panel, sign + "  " + goals[i].text,
            {{left, 1}, {left + 0.5f, 1}, {18, top - 26}, {-8, top}},
            {.font = 15,
                .color = goals[i].reached ? UI::White : UI::Muted,
                .align = Align::Left,
                .bestFitFrom = 9});
    }
}

}  // namespace

void MainPoolPage(Overlay& ui, Box& area) {
    // The shorter of the two tables sets the limit, so a level drawn here has both a name and a
    // capacity.
    const int levels = std::min<int>(std::size(Levels), ui.sim->D->garageCapacity.size());
    // The present level stands second, and the next one beside it.
    const int first = std::clamp(ui.sim->S.garageLevel - 1, 0, std::max(0, levels - Cards));
    // With six levels, level 0 shows 0 to 3, level 3 shows 2 to 5, and level 5 still shows 2 to 5
    // with the present one last. The lower bound of 0 for the limit keeps the clamp valid if there
    // are fewer than four levels.
    for (int i = 0; i < std::min(levels, Cards); ++i)
        LevelCard(ui, area, i, first + i);
    BusinessGoals(*ui.sim, area);
}
