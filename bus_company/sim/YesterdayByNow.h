#pragma once

#include "bus_company/sim/records/CorvaSave.h"

#include <optional>

// Yesterday's book as it stood at this hour, to compare today with. Nothing on the first day, nor
// once the journal no longer reaches back so far.
std::optional<DayBook> YesterdayByNow(const CorvaSave& S);
