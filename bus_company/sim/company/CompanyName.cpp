#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Text.h"

#include <regex>

std::string CorvaSim::TradeName(const std::string& companyName) {
    static const std::regex prefix(R"(^\s*P\s*\.?\s*O\s*\.?(\s+|\.))", std::regex::icase);
    const std::string name = Trim(std::regex_replace(companyName, prefix, ""));
    return name.empty() ? Trim(companyName) : name;
}

// Not written yet: until then each answers "no" or "none".

std::string CorvaSim::NormalizeCompanyName(const std::string&) {
    return {};
}

bool CorvaSim::RenameCompany(const std::string&) {
    return false;
}
