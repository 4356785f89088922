/*
 * Keeps the company's money and its records in step. A posting goes through PostAt, which enters
 * it in the book of its day, moves the cash and adds it to the ledger. The lists have limits, and
 * what falls out of ledger and books lives on as a sum, so the cash can still be worked out from
 * the records. CashCheck relies on that to find money that was not posted. The rest writes amounts
 * as text and keeps the log and the player's reminders.
 */
#include "bus_company/sim/CorvaSaveGuard.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/YesterdayByNow.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <cmath>
#include <string_view>

namespace {

constexpr size_t LedgerKeep = 4000;
// A key guards against a second payment only while it is among the last 3000.
constexpr size_t KeysKeep = 3000;
constexpr size_t BooksKeep = 400;
constexpr size_t LogKeep = 120;

// A gap has to exceed both limits. With 1,000,000,000 in the journal it must be over 200,000,000,
// and with 10,000,000 it must be over 100,000,000.
constexpr Rupiah CashCheckMinGap = 100'000'000;
constexpr float CashCheckMinRatio = 0.2f;

// The line of the day book that each kind of posting goes to, and a second one that counts it as
// well.
struct BookLine {
    std::string_view cat;
    Rupiah DayBook::*line;
    // With -1 the posting lowers its line: 1000 of maintenance and a subsidy of 300 leave 700. The
    // second line below is raised by the plain amount.
    int sign = 1;
    Rupiah DayBook::*also = nullptr;
};
constexpr BookLine BookLines[] = {
    {"ticket", &DayBook::ticket},
    {"charter", &DayBook::charter},
    {"other", &DayBook::other},
    {"ad_income", &DayBook::other, 1, &DayBook::adIncome},
    {"fuel", &DayBook::fuel},
    {"toll", &DayBook::toll},
    {"salary", &DayBook::salary},
    {"crew", &DayBook::crew},
    {"maintenance", &DayBook::maintenance},
    {"maint_subsidy", &DayBook::maintenance, -1, &DayBook::subsidy},
    {"tax", &DayBook::tax},
    {"office", &DayBook::office},
    {"interest", &DayBook::interest},
    {"emergency", &DayBook::emergency},
    {"depreciation", &DayBook::depreciation},
    {"capex", &DayBook::capex},
    {"asset_sale", &DayBook::assetSale},
    {"loan_in", &DayBook::loanIn},
    {"loan_principal", &DayBook::loanPrincipal},
};

// An unknown kind is only warned about. It reaches no line of the book, though PostAt still moves
// the cash and writes the ledger.
void Enter(DayBook& book, const std::string& cat, Rupiah amount) {
    const auto found = std::ranges::find(BookLines, cat, &BookLine::cat);
    if (found == std::end(BookLines)) {
        Log::Warning("[Corva] kategori tidak dikenal: " + cat);
        return;
    }
    book.*found->line += found->sign * amount;
    if (found->also) book.*found->also += amount;
}

}  // namespace

bool CorvaSim::Post(const std::string& cat, Rupiah amount, Rupiah cash, const std::string& src,
    const std::string& key) {
    // The key is taken before anything is posted, so a repeated one changes nothing. Without a
    // key, repeats are not noticed.
    if (!key.empty() && !UseKey(key)) return false;
    PostAt(S.Day(), S.minute, cat, amount, cash, src);
    return true;
}

void CorvaSim::PostOn(
    int day, const std::string& cat, Rupiah amount, Rupiah cash, const std::string& src) {
    if (amount == 0 && cash == 0) return;
    // A posting for another day gets that day's last minute. Minute 0 is 06:00, so day 2 ends at 2
    // * 1440 + 1439 - 360 = 3959.
    PostAt(day, day == S.Day() ? S.minute : CorvaSave::LastMinuteOf(day), cat, amount, cash, src);
}

