/*
 * Settles who gives way where people on foot cross the buses' lane. ZebraBusy tells whether buses
 * leave a zebra free, and LimitAtZebra how fast a bus may go when people are on it or its far side
 * is jammed. Both use ToZebra, which measures from the front axle, so they allow for the overhang
 * to reach the nose. LimitAtZebra also keeps the waiting time in the bus between calls.
 */
#include "bus_company/depot/yard/Zebra.h"

#include "bus_company/depot/yard/Braking.h"

namespace {

constexpr float HalfWidth = 1.3f;  // of a bus
constexpr float BesideBus = HalfWidth + 0.2f;
constexpr float StopsBefore = 2, NoReturn = 1;  // metres before the zebra, and on it
constexpr float LooksAhead = 16;

using Zebra = DepotYard::Zebra;

bool IsOn(const Zebra& zebra, float3 place, float within) {
    return place.x > zebra.x - within && place.x < zebra.x + zebra.width + within &&
           place.z > zebra.z - within && place.z < zebra.z + zebra.depth + within;
}

// From the front axle to where the way first touches it; -1 if it doesn't soon.
float ToZebra(const Leg& leg, const Zebra& zebra) {
    for (float ahead = 0; ahead <= LooksAhead && leg.s + ahead <= leg.Length(); ahead += 0.5f) {
        if (IsOn(zebra, leg.At(leg.s + ahead), BesideBus)) return ahead;
    }
    return -1;
}

// In the bus's own frame: x to its right, z ahead.
float3 Local(const Mover& bus, float3 place) {
    const float3 to = place - bus.place;
    return {to.x * bus.ahead.z - to.z * bus.ahead.x, 0, to.x * bus.ahead.x + to.z * bus.ahead.z};
}

// Whoever goes on would have to stop on the zebra.
bool NoRoomBehind(const Movers& movers, const Mover& bus, const Zebra& zebra, float toZebra) {
    const Leg& leg = bus.legs[0];
    const auto onWay = [&](float ahead) { return leg.s + ahead <= leg.Length(); };
    float from = toZebra;
    while (from < toZebra + 12 && onWay(from) && IsOn(zebra, leg.At(leg.s + from), BesideBus))
        from += 0.5f;
    // The whole bus has to fit beyond the zebra. A wheelbase of 6 m and overhangs of 2.5 m need 6
    // + 5 + 1.5 = 12.5 m clear after from.
    const float to = from + bus.wheelbase + 2 * bus.Overhang() + 1.5f;
    for (float ahead = from; ahead <= to && onWay(ahead); ahead += 0.8f) {
        const float3 point = leg.At(leg.s + ahead);
        for (const auto& [uid, other] : movers) {
            if (&other == &bus || !other.shown) continue;
            const float3 local = glm::abs(Local(other, point));
            if (local.x < HalfWidth + 0.3f && local.z < other.length / 2 + 0.5f) return true;
        }
    }
    return false;
}

}  // namespace

int ZebraAt(float3 place, float within) {
    for (int i = 0; i < std::ssize(DepotYard::Zebras); ++i) {
        if (IsOn(DepotYard::Zebras[i], place, within)) return i;
    }
    return -1;
}

bool ZebraBusy(const Movers& movers, int index, bool onlyBodies) {
    if (index < 0 || index >= std::ssize(DepotYard::Zebras)) return false;
    const Zebra& zebra = DepotYard::Zebras[index];
    return std::ranges::any_of(movers, [&](const auto& each) {
        const Mover& bus = each.second;
        if (!bus.shown) return false;
        for (int part = -4; part <= 4; ++part) {
            if (IsOn(zebra, bus.place + bus.ahead * (bus.length / 8 * float(part)), 0.4f))
                return true;
        }
        if (onlyBodies || !bus.Driving() || bus.speed <= 0.3f) return false;
        const float to = ToZebra(bus.legs[0], zebra);
        // Speed squared over 6 is the way to a stop at 3 m/s². At 6 m/s that is 6 m, so the zebra
        // is busy once the nose is less than 5.5 m from it.
        return to >= 0 && to < bus.Overhang() - NoReturn + bus.speed * bus.speed / 6 + 0.5f;
    });
}

float LimitAtZebra(const Movers& movers, Mover& bus, const YardPeople& people, float dt) {
    float limit = NoLimit;
    for (int i = 0; people.onZebra && i < std::ssize(DepotYard::Zebras); ++i) {
        const Zebra& zebra = DepotYard::Zebras[i];
        const float3 middle{zebra.x + zebra.width / 2, 0, zebra.z + zebra.depth / 2};
        if (Flat(bus.place - middle) > 30) continue;
        const float to = ToZebra(bus.legs[0], zebra);
        // A nose more than 1 m past the first touch drives on, as stopping there would block the
        // zebra. The -1 for no zebra ahead drops out here too, given an overhang above zero.
        if (to < bus.Overhang() - NoReturn) continue;
        if (people.onZebra(i) || NoRoomBehind(movers, bus, zebra, to))
            limit = std::min(limit, StopWithin(to - bus.Overhang() - StopsBefore));
    }
    // The wait grows while the bus stands at its stopping point, holds while it still rolls up,
    // and starts anew once nothing limits it.
    if (limit == NoLimit)
        bus.waitedAtZebra = 0;
    else if (limit < 0.05f && bus.speed < 0.3f)
        bus.waitedAtZebra += dt;
    return limit;
}

std::optional<float3> WayOutOfBus(const Movers& movers, float3 place, float within) {
    constexpr float Spare = 0.02f;
    for (const auto& [uid, bus] : movers) {
        if (!bus.shown) continue;
        const float3 local = Local(bus, place);
        const float aside = HalfWidth + within - std::abs(local.x);
        const float along = bus.length / 2 + within - std::abs(local.z);
        if (aside <= 0 || along <= 0) continue;
        const float3 right{bus.ahead.z, 0, -bus.ahead.x};
        // The shorter push wins. With a 12 m bus and within 0.3, local (1, 2) gives aside 0.6 and
        // along 4.3, so the push is 0.62 m to the right. Without the spare, rounding could leave
        // the place inside.
        if (aside < along) return right * std::copysign(aside + Spare, local.x);
        return bus.ahead * std::copysign(along + Spare, local.z);
    }
    return {};
}
