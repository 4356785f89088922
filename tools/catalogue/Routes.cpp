#include "tools/catalogue/Routes.h"

#include "bus_company/sim/tables/Geography.h"
#include "engine/base/Math.h"
#include "engine/base/Round.h"
#include "tools/roads/Names.h"
#include "tools/roads/Roads.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace {

constexpr float NearestKm = 40;  // city buses go to the suburbs
constexpr float FarthestKm = 1500;
constexpr size_t MostRoutes = 45;
constexpr float EasyHours = 4;          // of a trip on which a beginner soon sees money
constexpr float OutOfTownHours = 0.4f;  // from the terminal to the open road, and at the other end

constexpr float BoardingFare = 13'000;
constexpr float FarePerKm = 230;
constexpr float LongRoadKm = 300;  // from here on a kilometre is cheaper
constexpr float LongRoadFarePerKm = 119;
constexpr float TollPayers = 35;  // passengers who share it
constexpr int NobodyRuns = 200;   // with fewer passengers a day, there is no such bus line

// Routes that everybody knows. The map alone would not give them their true length.
constexpr struct {
    const char* town;
    const char* other;
    float km;
    float hours;
} Known[] = {
    {"Surabaya", "Malang", 95, 2},
    {"Surabaya", "Solo", 260, 4},
    {"Surabaya", "Yogyakarta", 325, 5.5f},
    {"Surabaya", "Jakarta", 785, 11},
    {"Surabaya", "Bandung", 700, 10},
    {"Surabaya", "Denpasar", 410, 10.5f},
    {"Jakarta", "Bandung", 150, 3},
    {"Jakarta", "Semarang", 445, 6.5f},
    {"Jakarta", "Yogyakarta", 560, 9},
    {"Jakarta", "Bandar Lampung", 235, 6.5f},
    {"Bandar Lampung", "Palembang", 370, 6.3f},
    {"Padang", "Pekanbaru", 310, 8},
    {"Pekanbaru", "Dumai", 190, 3},
    {"Medan", "Banda Aceh", 600, 12},
    {"Pontianak", "Sintang", 395, 8.5f},
    {"Banjarmasin", "Balikpapan", 480, 12},
    {"Palu", "Poso", 215, 6},
    {"Kendari", "Kolaka", 165, 4},
    {"Manado", "Gorontalo", 400, 9.5f},
    {"Mataram", "Bima", 470, 12},
};

// How far a value is on the way from the one to the other, 0 to 1.
float Share(float value, float from, float to) {
    return Clamp01((value - from) / (to - from));
}

float FarShare(float km) {
    constexpr float NearKm = 60, FarKm = 660;
    return Share(km, NearKm, FarKm);
}

// Between two suburbs there is always another bus, a train or a motorcycle, and on a busy road many
// companies to compare. Over the mountains there is nothing else, so people pay more before they
// stay at home.
float Elasticity(const RouteDef& route) {
    constexpr float Near = 5, Far = 1.8f;
    constexpr float QuietRoad = 250, BusyRoad = 750;  // passengers a day
    constexpr float OnQuietRoad = 0.75f, OnBusyRoad = 1.3f;
    constexpr float GoodRoad = 1.8f, MountainRoad = 3;  // hours for 100 km
    constexpr float InTheMountains = 0.79f;
    const float busy = Share(float(route.dailyDemand), QuietRoad, BusyRoad);
    const float slow = Share(100 * route.hours / route.km, GoodRoad, MountainRoad);
    const float usual = Blend(Near, Far, FarShare(route.km));
    return float(HalfEven(10 * usual * Blend(OnQuietRoad, OnBusyRoad, busy) *
                          Blend(1.0f, InTheMountains, slow))) /
           10;
}

// Where the road is slow, a bus makes fewer trips, and everybody knows that they cost more.
float SlowRoadFare(const RouteDef& route) {
    constexpr float UsualKmPerHour = 50, FarePerHourLost = 3'600;
    return FarePerHourLost * std::max(0.0f, route.hours - route.km / UsualKmPerHour);
}

// People in a town and around it, in thousands.
constexpr int InSmallTown = 150;
constexpr struct {
    int people;
    const char* towns;
} LargerTowns[] = {
    {9000, "Jakarta"},
    {2500, "Surabaya, Bandung, Medan"},
    {1300, "Semarang, Palembang, Makassar, Bandar Lampung, Yogyakarta, Padang"},
    {800, "Bogor, Pekanbaru, Denpasar, Malang, Solo, Samarinda, Balikpapan, Banjarmasin, "
          "Pontianak, Tasikmalaya, Manado"},
    {500,
        "Bekasi, Tangerang, Serang, Jambi, Cirebon, Mataram, Bengkulu, Palu, Kendari, "
        "Jember, Banyuwangi, Purwokerto, Tegal, Kediri, Madiun, Kudus, Banda Aceh, Selong, Praya"},
    {250, "Cilegon, Sukabumi, Garut, Karawang, Purwakarta, Cianjur, Pekalongan, Cilacap, Magelang, "
          "Klaten, Salatiga, Kebumen, Pati, Ponorogo, Tulungagung, Blitar, Jombang, Mojokerto, "
          "Tuban, Bojonegoro, Probolinggo, Pasuruan, Sumenep, Singaraja, "
          "Pematangsiantar, Rantau Prapat, Padang Sidempuan, Lhokseumawe, Langsa, Dumai, "
          "Bukittinggi, Lubuklinggau, Prabumulih, Metro, Singkawang, Sambas, Sanggau, "
          "Palangka Raya, Sampit, Pangkalan Bun, Banjarbaru, Bontang, Parepare, Palopo, Bone, "
          "Toraja, Gorontalo, Bitung, Kotamobagu, Amurang, Bima, Sumbawa Besar"},
};

