#pragma once

#include "bus_company/sim/records/InteriorSpec.h"
#include "bus_company/sim/records/Schedule.h"

#include <array>
#include <optional>
#include <string>

enum class BusStatus {
    Parked = 0,
    Boarding = 1,
    OnTrip = 2,
    Workshop = 3,
    Broken = 4,  // emergency repair
    ForSaleGone = 5,
    Charter = 6,
};

enum class BusRole { Route = 0, Tour = 1 };  // a tour bus takes charters only

// One bus of the fleet, or one offer of the used-bus market. Minutes are game minutes, texts that
// name something are ids, and -1 stands for nobody and never.
struct BusState {
    int uid = 0;
    std::string model;
    std::string plate;
    int year = 0;
    std::string pool;  // "" is the home depot, anything else a branch
    std::string nick;
    std::string nickFont;
    std::string nickColor;
    bool customGlassOff = false;  // its own livery leaves the windows free
    Rupiah lifeRevenue = 0;
    Rupiah lifeProfit = 0;
    int lifeTrips = 0;
    bool hideBoard = false;
    int underglowMode = 0;

    // Built by a coachbuilder.
    std::string chassis;
    std::string layout;
    int seatsOpt = 0;  // 0: as many seats as the model has
    bool toilet = false;
    bool smoking = false;
    std::optional<InteriorSpec> interior;

    BusRole role = BusRole::Route;
    float condition = 80;  // percent
    float km = 0;
    Rupiah bookValue = 0;
    Rupiah purchasePrice = 0;
    BusStatus status = BusStatus::Parked;
    int driverUid = -1;
    int driver2Uid = -1;
    int conductorUid = -1;
    int slot = -1;  // its parking place in the pool

    std::string routeId;
    Rupiah ticketPrice = 0;
    int departHour = 7;  // the first departure of the day
    bool autoDaily = true;
    int dayMask = 127;  // bit 0 is Sunday

    // A schedule that waits until the bus is home.
    bool pendSched = false;
    std::string pendRoute;
    Rupiah pendPrice = 0;
    int pendHour = 7;
    bool pendDaily = true;
    int pendDays = 127;

    double tripStart = 0;
    double tripEnd = 0;
    int tripLeg = 0;  // 1 on the way back
    int paxOut = 0;
    int paxBack = 0;
    Rupiah tripRevenue = 0;
    Rupiah tripCost = 0;
    int lastDepartDay = -1;
    int lastSlot = -1;  // day x 24 + hour, so that no slot departs twice
    double readyAt = 0;
    int tripsDay = -1;  // the day that tripsToday counts
    int tripsToday = 0;
    double serviceUntil = 0;
    Rupiah lastTripProfit = 0;
    int lastTripDay = -1;
    bool cashbackDone = false;
    bool brokeOnTrip = false;
    int livery = -2;  // -2 follows the fleet

    // The running charter.
    std::string charterTitle;
    Rupiah charterPrice = 0;
    float charterKm = 0;
    int charterDays = 0;
    std::string charterCity;
    bool charterVip = false;

    std::array<int, 3> Crew() const { return {driverUid, driver2Uid, conductorUid}; }

    // What the player wanted last, also if it still waits.
    Schedule LastSchedule() const {
        return pendSched ? Schedule{pendRoute, pendPrice, pendHour, pendDaily, pendDays}
                         : Schedule{routeId, ticketPrice, departHour, autoDaily, dayMask};
    }

    // Away with its crew.
    bool Moving() const {
        return status == BusStatus::Boarding || status == BusStatus::OnTrip ||
               status == BusStatus::Charter;
    }
};
JSON_RECORD(BusState, uid, model, plate, year, pool, nick, nickFont, nickColor, customGlassOff,
    lifeRevenue, lifeProfit, lifeTrips, hideBoard, underglowMode, chassis, layout, seatsOpt, toilet,
    smoking, interior, role, condition, km, bookValue, purchasePrice, status, driverUid, driver2Uid,
    conductorUid, slot, routeId, ticketPrice, departHour, autoDaily, dayMask, pendSched, pendRoute,
    pendPrice, pendHour, pendDaily, pendDays, tripStart, tripEnd, tripLeg, paxOut, paxBack,
    tripRevenue, tripCost, lastDepartDay, lastSlot, readyAt, tripsDay, tripsToday, serviceUntil,
    lastTripProfit, lastTripDay, cashbackDone, brokeOnTrip, livery, charterTitle, charterPrice,
    charterKm, charterDays, charterCity, charterVip)
