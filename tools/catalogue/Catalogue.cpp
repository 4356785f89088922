#include "tools/catalogue/Catalogue.h"

#include "bus_company/sim/tables/Geography.h"
#include "engine/base/Text.h"
#include "tools/catalogue/Routes.h"

#include <utility>

namespace {

// The first two are what every used-bus market begins with, so they are what beginners can afford.
// TX
const std::vector<BusModelDef> Models{
    {"micro", "Pipit Microbus", "", 0, 31, 900'000'000, 4.4f, 8'000'000, 0.42f, 0.1f},
    {"medium", "Kutilang Medium", "", 1, 39, 1'150'000'000, 3.9f, 20'000'000, 0.4f, 0.2f},
    {"economy", "Bangau Economy", "", 0, 59, 1'300'000'000, 3.2f, 30'000'000, 0.34f, 0.1f},
    {"zt1", "Walet Business", "", 2, 40, 1'750'000'000, 3.3f, 22'000'000, 0.44f, 0.3f},
    {"qy1", "Jalak Business", "", 2, 36, 1'850'000'000, 3.3f, 23'000'000, 0.46f, 0.3f},
    {"vantorak", "Elang Executive", "", 3, 32, 3'000'000'000, 2.4f, 35'000'000, 0.5f, 0.4f},
    {"exec", "Camar Executive", "", 3, 30, 3'250'000'000, 2.4f, 39'000'000, 0.57f, 0.4f},
    {"dd", "Rangkong High Deck", "", 3, 36, 2'700'000'000, 2.9f, 33'000'000, 0.8f, 0.4f},
    {"sleeper", "Celepuk Sleeper", "", 4, 28, 2'500'000'000, 3.1f, 32'000'000, 0.9f, 0.5f},
    {"zt5dd", "Maleo Double Decker", "", 5, 54, 3'400'000'000, 2.4f, 44'000'000, 0.88f, 0.5f},
};

// The plates say where a bus is at home.
const std::vector<HomeBaseDef> Homes{
    {"sby", "Surabaya", "", {"L", "W"}},
    {"jkt", "Jakarta", "", {"B"}},
    {"bdg", "Bandung", "", {"D"}},
    {"smg", "Semarang", "", {"H"}},
    {"ygy", "Yogyakarta", "", {"AB"}},
    {"mlg", "Malang", "", {"N"}},
    {"slo", "Solo", "", {"AD"}},
    {"bgr", "Bogor", "", {"F"}},
    {"srg", "Serang", "", {"A"}},
    {"crb", "Cirebon", "", {"E"}},
    {"tsk", "Tasikmalaya", "", {"Z"}},
    {"tgl", "Tegal", "", {"G"}},
    {"pwt", "Purwokerto", "", {"R"}},
    {"kds", "Kudus", "", {"K"}},
    {"mad", "Madiun", "", {"AE"}},
    {"kdr", "Kediri", "", {"AG"}},
    {"jbr", "Jember", "", {"P"}},
    {"dps", "Denpasar", "", {"DK"}},
    {"mtr", "Mataram", "", {"DR"}},
    {"bma", "Bima", "", {"EA"}},
    {"bna", "Banda Aceh", "", {"BL"}},
    {"mdn", "Medan", "", {"BK", "BB"}},
    {"pdg", "Padang", "", {"BA"}},
    {"pku", "Pekanbaru", "", {"BM"}},
    {"jbi", "Jambi", "", {"BH"}},
    {"plg", "Palembang", "", {"BG"}},
    {"bkl", "Bengkulu", "", {"BD"}},
    {"lpg", "Bandar Lampung", "", {"BE"}},
    {"ptk", "Pontianak", "", {"KB"}},
    {"plk", "Palangka Raya", "", {"KH"}},
    {"bjm", "Banjarmasin", "", {"DA"}},
    {"bpn", "Balikpapan", "", {"KT"}},
    {"smr", "Samarinda", "", {"KT"}},
    {"mks", "Makassar", "", {"DD"}},
    {"pal", "Palu", "", {"DN"}},
    {"kdi", "Kendari", "", {"DT"}},
    {"gto", "Gorontalo", "", {"DM"}},
    {"mnd", "Manado", "", {"DB"}},
};

// Their routes are places in the list of every home base: from 0 on every third goes to a town
// nearby, from 1 on to one farther off and from 2 on to a distant one. Two names of the same length
// would always do the same on the same day.
struct Rival {
    const char* name;
    std::vector<int> places;
    int fleet;
    float prices;
    float reputation;
    float quality;
};
const Rival Rivals[] = {
    {"PO Jukung", {0, 3, 6, 9}, 6, 0.88f, 2.7f, 0.35f},
    {"PO Senjakala", {2, 5, 8}, 7, 1.08f, 4, 0.8f},
    {"PO Embun Lereng", {1, 4, 7}, 5, 1, 3.4f, 0.55f},
    {"PO Ombak Rimba", {1, 2, 5}, 8, 1, 3.6f, 0.6f},
    {"PO Kunang Purnama", {11, 14, 17}, 4, 1.12f, 3.9f, 0.85f},
    {"PO Semilir", {12, 15, 3}, 3, 0.85f, 2.6f, 0.3f},
    {"PO Layar Samodra", {8, 10, 13}, 5, 0.96f, 3.2f, 0.5f},
    {"PO Kabut Pagi", {4, 8, 16}, 4, 1.02f, 3.3f, 0.6f},
};

// TX
const std::vector<std::string> CharterKinds{
    "School trip to {0}",
    "Family reunion in {0}",
    "Office outing to {0}",
    "Wedding party in {0}",
    "Weekend tour of {0}",
    "Football fans to {0}",
};

const std::vector<CharterSpot> CharterSpots{
    // Java
    {"Jakarta", "Ancol"},
    {"Anyer", "Anyer"},
    {"Bogor", "Puncak"},
    {"Bandung", "Lembang"},
    {"Garut", "Darajat"},
    {"Pangandaran", "Pangandaran"},
    {"Cirebon", "Keraton Kasepuhan"},
    {"Wonosobo", "Dieng"},
    {"Magelang", "Borobudur"},
    {"Yogyakarta", "Malioboro"},
    {"Karanganyar", "Tawangmangu"},
    {"Kudus", "Menara Kudus"},
    {"Magetan", "Sarangan"},
    {"Batu", "Batu"},
    {"Probolinggo", "Bromo"},
    {"Banyuwangi", "Ijen"},
    // Bali and Nusa Tenggara
    {"Singaraja", "Lovina"},
    {"Tabanan", "Tanah Lot"},
    {"Ubud", "Ubud"},
    {"Kuta", "Kuta"},
    {"Praya", "Mandalika"},
    {"Selong", "Rinjani"},
    {"Labuan Bajo", "Komodo"},
    // Sumatra
    {"Banda Aceh", "Baiturrahman"},
    {"Takengon", "Danau Laut Tawar"},
    {"Kabanjahe", "Berastagi"},
    {"Parapat", "Danau Toba"},
    {"Bukittinggi", "Ngarai Sianok"},
    {"Painan", "Mandeh"},
    {"Siak", "Istana Siak"},
    {"Jambi", "Muaro Jambi"},
    {"Pagar Alam", "Gunung Dempo"},
    {"Bengkulu", "Pantai Panjang"},
    {"Krui", "Tanjung Setia"},
    // Kalimantan
    {"Singkawang", "Pasir Panjang"},
    {"Putussibau", "Danau Sentarum"},
    {"Pangkalan Bun", "Tanjung Puting"},
    {"Palangka Raya", "Bukit Tangkiling"},
    {"Kandangan", "Loksado"},
    {"Banjarmasin", "Lok Baintan"},
    {"Tenggarong", "Keraton Kutai"},
    {"Tanjung Redeb", "Derawan"},
    // Sulawesi
    {"Maros", "Bantimurung"},
    {"Bulukumba", "Tanjung Bira"},
    {"Toraja", "Toraja"},
    {"Sorowako", "Danau Matano"},
    {"Tentena", "Danau Poso"},
    {"Ampana", "Togean"},
    {"Kendari", "Moramo"},
    {"Gorontalo", "Olele"},
    {"Tomohon", "Danau Linow"},
    {"Manado", "Bunaken"},
};

// TX
const std::vector<ModPartDef> GarageParts{
    {"LEDDepan", "Front LED board", 3'500'000},
    {"StroboKaca", "Windshield strobe", 1'500'000},
    {"Dunmar", "Roof trumpets", 2'500'000},
    {"Underglow", "Underglow", 2'000'000},
    {"Tanduk", "Bull bar", 4'500'000},
    {"Spoiler", "Rear spoiler", 3'000'000},
    {"LampuKabut", "Fog lamps", 1'200'000},
    {"LampuAtap", "Roof marker lamps", 850'000},
    {"Tangga", "Roof ladder", 1'750'000},
    {"KarpetLumpur", "Mud flaps", 400'000},
    {"Nickname", "Nickname", 250'000},
    {"Suspension", "Suspension", 3'500'000},
};

}  // namespace

CorvaData MakeCatalogue() {
    CorvaData data;
    data.note = "Written by tools/make-catalogue. Change the tables in tools/catalogue instead.";
    data.startCash = 500'000'000;
    data.solarPrice = 10'000;
    data.minutesPerRealSecond = 4;
    data.depreciationPerYear = 0.12f;
    data.taxRateOnRevenue = 0.01f;
    data.loanAnnualRate = 0.11f;

    // There is always a next step that twenty minutes of play can pay for: first the levels of the
    // garage, then branches in small towns, in cities and on the dear land of the big ones, and
    // larger branches between them.
    data.garageCapacity = {6, 9, 14, 20, 40, 80};
    data.garageUpgradeCost = {
        0, 100'000'000, 250'000'000, 600'000'000, 1'500'000'000, 25'000'000'000};
    data.officeCostPerDay = {400'000, 700'000, 1'400'000, 4'000'000, 30'000'000, 120'000'000};

    // A branch brings the routes of a whole city. Its rent keeps it from paying for the next one
    // within weeks.
    data.branch.buildCost = {900'000'000, 18'000'000'000, 110'000'000'000};
    data.branch.officePerDay = {55'000'000, 95'000'000, 170'000'000};
    data.branch.landPerM2 = {55'000'000, 20'000'000, 900'000};
    data.branch.tier1 = {"jkt", "bdg", "sby", "smg", "ygy", "dps", "bgr", "srg", "mlg", "mdn", "pdg",
        "pku", "plg", "mks", "bjm", "bpn"};
    data.branch.tier2 = {"mnd", "slo", "crb", "kds", "pwt", "kdr", "jbr", "lpg", "ptk", "smr"};

    data.busModels = Models;
    data.classTicketMul = {1, 1.25f, 1.85f, 2.25f, 2.9f, 2.75f};

    data.staff.driverSalary = {3'200'000, 3'700'000, 4'300'000, 5'000'000, 5'800'000};
    data.staff.mechanicSalary = 3'800'000;
    data.staff.adminSalary = 3'600'000;
    data.staff.conductorSalary = 2'900'000;
    data.staff.driverTripAllowance = 90'000;
    data.staff.driverPerKm = 500;
    data.staff.crewPerLeg = 60'000;

    // Many small operators share each route, so a good bus alone does not fill itself.
    data.economy.otherPOBase = 2.6f;
    // They begin small and grow for five years, and so does the crowd on the busiest roads.
    data.economy.competitorMaxFleet = 200;
    data.economy.competitorRefRoutes = 0.15f;
    // Mechanics help, but the workshop still sees each bus: else an old one would cost no more than
    // a new one.
    data.economy.mechanicLightServicePerHour = 0.05f;
    // A beginner's old bus must be able to earn its repairs.
    data.economy.emergencyRepairMin = 2'000'000;
    data.economy.emergencyRepairMax = 10'000'000;
    // Who rides to work looks at the fare and takes any bus. Who rides through the night wants to
    // sleep, and that is what a new coach earns its price with. Each class is the best one
    // somewhere between the two.
    data.economy.shortRouteKm = 200;
    data.economy.longRouteKm = 940;
    data.economy.classDemandShare = {1, 1, 1, 1, 1, 1};
    data.economy.classElasticityMul = {0.95f, 1.1f, 1.35f, 0.65f, 0.65f, 1.33f};
    data.economy.classShortRouteMul = {1.25f, 0.82f, 0.65f, 0.3f, 0.14f, 0.44f};
    data.economy.classLongRouteMul = {1.6f, 1.8f, 0.5f, 0.84f, 0.69f, 0.56f};

    *data.homeBases = Homes;
    for (HomeBaseDef& home : *data.homeBases) {
        home.region = Geography::CityNamed(home.city)->province;
        home.routes = RoutesFrom(home, Homes);
    }
    // The first one's are the main list.
    data.routes = std::exchange(data.homeBases->front().routes, {});

    for (const Rival& rival : Rivals) {
        CompetitorDef& competitor = data.competitors.emplace_back(CompetitorDef{
            rival.name, {}, rival.fleet, rival.prices, rival.reputation, rival.quality});
        for (int place : rival.places)
            competitor.routes.push_back(data.routes[place].id);
    }

    // An advert pays about a sixth of what a small company earns in a day.
    data.economy.adSponsorFixedMul = 0.5f;
    data.economy.adSponsorMin = 1'000'000;
    data.economy.adSponsorRevShare = 0.06f;
    data.economy.adEventSubsidyFixedMul = 0.5f;
    data.economy.adEventSubsidyMin = 1'000'000;
    data.economy.adEventRevShare = 0.08f;
    data.economy.adCashbackRate = 0.01f;

    data.charter.dayRate = {4'500'000, 5'500'000, 6'500'000, 9'000'000, 12'000'000, 14'000'000};
    data.charter.kinds = CharterKinds;
    data.charter.spots = CharterSpots;
    data.garageMods.parts = GarageParts;
    return data;
}

std::string CatalogueText() {
    return ReplaceAll(ToJson(MakeCatalogue()), "},{", "},\n{") + "\n";
}
