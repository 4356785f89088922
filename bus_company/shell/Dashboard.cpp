#include "bus_company/shell/Dashboard.h"

#include "app/localisation/Retold.h"
#include "bus_company/look/Words.h"
#include "bus_company/shell/AdOffers.h"
#include "bus_company/sim/YesterdayByNow.h"
#include "bus_company/sim/company/MarketEvents.h"
#include "engine/base/Percent.h"
#include "engine/base/TX.h"

#include <cmath>

namespace {

using UI = Overlay;

constexpr float TilesHeight = 184;

Colour GoodOrBad(Rupiah amount) {
    return amount < 0 ? UI::Red : UI::Green;
}

std::string PassengerText(const DayBook& book) {
    std::string text = NumberText(book.pax, "N0");
    if (book.seats >= 1)
        text += "  " + Sized(15, PercentText(int(std::nearbyint(book.Occupancy() * 100))) + " " +
                                     TX::T("full"));
    return text;
}

void AddTiles(UI& ui, Box& body) {
    const CorvaSim& sim = *ui.sim;
    const DayBook& today = ui.sim->Book();
    const int warnDays = sim.E().cashWarnDays;
    const Rupiah due = sim.ObligationsWithin(warnDays);
    const struct {
        std::string label, value;
        Colour color = UI::White;
    } tiles[] = {
        {TX::T("Cash"), ShortRp(sim.S.cash), UI::Gold},
        {TX::T("Revenue today"), ShortRp(today.Revenue())},
        {TX::T("Operating result today"), ShortRp(today.OperatingResult()),
            GoodOrBad(today.OperatingResult())},
        {TX::T("Fleet on the road"),
            Digits(sim.ActiveBuses()) + " / " + Digits(sim.S.buses.size())},
        {TX::T("Passengers today"), PassengerText(today)},
        {TX::T("Reputation"), NumberText(sim.S.reputation, "0.0") + " / 5", UI::Gold},
        {TX::F("Due in {0} days", warnDays), ShortRp(due), sim.S.cash < due ? UI::Red : UI::White},
        {TX::T("Profit 7 days"), ShortRp(sim.Profit7()), GoodOrBad(sim.Profit7())},
    };
    for (int i = 0; i < int(std::size(tiles)); ++i) {
        const float column = float(i % 4) / 4, top = 4 + 92 * float(i / 4);
        Box& tile = ui.Card(body, {{column, 1}, {column + 0.25f, 1}, {4, -top - 84}, {-4, -top}});
        ui.T(tile, tiles[i].label,
            {.pos = {14, -10}, .size = {260, 20}, .font = 13, .color = UI::Muted});
        ui.T(tile, tiles[i].value,
            {.anchor = {0, 0},
                .pos = {14, 10},
                .size = {260, 40},
                .font = 26,
                .color = tiles[i].color,
                .align = Align::BottomLeft,
                .bestFitFrom = 14});
    }
}

// Which line of the statement has moved the profit most since yesterday at this hour. Against the
// whole of yesterday every morning would look like a disaster.
std::string BiggestChange(CorvaSim& sim) {
    const std::optional<DayBook> before = YesterdayByNow(sim.S);
    if (!before) return {};
    const CorvaSim::Cause cause = CorvaSim::MainCause(sim.Book(), *before);
    if (cause.line.empty()) return {};
    return TX::T("Biggest change vs yesterday") + ": " + TX::T(cause.line) + " " +
           Ink(cause.change < 0 ? BadInk : GoodInk,
               (cause.change < 0 ? "-" : "+") + ShortRp(std::abs(cause.change)));
}

Box& AddPanel(UI& ui, Box& body, const Span& span, const char* heading) {
    Box& panel = ui.Card(body, span);
    ui.T(
        panel, TX::T(heading), {.pos = {14, -8}, .size = {300, 22}, .font = 14, .color = UI::Gold});
    return panel;
}

// "31/12 18:05  Medium bus (L 1234 UZ) back from ...", in the language of now.
std::string LogLine(const std::string& line) {
    const size_t gap = line.find("  "), text = gap == line.npos ? 0 : gap + 2;
    // It is known with the sign behind the "Rp".
    const std::string said = ReplaceAll(line.substr(text), "-Rp ", "Rp -");
    return line.substr(0, text) + CorvaSim::SignFirst(Retold(said));
}

void AddLog(UI& ui, Box& body) {
    constexpr size_t Lines = 9;
    Box& panel = AddPanel(
        ui, body, {{0, 0}, {0.62f, 1}, {4, 4}, {-6, -TilesHeight - 12}}, "Activity log");
    ui.T(panel, BiggestChange(*ui.sim),
        {.anchor = {1, 1},
            .pos = {-14, -9},
            .size = {520, 22},
            .font = 13,
            .align = Align::TopRight});

    std::string lines;
    const auto& log = ui.sim->S.log;
    for (size_t i = 0; i < std::min(Lines, log.size()); ++i)
        lines += (i > 0 ? "\n" : "") + LogLine(log[log.size() - 1 - i]);
    ui.T(panel, lines,
        {.pos = {14, -34}, .size = {panel.Width() - 28, panel.Height() - 44}, .font = 14});
}

void AddEvents(UI& ui, Box& body) {
    Box& panel = AddPanel(
        ui, body, {{0.62f, 0}, {1, 1}, {6, 4}, {-4, -TilesHeight - 12}}, "Market events");
    std::string events;
    for (const EventState* event : ui.sim->ActiveEvents())
        events += "<b>" + TX::T(event->title) + "</b>\n" +
                  Sized(12, WhatItBrings(*ui.sim, *event)) + "\n";
    // Above the button, which a low window brings near.
    const UI::AdPlace place{.pos = {0, 40}, .size = {340, 64}};
    const float height = std::min(150.0f, panel.Height() - 34 - 80);
    ui.T(panel, events.empty() ? TX::T("Normal market conditions") : events,
        {.pos = {14, -34}, .size = {panel.Width() - 28, height}, .font = 14});

    const CorvaSim& sim = *ui.sim;
    if (sim.CanInvestor())
        ui.AdBtn(panel, TX::F("Investor +Rp {0}", CorvaSim::RpShort(sim.InvestorValue())),
            TX::T("WATCH AD") + Dot + TX::T("no interest"), place, true,
            [&ui] { ui.Part<AdOffers>().WatchInvestor(); });
    else
        ui.AdBtn(panel, ui.Part<AdOffers>().SponsorTitle(), ui.Part<AdOffers>().SponsorCaption(),
            place, sim.CanSponsor(), [&ui] { ui.Part<AdOffers>().WatchAdBonus(); });
}

}  // namespace

void Dashboard::Fill(Box& body) {
    AddTiles(*ui, body);
    AddLog(*ui, body);
    AddEvents(*ui, body);
}
