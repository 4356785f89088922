#include "bus_company/depot/yard/Sensor.h"

#include "bus_company/depot/yard/Braking.h"
#include "bus_company/depot/yard/Claims.h"

#include <algorithm>

namespace {

using Yard = DepotYard;

constexpr float Gap = 2;             // to whoever stands ahead
constexpr float GapToReversing = 7;  // who backs in needs room to swing out
constexpr float Beside = 0.35f, BesideReversing = 2.4f;
constexpr float HalfWidth = 1.45f;
constexpr float ProbeEvery = 0.7f;
constexpr float InClaim = 2.6f;

constexpr float3 Junction{Yard::EntryLaneX, 0, Yard::AisleZ};
constexpr float JunctionIn = 6, JunctionTaken = 9, JunctionNear = 24;

constexpr float FaceOffSeconds = 8, GhostSeconds = 4;

struct Obstacle {
    Mover* bus = nullptr;  // none for a car
    float distance = 0;    // from the bumper
    bool byClaim = false;
};

// In front of the bumper.
float3 Ahead(const Mover& bus, float metres) {
    const Leg& leg = bus.legs[0];
    return leg.At(leg.s + (bus.length - bus.wheelbase) / 2 + metres);
}

float LookAhead(const Mover& bus) {
    const Leg& leg = bus.legs[0];
    const float far = std::max(7.0f, bus.speed * bus.speed / 4.8f + Gap + 4);
    if (leg.exit != Leg::Exit::None) return far;
    return std::min(far, leg.Length() - leg.s + GapToReversing + 1);
}

bool Claims(const Mover& bus, float3 point) {
    return std::ranges::any_of(bus.claim.held, [point](float3 claimed) {
        const float x = claimed.x - point.x, z = claimed.z - point.z;
        return x * x + z * z < InClaim * InClaim;
    });
}

class Probe {
public:
    Probe(Movers& movers, const Mover& bus, float far) : bus(bus), far(far) {
        const bool mindsClaims = bus.block.ghost <= 0;
        for (auto& [uid, other] : movers) {
            if (&other == &bus || !other.shown) continue;
            // The way into a place passes close by those who stand beside it.
            if (bus.legs[0].reverse && other.InItsPlace()) continue;
            const float reach = far + bus.length + 0.6f + other.length / 2 + 2 * HalfWidth + Gap;
            const bool near = Flat(other.seenPlace - bus.seenPlace) < reach;
            const bool claims = mindsClaims && !other.claim.held.empty();
            if (near || claims) others.push_back({&other, near, claims, other.NeedsAisle()});
        }
    }

    std::optional<Obstacle> First(const CarAt& carAt) const {
        // What it has claimed itself nobody else has.
        const Leg& leg = bus.legs[0];
        const float ownGround = bus.claim.held.empty() ? -1
                                : leg.reverse          ? INFINITY
                                                       : leg.claimLength - leg.s + 0.5f;
        // Beyond the end of its leg it minds only those who back in and need room before them.
        const float end = leg.exit == Leg::Exit::None ? leg.Length() - leg.s + Gap + 1 : far;
        for (float d = 0; d <= far; d += ProbeEvery) {
            const float3 middle = Ahead(bus, d);
            const float3 along = Unit(Ahead(bus, d + 0.6f) - middle);
            const float3 side = float3(along.z, 0, -along.x) * (HalfWidth - 0.15f);
            const float3 points[] = {middle, middle + side, middle - side};
            for (const Other& other : others) {
                if (d > end && !other.needsAisle) continue;
                const float beside = other.needsAisle ? BesideReversing : Beside;
                const auto body = [&](float3 p) { return other.bus->Covers(p, beside, 0.4f); };
                if (other.near && std::ranges::any_of(points, body))
                    return Obstacle{other.bus, d, false};
                const auto claim = [&](float3 p) { return Claims(*other.bus, p); };
                if (other.claims && (d > ownGround || other.bus->claim.first) &&
                    std::ranges::any_of(points, claim))
                    return Obstacle{other.bus, d, true};
            }
            const auto car = [&](float3 p) { return carAt(p, 0.35f, 0.6f); };
            if (carAt && d <= end && carAt(middle, 1.7f, 1.9f) && std::ranges::any_of(points, car))
                return Obstacle{nullptr, d, false};
        }
        return {};
    }

private:
    struct Other {
        Mover* bus;
        bool near, claims, needsAisle;
    };
    const Mover& bus;
    float far;
    std::vector<Other> others;
};

bool HasRightOfWay(const Mover& other, const Mover& bus) {
    const float its = Flat(other.seenPlace - Junction), mine = Flat(bus.seenPlace - Junction);
    if (its < JunctionTaken) return true;
    const bool comes = its < JunctionNear && other.speed > 0.5f && !other.legs[0].reverse &&
                       glm::dot(Junction - other.seenPlace, other.seenAhead) > 0;
    if (!comes) return false;
    return std::abs(its - mine) <= 0.5f ? other.bus->uid < bus.bus->uid : its < mine;
}

std::optional<Obstacle> AtJunction(Movers& movers, const Mover& bus, float far) {
    const float distance = Flat(bus.seenPlace - Junction);
    if (bus.block.ghost > 0 || bus.legs[0].reverse || distance <= JunctionIn ||
        distance > far + 10 + JunctionIn + bus.length) {
        return {};
    }
    float until = 0;
    while (until <= far + 10 && Flat(Ahead(bus, until) - Junction) >= JunctionIn)
        until++;
    if (until > far + 10) return {};

    for (auto& [uid, other] : movers) {
        if (&other != &bus && other.shown && other.Driving() && other.block.by != &bus &&
            HasRightOfWay(other, bus)) {
            return Obstacle{&other, until, true};
        }
    }
    return {};
}

float GapTo(const Obstacle& obstacle) {
    return obstacle.bus && obstacle.bus->NeedsAisle() ? GapToReversing : Gap;
}

// Two who stand nose to nose would wait for ever.
bool GivesWay(const Mover& bus, const Mover& other) {
    if (bus.block.seconds <= FaceOffSeconds || other.block.seconds <= FaceOffSeconds ||
        other.block.by != &bus) {
        return false;
    }
    if (bus.block.byClaim != other.block.byClaim) return bus.block.byClaim;
    return bus.bus->uid < other.bus->uid;
}

}  // namespace

float LimitByOthers(Movers& movers, Mover& bus, const CarAt& carAt, float step) {
    const float far = LookAhead(bus);
    std::optional<Obstacle> obstacle = Probe(movers, bus, far).First(carAt);
    if (!obstacle) obstacle = AtJunction(movers, bus, far);

    const float limit = obstacle ? StopWithin(obstacle->distance - GapTo(*obstacle)) : NoLimit;
    Mover::Block& block = bus.block;
    if (limit >= 0.3f) {
        block.by = nullptr;
        block.seconds = 0;
        return limit;
    }
    block.by = obstacle->bus;
    block.byClaim = obstacle->byClaim;
    block.seconds += step;
    if (block.by && GivesWay(bus, *block.by)) {
        block.seconds = 0;
        block.ghost = GhostSeconds;
    }
    return limit;
}
