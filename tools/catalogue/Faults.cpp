#include "tools/catalogue/Faults.h"

#include "bus_company/sim/CorvaSim.h"
#include "bus_company/sim/tables/Geography.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

namespace {

constexpr size_t Levels = 6;   // of the garage
constexpr size_t Classes = 6;  // of buses
constexpr size_t Skills = 5;   // of drivers
constexpr const char* MainHome = "sby";

// So new that nobody sells one. Their classes are what the company's targets and screens expect.
const std::map<std::string, int> NewBodies{{"dd", 3}, {"sleeper", 4}, {"zt5dd", 5}};

class Check {
public:
    explicit Check(const CorvaData& data) : data(data) {}

    std::vector<std::string> Faults() {
        Models();
        Garage();
        Money();
        for (const HomeBaseDef& home : *data.homeBases)
            Home(home);
        Homes();
        Rivals();
        Charters();
        return std::move(faults);
    }

private:
    void Expect(bool right, const std::string& row, const std::string& fault) {
        if (!right) faults.push_back(row + ": " + fault);
    }

    // Offers of the used-bus market, liveries and the tutorial go by place or id.
    void Models() {
        std::vector<std::string> ids;
        std::set<int> sold, driven;
        for (const BusModelDef& model : data.busModels) {
            const std::string row = "model " + model.id;
            ids.push_back(model.id);
            driven.insert(model.cls);
            if (!NewBodies.contains(model.id)) sold.insert(model.cls);
            Expect(!model.name.empty(), row, "has no name");
            Expect(model.seats > 0, row, "has no seats");
            Expect(model.priceNew > 0 && model.serviceBase > 0, row, "costs nothing");
            Expect(model.kmPerL > 0, row, "drives no distance on a litre");
            Expect(model.comfort > 0 && model.comfort < 1, row, "has a comfort outside 0 to 1");
        }
        for (const auto& [id, cls] : NewBodies)
            Expect(data.Model(id).cls == cls, "model " + id,
                "must be of class " + std::to_string(cls));
        Expect(ids.size() > 1 && ids[0] == "micro" && ids[1] == "medium", "busModels",
            "must begin with micro and medium, which beginners can afford");
        std::ranges::sort(ids);
        Expect(ids == std::vector<std::string>{"dd", "economy", "exec", "medium", "micro", "qy1",
                          "sleeper", "vantorak", "zt1", "zt5dd"},
            "busModels", "must be the ten bodies that there are");
        Expect(driven.size() == Classes, "busModels", "must have a bus of every class");
        Expect(std::ranges::includes(sold, std::set{0, 1, 2, 3}), "busModels",
            "must have a used bus of every class up to 3");
    }

    void Garage() {
        // The depot has as many places, and the first targets ask for them.
        Expect(data.garageCapacity == std::vector<int>{6, 9, 14, 20, 40, 80}, "garageCapacity",
            "must be 6, 9, 14, 20, 40 and 80");
        Rising("garageUpgradeCost", data.garageUpgradeCost, Levels);
        Rising("officeCostPerDay", data.officeCostPerDay, Levels);
        for (const ModPartDef& part : data.garageMods.parts)
            Expect(part.price > 0 && !part.name.empty(), "part " + part.key,
                "needs a name and a price");
    }

    void Money() {
        // The first market offers old microbuses for up to half of the new price.
        Expect(data.startCash > data.Model("micro").priceNew / 2, "startCash",
            "must buy a used microbus and keep it going for some weeks");
        Expect(data.minutesPerRealSecond == 4, "minutesPerRealSecond", "must be 4");
        Expect(data.solarPrice > 0, "solarPrice", "must be above 0");
        Fraction("taxRateOnRevenue", data.taxRateOnRevenue);
        Fraction("depreciationPerYear", data.depreciationPerYear);
        Fraction("loanAnnualRate", data.loanAnnualRate);
        Rising("staff.driverSalary", data.staff.driverSalary, Skills);
        ForEachClass("classTicketMul", data.classTicketMul);
        ForEachClass("charter.dayRate", data.charter.dayRate);
        ForEachClass("economy.classDemandShare", data.economy.classDemandShare);
        ForEachClass("economy.classLongRouteMul", data.economy.classLongRouteMul);
    }

    void Home(const HomeBaseDef& home) {
        const std::string row = "home " + home.id;
        Expect(!home.id.empty() && homeIds.insert(home.id).second, row, "is there twice");
        Expect(Geography::CityNamed(home.city), row, "lies in no town of the map: " + home.city);
        Expect(!home.plates.empty(), row, "has no number plates");
        Expect(home.routes.empty() == (home.id == MainHome), row,
            "must have routes, or for sby the main list");

        const std::vector<RouteDef>& routes = home.id == MainHome ? data.routes : home.routes;
        for (const RouteDef& route : routes)
            Route(route, home.city);
        Kinds(row, routes);
        shortestList = std::min(shortestList, routes.size());
        Expect(SpotsNear(home.city) >= 4, row, "has fewer than four charter spots to go to");
    }

