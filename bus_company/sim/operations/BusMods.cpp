#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

const std::vector<std::string>& CorvaSim::BusModKeys(const std::string&) {
    static const std::vector<std::string> none;
    return none;
}

int CorvaSim::ModPartsBus(const BusState&) const {
    return 0;
}

float CorvaSim::ModBonusBus(const BusState&) const {
    return 0;
}

void CorvaSim::ClearModBonusCache() {}

void CorvaSim::DeleteBusMods(const BusState&) {}

void CorvaSim::MigrateModsPerBus() {}

bool CorvaSim::SpendGarage(Rupiah, const std::string&) {
    return false;
}