int PeopleIn(const std::string& town) {
    static const auto known = [] {
        std::map<std::string, int> people;
        for (const auto& [count, towns] : LargerTowns) {
            for (const std::string& name : Names(towns))
                people[name] = count;
        }
        return people;
    }();
    const auto found = known.find(town);
    return found == known.end() ? InSmallTown : found->second;
}

// On Java many take the train or a car. On the eastern islands there is often nothing but the bus.
float BusRiders(const std::string& town) {
    const std::string_view island = Geography::IslandOf(town);
    if (island == "Java") return 1;
    if (island == "Sumatra" || island == "Bali") return 1.7f;
    if (island == "Kalimantan") return 2.6f;
    return island == "Nusa Tenggara" ? 3.2f : 3.8f;
}

// Everybody wants to go to a large city, and rivals drive there, too. How large the home is counts
// little: otherwise a company would have an easy life in Jakarta and none in Manado.
int PassengersPerDay(const RouteDef& route) {
    const double home = std::pow(PeopleIn(route.from) / 1000.0, 0.12);
    const double there = std::pow(PeopleIn(route.to) / 1000.0, 0.4);
    const double riders = std::sqrt(BusRiders(route.from) * BusRiders(route.to));
    const double passengers = 640 * home * there * riders / (1 + route.hours / 12);
    return HalfEven<int>(passengers / 10) * 10;
}

// Which towns are worth a bus line is decided without this. On a long way there are fewer
// motorcycles, and in the east many take the ship after all.
float BusRidersOn(const RouteDef& route) {
    auto onIslandOf = [](const std::string& town) {
        const std::string_view island = Geography::IslandOf(town);
        if (island == "Java") return 1.0f;
        return island == "Nusa Tenggara" ? 0.66f : island == "Sulawesi" ? 0.79f : 1.2f;
    };
    return Blend(0.88f, 0.96f, FarShare(route.km)) *
           std::sqrt(onIslandOf(route.from) * onIslandOf(route.to));
}

RouteDef RouteAlong(const Way& way) {
    RouteDef route;
    route.from = way.towns.front();
    route.to = way.towns.back();
    route.via = way.towns;
    route.km = float(HalfEven(way.km / 5) * 5);
    route.hours = float(HalfEven((way.hours + OutOfTownHours) * 10)) / 10;
    route.assumption = true;
    for (const auto& [town, other, km, hours] : Known) {
        if ((route.from == town && route.to == other) ||
            (route.from == other && route.to == town)) {
            route.km = km;
            route.hours = hours;
            route.assumption = false;
        }
    }
    route.toll = HalfEven(way.toll / 1000) * 1000;
    const float fare = BoardingFare + FarePerKm * std::min(route.km, LongRoadKm) +
                       LongRoadFarePerKm * std::max(0.0f, route.km - LongRoadKm) +
                       float(route.toll) / TollPayers + SlowRoadFare(route);
    route.ticketEco = HalfEven(fare / CorvaData::FareStep) * CorvaData::FareStep;
    route.dailyDemand = PassengersPerDay(route);
    route.elasticity = Elasticity(route);
    route.notReal = route.dailyDemand < NobodyRuns;
    return route;
}

void BusiestFirst(std::span<RouteDef> routes) {
    std::ranges::stable_sort(routes, std::greater(), &RouteDef::dailyDemand);
}

// By turns to a town nearby, to one farther off and to a distant one.
std::vector<RouteDef> ByTurns(std::vector<RouteDef> routes) {
    constexpr size_t Kinds = 3;
    const size_t each = routes.size() / Kinds;
    routes.resize(each * Kinds);
    std::ranges::stable_sort(routes, {}, &RouteDef::hours);
    for (size_t kind = 0; kind < Kinds; kind++)
        BusiestFirst(std::span(routes).subspan(kind * each, each));
    std::ranges::stable_partition(std::span(routes).first(each),
        [](const RouteDef& route) { return route.hours < EasyHours; });

    std::vector<RouteDef> turns;
    for (size_t i = 0; i < routes.size(); i++)
        turns.push_back(routes[i % Kinds * each + i / Kinds]);
    return turns;
}

}  // namespace

std::vector<RouteDef> RoutesFrom(const HomeBaseDef& home, const std::vector<HomeBaseDef>& homes) {
    std::vector<RouteDef> routes;
    for (const Way& way : WaysFrom(home.city)) {
        if (way.km < NearestKm || way.km > FarthestKm) continue;
        RouteDef& route = routes.emplace_back(RouteAlong(way));
        const auto there = std::ranges::find(homes, route.to, &HomeBaseDef::city);
        const std::string name = ReplaceAll(Lower(route.to), " ", "-");
        route.id = home.id + "-" + (there == homes.end() ? name : there->id);
    }
    BusiestFirst(routes);
    routes.resize(std::min(routes.size(), MostRoutes));
    routes = ByTurns(std::move(routes));
    for (RouteDef& route : routes)
        route.dailyDemand = HalfEven<int>(BusRidersOn(route) * float(route.dailyDemand) / 10) * 10;
    return routes;
}
