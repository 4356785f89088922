#include "tools/balance/Play.h"

#include <algorithm>

namespace {

// Changes with each step that the company takes, and with each coach that is built for it.
int StepsTaken(const CorvaSave& S) {
    int steps = S.garageLevel + S.successTier + int(S.karoseri.size());
    for (const BranchState& branch : S.branches)
        steps += 1 + branch.level;
    for (const BusState& bus : S.buses)
        steps += !bus.layout.empty();
    return steps;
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
    int steps = 0, lastStep = 0;
    while (sim.S.Day() < days && !sim.S.bankrupt) {
        const int today = sim.S.Day();
        owner(sim);
        if (outcome.fiveBuses < 0 && sim.S.buses.size() >= 5) outcome.fiveBuses = today;
        if (outcome.tenBuses < 0 && sim.S.buses.size() >= 10) outcome.tenBuses = today;
        while (sim.S.Day() == today)
            sim.Frame(0.5);
        if (StepsTaken(sim.S) != steps) lastStep = today;
        steps = StepsTaken(sim.S);
        outcome.longestWait = std::max(outcome.longestWait, today - lastStep);
        const Rupiah income = IncomePerYear(sim);
        if (today > 365 && income > 0)
            outcome.idleCash = std::max(outcome.idleCash, float(sim.S.cash) / float(income));
        if (sim.S.Day() % 365 == 0) {
            outcome.years.push_back({int(sim.S.buses.size()), int(sim.S.branches.size()),
                sim.S.successTier, sim.S.cash, sim.CompanyValue(), income});
        }
    }
    outcome.targets = sim.S.tierDay;
    if (sim.S.bankrupt) outcome.bankrupt = sim.S.Day();
    outcome.buses = int(sim.S.buses.size());
    outcome.value = sim.CompanyValue();
    return outcome;
}
