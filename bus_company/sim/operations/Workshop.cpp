/*
 * Handles wear, breakdowns and repair of buses, all turning on the condition percentage. A
 * breakdown on a trip costs money, reputation and two hours, and marks the bus through
 * brokeOnTrip. A service takes a parked bus into the workshop: its price and length follow from
 * the condition at the start, and FinishService raises the condition only at the end. Mechanics
 * shorten that stay and cut wear, while age makes service dearer and lowers what it can reach.
 */
#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/DailyUses.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int AutoServiceStep = 5;
constexpr Rupiah InspectionPrice = 1'500'000;

constexpr float BreakdownReputation = 0.12f;
constexpr float BreakdownWear = 8;
constexpr float LowestAfterBreakdown = 5;
constexpr double BreakdownMinutes = 120;
constexpr float RepairedCondition = 10;

// Each year of its age makes a bus wear faster, its service dearer, and leaves marks for good.
constexpr float WearPerYear = 0.05f;
constexpr float ServicePerYear = 0.04f;
constexpr float BestOfAUsedBus = 96, LostPerYear = 1.2f;

constexpr float LeastServiceHours = 2, HoursForAWreck = 8;  // on top, at condition 0
constexpr float HelpOfAMechanic = 0.5f;

}  // namespace

// Falls in a straight line from breakdownPerLegAtZero at condition 0 towards nothing at the
// threshold, from where breakdownBase applies. With 0.385 and a threshold of 55, condition 25
// gives 0.385 x 30 / 55 = 0.21. Events can multiply this past 1, hence the clamp.
float CorvaSim::BreakdownChance(const BusState& bus) const {
    const float safe = E().breakdownBelowCondition;
    const float chance = bus.condition < safe ? (safe - bus.condition) / 100 *
                                                    E().breakdownPerLegAtZero / (safe / 100)
                                              : E().breakdownBase;
    return std::clamp(chance * EventBreakdown(), 0.0f, 1.0f);
}

float CorvaSim::EventBreakdown() const {
    float mul = 1;
    for (const EventState* event : ActiveEvents())
        mul *= event->breakdownMul;
    return mul;
}

void CorvaSim::BreakdownCheck(BusState& bus) {
    // Thanks to <=, a chance of 0 spares the bus even on a draw of 0.
    if (BreakdownChance(bus) <= Noise(bus.uid, S.Day(), 7)) return;

    const Rupiah cheapest = E().emergencyRepairMin, dearest = E().emergencyRepairMax;
    const Rupiah cost = Money(
        float(dearest - cheapest) * Noise(bus.uid, S.Day(), 8) + float(cheapest));
    const std::string src = "breakdown:" + std::to_string(bus.uid);
    // The start minute in the key tells this trip's repair from those of the bus's other trips.
    Post("emergency", cost, -cost, src, src + ":" + std::to_string(HalfEven(bus.tripStart)));

    AddReputation(-BreakdownReputation);
    bus.brokeOnTrip = true;
    bus.tripEnd += BreakdownMinutes;
    // The floor also lifts a bus that was below it: 10 becomes 5, and so does 0.
    bus.condition = std::max(LowestAfterBreakdown, bus.condition - BreakdownWear);
    Log(TX::F("{0} broke down on the road, emergency repair Rp {1}", BusName(bus), Rp(cost)));
    Toast(TX::F("{0} broke down! Emergency repair Rp {1}", BusName(bus), RpShort(cost)));
}

// Condition 30, age 5 and a base of 10,000,000 give 0.7 x 10,000,000 x 1.2 + 1,500,000 =
// 9,900,000. A bus at 100 still pays the inspection.
Rupiah CorvaSim::ServiceCost(const BusState& bus) const {
    const float repair = (1 - bus.condition / 100) * float(Spec(bus).serviceBase) *
                         (1 + ServicePerYear * float(Age(bus)));
    return Cut(repair + float(InspectionPrice));
}

float CorvaSim::ServiceHours(const BusState& bus) const {
    return (LeastServiceHours + HoursForAWreck * (1 - bus.condition / 100)) /
           (1 + HelpOfAMechanic * float(MechanicCount()));
}

bool CorvaSim::Service(int busUid, const std::string& claim) {
    BusState* bus = Bus(busUid);
    if (!bus) return false;
    if (bus->status != BusStatus::Parked) return Refuse(TX::T("Bus must be parked in the garage"));
    if (Arriving(*bus)) return Refuse(TX::T("Bus is still on the way to the pool"));
    const Rupiah cost = ServiceCost(*bus);
    const Rupiah subsidy = !claim.empty() && CanServiceSubsidy() ? ServiceSubsidy(*bus) : 0;
    if (S.cash < cost - subsidy) return Refuse(TX::T("Not enough cash for service"));
    // Comes after the other checks, so that a refused service does not use up the claim.
    if (subsidy > 0 && !UseKey("reward:" + claim)) return false;

    Post("maintenance", cost, -cost, "service:" + std::to_string(bus->uid));
    if (subsidy > 0) {
        Post("maint_subsidy", subsidy, subsidy, "reward:service_subsidy");
        CountUse(S.adSubsidyDay, S.adSubsidyCount, S.Day());
        Log(TX::F("Service subsidy Rp {0} (ad)", Rp(subsidy)));
    }
    bus->status = BusStatus::Workshop;
    bus->serviceUntil = S.minute + 60 * ServiceHours(*bus);
    Log(TX::F("{0} in workshop, cost Rp {1}", BusName(*bus), Rp(cost)));
    OnBusService(*bus);
    Save();
    return true;
}

// An old bus never gets as good as new again.
void CorvaSim::FinishService(BusState& bus) {
    bus.status = BusStatus::Parked;
    // At ten years this is 96 - 12 = 84. A bus that is already better keeps its condition.
    const float reachable = BestOfAUsedBus - LostPerYear * float(Age(bus));
    bus.condition = std::min(100.0f, std::max(bus.condition, reachable));
    Toast(TX::F("{0} service finished ({1}%)", BusName(bus), HalfEven(bus.condition)));
    OnBusChanged(bus);
}

void CorvaSim::FinishRepair(BusState& bus) {
    bus.status = BusStatus::Parked;
    bus.condition = std::min(100.0f, bus.condition + RepairedCondition);
    OnBusChanged(bus);
}

float CorvaSim::AutoServiceAt() const {
    // 0 or less stands for the default threshold.
    if (S.autoServiceAt <= 0) return AutoServiceBelow;
    return float(std::clamp(S.autoServiceAt, AutoServiceMin, AutoServiceMax));
}

void CorvaSim::StepAutoService(int direction) {
    // Counts from the threshold in force, so a stored 0 steps from the default.
    const int wanted = int(AutoServiceAt()) + AutoServiceStep * direction;
    S.autoServiceAt = std::clamp(wanted, AutoServiceMin, AutoServiceMax);
    Save();
}

int CorvaSim::MechanicCount(int cap) const {
    return StaffCount(StaffRole::Mechanic, cap);
}

int CorvaSim::StaffCount(StaffRole role, int cap) const {
    return std::min(cap, int(std::ranges::count(S.staff, role, &StaffState::role)));
}

float CorvaSim::MechanicWearCut() const {
    return std::min(E().mechanicWearCutMax, E().mechanicWearCut * float(MechanicCount()));
}

int CorvaSim::Age(const BusState& bus) const {
    // A bus dated after the current year counts as new, which keeps the age factors from turning
    // into discounts.
    return std::max(0, Now().Year() - bus.year);
}

float CorvaSim::AgeWear(const BusState& bus) const {
    return 1 + WearPerYear * float(Age(bus));
}
