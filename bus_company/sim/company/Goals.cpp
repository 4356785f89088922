/*
 * Judges two ladders of four targets, one for the company and one for its tour charters, and pays
 * a bonus for targets reached. Each condition carries its text and its met flag together, so what
 * the player reads and what decides come from one place. CheckSuccess brings old saves up to date,
 * then tries the tour ladder and after it the company ladder. Progress lives in the save: the
 * tiers count targets reached, while the day and claimed arrays are indexed from 0.
 */
#include "bus_company/sim/ClampedAt.h"
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/tables/Geography.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <ranges>
#include <set>

namespace {

constexpr int Targets = 4;
constexpr size_t Classes = 6;
constexpr Rupiah ValueNeeded = 100'000'000'000;
constexpr Rupiah TourRevenueNeeded = 10'000'000'000;

// Compares the rounded figure that the player sees, not the raw reputation.
CorvaSim::Condition Reputation(const CorvaSim& sim, float needed) {
    return {TX::F("Reputation {0}+", NumberText(needed, "0.0")), sim.RepShown() >= needed};
}

int PoolIslands(const CorvaSim& sim) {
    std::set<std::string_view> islands;
    for (const std::string& pool : sim.Pools())
        islands.insert(Geography::IslandOf(sim.PoolCity(pool)));
    return int(islands.size());
}

bool HasAllClasses(const CorvaSim& sim) {
    std::set<int> classes;
    for (const BusState& bus : sim.S.buses)
        classes.insert(sim.Spec(bus).cls);
    return classes.size() == Classes;
}

// Looks at where a route ends, not where it starts; a bus whose routeId finds no route is skipped.
bool ServesIsland(const CorvaSim& sim, std::string_view island) {
    return std::ranges::any_of(sim.S.buses, [&](const BusState& bus) {
        const RouteDef* route = sim.D->Route(bus.routeId);
        return route && Geography::IslandOf(route->to) == island;
    });
}

bool HasChartered(const CorvaSave& S) {
    return S.chartersDone > 0 ||
           std::ranges::any_of(S.books, [](const DayBook& book) { return book.charter > 0; });
}

bool AllMet(const std::vector<CorvaSim::Condition>& conditions) {
    return std::ranges::all_of(conditions, &CorvaSim::Condition::met);
}

// For saves from before charters were counted.
template <class Prices> void CountCharters(CorvaSave& S, Prices prices) {
    // A count above 0 stops it, so a second call with another source acts only when the first
    // found nothing.
    if (S.chartersDone > 0) return;
    Rupiah revenue = 0;
    for (const Rupiah price : prices) {
        if (price <= 0) continue;
        S.chartersDone++;
        revenue += price;
    }
    S.charterRevenueEver = std::max(S.charterRevenueEver, revenue);
}

}  // namespace

// The parameter is the number of targets already reached, so 0 asks for the first one. The fleet
// count is capped in the text: 25 buses against a need of 20 read 20/20.
std::vector<CorvaSim::Condition> CorvaSim::TierConditions(int reached) const {
    const int buses = int(S.buses.size()), needed = ClampedAt(TierBuses, reached);
    const Condition fleet{
        TX::F("{0} buses ({1}/{0})", needed, std::min(buses, needed)), buses >= needed};
    switch (reached) {
    case 0:
        // Levels are stored from 0, so a stored 3 is what the player knows as L4.
        return {fleet, {TX::F("Garage L{0}", 4), S.garageLevel >= 3},
            {TX::T("Debt free"), Debt() == 0 && S.cash > 0}, Reputation(*this, 4.2f)};
    case 1: {
        const int islands = PoolIslands(*this);
        return {fleet, {TX::F("Pools on 3 islands ({0}/3)", std::min(islands, 3)), islands >= 3},
            Reputation(*this, 4.5f)};
    }
    case 2:
        return {fleet, {TX::T("All classes, Economy to Double Decker"), HasAllClasses(*this)},
            {TX::T("Routes to Sumatra and Bali"),
                ServesIsland(*this, "Sumatra") && ServesIsland(*this, "Bali")},
            {TX::T("Tour charter completed"), HasChartered(S)}};
    default:
        return {fleet,
            {TX::F("Company value Rp {0}+", RpShort(ValueNeeded)), CompanyValue() >= ValueNeeded}};
    }
}

std::vector<CorvaSim::Condition> CorvaSim::TourConditions(int reached) const {
    const int done = S.chartersDone, needed = ClampedAt(TourCharters, reached);
    const Condition charters{
        TX::F("{0} tour charters completed ({1}/{0})", needed, std::min(done, needed)),
        done >= needed};
    switch (reached) {
    case 0: return {charters};
    case 1:
        return {charters, {TX::F("{0} VIP charters ({1}/{0})", 5, std::min(S.charterVipDone, 5)),
                              S.charterVipDone >= 5}};
    case 2: {
        const int islands = int(S.charterIslands.size());
        return {charters,
            {TX::F("Tour destinations on 3 islands ({0}/3)", std::min(islands, 3)), islands >= 3}};
    }
    default:
        return {charters, {TX::F("Charter revenue Rp {0}+ (now Rp {1})", RpShort(TourRevenueNeeded),
                               RpShort(S.charterRevenueEver)),
                              S.charterRevenueEver >= TourRevenueNeeded}};
    }
}

