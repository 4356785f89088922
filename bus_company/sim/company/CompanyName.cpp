/*
 * Brings company names into one form, in capitals with a "PO" in front, and renames the company.
 * TradeName takes that prefix off, and the other two use it to see whether a name has one and
 * whether anything is left behind it.
 */
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Log.h"
#include "engine/base/TX.h"
#include "engine/base/Text.h"

#include <regex>

namespace {

constexpr int LongestName = 27;

}  // namespace

std::string CorvaSim::TradeName(const std::string& companyName) {
    // A space or dot must follow the "PO", so "PORTAL" keeps its letters.
    static const std::regex prefix(R"(^\s*P\s*\.?\s*O\s*\.?(\s+|\.))", std::regex::icase);
    const std::string name = Trim(std::regex_replace(companyName, prefix, ""));
    return name.empty() ? Trim(companyName) : name;
}

std::string CorvaSim::NormalizeCompanyName(const std::string& name) {
    std::string company = Upper(Trim(name));
    while (company.find("  ") != std::string::npos)
        company = ReplaceAll(company, "  ", " ");
    if (company.empty() || company == "PO" || company == "P.O." || company == "PO.") return {};

    if (TradeName(company) == company) company = "PO " + company;
    // Trims again, as the cut may fall just behind a space.
    return Trim(FirstChars(company, LongestName));
}

bool CorvaSim::RenameCompany(const std::string& name) {
    const std::string now = NormalizeCompanyName(name);
    // This refuses an empty name too, since its trade name has no characters.
    if (now == S.companyName || CharCount(TradeName(now)) <= 1) return false;

    const std::string old = std::exchange(S.companyName, now);
    Log(TX::F("Company renamed: {0} -> {1}", old, now));
    Report("corva_rename", now);
    Save();
    OnChanged();
    // The new name is already saved, so a failure here is logged and the renaming stands.
    try {
        Ports.Renamed(old, now);
    } catch (const std::exception& error) {
        Log::Warning(std::string("[Corva] rename relabel: ") + error.what());
    }
    return true;
}
