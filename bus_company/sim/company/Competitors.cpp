#include "bus_company/sim/CorvaSim.h"
#include "engine/base/TX.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int DaysBetweenMoves = 5;

// From this share of the market on the player is a threat, or none.
constexpr float StrongShare = 0.4f, WeakShare = 0.2f;
// One draw decides between moves: what is left of it counts for the next.
constexpr float CutChance = 0.5f, BuyChance = 0.25f, OpenChance = 0.32f;
constexpr float PriceCut = 0.05f, PriceRise = 0.03f;
constexpr float LowestPriceMul = 0.82f, HighestPriceMul = 1.15f;  // no further moves beyond

constexpr float ReputationDrift = 0.05f;  // a day, up or down
constexpr float LowestReputation = 2.5f, HighestReputation = 4.5f;

// What the player's buses have of the market where the rival drives too.
float PlayersShare(const CorvaSim& sim, const CompetitorState& rival) {
    float sum = 0;
    int buses = 0;
    for (const BusState& bus : sim.S.buses) {
        const RouteDef* route = rival.Serves(bus.routeId) ? sim.D->Route(bus.routeId) : nullptr;
        if (!route) continue;
        sum += sim.MarketShare(bus, *route, sim.Spec(bus));
        buses++;
    }
    return buses > 0 ? sum / float(buses) : 0;
}

bool OpenRoute(CorvaSim& sim, CompetitorState& rival) {
    const int most = sim.E().competitorMaxPerRoute;
    const auto route = std::ranges::find_if(sim.D->routes, [&](const RouteDef& each) {
        return !rival.Serves(each.id) && sim.CompetitorsOnRoute(each.id) < most;
    });
    if (route == sim.D->routes.end()) return false;

    rival.routes.push_back(route->id);
    sim.Log(TX::F("{0} opened route {1} - {2}", rival.name, route->from, route->to));
    sim.Toast(TX::F("{0} opened a new route to {1}", rival.name, route->to));
    return true;
}

// Where the player is strong, rivals fight over the price. Where he is weak, they ask for more.
bool Move(CorvaSim& sim, CompetitorState& rival, int day) {
    const float luck = sim.Noise(day, CharCount(rival.name), 21);
    const float share = PlayersShare(sim, rival);
    if (share > StrongShare && luck < CutChance && rival.priceMul > LowestPriceMul) {
        rival.priceMul -= PriceCut;
        sim.Log(TX::F("{0} cut ticket prices", rival.name));
        sim.Toast(TX::F("Competitor {0} lowered its prices!", rival.name));
        return true;
    }
    if (luck < BuyChance && rival.fleet < sim.E().competitorMaxFleet) {
        rival.fleet++;
        sim.Log(TX::F("{0} added a bus to its fleet", rival.name));
        return true;
    }
    if (luck < OpenChance && int(rival.routes.size()) < sim.E().competitorMaxRoutes) {
        return OpenRoute(sim, rival);
    }
    if (share < WeakShare && rival.priceMul < HighestPriceMul) {
        rival.priceMul += PriceRise;
        return true;
    }
    return false;
}

// The weakest rival leaves, but none gives up its only route.
void ThinOut(CorvaSim& sim, const RouteDef& route) {
    auto strength = [](const CompetitorState* rival) {
        return rival->reputation * std::sqrt(float(rival->fleet));
    };
    CompetitorState* weakest = nullptr;
    for (CompetitorState& rival : sim.S.competitors) {
        if (rival.routes.size() < 2 || !rival.Serves(route.id)) continue;
        if (!weakest || strength(&rival) < strength(weakest)) weakest = &rival;
    }
    if (!weakest) return;
    std::erase(weakest->routes, route.id);
    sim.Log(TX::F("{0} closed route {1} - {2}", weakest->name, route.from, route.to));
}

// An older company may have met more rivals than the market takes today. They shrink step by step.
void Trim(CorvaSim& sim) {
    const EconomyDef& E = sim.E();
    for (CompetitorState& rival : sim.S.competitors) {
        if (rival.fleet > E.competitorMaxFleet) rival.fleet--;
        if (int(rival.routes.size()) > E.competitorMaxRoutes) rival.routes.pop_back();
    }
    for (const RouteDef& route : sim.D->routes) {
        if (sim.CompetitorsOnRoute(route.id) > E.competitorMaxPerRoute) ThinOut(sim, route);
    }
}

}  // namespace

void CorvaSim::CompetitorsAct(int day) {
    Trim(*this);
    for (CompetitorState& rival : S.competitors) {
        if (day - rival.lastActionDay < DaysBetweenMoves) continue;
        if (Move(*this, rival, day)) rival.lastActionDay = day;
        const float drift = (Noise(day, rival.fleet, 22) - 0.5f) * 2 * ReputationDrift;
        rival.reputation = std::clamp(
            rival.reputation + drift, LowestReputation, HighestReputation);
    }
}