// The range test comes before the conditions: once all four targets are reached, the parameter is
// 4 and there is nothing left to ask for.
bool CorvaSim::TierReady(int reached) const {
    return !S.bankrupt && reached >= 0 && reached < Targets && AllMet(TierConditions(reached));
}

bool CorvaSim::TourReady(int reached) const {
    return !S.bankrupt && reached >= 0 && reached < Targets && AllMet(TourConditions(reached));
}

// One target a day, even if the next one is reached as well: each shall have its moment.
void CorvaSim::CheckSuccess(int day) {
    if (S.bankrupt) return;
    // Has to come first: an old save with success set could otherwise still stand at tier 0 and
    // win the first target again.
    MigrateTiers();
    CheckTour(day);
    const int reached = S.successTier;
    if (!TierReady(reached)) return;

    // The tier rises first, so that Save and the listeners see the new state; reached keeps the
    // old value as the array index.
    S.successTier++;
    S.tierDay[reached] = day;
    if (reached == 0) {
        S.successDay = day;
        S.success = true;
    }
    Log(TX::F("{0} is now: {1}!", S.companyName, TX::T(TierNames[reached])));
    Report("corva_tier_" + std::to_string(S.successTier),
        "day " + std::to_string(day) + " bus " + std::to_string(S.buses.size()));
    Save();
    if (reached == 0) OnSuccess();
    OnTier(S.successTier);
}

// Runs apart from the company ladder, so one target of each may fall on the same day, the tour's
// being announced first.
void CorvaSim::CheckTour(int day) {
    const int reached = S.tourTier;
    if (!TourReady(reached)) return;

    S.tourTier++;
    S.tourDay[reached] = day;
    Log(TX::F("{0} is now: {1}!", S.companyName, TX::T(TourNames[reached])));
    Report("corva_tour_" + std::to_string(S.tourTier),
        "day " + std::to_string(day) + " charters " + std::to_string(S.chartersDone));
    Save();
    OnTour(S.tourTier);
}

// Saves from before the targets know only whether the company was a success.
void CorvaSim::MigrateTiers() {
    // A negative tierDay means that no day is known. The first target takes over successDay, or 0
    // when that is negative too.
    if (S.success || S.successTier > 0) {
        S.successTier = std::max(S.successTier, 1);
        if (S.tierDay[0] < 0) S.tierDay[0] = std::max(0, S.successDay);
    }
    if (S.charterBackfilled) return;
    S.charterBackfilled = true;
    auto isCharter = [](const Txn& entry) { return entry.cat == "charter"; };
    // The journal goes first because it has one entry per charter, while a day book holds one sum:
    // two charters on one day count as 2 here but as 1 there.
    CountCharters(
        S, S.ledger | std::views::filter(isCharter) | std::views::transform(&Txn::amount));
    CountCharters(S, S.books | std::views::transform(&DayBook::charter));
}

bool CorvaSim::ClaimTierBonus(int tier, bool doubled, const std::string& claim) {
    return PayBonus(
        {"tier:", S.successTier, S.tierClaimed, TierNames, TierBonus}, tier, doubled, claim);
}

bool CorvaSim::ClaimTourBonus(int tier, bool doubled, const std::string& claim) {
    return PayBonus(
        {"tour:", S.tourTier, S.tourClaimed, TourNames, TourBonus}, tier, doubled, claim);
}

// Tiers count from 1. One that is out of range, not yet reached or already claimed is refused
// before any money moves.
bool CorvaSim::PayBonus(const Ladder& ladder, int tier, bool doubled, const std::string& claim) {
    if (tier < 1 || tier > std::min(ladder.reached, Targets) || ladder.claimed[tier - 1]) {
        return false;
    }
    const OneSave forAll(*this);
    const Rupiah bonus = (doubled ? 2 : 1) * ladder.bonuses[tier - 1];
    const std::string text = TX::F(
        "Target bonus {0}: Rp {1}", TX::T(ladder.names[tier - 1]), Rp(bonus));
    if (doubled) {
        if (!AdIncome(bonus, text, claim)) return false;
    } else {
        const std::string key = ladder.key + std::to_string(tier);
        if (!Post("other", bonus, bonus, key, key)) return false;
        Log(text);
    }
    // Marked only after the money was booked, so a refused advert or posting leaves the bonus open
    // for another try.
    ladder.claimed[tier - 1] = true;
    Save();
    OnChanged();
    return true;
}

// The lower bound is 1 as soon as success is set, which gives an old save its first title before
// MigrateTiers has run.
int CorvaSim::PoTier() const {
    return std::clamp(S.successTier, int(S.success), Targets);
}

int CorvaSim::TourTier() const {
    return std::clamp(S.tourTier, 0, Targets);
}

std::string CorvaSim::TierTitle() const {
    return PoTier() > 0 ? TX::T(TierNames[PoTier() - 1]) : "";
}

// 4.15 becomes 41.5, then 42, then 4.2, while 4.149 becomes 41 and 4.1.
float CorvaSim::RepShown() const {
    return float(HalfEven(S.reputation * 10)) / 10;
}

Rupiah CorvaSim::CompanyValue() const {
    return S.cash + AssetValue() - Debt();
}
