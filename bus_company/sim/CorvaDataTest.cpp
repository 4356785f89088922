#include "bus_company/sim/TestCatalogue.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class Catalogue : public CatalogueWorld {};

TEST_F(Catalogue, ShowsEachCityItsOwnRoutesAndRivals) {
    const auto malang = CorvaData::Load()->ForHome("mlg");
    ASSERT_EQ(malang->routes.size(), 2);
    EXPECT_EQ(malang->Route("mlg-kdr")->to, "Kediri");
    EXPECT_EQ(malang->Route("sby-mlg"), nullptr);
    // Their routes are the main list's first and third, and second. Malang has two.
    EXPECT_THAT(malang->competitors[0].routes, ElementsAre("mlg-sby"));
    EXPECT_THAT(malang->competitors[1].routes, ElementsAre("mlg-kdr"));

    for (const char* withoutRoutes : {"sby", "nowhere"}) {
        const auto whole = CorvaData::Load()->ForHome(withoutRoutes);
        EXPECT_EQ(whole->routes.size(), 4);
        EXPECT_THAT(whole->competitors[0].routes, ElementsAre("sby-mlg", "sby-jkt"));
    }
}

TEST_F(Catalogue, TakesFaresInStepsWithHalvesToTheEvenSide) {
    CorvaData data = TestCatalogue();
    data.classTicketMul = {1, 2};
    struct Case {
        Rupiah ticketEco;
        int cls;
        Rupiah fare;
    };
    for (const Case& c : {Case{12'500, 0, 10'000}, Case{17'500, 0, 20'000}, Case{13'000, 0, 15'000},
             Case{13'000, 5, 25'000}, Case{13'000, -1, 15'000}}) {
        EXPECT_EQ(data.BaseTicket({.ticketEco = c.ticketEco}, c.cls), c.fare) << c.ticketEco;
    }
}

TEST_F(Catalogue, KeepsTheCodesValuesForWhatIsNotPackaged) {
    Resources::Replace(
        "Corva/CorvaData", R"({"economy": {"cashWarnDays": 5}, "branch": {"capacity": []}})");
    CorvaData::Forget();
    const auto data = CorvaData::Load();
    EXPECT_EQ(data->economy.cashWarnDays, 5);
    EXPECT_EQ(data->economy.priceElasticity, 2.2f);
    EXPECT_EQ(data->economy.hourDemandMul.size(), 24);
    EXPECT_THAT(data->branch.capacity, ElementsAre(10, 20, 40));
    EXPECT_EQ(data->Route("sby-mlg"), nullptr);
    EXPECT_EQ(data->Model("medium").id, "");
    EXPECT_EQ(data->BaseTicket({.ticketEco = 12'500}, 0), 0);
}

TEST_F(Catalogue, FindsTheFirstOfEach) {
    CorvaData data = TestCatalogue();
    data.routes.push_back({.id = "sby-mlg", .to = "Elsewhere"});
    EXPECT_EQ(data.Route("sby-mlg")->to, "Malang");
    EXPECT_EQ(data.RouteIndex("sby-jkt"), 2);
    EXPECT_EQ(data.RouteIndex(""), -1);
    EXPECT_EQ(data.Model("rocket").id, "micro");
    EXPECT_EQ(data.Home("xyz"), nullptr);

    const CorvaData copy = data;
    EXPECT_EQ(copy.Route("sby-mlg"), &copy.routes[0])
        << "a copy must not look into the first one's routes";
}

TEST_F(Catalogue, BringsBackTheRoutesOfACityThatItHadDropped) {
    const auto data = CorvaData::Load();
    data->TrimUnusedHomes({"sby", "mlg"});
    EXPECT_TRUE(data->Home("jkt")->routes.empty());
    EXPECT_EQ(data->Home("jkt")->RouteCount(), 1);
    EXPECT_EQ(data->Home("mlg")->routes.size(), 2);

    EXPECT_EQ(data->RoutesOf("jkt").size(), 1);
    EXPECT_FALSE(data->Home("jkt")->trimmed);
    EXPECT_EQ(data->RoutesOf("sby").size(), 4);
    EXPECT_TRUE(data->RoutesOf("xyz").empty());
}

}  // namespace
