/*
 * Tests the develop screen by pressing its buttons and comparing the simulation before and after.
 * Purchases take two steps, the button and then YES, and the tests check that the first alone
 * changes nothing. Look opens the screen anew, which is needed after each direct change to the
 * simulation. The last test goes through the pages and goal dialogs in all languages and sizes.
 */
#include "app/adverts/RewardedAdManager.h"
#include "bus_company/look/TestRoom.h"
#include "bus_company/screens/TestOverlay.h"
#include "bus_company/screens/develop/GoalDialog.h"
#include "bus_company/sim/TestFleet.h"

namespace {

class DevelopScreen : public TestOverlay {
protected:
    DevelopScreen() { SkipGuide(); }
    // The handler is static and would outlast the test. The one set in ABranchIsOpenedAndSeen even
    // refers to a local variable.
    ~DevelopScreen() override { Overlay::OnViewPool = {}; }

    void Look(const char* tab) {
        Ui().Open("Develop", tab);
        World::Step();
    }
    void SayYes() {
        Probe("YES").Press();
        World::Step();
    }

    // Looks for part of a text, so that a line inside a longer row or question is found as well.
    static bool Says(const std::string& words) {
        return std::ranges::any_of(FindAll<Text>(),
            [&](const Text* each) { return each->Get().find(words) != std::string::npos; });
    }

    CorvaSim& sim = Company();
};

TEST_F(DevelopScreen, TheGarageGrowsAfterAQuestion) {
    sim.S.cash = sim.UpgradeCost() - 1'000'000'000;
    Look("");
    EXPECT_FALSE(Probe("Upgrade").CanPress());
    // Exactly the cost must do, and leaves 0 after the purchase.
    sim.S.cash = sim.UpgradeCost();
    Look("");
    Probe("Upgrade").Press();
    EXPECT_EQ(sim.S.garageLevel, 0);
    SayYes();
    EXPECT_EQ(sim.S.garageLevel, 1);
    EXPECT_EQ(sim.S.cash, 0);
}

TEST_F(DevelopScreen, ABranchIsOpenedAndSeen) {
    std::string seen = "nothing";
    Overlay::OnViewPool = [&seen](const std::string& place) { seen = place; };
    sim.S.cash = 100'000'000'000;
    Look("branch");
    const std::string office = "Office cost Rp " + CorvaSim::RpShort(sim.BD().officePerDay[0]) +
                               "/day";
    EXPECT_TRUE(Says(office));
    Probe("Purchase").Press();
    // The question mark and line break in front prove that the cost stands in the question, not
    // merely in the row behind it.
    EXPECT_TRUE(Says("?\n" + office)) << "a branch can't be closed again";
    SayYes();
    ASSERT_EQ(sim.S.branches.size(), 1u);
    // The new branch by its id, then the main pool, whose place is the empty string and whose
    // button is therefore named "View_".
    for (const std::string& place : {sim.S.branches.front().id, std::string()}) {
        Look("branch");
        Probe("View_" + place).Press();
        EXPECT_EQ(seen, place);
    }
}

TEST_F(DevelopScreen, ATargetsBonusIsPaidOnce) {
    Ui().Open("Fleet");
    sim.S.successTier = 1;
    sim.OnTier(1);
    World::Step();
    EXPECT_FALSE(Ui().PanelOpen());
    const Rupiah before = sim.S.cash;
    Probe("Take").Press();
    World::Step();
    // Tier 1 is paid from index 0, as the tiers count from 1 and the bonuses from 0.
    EXPECT_EQ(sim.S.cash, before + CorvaSim::TierBonus[0]);
    EXPECT_FALSE(Ui().modal);

    // Shown a second time, the same goal must offer nothing to take.
    Ui().Part<GoalDialog>().ShowGoal(false, 1);
    EXPECT_FALSE(Probe("Take").Found());
    EXPECT_TRUE(Probe("KEEP GROWING").Found());
}

TEST_F(DevelopScreen, TheNextRivalToOvertakeIsNamed) {
    AddBusOn(sim, "sby-jkt", "exec");
    const int own = int(sim.S.buses.size());
    // Two rivals are bigger, which makes the company third of four; the one with an equal fleet
    // does not push it down. Next to overtake is the smaller of the two, although it is listed
    // second.
    sim.S.competitors = {{.name = "PO Besar", .fleet = own + 9},
        {.name = "PO Dekat", .fleet = own + 1}, {.name = "PO Kecil", .fleet = own}};
    Look("target");
    EXPECT_TRUE(Probe("Place 3 among 4 bus companies").Found());
    EXPECT_TRUE(Probe("Next to overtake: PO Dekat with " + std::to_string(own + 1) +
                      " buses (you have " + std::to_string(own) + ")")
                    .Found());
    sim.S.competitors.clear();
    Look("target");
    EXPECT_TRUE(Probe("No other company has more buses than yours").Found());
}

// Both bases have a Look, one opening a tab and the other checking the texts, so the test below
// names the class with each call.
class DevelopTexts : public DevelopScreen, protected TestRoom {};

TEST_F(DevelopTexts, HaveRoom) {
    Open();
    SkipGuide();
    Overlay::OnViewPool = [](const std::string&) {};
    CorvaSave& save = Company().S;
    save.cash = 100'000'000'000;
    save.branches = {{"jkt", 1, 0}, {"mlg", 2, 0}};
    save.successTier = save.tourTier = 3;
    for (const char* route : {"sby-jkt", "sby-mlg", "sby-dps"})
        AddBusOn(Company(), route, "exec");
    InAllLanguagesAndSizes([this, &save] {
        for (const char* tab : {"", "branch", "rest", "target"}) {
            for (int level : {0, 3}) {
                // The two rounds also switch the targets between their two kinds, so that the
                // target tab is seen both ways.
                Overlay::targetTour = level > 0;
                Company().S.garageLevel = level;
                DevelopScreen::Look(tab);
                TestRoom::Look();
                // A press that works opens the question, whose texts need room as well.
                if (Probe(*tab ? "Purchase" : "Upgrade").Press()) TestRoom::Look();
                Ui().CloseModal();
            }
        }
        // The loop has left the level at 3. It is put back before UpgradeCost is asked, and the
        // cash then falls 1,000,000 short of that cost.
        Company().S.garageLevel = 0;
        const Rupiah rich = std::exchange(save.cash, Company().UpgradeCost() - 1'000'000);
        DevelopScreen::Look("");
        EXPECT_TRUE(Probe("Free").Found());  // an advert brings the rest
        TestRoom::Look();
        save.cash = rich;
        for (int tier = 1; tier <= 4; ++tier) {
            for (bool tour : {false, true}) {
                Ui().Part<GoalDialog>().ShowGoal(tour, tier);
                TestRoom::Look();
            }
        }
        Ui().CloseModal();
    });
    // Static like the view handler, but not reset by the fixture, so it is put back here for later
    // tests.
    Overlay::targetTour = false;
}

}  // namespace
