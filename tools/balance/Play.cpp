#include "tools/balance/Play.h"

#include <algorithm>
#include <array>
#include <utility>

namespace {

// What grows with the company: its targets and places, its buses, and those that were built for it.
std::array<size_t, 3> Reached(const CorvaSave& S) {
    size_t steps = S.garageLevel + S.successTier + S.tourTier;
    for (const BranchState& branch : S.branches)
        steps += 1 + branch.level;
    size_t coaches = S.karoseri.size();
    for (const BusState& bus : S.buses)
        coaches += !bus.layout.empty();
    return {steps, S.buses.size(), coaches};
}

// One coach for another is nothing new, so only a record counts.
bool BreaksRecord(const CorvaSave& S, std::array<size_t, 3>& records) {
    const std::array<size_t, 3> before = records;
    const std::array<size_t, 3> now = Reached(S);
    for (size_t i = 0; i < now.size(); i++)
        records[i] = std::max(records[i], now[i]);
    return records != before;
}

// What the company earns in a year, judged by the last months.
Rupiah IncomePerYear(const CorvaSim& sim) {
    constexpr int Days = 90;
    return sim.BookSums(sim.S.Day() - Days).opResult * 365 / Days;
}

}  // namespace

Outcome Play(const std::string& homeId, Owner owner, int days) {
    CorvaSim sim;
    const CorvaSim::OneSave atTheEnd(sim);
    sim.NewGame("PO Coba", true, 0, homeId);
    sim.SetSpeed(4);

    Outcome outcome;
    std::array<size_t, 3> records{};
    int lastStep = 0, longestWait = 0;
    while (sim.S.Day() < days && !sim.S.bankrupt) {
        const int today = sim.S.Day();
        owner(sim);
        if (outcome.fiveBuses < 0 && sim.S.buses.size() >= 5) outcome.fiveBuses = today;
        if (outcome.tenBuses < 0 && sim.S.buses.size() >= 10) outcome.tenBuses = today;
        while (sim.S.Day() == today)
            sim.Frame(0.5);
        longestWait = std::max(longestWait, today - lastStep);
        if (BreaksRecord(sim.S, records)) lastStep = today;
        const Rupiah income = IncomePerYear(sim);
        if (today > 365 && income > 0)
            outcome.idleCash = std::max(outcome.idleCash, float(sim.S.cash) / float(income));
        if (sim.S.Day() % 365 == 0) {
            outcome.years.push_back({int(sim.S.buses.size()), int(sim.S.branches.size()),
                sim.S.successTier, sim.S.cash, sim.CompanyValue(), income,
                std::exchange(longestWait, 0)});
        }
    }
    outcome.targets = sim.S.tierDay;
    if (sim.S.bankrupt) outcome.bankrupt = sim.S.Day();
    outcome.buses = int(sim.S.buses.size());
    outcome.value = sim.CompanyValue();
    return outcome;
}
