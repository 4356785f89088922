#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

std::vector<int> CorvaSim::DepartureHours(const std::string&, int) const {
    return {};
}

int CorvaSim::DowOf(int) {
    return 0;
}

bool CorvaSim::MaskHas(int, int) {
    return false;
}

bool CorvaSim::RunsOn(const BusState&, int) const {
    return false;
}

bool CorvaSim::HasRestDay(const BusState&) const {
    return false;
}

int CorvaSim::NextRunInDays(const BusState&, int) const {
    return 0;
}

float CorvaSim::TripHours(const BusState&) const {
    return 0;
}

bool CorvaSim::FitsBeforeRest(const BusState&, float) const {
    return false;
}

bool CorvaSim::NeverDeparts(const BusState&, int) const {
    return false;
}

int CorvaSim::DueSlot(const BusState&, int, float) const {
    return 0;
}

CorvaSim::Slot CorvaSim::NextSlot(const BusState&) const {
    return {};
}

float CorvaSim::EventDelay() const {
    return 0;
}

bool CorvaSim::OnRoad(const BusState&) const {
    return false;
}

int CorvaSim::BestHour(const BusState&, const std::string&) const {
    return 0;
}

std::string CorvaSim::CanDepart(const BusState&) const {
    return {};
}

void CorvaSim::SetSchedule(int, const std::string&, Rupiah, int, bool) {}

void CorvaSim::SetDays(int, int) {}

void CorvaSim::SavePendingSchedule(int, const std::string&, Rupiah, int, bool, int) {}

bool CorvaSim::TryDepart(int, bool) {
    return false;
}

void CorvaSim::ApplyPendingSchedule(BusState&) {}

int CorvaSim::SpreadSameHourSchedules() {
    return 0;
}
