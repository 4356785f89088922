#include "driving/offers/RouteManager.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/base/Resources.h"
#include "engine/objects/TestScene.h"

#include <gmock/gmock.h>

namespace {

constexpr const char* Town = R"(Gudang Samudra;0;0
Pasar Melati;900;300
Toko Bangunan Jaya;-400;250
Perumahan Asri;1200;-700
Sekolah Harapan;150;80
Toko Elektronik Sinar;620;-90
Mebel Jati;-900;-300
Rumah Sakit Cahaya;300;1100
Tekstil Kencana;-1300;400
Bengkel Maju;700;800
)";

}  // namespace

class JobBoardTest : public TestScene {
protected:
    JobBoardTest() { Resources::Replace("CityList", Town); }
    ~JobBoardTest() override { Resources::PutBack(); }
};

// The draws of each offer follow from those of the one before, so a single row that is right by
// chance isn't followed by another one.
TEST_F(JobBoardTest, OffersTheSameJobsOnTheSameDay) {
    struct Job {
        int from, to, cargo, reward;
        bool urgent, overload;
        int start, seconds;
        bool operator==(const Job&) const = default;
    };
    struct Case {
        const char* what;
        Date day;
        int refreshes;
        std::vector<Job> jobs;
    };
    const Case cases[] = {
        {"the first board of 10 April", Date(2026, 4, 10), 0,
            {
                {6, 1, 8, 193'500, true, false, 2, 295},
                {9, 8, 5, 180'500, false, false, 7, 420},
                {3, 5, 5, 130'500, true, false, 1, 170},
                {0, 8, 4, 126'000, true, false, 4, 230},
                {9, 3, 12, 105'500, false, false, 7, 345},
                {5, 3, 5, 93'500, false, false, 1, 225},
                {5, 4, 12, 66'500, false, true, 1, 170},
                {9, 4, 0, 61'000, false, false, 7, 235},
            }},
        {"the 36th on the last day of a leap year", Date(2028, 12, 31), 35,
            {
                {5, 8, 4, 229'000, true, true, 1, 305},
                {3, 4, 5, 178'000, true, false, 5, 225},
                {4, 8, 0, 165'500, true, true, 0, 245},
                {9, 8, 0, 152'500, false, true, 7, 420},
                {7, 3, 3, 139'500, false, false, 9, 415},
                {8, 4, 0, 122'500, true, false, 6, 245},
                {9, 2, 3, 95'000, false, false, 7, 285},
                {1, 0, 9, 72'500, false, false, 5, 240},
            }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Clock::Hold(c.day);
        Preferences::SetInt("Job_Refresh", c.refreshes);
        std::vector<Job> jobs;
        for (const JobOffer& offer : World::ActiveScene().Add("Board").Add<RouteManager>().Offers())
            jobs.push_back({offer.a, offer.b, offer.cargo, offer.reward, offer.urgent,
                offer.overload, offer.spawn, int(offer.limit)});
        EXPECT_EQ(jobs, c.jobs);
        EXPECT_EQ(Preferences::GetInt("Job_Refresh"), c.refreshes + 1);
    }
}

TEST_F(JobBoardTest, TellsTheDrivingSceneOfTheChosenJob) {
    Clock::Hold(Date(2026, 4, 10));
    auto& routes = World::ActiveScene().Add("Board").Add<RouteManager>();
    routes.Play();
    EXPECT_FALSE(Preferences::Has("Route_StartCity")) << "nothing was chosen";

    routes.Offers();
    routes.SelectOffer(0);
    routes.Play();
    EXPECT_EQ(Preferences::GetText("GameType"), "Offline");
    EXPECT_EQ(Preferences::GetText("Route_StartCity"), "Toko Bangunan Jaya");
    EXPECT_EQ(Preferences::GetText("Route_FinishCity"), "Pasar Melati");
    EXPECT_EQ(Preferences::GetText("Route_Path"), "Mebel Jati|Pasar Melati");
    EXPECT_EQ(Preferences::GetText("Job_PickupName"), "Mebel Jati");
    EXPECT_EQ(Preferences::GetFloat("Job_TimeLimit"), 295);
    const std::pair<const char*, int> numbers[] = {{"Route_StartIndex", 2},
        {"Route_FinishIndex", 1}, {"Route_PotentialIncome", 193'500}, {"Job_CargoIndex", 8},
        {"Job_PickupIndex", 6}, {"Job_Fragile", 0}, {"Job_Urgent", 1}, {"Job_Overload", 0}};
    for (const auto& [key, value] : numbers)
        EXPECT_EQ(Preferences::GetInt(key, -1), value) << key;
}

// The same jobs, and the chosen one stays chosen.
TEST_F(JobBoardTest, PaysWhatTheChosenTruckBrings) {
    Clock::Hold(Date(2026, 4, 10));
    auto& routes = World::ActiveScene().Add("Board").Add<RouteManager>();
    const std::vector<JobOffer> pickup = routes.Offers();
    routes.SelectOffer(2);
    routes.PayTimes(1.6f);
    for (size_t i = 0; i < pickup.size(); ++i) {
        EXPECT_EQ(routes.Offers()[i].a, pickup[i].a);
        EXPECT_NEAR(routes.Offers()[i].reward, 1.6f * float(pickup[i].reward), 700);
    }
    EXPECT_EQ(routes.PotentialIncome(), routes.Offers()[2].reward);
    routes.PayTimes(1);
    EXPECT_EQ(routes.Offers()[2].reward, pickup[2].reward);
}

TEST_F(JobBoardTest, LeadsTrainsAlongTheLine) {
    struct Case {
        int start, finish;
        bool goesRound;
        const char* path;
        int income;
    };
    auto& routes = World::ActiveScene().Add("Railway").Add<RouteManager>();
    routes.cityDelivery = false;
    const std::string last = routes.board.cities.back().name;
    const std::string overTheEnd = last + "|Gudang Samudra|Pasar Melati";
    for (const Case& c : {Case{0, 1, false, "Gudang Samudra|Pasar Melati", 25'000},
             {5, 2, false,
                 "Toko Elektronik Sinar|Sekolah Harapan|Perumahan Asri|Toko Bangunan Jaya", 97'500},
             {0, 1, true, "Gudang Samudra|Pasar Melati", 25'000},
             {int(routes.board.cities.size()) - 1, 1, true, overTheEnd.c_str(), 57'500}}) {
        routes.goesRound = c.goesRound;
        routes.SelectStart(c.start);
        EXPECT_FALSE(routes.CanPlay());
        routes.SelectFinish(c.start);
        EXPECT_FALSE(routes.CanPlay()) << "that would lead nowhere";
        routes.SelectFinish(c.finish);
        routes.Play();
        EXPECT_EQ(Preferences::GetText("Route_Path"), c.path);
        EXPECT_EQ(Preferences::GetInt("Route_PotentialIncome"), c.income);
        EXPECT_EQ(Preferences::GetInt("Job_PickupIndex"), -1);
    }
}

// Stations lie near each other or far apart: what counts is the way, in whichever direction.
TEST_F(JobBoardTest, PaysTrainsByTheLengthOfTheirWay) {
    Resources::Replace("CityList", "Near;0;0;800\nHalt;0;0;3210\nFar;0;0;1500\nEnd;0;0;2490");
    struct Case {
        const char* what;
        int start, finish;
        bool goesRound;
        int income;
    };
    auto& routes = World::ActiveScene().Add("Railway").Add<RouteManager>();
    for (const Case& c : {Case{"the whole line", 0, 3, true, 97'500},
             {"its shortest part", 0, 1, true, 14'000}, {"its longest", 1, 2, true, 57'000},
             {"its last", 2, 3, true, 26'500}, {"on from the end to the start", 3, 0, true, 44'000},
             {"back along the whole line", 3, 0, false, 97'500},
             {"back to where it set out", 1, 0, false, 14'000}}) {
        SCOPED_TRACE(c.what);
        routes.goesRound = c.goesRound;
        routes.Choose(c.start, c.finish);
        EXPECT_EQ(routes.PotentialIncome(), c.income);
    }
    EXPECT_EQ(routes.WholeLineIncome(), 97'500);
}
