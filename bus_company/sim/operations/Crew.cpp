#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

StaffState* CorvaSim::Staff(int) {
    return nullptr;
}

const StaffState* CorvaSim::Staff(int) const {
    return nullptr;
}

bool CorvaSim::DriverBusy(const StaffState&) const {
    return false;
}

CorvaSim::Seat CorvaSim::CrewBus(const StaffState&) const {
    return {};
}

bool CorvaSim::CrewFree(const StaffState&, const BusState&) const {
    return false;
}

bool CorvaSim::NeedsTwoDrivers(const RouteDef&) const {
    return false;
}

bool CorvaSim::NeedsTwoDrivers(const BusState&) const {
    return false;
}

std::vector<StaffState*> CorvaSim::ReserveCrew(StaffRole) {
    return {};
}

StaffState* CorvaSim::AnyReserve(StaffRole, const StaffState*, const StaffState*) {
    return nullptr;
}

StaffState* CorvaSim::FreshReserve(StaffRole, const StaffState*, const StaffState*) {
    return nullptr;
}

std::vector<StaffState*> CorvaSim::CrewOptions(const BusState&, Place) {
    return {};
}

std::string CorvaSim::CrewStatus(const StaffState&) const {
    return {};
}

bool CorvaSim::SetCrew(int, Place, int) {
    return false;
}

int CorvaSim::AutoAssignAllCrew() {
    return 0;
}

void CorvaSim::AssignDriver(BusState&, StaffState&, bool) {}

void CorvaSim::ReleaseCrew(StaffState&, const BusState*) {}

bool CorvaSim::AutoRelief(BusState&) {
    return false;
}

void CorvaSim::AutoCrew(BusState&) {}

void CorvaSim::CrewNewBus(BusState&) {}

void CorvaSim::RepairDriverLinks() {}
