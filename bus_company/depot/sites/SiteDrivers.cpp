#include "bus_company/depot/sites/SiteDrivers.h"

#include "bus_company/depot/BusWheels.h"
#include "bus_company/depot/yard/Ways.h"
#include "places/traffic/CarWashTraffic.h"

int SiteDrivers::Waiting(bool leaving) const {
    return int(std::ranges::count_if(drivers,
        [=](const Driver& driver) { return driver.leaves == leaving && driver.delay > 0; }));
}

bool SiteDrivers::Leaving(const Object& bus) const {
    return std::ranges::any_of(
        drivers, [&](const Driver& driver) { return driver.leaves && driver.bus == &bus; });
}

bool SiteDrivers::Drives(const Object& bus) const {
    return std::ranges::any_of(drivers, [&](const Driver& driver) { return driver.bus == &bus; });
}

// One after the other.
void SiteDrivers::Leave(Object& bus, const Mover& standing) {
    constexpr float Apart = 3;
    const auto known = std::ranges::find(drivers, Ref<Object>(bus), &Driver::bus);
    if (known != drivers.end()) {
        known->leavesAgain = true;
        return;
    }
    Driver& driver = drivers.emplace_back(Driver{bus, standing, Apart * Waiting(true), true});
    driver.mover.legs = WayOutOfBranch(driver.mover);
}

void SiteDrivers::Arrive(Object& bus, const Mover& wanted) {
    constexpr float Apart = 4;
    Driver& driver = drivers.emplace_back(
        Driver{bus, wanted, Apart * Waiting(false), false, wanted.place, wanted.ahead});
    driver.mover.legs = WayIntoBranch(driver.mover, wanted.place, wanted.ahead);
    driver.mover.speed = driver.mover.legs[0].vmax;
    driver.mover.DriveOn(0);
    bus.SetLocalPosition(driver.mover.place);
    bus.SetLocalRotation(LookAlong(driver.mover.ahead));
}

void SiteDrivers::Frame(float seconds, CarWashTraffic& road) {
    road.Extra.clear();
    for (const Driver& driver : drivers) {
        if (driver.delay <= 0) road.Extra.push_back(driver.mover.place);
    }
    if (seconds <= 0) return;
    std::erase_if(
        drivers, [&](Driver& driver) { return !driver.bus || !Drive(driver, seconds, road); });
}

bool SiteDrivers::Drive(Driver& driver, float seconds, const CarWashTraffic& road) {
    constexpr float Pull = 3;  // m/s2
    if (driver.delay > 0) {
        driver.delay -= seconds;
        return true;
    }
    Mover& mover = driver.mover;
    mover.speed = MoveTowards(mover.speed, TargetSpeed(driver, seconds, road), Pull * seconds);
    mover.rolled = 0;
    mover.DriveOn(seconds);
    if (mover.legs[0].s >= mover.legs[0].Length() - 0.02f) {
        mover.legs.erase(mover.legs.begin());
        if (mover.legs.empty() && driver.leaves) {
            driver.bus->Destroy();
            return false;
        }
        if (mover.legs.empty()) {
            mover.StandAt(driver.endPlace, driver.endAhead);
            driver.leaves = driver.leavesAgain;
            if (driver.leaves) mover.legs = WayOutOfBranch(mover);
        } else if (mover.legs[0].reverse)
            mover.speed = 0;
    }
    driver.bus->SetLocalPosition(mover.place);
    driver.bus->SetLocalRotation(LookAlong(mover.ahead));
    if (auto* wheels = driver.bus->Get<BusWheels>()) wheels->Roll(mover.rolled, mover.steering);
    return !mover.legs.empty();
}

float SiteDrivers::TargetSpeed(Driver& driver, float seconds, const CarWashTraffic& road) const {
    constexpr float LooksAhead = 15, Beside = 3.2f, Patience = 6;  // metres, seconds
    const Mover& mover = driver.mover;
    const Leg& leg = mover.legs[0];
    const bool stops = mover.legs.size() > 1 ? mover.legs[1].reverse : !driver.leaves;
    const float left = leg.Length() - leg.s;
    const float speed = stops ? std::min(leg.vmax, std::max(0.7f, 0.75f * left)) : leg.vmax;

    const float3 ahead = mover.ahead * (leg.reverse ? -1.0f : 1.0f);
    const bool blocked = std::ranges::any_of(drivers, [&](const Driver& other) {
        if (&other == &driver || other.delay > 0) return false;
        const float3 to = other.mover.place - mover.place;
        const float along = glm::dot(to, ahead);
        return along > 0 && along <= LooksAhead && glm::length(to - ahead * along) < Beside;
    });
    driver.waited = blocked ? driver.waited + seconds : 0;
    if (blocked && driver.waited < Patience) return 0;

    for (float far = 6.5f; far < 16; far += 1.5f) {
        if (road.BodyAt(mover.place + ahead * far, 0.4f, 0.6f)) return 0;
    }
    return speed;
}
