/*
 * Shows the accounts of a closed day in a dialog that closes by itself. Listeners only note the
 * day and the finished buses; OnFrame then calls TryShow, which waits for other dialogs and
 * adverts before Show builds the two tables. From then on CountDown compares the open dialog with
 * the one in shown, and closes it when closeAt is reached.
 */
#include "bus_company/screens/reports/DayReport.h"

#include "bus_company/look/Words.h"
#include "bus_company/shell/CorvaAds.h"
#include "engine/base/Clock.h"
#include "engine/base/Percent.h"
#include "engine/base/Preferences.h"
#include "engine/base/TX.h"
#include "engine/device/Input.h"

#include <algorithm>
#include <cmath>

namespace {

using UI = Overlay;

constexpr const char* Switch = "corva_dayreport";
constexpr Colour Bought{1, 0.77f, 0}, Bad{1, 0.36f, 0.36f}, Good{0.24f, 0.86f, 0.52f},
    Pale{0.76f, 0.81f, 0.9f};

// One row of a table. An empty value gives the label the whole width, and total makes the row
// stand out.
struct Entry {
    std::string label, value;
    Colour color = UI::White;
    bool total = false;
};

// Costs are booked as positive amounts and shown as negative ones.
std::string Spent(Rupiah amount) {
    return ShortRp(-amount);
}
std::string Signed(Rupiah amount) {
    return (amount > 0 ? "+" : "") + ShortRp(amount);
}

// Rows for other income, tax with interest, and depreciation appear only when there is something
// to tell, so the number of rows varies and Show has to measure it.
std::vector<Entry> Finances(const DayBook& book) {
    std::string maintenance = TX::T("Maintenance");
    // The subsidy is merely named in the label; the amount beside it is maintenance plus emergency
    // as booked.
    if (book.subsidy > 0)
        maintenance += " (" + TX::F("ad subsidy Rp {0}", CorvaSim::RpShort(book.subsidy)) + ")";

    std::vector<Entry> entries{{TX::T("Ticket sales"), ShortRp(book.ticket + book.charter)}};
    if (book.other != 0)
        entries.push_back({TX::T("Other income (incl. ad rewards)"), ShortRp(book.other)});
    entries.push_back({TX::T("Direct costs: fuel, toll, crew"), Spent(book.DirectCost())});
    entries.push_back({TX::T("Fixed costs: salaries, office"), Spent(book.FixedCost())});
    entries.push_back({maintenance, Spent(book.maintenance + book.emergency)});
    if (book.tax + book.interest > 0)
        entries.push_back({TX::T("Tax & loan interest"), Spent(book.tax + book.interest)});
    if (book.depreciation > 0)
        entries.push_back({TX::T("Depreciation (non-cash)"), Spent(book.depreciation)});
    const Rupiah profit = book.NetProfit();
    entries.push_back({TX::T("NET PROFIT"), ShortRp(profit), profit < 0 ? Bad : Good, true});
    return entries;
}

std::vector<Entry> Operations(const CorvaSim& sim, const DayBook& book, const DayBook* before) {
    // A book without a closing balance takes the present cash, and one without an opening balance
    // takes the closing one, so the marker Unset is not printed as money.
    const Rupiah end = book.cashEnd == DayBook::Unset ? sim.S.cash : book.cashEnd;
    std::vector<Entry> entries{
        {TX::T("Cash start"), ShortRp(book.cashStart == DayBook::Unset ? end : book.cashStart)},
        {TX::T("Cash end"), ShortRp(end)}};
    const auto addIf = [&entries](bool shown, std::string label, std::string value,
                           Colour color = UI::White) {
        if (shown) entries.push_back({std::move(label), std::move(value), color});
    };
    addIf(book.capex > 0, TX::T("Buses & upgrades bought"), Spent(book.capex), Bought);
    addIf(book.assetSale > 0, TX::T("Bus sold"), Signed(book.assetSale));
    addIf(book.loanIn > 0, TX::T("Loan received"), Signed(book.loanIn));
    addIf(book.loanPrincipal > 0, TX::T("Loan repayment"), Spent(book.loanPrincipal));
    addIf(true, TX::T("Passengers"), NumberText(book.pax, "N0"));
    addIf(true, TX::T("Departures"), NumberText(book.trips, "N0"));
    addIf(book.seats > 0, TX::T("Seats filled"),
        PercentText(int(std::nearbyint(book.Occupancy() * 100))));
    addIf(
        book.paxLost > 0, TX::T("Turned away (bus full)"), NumberText(book.paxLost, "N0"), Bought);
    // The comparison needs yesterday's book, which is missing for the first day, for instance. An
    // empty line in the cause means that there is nothing to name.
    if (before) {
        const CorvaSim::Cause cause = CorvaSim::MainCause(book, *before);
        // Two lines: in most languages one is too short for both names.
        addIf(!cause.line.empty(), TX::T("Biggest change vs yesterday") + ":", "");
        addIf(!cause.line.empty(), TX::T(cause.line), Signed(cause.change));
    }
    const int days = sim.E().cashWarnDays;
    const Rupiah due = sim.ObligationsWithin(days);
    // Red only when cash is less than what is due; equal amounts stay white. Show uses the same
    // comparison for its warning.
    addIf(true, TX::F("Due in {0} days", days), ShortRp(due), sim.S.cash < due ? Bad : UI::White);
    return entries;
}

// By the names under which they were ordered.
std::vector<Entry> NewBuses(const CorvaSim& sim, const std::vector<int>& built) {
    // Up to three buses are named one by one; from the fourth on a single line gives their number.
    constexpr size_t OneByOne = 3;
    if (built.size() > OneByOne)
        return {{TX::F("{0} new buses joined your fleet!", built.size()), "", Good}};
    std::vector<Entry> entries;
    for (const int uid : built) {
        // A bus that the company no longer has gets no line.
        if (const BusState* bus = sim.Bus(uid))
            entries.push_back({sim.BuiltName(*bus), TX::T("NEW"), Good});
    }
    return entries;
}

struct TablePlace {
    float left, height;
};

void Table(Box& card, std::string heading, const std::vector<Entry>& entries, TablePlace place) {
    constexpr float Top = 90, Width = 352, Heading = 26;
    UI::T(card, std::move(heading),
        {.pos = {place.left + 8, -Top},
            .size = {Width - 16, 22},
            .font = 13,
            .color = UI::Gold,
            .align = Align::Left});
    // Rows share the height below the heading: with 266 in all, 240 remain, which gives 8 rows the
    // full 30 and 10 rows 24 each. Few rows do not stretch beyond 30.
    const float pitch = std::clamp((place.height - Heading) / float(entries.size()), 20.0f, 30.0f);
    for (size_t i = 0; i < entries.size(); ++i) {
        const Entry& entry = entries[i];
        // Every other row is tinted to guide the eye, and a total is tinted more strongly whatever
        // its position.
        const float strength = entry.total ? 0.1f : i % 2 == 0 ? 0.05f : 0;
        Box& row = UI::Plain(card, {.name = "Line",
                                       .anchor = {0, 1},
                                       .pivot = float2(0, 1),
                                       .pos = {place.left, -Top - Heading - pitch * float(i)},
                                       .size = {Width, pitch - 2},
                                       .color = UI::White.WithAlpha(strength),
                                       .corner = 4});
        UI::T(row, entry.label, {{0, 0}, {entry.value.empty() ? 1 : 0.7f, 1}, {10, 0}, {0, 0}},
            {.font = 14,
                .color = entry.total ? UI::White : Pale,
                .align = Align::Left,
                .bestFitFrom = 9});
        UI::T(row, entry.value, {{0.7f, 0}, {1, 1}, {4, 0}, {-10, 0}},
            {.font = 14, .color = entry.color, .align = Align::Right, .bestFitFrom = 9});
    }
}

// Null if that day has no book. The pointer leads into save.books, so it must not be kept while
// books are added or removed.
const DayBook* BookOf(const CorvaSave& save, int day) {
    const auto found = std::ranges::find(save.books, day, &DayBook::day);
    return found == save.books.end() ? nullptr : &*found;
}

}  // namespace

