#include "bus_company/depot/yard/Claims.h"

#include <algorithm>

namespace {

using Ground = std::vector<float3>;

constexpr float PointEvery = 1.2f;
constexpr float KeepApart = 4.5f;  // between two claims
constexpr float BesideBody = 1.1f, BesideReversing = 2.2f;
constexpr float BeforeBody = 1.3f, BeforeParked = 0.6f;  // all ways miss those, if only just

constexpr float InEachOthersWay = 30;     // metres along the aisle
constexpr float LongestWaitForTurn = 25;  // then a bus no longer lets others go first
constexpr float SameWait = 1;
constexpr float OlderWish = 6;
constexpr float TakesByForceAfter = 8;  // what only standing buses claim
constexpr float Standing = 3;           // seconds; who has just got its claim will set off

float Squared(float value) {
    return value * value;
}

float FlatSquared(float3 a, float3 b) {
    return Squared(a.x - b.x) + Squared(a.z - b.z);
}

// What the body sweeps while its leading axle goes that far.
Ground Swept(const Mover& bus, const Leg& leg, float from, float to) {
    Ground ground;
    const float last = to + (bus.length - bus.wheelbase) / 2 - 0.2f;
    for (float at = from - (bus.length + bus.wheelbase) / 2 + 1.2f; at <= last; at += PointEvery)
        ground.push_back(leg.At(at));

    // Its nose swings out over the aisle.
    for (float at = from; at <= to; at += PointEvery) {
        const float3 axle = leg.At(at);
        if (leg.reverse) {
            const float nose = (bus.length + bus.wheelbase) / 2;
            ground.push_back(axle + Unit(leg.At(at - 0.5f) - leg.At(at + 0.5f)) * nose);
        } else {
            ground.push_back(axle + Unit(axle - leg.At(at - bus.wheelbase)) * bus.Overhang());
        }
    }
    return ground;
}

bool Overlap(const Ground& a, const Ground& b) {
    for (size_t i = 0; i < a.size(); i += 2) {
        for (size_t j = 0; j < b.size(); j += 2) {
            if (FlatSquared(a[i], b[j]) < Squared(KeepApart)) return true;
        }
    }
    return false;
}

// It is too fast to stop before that ground.
bool RollsInto(const Mover& bus, const Ground& ground) {
    if (!bus.shown || !bus.Driving() || bus.speed < 0.5f) return false;
    const Leg& leg = bus.legs[0];
    const float until = bus.speed * bus.speed / 4.8f + 2;
    for (float ahead = 0; ahead <= until; ahead += PointEvery) {
        const float3 at = leg.At(leg.s + bus.Overhang() + ahead);
        const auto near = [at](float3 point) { return FlatSquared(point, at) < Squared(2.6f); };
        if (std::ranges::any_of(ground, near)) return true;
    }
    return false;
}

bool ClaimsLeaveFree(const Movers& movers, const Mover& bus, const Ground& ground) {
    for (const auto& [uid, other] : movers) {
        if (&other == &bus || !other.shown) continue;
        for (const float3 claimed : other.claim.held) {
            for (const float3 point : ground) {
                if (FlatSquared(point, claimed) < Squared(KeepApart)) return false;
            }
        }
    }
    return true;
}

bool InUse(const Movers& movers, const Mover& bus, const Ground& ground) {
    return std::ranges::any_of(movers, [&](const auto& each) {
        const Mover& other = each.second;
        return &other != &bus && other.shown && other.claim.unused < Standing &&
               Overlap(other.claim.held, ground);
    });
}

bool GoesFirst(const Mover& other, const Mover& bus) {
    const float longer = other.claim.waitedForTurn - bus.claim.waitedForTurn;
    if (std::abs(longer) > SameWait) return longer > 0;
    const float further = other.seenPlace.x - bus.seenPlace.x;
    if (std::abs(further) > 0.5f) return further > 0;
    return other.bus->uid < bus.bus->uid;
}

bool MustWaitForTurn(const Movers& movers, const Mover& bus, const Ground& ground) {
    const Leg& leg = bus.legs[0];
    if (leg.reverse || leg.claimLength <= 0 || leg.s >= 0.5f ||
        bus.claim.waitedForTurn >= LongestWaitForTurn) {
        return false;
    }
    return std::ranges::any_of(movers, [&](const auto& each) {
        const Mover& other = each.second;
        if (&other == &bus || !other.shown || !other.Driving()) return false;
        const Leg& its = other.legs[0];
        if (its.reverse || its.claimLength <= 0 ||
            std::abs(other.seenPlace.x - bus.seenPlace.x) > InEachOthersWay) {
            return false;
        }
        if (!other.claim.held.empty()) return its.InClaimedStart();
        return its.s < 0.5f && !other.claim.wanted.empty() && GoesFirst(other, bus) &&
               Overlap(other.claim.wanted, ground);
    });
}

// If only this bus is in the way: who waits for a third one cannot use the ground yet, and that one
// may itself wait for this bus.
bool SomebodyWantsItLonger(const Movers& movers, const Mover& bus, const Ground& ground) {
    return std::ranges::any_of(movers, [&](const auto& each) {
        const Mover& other = each.second;
        return &other != &bus && !other.claim.wanted.empty() && other.claim.held.empty() &&
               other.claim.waited > bus.claim.waited + OlderWish &&
               Overlap(other.claim.wanted, ground) &&
               BodiesLeaveFree(movers, other, other.claim.wanted);
    });
}

// Both keep their claim, but only one of them may look away from the other's.
void GoBeforeOthers(Movers& movers, Mover& bus) {
    bus.claim.first = true;
    for (auto& [uid, other] : movers) {
        if (&other != &bus && Overlap(other.claim.held, bus.claim.held)) other.claim.first = false;
    }
}

bool SomebodyRollsInto(const Movers& movers, const Mover& bus, const Ground& ground) {
    return std::ranges::any_of(movers,
        [&](const auto& each) { return &each.second != &bus && RollsInto(each.second, ground); });
}

// Or will be there before it can stop.
bool NobodyIsThere(const Movers& movers, const Mover& bus, const Ground& ground) {
    return BodiesLeaveFree(movers, bus, ground) && !SomebodyRollsInto(movers, bus, ground);
}

// Who looks away from claims needs to get all the way through.
bool SomebodyPasses(const Movers& movers, const Mover& bus, const Ground& ground) {
    return std::ranges::any_of(movers, [&](const auto& each) {
        const Mover& other = each.second;
        return &other != &bus &&
               (RollsInto(other, ground) || (other.block.ghost > 0 && StandsIn(other, ground)));
    });
}

void Grant(Mover& bus, Ground ground) {
    bus.claim = {.held = std::move(ground)};
}

void Deal(Movers& movers, Mover& bus, float dt) {
    Mover::Claim& claim = bus.claim;
    if (!bus.Driving() || !bus.shown) {
        claim.held.clear();
        return;
    }
    if (bus.waitsForPassengers) {
        claim.held.clear();
        claim.wanted.clear();
        claim.waited = 0;
        return;
    }
    if (bus.retreatTo >= 0) return;  // it keeps the ground behind it
    const Leg& leg = bus.legs[0];
    if (!NeedsClaim(leg)) {
        claim.held.clear();
        return;
    }
    if (!claim.held.empty()) {
        const bool stands = bus.speed <= 0.05f;
        claim.unused = stands ? claim.unused + dt : 0;
        claim.letsPass = stands && SomebodyPasses(movers, bus, claim.held);
        return;
    }

    Ground ground = Swept(bus, leg, leg.s, leg.reverse ? leg.Length() : leg.claimLength);
    if (MustWaitForTurn(movers, bus, ground)) {
        // Waiting for its turn never leads to taking the ground by force.
        claim.waitedForTurn += dt;
        claim.waited = std::min(claim.waited, TakesByForceAfter / 2);
    } else if (!SomebodyWantsItLonger(movers, bus, ground) && NobodyIsThere(movers, bus, ground)) {
        if (ClaimsLeaveFree(movers, bus, ground)) return Grant(bus, std::move(ground));
        if (claim.waited > TakesByForceAfter && !InUse(movers, bus, ground)) {
            Grant(bus, std::move(ground));
            return GoBeforeOthers(movers, bus);
        }
    }
    claim.wanted = std::move(ground);
}

}  // namespace

bool NeedsClaim(const Leg& leg) {
    return leg.reverse || leg.InClaimedStart();
}

bool StandsIn(const Mover& bus, const Ground& ground) {
    const float beside = bus.NeedsAisle() ? BesideReversing : BesideBody;
    const float before = bus.InItsPlace() ? BeforeParked : BeforeBody;
    return bus.shown && std::ranges::any_of(ground,
                            [&](float3 point) { return bus.Covers(point, beside, before); });
}

bool StandsInClaim(const Movers& movers, const Mover& bus) {
    return std::ranges::any_of(movers, [&](const auto& each) {
        return &each.second != &bus && each.second.shown && StandsIn(bus, each.second.claim.held);
    });
}

bool BodiesLeaveFree(const Movers& movers, const Mover& bus, const Ground& ground) {
    return std::ranges::none_of(movers,
        [&](const auto& each) { return &each.second != &bus && StandsIn(each.second, ground); });
}

void DealClaims(Movers& movers, float dt) {
    for (auto& [uid, bus] : movers)
        Deal(movers, bus, dt);
}
