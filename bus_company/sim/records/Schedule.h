#pragma once

#include "bus_company/sim/records/Rupiah.h"

#include <string>

// Where a bus goes, for which fare and when. The first departure of the day is at `hour`.
struct Schedule {
    std::string route;
    Rupiah price = 0;
    int hour = 7;
    bool daily = true;  // departs by itself
    int days = 127;     // bit 0 is Sunday
};