    void Route(const RouteDef& route, const std::string& city) {
        const std::string row = "route " + route.id;
        Expect(routeIds.insert(route.id).second, row, "is there twice");
        Expect(route.from == city, row, "must start in " + city);
        Expect(route.km > 0 && route.hours > 0, row, "takes no time");
        Expect(route.toll >= 0 && route.dailyDemand > 0, row, "has no passengers");
        Expect(route.ticketEco > 0 && route.ticketEco % CorvaData::FareStep == 0, row,
            "must have a fare in steps of 5,000");
        Expect(route.via.size() >= 2 && route.via.front() == route.from &&
                   route.via.back() == route.to,
            row, "must name its towns from the first to the last");
        for (const std::string& town : route.via)
            Expect(
                Geography::CityNamed(town), row, "passes a town that is not on the map: " + town);
        islands.insert(std::string(Geography::IslandOf(route.to)));
    }

    // A rival takes over the routes at the same places in every city, so they must be alike: by
    // turns a near, a farther and a distant one.
    void Kinds(const std::string& row, const std::vector<RouteDef>& routes) {
        constexpr size_t Turns = 3;
        for (size_t i = 0; i < routes.size(); i++) {
            for (size_t other = 0; other < routes.size(); other++) {
                if (i % Turns < other % Turns && routes[i].hours > routes[other].hours) {
                    return Expect(
                        false, row, routes[i].id + " must be quicker than " + routes[other].id);
                }
            }
        }
    }

    void Homes() {
        for (const char* id : {"sby-mlg", "sby-slo", "sby-ygy", "sby-jkt", "sby-bdg"})
            Expect(data.Route(id), "routes", std::string("must have ") + id);
        for (const std::string& id : data.branch.tier1)
            Expect(homeIds.contains(id), "home " + id, "is missing");
        for (const std::string& id : data.branch.tier2)
            Expect(homeIds.contains(id), "home " + id, "is missing");
        for (const char* island :
            {"Java", "Bali", "Sumatra", "Nusa Tenggara", "Kalimantan", "Sulawesi"}) {
            Expect(std::ranges::any_of(*data.homeBases,
                       [island](const HomeBaseDef& home) {
                           return Geography::IslandOf(home.city) == island;
                       }),
                "homeBases", std::string("must have one on ") + island);
        }
        Expect(islands.contains("Sumatra") && islands.contains("Bali"), "routes",
            "must lead to Sumatra and Bali");
    }

    void Rivals() {
        Expect(data.economy.competitorMaxRoutes >= 0, "economy.competitorMaxRoutes",
            "must not be below 0");
        std::map<int, std::string> lengths;
        std::map<std::string, int> served;
        for (const CompetitorDef& rival : data.competitors) {
            const std::string row = "competitor " + rival.name;
            // What they do is drawn by the length of their names.
            const auto [same, added] = lengths.emplace(CharCount(rival.name), rival.name);
            Expect(added, row, "has a name as long as " + same->second);
            Expect(rival.fleet > 0 && rival.fleet <= data.economy.competitorMaxFleet, row,
                "has too many buses, or none");
            Expect(int(rival.routes.size()) <= data.economy.competitorMaxRoutes, row,
                "has too many routes");
            Expect(rival.priceMul > 0 && rival.reputation > 0 && rival.quality > 0, row,
                "needs prices, reputation and quality");
            for (const std::string& id : rival.routes) {
                const int place = data.RouteIndex(id);
                Expect(place >= 0 && place < int(shortestList), row,
                    "serves a route that not every city has: " + id);
                Expect(++served[id] <= data.economy.competitorMaxPerRoute, row,
                    "is one too many on " + id);
            }
        }
    }

    void Charters() {
        for (const std::string& kind : data.charter.kinds)
            Expect(kind.find("{0}") != kind.npos, "charter kind " + kind, "does not say where to");
        Expect(!data.charter.kinds.empty(), "charter.kinds", "is empty");
        for (const CharterSpot& spot : data.charter.spots)
            Expect(Geography::CityNamed(spot.city), "charter spot " + spot.name,
                "lies in no town of the map: " + spot.city);
    }

    int SpotsNear(const std::string& city) const {
        return int(std::ranges::count_if(data.charter.spots, [&city](const CharterSpot& spot) {
            const float km = Geography::RoadKm(city, spot.city);
            return km >= 60 && km <= 1400 && CorvaSim::SameLandmass(city, spot.city);
        }));
    }

    void Fraction(const std::string& row, float value) {
        Expect(value > 0 && value < 1, row, "must lie between 0 and 1");
    }
    template <class Value>
    void ForEachClass(const std::string& row, const std::vector<Value>& values) {
        Expect(values.size() == Classes, row, "must have six entries");
    }
    void Rising(const std::string& row, const std::vector<Rupiah>& values, size_t count) {
        Expect(values.size() == count && std::ranges::is_sorted(values, std::less_equal()), row,
            "must rise over " + std::to_string(count) + " entries");
    }

    const CorvaData& data;
    std::vector<std::string> faults;
    std::set<std::string> homeIds, routeIds, islands;
    size_t shortestList = 1000;
};

}  // namespace

std::vector<std::string> FaultsOf(const CorvaData& data) {
    return Check(data).Faults();
}
