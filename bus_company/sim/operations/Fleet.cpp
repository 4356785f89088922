#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

BusState* CorvaSim::Bus(int) {
    return nullptr;
}

const BusState* CorvaSim::Bus(int) const {
    return nullptr;
}

const BranchState* CorvaSim::Branch(const std::string&) const {
    return nullptr;
}

std::string CorvaSim::PoolOf(const BusState&) const {
    return {};
}

std::string CorvaSim::TargetPool() const {
    return {};
}

int CorvaSim::Capacity() const {
    return 0;
}

int CorvaSim::CapacityOf(const std::string&) const {
    return 0;
}

int CorvaSim::BusesIn(const std::string&) const {
    return 0;
}

int CorvaSim::FreeSlot(const std::string&) const {
    return 0;
}

std::string CorvaSim::HomeCity() const {
    return {};
}

std::string CorvaSim::PoolCity(const std::string&) const {
    return {};
}

std::string CorvaSim::CityOf(const BusState&) const {
    return {};
}

std::string CorvaSim::PlateFor(int) const {
    return {};
}

std::string CorvaSim::BusName(const BusState&) const {
    return {};
}

int CorvaSim::BusVid(int) const {
    return 0;
}

Rupiah CorvaSim::ResaleValue(const BusState&) const {
    return 0;
}

bool CorvaSim::Sell(int) {
    return false;
}
