/*
 * Repairs a save whose values may be out of range or whose uids may be missing or repeated.
 * PutRight first bounds the company's own fields, then finds the highest valid uid, and only then
 * hands out new ones, so that these can't meet a number in use.
 */
#include "bus_company/sim/records/CorvaSave.h"

#include "engine/base/Text.h"

#include <set>

namespace {

constexpr int HighestUid = 999'999;  // above it two buses would share keys in the preferences
constexpr double LastMinute = 1e9;   // in the year 3928
constexpr int LongestName = 40;
constexpr int FastestSpeed = 4;

template <class Number> void KeepWithin(Number& value, Number least, Number most) {
    value = std::clamp(value, least, most);
}

bool IsUid(int uid) {
    return uid >= 1 && uid <= HighestUid;
}

// Whoever has no number of his own gets a new one.
template <class List> void GiveNumbers(List& list, int& nextUid) {
    // Unique within this list only. The first holder keeps a number, later ones get a new one.
    std::set<int> taken;
    for (auto& record : list) {
        if (!IsUid(record.uid) || !taken.insert(record.uid).second) record.uid = nextUid++;
    }
    std::ranges::stable_sort(list, {}, &List::value_type::uid);
}

}  // namespace

void CorvaSave::PutRight() {
    companyName = FirstChars(Trim(companyName), LongestName);
    if (companyName.empty()) companyName = CorvaSave().companyName;
    KeepWithin(minute, 0.0, LastMinute);
    // Needs the minute bounded first: from 0 on, Day() is at least 0, so the upper bound never
    // drops below -1.
    KeepWithin(lastClosedDay, -1, Day() - 1);
    KeepWithin(speed, 0, FastestSpeed);
    KeepWithin(garageLevel, 0, 99);

    int highest = 0;
    const auto each = [this](auto&& act) {
        act(buses);
        act(chassisStock);
        act(karoseri);
        act(staff);
        act(loans);
    };
    each([&highest](const auto& list) {
        for (const auto& record : list)
            if (IsUid(record.uid)) highest = std::max(highest, record.uid);
    });
    // A counter that is already above the highest uid stays as it is.
    if (!IsUid(nextUid) || nextUid <= highest) nextUid = highest + 1;
    each([this](auto& list) { GiveNumbers(list, nextUid); });

    for (BusState& bus : buses) {
        for (int* seat : {&bus.driverUid, &bus.driver2Uid, &bus.conductorUid}) {
            if (!IsUid(*seat)) *seat = -1;
        }
        KeepWithin(bus.departHour, 0, 23);
        KeepWithin(bus.pendHour, 0, 23);
    }
}
