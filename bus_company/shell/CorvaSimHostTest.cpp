#include "bus_company/shell/CorvaSimHost.h"

#include "app/analytics/Notebook.h"
#include "bus_company/sim/TestCatalogue.h"
#include "engine/objects/World.h"

namespace {

class Host : public CatalogueWorld {
protected:
    void TearDown() override { World::Clear(); }
};

TEST_F(Host, KeepsTheCompanyForAsLongAsItsScene) {
    Object& object = World::ActiveScene().Add("Company");
    object.Add<CorvaSimHost>();
    ASSERT_TRUE(CorvaSim::I);
    EXPECT_TRUE(CorvaSim::I->S.started);

    // The company's clock does not care for the engine's.
    Clock::SetScale(0);
    const double before = CorvaSim::I->S.minute;
    World::Step(0.1f);
    EXPECT_GT(CorvaSim::I->S.minute, before);
    Clock::SetScale(1);

    World::Quit();
    EXPECT_TRUE(CorvaSim::Peek());
    object.DestroyNow();
    EXPECT_FALSE(CorvaSim::I);
}

TEST_F(Host, ReportsWhatBefallsTheCompany) {
    Notebook service;
    GameAnalytics::SetService(&service);
    World::ActiveScene().Add("Company").Add<CorvaSimHost>();
    service.events.clear();
    CorvaSim::I->Report("corva_rename", "PO ABADI");
    EXPECT_EQ(
        service.events, std::vector<std::string>{"corva_rename detail=PO ABADI app_ver=1.0.0"});
}

}  // namespace