// Reports are on until the player has switched them off, as a missing entry reads as 1.
bool DayReport::On() {
    return Preferences::GetInt(Switch, 1) == 1;
}

void DayReport::SetOn(bool on) {
    Preferences::SetInt(Switch, on);
    Preferences::Save();
}

void DayReport::OnCreate() {
    OverlayPart::OnCreate();
    // A later day overwrites one that still waits. Nothing is shown from within the event; that is
    // left to the next frame.
    closedDays = sim->OnDayClosed.Listen([this](int day) { pendingDay = day; });
    newBuses = sim->OnBusBuilt.Listen([this](const BusState& bus) { built.push_back(bus.uid); });
}

void DayReport::OnFrame(float) {
    if (pendingDay >= 0) TryShow();
    if (shown) CountDown();
}

void DayReport::TryShow() {
    // In these cases the day is lost rather than postponed, along with the buses noted for it.
    // Otherwise an old report would appear as soon as the switch or the guide allowed it.
    if (!On() || !sim->S.tutorialDone || sim->S.bankrupt) {
        pendingDay = -1;  // for good
        built.clear();
        return;
    }
    // Here the day stays pending and is tried again in the next frame.
    if (ui->modal || CorvaAds::Busy()) return;
    // Taken out before showing, so that a day is reported once. Without a book for it nothing
    // opens, and the noted buses wait for the next report.
    const int day = std::exchange(pendingDay, -1);
    if (const DayBook* book = BookOf(sim->S, day)) Show(*book, BookOf(sim->S, day - 1));
}

