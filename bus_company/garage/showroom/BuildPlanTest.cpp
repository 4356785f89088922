/*
 * Checks how a BuildPlan keeps chassis, seats, body and price in step, against a test catalogue
 * and a freshly started company. Each test makes its choices through the plan's public calls and
 * then reads back what the plan made of them; the last one asks ModelSale for a price instead. The
 * catalogue has to be packed before the new game starts, and the plan works on that same sim, so a
 * purchase can be read from sim.S.
 */
#include "bus_company/garage/showroom/BuildPlan.h"

#include "bus_company/garage/showroom/ModelSale.h"
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Build : public TestCompany {
protected:
    Build() {
        CorvaData data = TestCatalogue();
        // The first test needs this model: it expects "dd" beside "zt5dd" on one chassis, and as
        // the usual body for the seats "eks22".
        data.busModels.push_back({"dd", "High deck", "", 3, 36, 2'000'000'000, 3, 9'000'000, 0.8f});
        Pack(data);
        sim.NewGame("PO Jaya", true, 0, "sby");
    }

    static int ChassisNumber(const std::string& id) {
        const auto& all = CorvaKaroseri::Chassis();
        // An id that is not in the list yields the list's size, one past the last valid number.
        return int(std::ranges::find(all, id, &ChassisDef::id) - all.begin());
    }

    BuildPlan plan{sim};
};

TEST_F(Build, KeepsSeatsAndBodyTogether) {
    plan.chassisNumber = ChassisNumber("Sasis_04_Tronton_A");
    EXPECT_THAT(plan.Bodies(), ElementsAre("dd", "zt5dd"));
    EXPECT_EQ(plan.Layout()->id, "eko32");

    plan.ChooseLayout("eks22");
    plan.ChooseSeats(2);
    ASSERT_TRUE(plan.ChooseUsualBody());
    EXPECT_EQ(plan.Body(), "dd");
    EXPECT_EQ(plan.Layout()->id, "eks22");
    EXPECT_EQ(plan.interior.builder, "wira");

    EXPECT_TRUE(plan.ChooseBody("zt5dd")) << "the seats change with it";
    EXPECT_EQ(plan.Layout()->id, "dd");
    EXPECT_EQ(plan.Seats(), 60);
    EXPECT_EQ(plan.interior.builder, "arunika");

    // Here the seats win: a layout that the chosen body cannot take clears the body instead of
    // being refused.
    plan.ChooseLayout("vip22");
    EXPECT_EQ(plan.Body(), "") << "a double-decker has no such seats";
}

TEST_F(Build, QuotesOnlyWhatTheNewChassisCarries) {
    plan.chassisNumber = ChassisNumber("Sasis_02_Medium_Udara");
    plan.Restart();
    const Rupiah price = plan.Total();

    plan.chassisNumber = ChassisNumber("Sasis_04_Tronton_A");
    plan.Restart();
    plan.ChooseBody("zt5dd");
    // Restart has to drop the builder that came with "zt5dd", or the price of the smaller chassis
    // would still be worked out with it.
    plan.chassisNumber = ChassisNumber("Sasis_02_Medium_Udara");
    plan.Restart();
    EXPECT_THAT(plan.Bodies(), testing::Contains(plan.LikelyBody()));
    EXPECT_EQ(plan.Total(), price) << "nothing is left of the double-decker's coachbuilder";
}

TEST_F(Build, FitsNoToiletWhereNobodyBuildsOne) {
    plan.toilet = plan.smoking = true;
    plan.ChooseLayout("patas22");
    plan.DropFacilities();
    EXPECT_TRUE(plan.toilet);
    EXPECT_FALSE(plan.smoking);
    plan.ChooseLayout("eko32");
    plan.DropFacilities();
    EXPECT_FALSE(plan.toilet);
}

TEST_F(Build, BuysNothingUnlessAllOfItCanBeHad) {
    plan.chassisNumber = ChassisNumber("Sasis_02_Medium_Udara");
    plan.ChooseLayout("sleeper21");
    ASSERT_TRUE(plan.ChooseUsualBody());
    const Rupiah price = plan.Total();

    // One rupiah too little for chassis and body together: Pay has to find that out before it buys
    // the chassis.
    sim.S.cash = sim.S.openingCash = price - 1;
    EXPECT_FALSE(plan.Pay());
    EXPECT_THAT(sim.S.chassisStock, testing::SizeIs(0));
    EXPECT_EQ(sim.S.cash, price - 1);

    // Cash equal to the price is enough. The chassis passes through the stock into the order, so
    // the stock is empty again at the end.
    sim.S.cash = sim.S.openingCash = price;
    ASSERT_TRUE(plan.Pay());
    EXPECT_EQ(sim.S.cash, 0) << "the price shown is the price paid";
    ASSERT_EQ(sim.S.karoseri.size(), 1);
    EXPECT_EQ(sim.S.karoseri.begin()->total, price);
    EXPECT_TRUE(sim.S.chassisStock.empty());
}

TEST_F(Build, TellsTheCheapestWayToEachBody) {
    // On the cheapest chassis that carries it, with the seats that it is known for.
    const BusModelDef& sleeper = sim.D->Model("sleeper");
    EXPECT_EQ(ModelSale::CheapestBuild(sleeper),
        CorvaKaroseri::ChassisOf("Sasis_01_Medium_PerDaun")->price +
            CorvaKaroseri::OrderPrice(
                "sleeper", CorvaKaroseri::LayoutOf("eko32"), 59, false, false));
    const BusModelDef& old = sim.D->Model("medium");
    EXPECT_EQ(ModelSale::CheapestBuild(old), old.priceNew) << "nobody builds it any more";
}

}  // namespace
