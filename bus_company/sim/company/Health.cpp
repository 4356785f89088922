/*
 * Judges how the company is doing and offers ways out when it does badly. EvaluateHealth takes a
 * day's book, carries on the counts of losing days and of days with negative cash, and derives
 * from them one of seven states, the last of which leads to bankruptcy. Counts and state are kept
 * in the save, and each evaluation counts as one day. The rest explains results from the day
 * books, estimates coming bills and break-even points, and carries out the rescues.
 */
#include "bus_company/sim/ClampedAt.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <utility>

namespace {

using enum CorvaSim::Health;
// TX
constexpr std::array<const char*, 7> HealthNames{"Healthy", "Margin declining", "Repeated losses",
    "Cash crisis", "Failing obligations", "Restructuring needed", "Bankrupt"};

// Days with less than nothing in the till.
constexpr int RedDaysToFail = 2;
constexpr int RedDaysToRestructure = 5;
// From here on a company goes bankrupt if IsHopeless agrees; without that it has until
// RedDaysToBankrupt.
constexpr int RedDaysWithoutHope = 10;
constexpr int RedDaysToBankrupt = 45;

constexpr int DaysOfCash = 7;  // that should always be there
constexpr int LossesInARow = 3;
constexpr float ThinMargin = 0.05f;
constexpr int DaysOfMargin = 7;

// What a healthy company spends of its revenue, and how full its buses are.
constexpr float UsualOccupancy = 0.45f;
constexpr float UsualDirectCost = 0.55f;
constexpr float UsualFixedCost = 0.3f;
constexpr float UsualRepairs = 0.12f;
constexpr float UsualInterest = 0.08f;
constexpr float UsualDepreciation = 0.2f;
constexpr float EmptySeatsWeigh = 2;  // against the same share of the revenue

constexpr int NeverPays = 999;  // passengers
constexpr Rupiah LeastEmergencyLoan = 300'000'000;
constexpr int EmergencyMonths = 24;

// Takes the newest books, which stand at the end; a young company with fewer than seven gets the
// sum of what there is.
Rupiah SumOfLastDays(const CorvaSave& S, Rupiah (DayBook::*value)() const) {
    Rupiah sum = 0;
    for (const DayBook& book : S.books | std::views::reverse | std::views::take(DaysOfMargin))
        sum += (book.*value)();
    return sum;
}

// Nothing is left that could pay the debts, or bring in money again.
bool IsHopeless(const CorvaSim& sim) {
    const CorvaSave& S = sim.S;
    // Negative cash counts as 0 here, not as further debt. Debt just equal to the assets still
    // leaves hope.
    return (S.buses.empty() && S.emergencyLoanUsed) ||
           sim.Debt() > sim.AssetValue() + std::max<Rupiah>(0, S.cash);
}

bool IsShortOfCash(const CorvaSim& sim) {
    return sim.S.cash < DaysOfCash * sim.DailyFixedCost();
}

// Asks from the worst state to the mildest and takes the first match, so the order of the tests
// matters.
CorvaSim::Health HealthOf(const CorvaSim& sim) {
    const CorvaSave& S = sim.S;
    const int red = S.negativeCashDays;
    if (red >= RedDaysToBankrupt || (red >= RedDaysWithoutHope && IsHopeless(sim))) return Bankrupt;
    if (red >= RedDaysToRestructure) return Restructuring;
    // Cash is asked again because HealthNow calls this between evaluations, when the count of red
    // days may be older than the money.
    if (red >= RedDaysToFail && S.cash < 0) return Failing;
    if (IsShortOfCash(sim)) return CashCrisis;
    if (S.lossStreak >= LossesInARow) return Losses;

    const Rupiah revenue = sim.Revenue7();
    // With 1,000,000 of revenue the margin is thin below 50,000 of profit. Without revenue there
    // is no margin to judge.
    const bool thin = revenue > 0 && float(revenue) * ThinMargin > float(sim.Profit7());
    return thin ? Declining : Healthy;
}

struct Effect {
    const char* line;
    Rupiah onProfit;
};
// TX
std::array<Effect, 11> EffectsOf(const DayBook& book) {
    // Costs are negated, so a positive change in a line means more profit. MainCause compares two
    // of these tables by index.
    return {{
        {"Ticket revenue", book.ticket},
        {"Diesel fuel", -book.fuel},
        {"Toll", -book.toll},
        {"Crew & driver allowance", -book.crew},
        {"Salaries", -book.salary},
        {"Office & garage", -book.office},
        {"Maintenance", -book.maintenance},
        {"Emergency repairs", -book.emergency},
        {"Loan interest", -book.interest},
        {"Business tax", -book.tax},
        {"Other income", book.charter + book.other},
    }};
}

}  // namespace

