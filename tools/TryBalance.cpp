// The program behind tools/try-balance.
#include "engine/base/Files.h"
#include "engine/base/Resources.h"
#include "engine/base/RunFolder.h"
#include "tools/balance/Buses.h"
#include "tools/balance/Play.h"
#include "tools/catalogue/Catalogue.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

namespace {

constexpr int UsualDays = 300;
constexpr const char* Columns[] = {"5 buses", "10 buses", "first target", "second target", "buses",
    "value", "careless", "one bus"};

std::vector<std::string> Fare(const std::string& homeId, const std::string& catalogue, int days) {
    Resources::Replace("Corva/CorvaData", catalogue);
    CorvaData::Forget();
    const Outcome sensible = Play(homeId, SensibleOwner, days);
    const Outcome careless = Play(homeId, CarelessOwner, days);
    const Outcome content = Play(homeId, ContentOwner, days);

    auto day = [](int day) { return day < 0 ? "never" : "day " + std::to_string(day); };
    return {day(sensible.fiveBuses), day(sensible.tenBuses), day(sensible.targets[0]),
        day(sensible.targets[1]), std::to_string(sensible.buses), CorvaSim::RpShort(sensible.value),
        day(careless.bankrupt), CorvaSim::RpShort(content.value)};
}

// How owners with different habits stand after years 1, 2, 5 and 10 in one city.
void ShowYears(const std::string& home, const std::string& only) {
    constexpr int Years[] = {1, 2, 5, 10};
    constexpr std::pair<const char*, Owner> Owners[] = {{"sensible", SensibleOwner},
        {"branches", BranchingOwner}, {"one model", OneModelOwner}, {"one fare", OneFareOwner},
        {"one route", OneRouteOwner}};
    for (const auto& [name, owner] : Owners) {
        if (!only.empty() && only != name) continue;
        const Outcome outcome = Play(home, owner, Years[3] * 365);
        std::printf("%-4s  %-9s", home.c_str(), name);
        for (const int year : Years) {
            if (year > int(outcome.years.size())) break;
            const Outcome::Year& then = outcome.years[year - 1];
            auto billions = [](Rupiah money) { return double(money) / 1e9; };
            std::printf("  |%5.0f%5.0f%5.0f%5d%3d %d", billions(then.value), billions(then.income),
                billions(then.cash), then.buses, then.branches, then.targets);
        }
        std::printf("  targets");
        for (const int day : outcome.targets)
            std::printf(" %4d", day);
        std::printf("  wait");
        for (const Outcome::Year& year : outcome.years)
            std::printf(" %d", year.longestWait);
        std::printf("  idle %.1f\n", std::min(outcome.idleCash, 99.0f));
        std::fflush(stdout);
    }
}

void ShowBuses() {
    std::printf("%-18s", "best on routes");
    for (const char* road : Roads)
        std::printf("  %10s", road);
    std::printf("\n");
    for (const auto& [kind, wins] : BestBuses()) {
        std::printf("%-18s", kind.c_str());
        for (const int count : wins)
            std::printf("  %10d", count);
        std::printf("\n");
    }
}

}  // namespace

int main(int count, char** arguments) {
    const std::string what = count > 1 ? arguments[1] : "";
    if (what == "years" || what == "buses") {
        const std::string city = count > 2 ? arguments[2] : "sby";
        Files::SetDataFolder(RunFolder());
        Resources::Replace("Corva/CorvaData", CatalogueText());
        CorvaData::Forget();
        what == "years" ? ShowYears(city, count > 3 ? arguments[3] : "") : ShowBuses();
        return 0;
    }
    const int days = count > 1 ? std::atoi(arguments[1]) : UsualDays;
    Files::SetDataFolder(RunFolder());
    const std::string packaged = Resources::Text("Corva/CorvaData").value_or("");
    const std::string changed = CatalogueText();

    std::printf("%-15s", "");
    for (const char* column : Columns)
        std::printf("  %-17s", column);
    const CorvaData catalogue = MakeCatalogue();
    for (const HomeBaseDef& home : *catalogue.homeBases) {
        std::vector<std::string> cells = Fare(home.id, changed, days);
        if (changed != packaged) {
            const std::vector<std::string> before = Fare(home.id, packaged, days);
            for (size_t i = 0; i < cells.size(); i++) {
                if (cells[i] != before[i]) cells[i] = before[i] + " > " + cells[i];
            }
        }
        std::printf("\n%-15s", home.city.c_str());
        for (const std::string& cell : cells)
            std::printf("  %-17s", cell.c_str());
        std::fflush(stdout);
    }
    std::printf("\n");
}
