#include "tools/balance/Play.h"

Outcome Play(const std::string& homeId, Owner owner, int days) {
    CorvaSim sim;
    const CorvaSim::OneSave atTheEnd(sim);
    sim.NewGame("PO Coba", true, 0, homeId);
    sim.SetSpeed(4);

    Outcome outcome;
    while (sim.S.Day() < days && !sim.S.bankrupt) {
        const int today = sim.S.Day();
        owner(sim);
        if (outcome.fiveBuses < 0 && sim.S.buses.size() >= 5) outcome.fiveBuses = today;
        if (outcome.tenBuses < 0 && sim.S.buses.size() >= 10) outcome.tenBuses = today;
        while (sim.S.Day() == today)
            sim.Frame(0.5);
        if (sim.S.Day() % 365 == 0) {
            outcome.years.push_back({int(sim.S.buses.size()), int(sim.S.branches.size()),
                sim.S.successTier, sim.S.cash, sim.CompanyValue()});
        }
    }
    outcome.firstTarget = sim.S.tierDay[0];
    outcome.secondTarget = sim.S.tierDay[1];
    if (sim.S.bankrupt) outcome.bankrupt = sim.S.Day();
    outcome.buses = int(sim.S.buses.size());
    outcome.value = sim.CompanyValue();
    return outcome;
}