void CorvaSim::EvaluateHealth(const DayBook& today) {
    if (Offline) return;
    S.lossStreak = today.NetProfit() < 0 ? S.lossStreak + 1 : 0;
    S.negativeCashDays = S.cash < 0 ? S.negativeCashDays + 1 : 0;

    const Health health = HealthOf(*this);
    // The new state is stored while the old one is compared, so staying in a crisis does not
    // remind again. The second test relies on the states being ordered by severity.
    if (std::exchange(S.health, health) != health && health >= CashCrisis) Remind(Concern::Health);
    if (health == Bankrupt) GoBankrupt();
}

// Money that comes in between evaluations may improve the state at once, but it is not shown as
// worse than the last evaluation found.
int CorvaSim::HealthNow() const {
    return IsShortOfCash(*this) ? S.health : std::min<int>(S.health, HealthOf(*this));
}

void CorvaSim::GoBankrupt() {
    // Within the grace period nothing is stored, so a later evaluation that still finds Bankrupt
    // tries again.
    if (S.bankrupt || S.Day() < S.bankruptGraceDay) return;
    S.bankrupt = true;
    Log(TX::T("The company has been declared bankrupt"));
    Save();
    OnBankrupt();
}

std::string CorvaSim::HealthName(int health) {
    return ClampedAt(HealthNames, health);
}

Rupiah CorvaSim::Revenue7() const {
    return SumOfLastDays(S, &DayBook::Revenue);
}

Rupiah CorvaSim::Profit7() const {
    return SumOfLastDays(S, &DayBook::NetProfit);
}

Rupiah CorvaSim::TaxEstimate(int lastDay) const {
    Rupiah revenue = 0;
    for (const DayBook& book : S.books) {
        if (book.day > S.lastMonthTaxDay && book.day <= lastDay) revenue += book.Revenue();
    }
    return Money(double(revenue) * D->taxRateOnRevenue);
}

Rupiah CorvaSim::ObligationsWithin(int days) const {
    Rupiah sum = DailyFixedCost() * days;
    for (const LoanState& loan : S.loans) {
        if (loan.nextDueDay <= S.Day() + days) sum += loan.monthly;
    }
    // On day 28, a look 3 days ahead reaches a loan due on day 31 and a tax due on day 30.
    const bool taxFallsDue = S.Day() + days - 1 >= S.lastMonthTaxDay + DaysPerMonth;
    return taxFallsDue ? sum + TaxEstimate() : sum;
}

// What is furthest beyond its usual share of the revenue.
// TX
std::string CorvaSim::LossCause(const DayBook& book) {
    if (book.NetProfit() >= 0) return {};
    // Leaves early also because the shares below are divided by the revenue.
    if (book.Revenue() <= 0) {
        return "No ticket income: buses are not running. Assign routes and drivers";
    }
    auto above = [&](float usual, Rupiah cost) {
        return float(cost) / float(book.Revenue()) - usual;
    };
    struct Advice {
        float score;
        const char* text;
    };
    // The first entry scores 0 and wins ties, so it is the answer when no share is above its usual
    // one. Cost scores are the excess: trip costs of 101 on a revenue of 100 give 1.01 - 0.55 =
    // 0.46.
    const Advice advices[] = {
        {0, "Many small costs add up: raise occupancy before adding buses"},
        {book.seats > 0 ? (UsualOccupancy - book.Occupancy()) * EmptySeatsWeigh : 0,
            "Low occupancy: too many seats on the same route or ticket price too high"},
        {above(UsualDirectCost, book.DirectCost()),
            "Trip costs (fuel, toll, crew) eat the ticket income: price too low or wrong bus class "
            "for the route"},
        {above(UsualFixedCost, book.FixedCost()),
            "Salaries and office too high for current revenue: idle staff or too few buses "
            "running"},
        {above(UsualRepairs, book.maintenance + book.emergency),
            "Repairs and breakdowns: service buses before condition drops below 55%"},
        {above(UsualInterest, book.interest), "Loan interest: pay off loans when cash allows"},
        {above(UsualDepreciation, book.depreciation),
            "Depreciation: expensive buses are not earning enough yet"},
    };
    return std::ranges::max_element(advices, {}, &Advice::score)->text;
}

