#pragma once

#include "bus_company/sim/records/Rupiah.h"
#include "engine/base/Json.h"

#include <string>

enum class StaffRole { Driver = 0, Mechanic = 1, Admin = 2, Conductor = 3 };

// An employee, or somebody who would like to be one.
struct StaffState {
    int uid = 0;
    std::string name;
    StaffRole role = StaffRole::Driver;
    int skill = 0;      // 1 to 5
    Rupiah salary = 0;  // a month
    float fatigue = 0;  // 0 to 100
    int trips = 0;
    float rating = 4;
    int busUid = -1;  // the bus that a main driver drives; others have no such link
};
JSON_RECORD(StaffState, uid, name, role, skill, salary, fatigue, trips, rating, busUid)