void CorvaSim::PostAt(int day, double minute, const std::string& cat, Rupiah amount, Rupiah cash,
    const std::string& src) {
    // The amount goes to the book and is positive for costs too, while cash is the signed change:
    // fuel for 7 has the amount 7 and the cash -7.
    DayBook& book = BookFor(day);
    // Has to come before the cash is changed, or the day would start with its first posting
    // already counted.
    if (book.cashStart == DayBook::Unset) book.cashStart = S.cash;
    Enter(book, cat, amount);
    S.cash += cash;
    book.cashEnd = S.cash;

    S.ledger.push_back({S.nextTxn++, day, minute, cat, amount, cash, src});
    while (S.ledger.size() > LedgerKeep) {
        // LedgerCash adds this sum, so forgetting an entry does not change its result.
        S.ledgerTrimmedCash += S.ledger.front().cash;
        S.ledger.pop_front();
    }
}

bool CorvaSim::UseKey(const std::string& key) {
    if (usedKeys.contains(key)) return false;
    // The list remembers the order and the set answers quickly. Both must hold the same keys, or a
    // forgotten one would still be refused.
    usedKeys.insert(S.txKeys.emplace_back(key));
    while (S.txKeys.size() > KeysKeep) {
        usedKeys.erase(S.txKeys.front());
        S.txKeys.pop_front();
    }
    return true;
}

DayBook& CorvaSim::Book() {
    return BookFor(S.Day());
}

// Adds an empty book when the day has none. Don't hold on to the reference across calls for other
// days, since a new book can push an old one out.
DayBook& CorvaSim::BookFor(int day) {
    // From the back: it is nearly always the last one.
    const auto found = std::find_if(
        S.books.rbegin(), S.books.rend(), [day](const DayBook& book) { return book.day == day; });
    if (found != S.books.rend()) return *found;

    DayBook& book = S.books.emplace_back();
    book.day = day;
    // The front one goes, which is the first that was added. Books of past days are added at the
    // back too, so the order need not be that of the days.
    if (S.books.size() > BooksKeep) {
        S.lifeNetTrimmed += S.books.front().NetProfit();
        S.books.pop_front();
    }
    return book;
}

// Rebuilds yesterday's book from the ledger, up to the present time of day. Only lines of money
// are filled, not trips or passengers. There is no result on the first day, or when yesterday's
// entries may have been trimmed.
std::optional<DayBook> YesterdayByNow(const CorvaSave& S) {
    const int yesterday = S.Day() - 1;
    // The same time a day earlier: at minute 1740 it is 300, so a ticket sold at minute 120 counts
    // and one at 600 does not.
    const double hour = S.minute - CorvaSave::DayMinutes;
    // A company with hundreds of buses posts so much that the morning may be forgotten already.
    const bool whole = S.ledger.size() < LedgerKeep || S.ledger.front().day < yesterday;
    if (yesterday < 0 || !whole) return {};

    DayBook book{.day = yesterday};
    for (auto entry = S.ledger.rbegin(); entry != S.ledger.rend() && entry->day >= yesterday;
         ++entry) {
        if (entry->day == yesterday && entry->minute <= hour)
            Enter(book, entry->cat, entry->amount);
    }
    return book;
}

// Reaches back only as far as the books that are kept, even if the day asked for is earlier.
CorvaSim::Sums CorvaSim::BookSums(int fromDay) const {
    Sums sums;
    for (const DayBook& book : S.books) {
        if (book.day < fromDay) continue;
        sums.trips += book.trips;
        sums.pax += book.pax;
        sums.revenue += book.Revenue();
        sums.opResult += book.OperatingResult();
    }
    return sums;
}

Rupiah CorvaSim::LedgerCash() const {
    Rupiah cash = S.openingCash + S.ledgerTrimmedCash;
    for (const Txn& entry : S.ledger)
        cash += entry.cash;
    return cash;
}

Rupiah CorvaSim::CashFloor() const {
    return std::max<Rupiah>(50'000'000, 7 * DailyFixedCost());
}