CorvaSim::Cause CorvaSim::MainCause(const DayBook& now, const DayBook& before) {
    const std::array<Effect, 11> effects = EffectsOf(now), former = EffectsOf(before);
    Cause main;
    for (size_t i = 0; i < effects.size(); i++) {
        const Rupiah change = effects[i].onProfit - former[i].onProfit;
        // Strictly greater, so of two equal changes the earlier line is named, and no change at
        // all leaves the line empty.
        if (std::abs(change) > std::abs(main.change)) main = {effects[i].line, change};
    }
    return main;
}

CorvaSim::BreakEvenPoint CorvaSim::BreakEven(
    const BusState& bus, const std::string& routeId, Rupiah price) const {
    // At least 1, as the fixed cost is divided by it.
    const auto fleet = std::max<Rupiah>(1, S.buses.size());
    const auto legs = 2 * Rupiah(DepartureHours(routeId, bus.departHour).size());
    BreakEvenPoint point{.paxTrip = NeverPays, .paxFixed = NeverPays};
    point.legCost = ForecastTripCost(bus, routeId) / 2;
    point.fixedPerLeg = DailyFixedCost() / fleet / legs;

    const double net = (1 - double(D->taxRateOnRevenue)) * double(price);
    if (net > 0) {
        // Rounded up, because part of a passenger does not pay: 410,000 / 39,600 is about 10.4 and
        // needs 11.
        point.paxTrip = int(std::ceil(double(point.legCost) / net));
        point.paxFixed = int(std::ceil(double(point.fixedPerLeg) / net));
    }
    return point;
}

int CorvaSim::PauseLossSchedules() {
    int paused = 0;
    for (BusState& bus : S.buses) {
        // A negative lastTripDay marks a bus without a last trip, whose profit says nothing yet.
        if (!bus.autoDaily || bus.lastTripDay < 0 || bus.lastTripProfit >= 0) continue;
        bus.autoDaily = false;
        paused++;
    }
    if (paused == 0) return 0;

    Log(TX::F("Paused {0} loss-making schedules", paused));
    Save();
    OnChanged();
    return paused;
}

bool CorvaSim::EmergencyLoan() {
    if (S.emergencyLoanUsed) return Refuse(TX::T("Emergency loan already used"));
    S.emergencyLoanUsed = true;
    return TakeLoan(
        std::max(LeastEmergencyLoan, DaysPerMonth * DailyFixedCost()), EmergencyMonths, true);
}

// Only drivers with a bus of their own stay.
void CorvaSim::CutStaff() {
    const OneSave forAll(*this);
    // The bus decides, not the role. A second driver who is out on a trip has no bus of his own
    // but stays through DriverBusy.
    for (const std::shared_ptr<StaffState>& person : S.staff.Held()) {
        if (person->busUid < 0 && !DriverBusy(*person)) Fire(person->uid);
    }
    Toast(TX::T("Restructuring: staff reduced"));
}

// Tells beforehand how many buses Downgrade would sell: 7 buses with room for 6 afterwards give 1.
// Buses on a trip take up room but are not sold, hence the upper limit.
int CorvaSim::SoldByDowngrade() const {
    if (S.garageLevel <= 0) return 0;
    const int parked = int(std::ranges::count_if(S.buses, [this](const BusState& bus) {
        return bus.status == BusStatus::Parked && PoolOf(bus).empty();
    }));
    return std::clamp(BusesIn("") - ClampedAt(D->garageCapacity, S.garageLevel - 1), 0, parked);
}

void CorvaSim::Downgrade() {
    if (S.garageLevel <= 0) {
        Toast(TX::T("Garage is already at the smallest level"));
        return;
    }
    const OneSave forAll(*this);
    // Read before the level drops, since the price belongs to the level that is given up.
    const Rupiah refund = ClampedAt(D->garageUpgradeCost, S.garageLevel) / 2;
    S.garageLevel--;
    Post("asset_sale", refund, refund, "garage_down:" + std::to_string(S.garageLevel));

    // Buses in the branches have their own places.
    for (const std::shared_ptr<BusState>& bus : S.buses.Held()) {
        // Asked after the level has dropped, and again before each sale, so no more buses are sold
        // than needed.
        if (BusesIn("") <= Capacity()) break;
        if (bus->status == BusStatus::Parked && PoolOf(*bus).empty()) Sell(bus->uid);
    }
    Toast(TX::F("Garage downsized, Rp {0} returned", Rp(refund)));
    OnGarageChanged();
    Save();
}
