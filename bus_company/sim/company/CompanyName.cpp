#include "bus_company/sim/CorvaSim.h"

// Not written yet: until then each answers "no" or "none".

std::string CorvaSim::TradeName(const std::string&) {
    return {};
}

std::string CorvaSim::NormalizeCompanyName(const std::string&) {
    return {};
}

bool CorvaSim::RenameCompany(const std::string&) {
    return false;
}
