/*
 * Lays out the statement page: income on the left, cash flow and balance sheet at the upper right,
 * and a 14-day profit chart below them. StatementPage picks one DayBook by ui.sub and gives it to
 * both IncomeStatement and CashFlow; the balance sheet and the chart read the simulation itself
 * and stay the same whichever span is chosen. The statements are stacked by Line and Rule from a y
 * that starts at the panel's top and goes down, so it is negative throughout.
 */
#include "bus_company/look/Words.h"
#include "bus_company/screens/finance/Pages.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

namespace {

using UI = Overlay;

constexpr float LineStep = 22;
constexpr int ChartDays = 14, MonthDays = 30;

struct Entry {
    const char* label;
    Rupiah amount;
    bool bold = false;
};

// The amount is written first because its measured width decides how much is left for the label.
// An amount 80 wide takes 88, so the label ends 102 from the right edge. The amount gets half the
// panel at most, and longer text shrinks to fit.
void Line(Box& panel, const Entry& entry, float y, float height = LineStep) {
    const int font = entry.bold ? 16 : 13;
    const Colour plain = entry.bold ? UI::Green : UI::White;
    const float half = panel.Width() / 2;
    const Text& amount = UI::Wide(panel, FullRp(entry.amount), {half, 14, -y, height},
        {.font = font,
            .color = entry.amount < 0 ? UI::Red : plain,
            .align = Align::Right,
            .bestFitFrom = 9});
    const float taken = std::min(amount.WidthUnwrapped() + 8, half);
    UI::Wide(panel, TX::T(entry.label), {14, 14 + taken, -y, height},
        {.font = font,
            .color = entry.bold ? UI::White : UI::Muted,
            .align = Align::Left,
            .bestFitFrom = 9});
}

// y is the upper edge, and the thickness grows downwards from it.
void Rule(Box& panel, float y, float thickness, Colour color) {
    Box& rule = UI::Plain(panel, {.name = "Rule", .color = color});
    rule.SetAnchors({0, 1}, {1, 1});
    rule.SetOffsets({14, y - thickness}, {-14, y});
}

DayBook Month(const std::deque<DayBook>& books) {
    DayBook sum;
    // The min keeps the unsigned subtraction from wrapping: 45 books start at 15, while 20 books
    // start at 0 and are all added.
    for (size_t i = books.size() - std::min<size_t>(books.size(), MonthDays); i < books.size(); ++i)
        sum.Add(books[i]);
    return sum;
}

// Nobody has earned anything yet, and none of it is a loss.
bool JustBegun(const CorvaSim& sim, const DayBook& today) {
    // More than one book is required because the hint shown for a new day sends the player to
    // yesterday's report, which the very first day does not have.
    return sim.S.books.size() > 1 && today.trips == 0 && today.Revenue() == 0 &&
           today.DirectCost() == 0;
}

std::string PassengerLine(const DayBook& book) {
    std::string line = TX::F("{0} passengers · {1} departures", NumberText(book.pax, "N0"),
        NumberText(book.trips, "N0"));
    // Without seats there is no occupancy to speak of, so that part is left out.
    if (book.seats > 0)
        line += Dot + TX::F("{0}% seats filled", int(std::nearbyint(book.Occupancy() * 100)));
    if (book.paxLost > 0)
        line += Dot + TX::F("{0} turned away (bus full)", NumberText(book.paxLost, "N0"));
    return line;
}

// Costs are positive in the book and are negated here, so that they show as red deductions. The
// subsidy is added to maintenance and then shown as income: maintenance of 300 with a subsidy of
// 200 reads -500 and +200, which still comes to -300.
void IncomeStatement(UI& ui, Box& area, const DayBook& book) {
    Box& panel = finance::Panel(
        area, {{0, 0}, {0.4f, 1}, {0, 0}, {-6, 0}}, TX::T("Income statement"));
    // What an advert has paid of a service stands by itself.
    // TX
    const Entry operating[] = {
        {"Ticket sales", book.ticket + book.charter},
        {"Other income (incl. ad rewards)", book.other},
        {"Direct costs: fuel, toll, crew", -book.DirectCost()},
        {"Fixed costs: salaries, office", -book.FixedCost()},
        {"Maintenance", -(book.maintenance + book.subsidy)},
        {"Service subsidy (ad)", book.subsidy},
        {"Emergency repairs", -book.emergency},
    };
    // TX
    const Entry others[] = {
        {"Depreciation (non-cash)", -book.depreciation},
        {"Loan interest", -book.interest},
        {"Business tax", -book.tax},
    };
    constexpr float UsualHeight = 400;
    // A low panel moves the ordinary lines closer together. The two totals keep their full height.
    const float step = panel.Height() < UsualHeight ? 19 : LineStep;
    float y = -32;
    for (const Entry& entry : operating) {
        // This finds the subsidy by its position, so the index must change if entries are added or
        // moved before it. Skipping leaves y alone, and the next line closes the gap.
        if (entry.label == operating[5].label && book.subsidy == 0) continue;
        Line(panel, entry, y, step);
        y -= step;
    }
    Rule(panel, y - 1, 1, UI::Muted);
    Line(panel, {"OPERATING RESULT", book.OperatingResult(), true}, y - 4);
    y -= step + 7;
    for (const Entry& entry : others) {
        Line(panel, entry, y, step);
        y -= step;
    }
    Rule(panel, y, 2, UI::Gold);
    Line(panel, {"NET PROFIT", book.NetProfit(), true}, y - 5);
    // y is negative, so adding it to the height gives what remains. At a height of 400 without a
    // subsidy y is -259 here, which leaves 114.
    const float left = panel.Height() + y - 5 - LineStep;  // below the last line

    // Only for today's view; a finished day or a month without trips gets no such hint.
    const bool begun = ui.sub.empty() && JustBegun(*ui.sim, book);
    const std::string cause = CorvaSim::LossCause(book);
    const std::string
        advice = begun ? TX::T("New day just started. Income comes in when buses finish trips; see "
                               "Yesterday for the full report.")
                 : cause.empty() ? ""
                                 : TX::T("Biggest loss cause") + ": " + TX::T(cause);
    // The passenger line takes up to 40 at the bottom and the advice stands above it. Of 114 left
    // over, they get 40 and 60.
    const float passengers = std::min(left / 2, 40.0f);
    const auto atBottom = [&](float up, float height) {
        return Span{{0, 0}, {1, 0}, {14, up}, {-14, up + height}};
    };
    UI::T(panel, advice, atBottom(6 + passengers, std::min(left - passengers - 8, 60.0f)),
        {.font = 12,
            .color = begun ? UI::Gold : UI::Red,
            .align = Align::BottomLeft,
            .bestFitFrom = 8});
    UI::T(panel, PassengerLine(book), atBottom(4, passengers),
        {.font = 12, .color = UI::Muted, .align = Align::BottomLeft, .bestFitFrom = 8});
}

void CashFlow(Box& area, const DayBook& book) {
    Box& panel = finance::Panel(
        area, {{0.4f, 0.5f}, {0.7f, 1}, {6, 4}, {-6, 0}}, TX::T("Cash flow"));
    // TX
    const Entry entries[] = {
        {"Cash in (operations)", book.Revenue()},
        {"Running costs", -book.RunningCosts()},
        {"Loan received", book.loanIn},
        {"Asset sales", book.assetSale},
        {"Asset purchases", -book.capex},
        {"Loan principal paid", -book.loanPrincipal},
    };
    constexpr float Top = 36, Sum = 30;
    // The six entries share the space between heading and total: in a panel 180 high each gets 19.
    // In a high panel they stand at most 24 apart.
    const float step = std::min(24.0f, (panel.Height() - Top - Sum) / float(std::size(entries)));
    float y = -Top;
    for (const Entry& entry : entries) {
        Line(panel, entry, y, std::min(step, LineStep));
        y -= step;
    }
    // The total comes from the book and not from the lines above, so a new kind of cash movement
    // needs a line here as well, or the column no longer adds up.
    Line(panel, {"NET CASH", book.CashIn() - book.CashOut(), true}, y - 4);
}

void BalanceSheet(const CorvaSim& sim, Box& area) {
    Box& panel = finance::Panel(
        area, {{0.7f, 0.5f}, {1, 1}, {6, 4}, {0, 0}}, TX::T("Balance sheet"));
    const Rupiah assets = sim.AssetValue(), debt = sim.Debt();
    // TX
    const Entry entries[] = {
        {"Cash", sim.S.cash},
        {"Bus assets (book value)", assets},
        {"Bank debt", -debt},
        {"EQUITY", sim.S.cash + assets - debt, true},
    };
    float y = -36;
    for (const Entry& entry : entries) {
        Line(panel, entry, y);
        y -= 24;
    }
}

void ProfitChart(const CorvaSim& sim, Box& area) {
    Box& panel = finance::Panel(
        area, {{0.4f, 0}, {1, 0.5f}, {6, 0}, {0, -4}}, TX::T("Net profit, last 14 days"));
    const auto& books = sim.S.books;
    std::vector<finance::Profit> profits;
    // Bars follow the order of the books. A company younger than 14 days leaves the places on the
    // right empty.
    for (size_t i = books.size() - std::min<size_t>(books.size(), ChartDays); i < books.size(); ++i)
        profits.push_back(
            {books[i].NetProfit(), TX::T(UI::DayShort[CorvaSim::DowOf(books[i].day)])});
    finance::ProfitBars(panel, profits, ChartDays);
}

}  // namespace

void StatementPage(Overlay& ui, Box& area) {
    CorvaSim& sim = *ui.sim;
    const auto& books = sim.S.books;
    DayBook book;
    if (ui.sub == "m") {
        book = Month(books);
    } else if (ui.sub != "y") {
        book = sim.Book();
    } else if (books.size() > 1) {
        // The last book is the day still running, so yesterday is the one before it. With a single
        // book the statement shows the new, unfilled DayBook.
        book = books[books.size() - 2];
    }
    IncomeStatement(ui, area, book);
    CashFlow(area, book);
    BalanceSheet(sim, area);
    ProfitChart(sim, area);
}