// Cash far above what was ever posted did not come from playing. It is taken back to the journal,
// but a company keeps enough to go on.
bool CorvaSim::CashCheck(const std::string& when) {
    const Rupiah journal = LedgerCash();
    const Rupiah gap = S.cash - journal;
    // Only a surplus counts. Cash below the journal gives a negative gap and is left alone.
    if (gap <= CashCheckMinGap || std::abs(float(journal)) * CashCheckMinRatio >= float(gap))
        return false;

    // With 10,000,000 in the journal, 500,000,000 in cash and a floor of 50,000,000, the company
    // keeps 50,000,000. The inner minimum sees to it that the floor does not add money.
    const Rupiah target = std::max(journal, std::min(S.cash, CashFloor()));
    // Moves the records to the new balance, here by 40,000,000, so that LedgerCash gives the
    // target and the next check finds no gap.
    S.openingCash += target - journal;
    S.cash = target;
    if (S.cash >= 0) S.negativeCashDays = 0;
    S.cashCorrections++;

    Log(TX::F("Cash balance adjusted to the company records: Rp {0}", Rp(S.cash)));
    PendingNotice = TX::T("Cash balance adjusted to match the company records");
    Report("save_cash_corrected", when + " gap " + std::to_string(gap) + " day " +
                                      std::to_string(S.Day()) + " n " +
                                      std::to_string(S.cashCorrections));
    // ResolveSave limits a save it does not accept to this stored cash, so it has to follow the
    // correction.
    CorvaSaveGuard::StoreCash(SaveFile, S.cash);
    return true;
}

Rupiah CorvaSim::Money(double value) {
    // What is no amount of money at all gives the lowest one, so that it cannot make anybody rich.
    if (!(std::abs(value) < 0x1p63)) return std::numeric_limits<Rupiah>::min();
    // The value fits by now. The test above also catches NaN, for which the comparison is false.
    // Halves go away from zero: -2.5 gives -3.
    return HalfAway(value);
}

std::string CorvaSim::Rp(Rupiah amount) {
    return ReplaceAll(NumberText(amount, "N0", Culture::Fixed), ",", ".");
}

std::string CorvaSim::RpShort(Rupiah amount) {
    struct Unit {
        double size;
        const char* pattern;
        const char* letter;
    };
    // TX
    constexpr Unit units[] = {{1e9, "0.##", "B"}, {1e6, "0.#", "M"}, {1e3, "0", "K"}};

    const double size = std::abs(double(amount));
    for (const Unit& unit : units) {
        // Units run from large to small, so the first that fits is the right one: 2,340,000 is no
        // billion and becomes 2.3 M. Below 1000 none fits, and the plain number is written.
        if (size < unit.size) continue;
        return (amount < 0 ? "-" : "") + NumberText(size / unit.size, unit.pattern) + " " +
               TX::T(unit.letter);
    }
    return std::to_string(amount);
}

// Turns "Rp -5.000" into "-Rp 5.000".
std::string CorvaSim::SignFirst(const std::string& text) {
    return ReplaceAll(text, "Rp -", "-Rp ");
}

void CorvaSim::Log(const std::string& text) {
    S.log.push_back(DateText(Now(), "dd/MM HH:mm") + "  " + text);
    while (S.log.size() > LogKeep)
        S.log.pop_front();
}

void CorvaSim::Toast(const std::string& text) {
    if (!Offline) OnToast(text);
}

// True only when the concern was not on the list yet, so a caller can tell a new one from a
// repeat.
bool CorvaSim::Remind(Concern what) {
    if (std::ranges::count(S.concerns, what) > 0) return false;
    S.concerns.push_back(what);
    return true;
}

// The state is looked at when the words are needed, not when the concern was noted. One that has
// passed meanwhile gives an empty text.
std::string CorvaSim::Words(Concern what) const {
    const int days = E().cashWarnDays;
    switch (what) {
    case Concern::Loan:
        if (std::ranges::none_of(S.loans, [](const LoanState& loan) { return loan.overdue > 0; }))
            break;
        return TX::T("Loan installment overdue! The bank will charge a penalty");
    case Concern::Bills:
        if (S.bankrupt || S.cash >= ObligationsWithin(days)) break;
        return TX::F("Cash warning: Rp {0} due in {1} days", Rp(ObligationsWithin(days)), days);
    case Concern::Health:
        if (S.bankrupt || S.health < CashCrisis) break;
        return TX::T(HealthName(S.health)) + " - " + TX::T("open Finance for rescue options");
    case Concern::FullPool:
        if (std::ranges::count(S.karoseri, true, &KaroseriOrder::waitNotified) == 0) break;
        return TX::T("A finished bus is waiting: the pool is full");
    case Concern::NewBuses: return TellOfNewBuses();
    }
    return {};
}
