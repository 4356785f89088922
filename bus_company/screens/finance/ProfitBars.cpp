/*
 * Draws a bar chart whose zero line moves with the data: the greatest loss and the greatest gain
 * together span the height of the plot, and each bar runs up or down from zero with its figure at
 * the end and its name at the foot. The largest amount picks one unit for the whole chart, and
 * Figure writes every amount in it. Bars are placed by shares of the plot, not by fixed units.
 */
#include "bus_company/look/Words.h"
#include "bus_company/screens/finance/Pages.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

namespace {

using UI = Overlay;

constexpr float Heading = 36, Names = 26, Figures = 20;

// All figures of a chart have the same unit, which stands in its corner.
struct MoneyUnit {
    double size;
    const char* letter;
};
// Takes the largest unit that leaves at least two digits: 25,000,000 is written as 25 in millions,
// but 9,000,000 as 9000 in thousands. Smaller amounts fall through to thousands too.
MoneyUnit UnitFor(Rupiah largest) {
    // TX
    constexpr MoneyUnit units[] = {{1e9, "B"}, {1e6, "M"}, {1e3, "K"}};
    for (const MoneyUnit& unit : units)
        if (double(largest) >= 10 * unit.size) return unit;
    return units[2];
}

std::string Figure(Rupiah amount, const MoneyUnit& unit) {
    const double value = double(amount) / unit.size;
    return NumberText(value, std::abs(value) < 10 ? "0.#" : "0");
}

}  // namespace

void finance::ProfitBars(Box& panel, const std::vector<Profit>& profits, size_t places) {
    if (profits.empty()) {
        UI::T(panel, TX::T("No data yet"),
            {.anchor = {0.5f, 0.5f},
                .size = {300, 30},
                .font = 14,
                .color = UI::Muted,
                .align = Align::Centre});
        return;
    }
    const auto [least, most] = std::ranges::minmax(profits, {}, &Profit::amount);
    // A gain of at least 1 keeps the divisions below from dividing by zero when no amount is
    // positive.
    const double loss = double(std::max<Rupiah>(0, -least.amount)),
                 gain = double(std::max<Rupiah>(1, most.amount));
    // A loss of 20 and a gain of 60 put zero a quarter of the way up; without a loss it lies at
    // the bottom.
    const float zero = float(loss / (loss + gain));
    const MoneyUnit unit = UnitFor(Rupiah(std::max(loss, gain)));
    const std::string inUnits = "Rp " + TX::T(unit.letter);
    UI::T(panel, inUnits,
        {.anchor = {1, 1},
            .pos = {-14, -8},
            .size = {120, 22},
            .font = 13,
            .color = UI::Muted,
            .align = Align::TopRight});

    // Figures of losses hang below their bars, so room for them is kept only if there is a loss.
    Box& plot = UI::Area(panel, "Plot",
        {{0, 0}, {1, 1}, {14, Names + (loss > 0 ? Figures : 0)}, {-14, -Heading - Figures}});
    Box& line = UI::Plain(plot, {.name = "Zero", .color = UI::Muted});
    line.SetAnchors({0, zero}, {1, zero});
    line.SetOffsets({0, -1}, {0, 1});

    for (size_t i = 0; i < profits.size(); ++i) {
        const Profit& profit = profits[i];
        const bool loses = profit.amount < 0;
        // The caller must give at least as many places as profits, or the last bars leave the
        // plot.
        const auto across = [&](float share) { return (float(i) + share) / float(places); };
        // With zero at 0.25, half the greatest loss ends at 0.125 and half the greatest gain at
        // 0.625.
        const float end = loses ? zero * float(1 + double(profit.amount) / std::max(loss, 1.0))
                                : zero + (1 - zero) * float(double(profit.amount) / gain);
        Box& bar = UI::Plain(plot, {.name = "Bar", .color = GoodOrBad(profit.amount), .corner = 3});
        bar.SetAnchors({across(0.18f), std::min(zero, end)}, {across(0.82f), std::max(zero, end)});
        // A bar of under a hundredth of the height gets 2 units more, so that it can still be
        // seen.
        const bool flat = std::abs(end - zero) < 0.01f;
        bar.SetOffsets({0, 0}, {0, flat ? 2.0f : 0.0f});

        const auto write = [&](std::string words, float up, Colour color, float low) {
            UI::T(plot, std::move(words),
                {{across(0), up}, {across(1), up}, {0, low}, {0, low + 22}},
                {.font = 12, .color = color, .align = Align::Centre, .bestFitFrom = 8});
        };
        write(Figure(profit.amount, unit), end, UI::White, loses ? -22 : 1);
        write(profit.name, 0, UI::Muted, -(loss > 0 ? Figures : 0) - 24);
    }
}
