/*
 * Plays the dealer and the body order through their buttons and checks the company's state as well
 * as the texts on screen. The fixture starts rich and without the guide, so tests that need
 * poverty set the cash themselves. Most tests open a dialog for a uid taken from the end of the
 * stock after a purchase, then press named widgets. The last one only looks at each dialog, in all
 * languages and sizes.
 */
#include "bus_company/garage/rules/CorvaKaroseri.h"
#include "bus_company/look/TestRoom.h"
#include "bus_company/screens/TestOverlay.h"
#include "bus_company/screens/dealer/BodyOrder.h"
#include "bus_company/screens/dealer/ChassisDealer.h"

namespace {

// With the real buses, whose bodies the coachbuilders build.
class Dealer : public TestOverlay, protected TestRoom {
protected:
    Dealer() {
        Open();
        SkipGuide();
        Company().S.cash = 100'000'000'000;
    }

    // Steps the world after each press, since the next name may belong to a screen that the press
    // has just built. A name that fails is reported.
    static void Press(std::initializer_list<const char*> names) {
        for (const char* name : names) {
            EXPECT_TRUE(Probe(name).Press()) << name;
            World::Step();
        }
    }
};

TEST_F(Dealer, AChassisIsBoughtAndABodyOrderedOnIt) {
    Press({"Btn_Fleet", "Tab_karoseri", "Btn_BUY CHASSIS", "Btn_BUY", "Btn_NEXT  >", "55 seats",
        "Btn_NEXT  >"});
    // Buying has already put the unit in stock, before any body is ordered. ORDER then uses it up
    // and leaves an order in its place.
    ASSERT_EQ(Company().S.chassisStock.size(), 1u);
    Press({"Btn_ORDER"});
    EXPECT_TRUE(Company().S.chassisStock.empty());
    ASSERT_EQ(Company().S.karoseri.size(), 1u);
    EXPECT_EQ(Company().S.karoseri.begin()->seats, 55);
    EXPECT_FALSE(Ui().modal);
    EXPECT_TRUE(Probe("At the coachbuilder (1)").Found());
}

// Starts once from the dealer's own tab and once without naming a tab. Closing the order must show
// the stock in both cases, which relies on OrderBody opening the tab first.
TEST_F(Dealer, AChassisIsSeenInStockHoweverOneLeavesItsOrder) {
    for (const char* tab : {"karoseri", ""}) {
        SCOPED_TRACE(tab);
        // Emptied in each round, or the second purchase would make the count 2.
        Company().S.chassisStock = {};
        Ui().Open("Fleet", tab);
        Ui().Part<ChassisDealer>().Catalogue();
        World::Step();
        Press({"Btn_BUY"});
        Ui().CloseModal();
        EXPECT_TRUE(Probe("Chassis in stock (1)").Found());
    }
}

TEST_F(Dealer, AnOrderSaysWhatHindersIt) {
    // Bought before the loop changes the cash, so that only the order itself can be too dear.
    Company().BuyChassis("Sasis_04_Tronton_A");
    const int uid = Company().S.chassisStock.back().uid;
    auto& order = Ui().Part<BodyOrder>();
    for (const bool rich : {false, true}) {
        SCOPED_TRACE(rich);
        Company().S.cash = rich ? 100'000'000'000 : 0;
        order.Open(uid, "");
        Press({"3. Seats and interior"});
        EXPECT_EQ(Probe("Btn_ORDER").CanPress(), rich);
        EXPECT_EQ(Probe("Not enough cash. Consider a bank loan").Found(), !rich);
    }
}

TEST_F(Dealer, ChoicesStayAsFarAsTheyFit) {
    Company().BuyChassis("Sasis_04_Tronton_A");
    auto& order = Ui().Owner().Add<BodyOrder>();
    const int uid = Company().S.chassisStock.back().uid;
    // "wira" comes first, and does not build the body that was asked for.
    order.Open(uid, "zt5dd");
    Press({"2. Body and seats", "Executive 2-2", "[ ] Toilet"});
    EXPECT_TRUE(Probe("[x] Toilet").Found());
    order.Open(uid, "");
    EXPECT_TRUE(Probe("[ ] Toilet").Found());
    // With the unit sold, its uid leads nowhere, and opening the order must leave no dialog
    // behind.
    Company().SellChassis(uid);
    order.Open(uid, "");
    EXPECT_FALSE(Ui().modal);
}

TEST_F(Dealer, TextsHaveRoom) {
    for (const char* chassis : {"Sasis_01_Medium_PerDaun", "Sasis_04_Tronton_A"})
        Company().BuyChassis(chassis);
    const int uid = Company().S.chassisStock.back().uid;
    auto& dealer = Ui().Part<ChassisDealer>();
    auto& order = Ui().Part<BodyOrder>();
    // Gives the coachbuilder's list a row with a builder, a layout and a long sum, so that its
    // texts are measured too.
    Company().S.karoseri.Add({.chassis = "Sasis_04_Tronton_A",
        .model = "exec",
        .layout = "eks22",
        .seats = 36,
        .total = 12'345'600'000,
        .readyDay = 64,
        .interior = InteriorSpec{.builder = "wira"}});
    Rupiah cash = 0;
    InAllLanguagesAndSizes([&] {
        dealer.OpenTab();
        Look();
        dealer.Catalogue();
        Look();
        Probe("TECH DATA").Press();
        Look();
        order.Open(uid, "");
        for (const char* step : {"1. ", "2. ", "3. "}) {
            // The number in front stays the same while the words are translated, so the name has
            // to be put together anew for each language.
            Probe(std::string(step) + TX::T(step[0] == '1'   ? "Coachbuilder"
                                            : step[0] == '2' ? "Body and seats"
                                                             : "Seats and interior"))
                .Press();
            Look();
        }
        // The first swap makes the company penniless, so the order also shows its texts for too
        // little cash. The second gives the money back for the next language or size.
        std::swap(cash, Company().S.cash);
        order.Open(uid, "");
        Look();
        std::swap(cash, Company().S.cash);
        Ui().CloseModal();
    });
}

}  // namespace