void DayReport::Show(const DayBook& book, const DayBook* before) {
    const std::vector<Entry> finances = Finances(book);
    std::vector<Entry> operations = Operations(*sim, book, before);
    // The exchange empties built, so each bus is announced in one report.
    for (Entry& each : NewBuses(*sim, std::exchange(built, {})))
        operations.push_back(std::move(each));
    const bool warns = sim->S.cash < sim->ObligationsWithin(sim->E().cashWarnDays);
    // Both tables get the height that the longer one needs: 12 rows take 30 + 24 * 12 = 318, while
    // 9 rows would take 246 and get the minimum of 266. Table therefore has at least 24 for each
    // row.
    const float tables = std::max(
                    266.0f, 30 + 24 * float(std::max(finances.size(), operations.size()))),
                warning = warns ? 48 : 0;
    Box& card = ui->Modal(760, 174 + tables + warning);
    // Kept to recognise this dialog later: CountDown must not close another one that has taken its
    // place.
    shown = ui->modal;
    closeAt = Clock::RealTime() + ReportAutoSeconds;

    // Counted back from today, because a report may have waited: if today is day 5, the book of
    // day 3 lies two days back.
    const Date date = sim->Now().AddDays(book.day - sim->S.Day());
    Line(card,
        Upper(TX::F("Report for {0}",
                  TX::T(DayFull[date.Weekday()]) + ", " + DateText(date, "dd-MM-yyyy")),
            Culture::Game),
        18, {700, 24}, 16, Gold);
    const Rupiah result = book.OperatingResult();
    Line(card, CorvaSim::SignFirst(TX::F("Operating result Rp {0}", CorvaSim::Rp(result))), 48,
        {720, 36}, 26, result < 0 ? Red : Green);

    Table(card, TX::T("FINANCE"), finances, {22, tables});
    Table(card, TX::T("OPERATIONS"), operations, {386, tables});
    if (warns)
        T(card,
            TX::T("Cash is below upcoming obligations. Open Finance > Loans & rescue: pause "
                  "loss-making schedules, cut costs or sell a bus."),
            {.anchor = {0.5f, 0},
                .pos = {0, 78},
                .size = {716, 40},
                .font = 14,
                .color = Red,
                .align = Align::Centre,
                .bestFitFrom = 9});

    Choice(card, "FINANCE", {-160, 42}, {180, 52}, CardHi, [this] {
        Dismiss();
        ui->Open("Finance", "y");
    });
    // The text below the button is kept because CountDown rewrites it with the seconds left.
    // Pressing the button goes on to AfterDayReport; CountDown does not call that when time runs
    // out.
    goOn = Choice(card, "CONTINUE", {90, 42}, {240, 52}, Gold,
        [this] {
            Dismiss();
            CorvaAds::AfterDayReport(*sim);
        })
               .Owner()
               .Below<Text>();
    // Puts the seconds on the button at once. It needs shown, closeAt and goOn, so it comes last.
    CountDown();
}

void DayReport::Dismiss() {
    ui->Dismiss();
    shown = nullptr;
}

// Whoever keeps a finger on it wants to read on.
void DayReport::CountDown() {
    constexpr double AfterTouch = 4;
    // The dialog was closed or replaced elsewhere, so the counting ends without touching what is
    // open now.
    if (ui->modal != shown) {
        shown = nullptr;
        return;
    }
    const double now = Clock::RealTime();
    // A touch can only lengthen the time: with 2 seconds left it becomes 4, with 9 left it stays
    // 9.
    if (Input::ButtonHeld(0) || !Input::Touches().empty())
        closeAt = std::max(closeAt, now + AfterTouch);
    if (now >= closeAt) {
        ui->CloseModal();
        shown = nullptr;
        return;
    }
    // Rounded up, so 3.2 seconds read as 4 and the last moment as 1, not 0.
    goOn->Set(TX::T("CONTINUE") + " (" + Digits(int(std::ceil(closeAt - now))) + ")");
}
