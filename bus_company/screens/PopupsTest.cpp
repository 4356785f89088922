#include "bus_company/screens/TestOverlay.h"

namespace {

class Popups : public TestOverlay {
protected:
    Popups() { SkipGuide(); }

    static void Start(const char* title, float demand) {
        Company().OnEventStarted({.id = title, .title = title, .endDay = 3, .demandMul = demand});
        Pass(0.1f);
    }
};

TEST_F(Popups, TellOfEventsAndOfferHelpAgainstBadOnes) {
    struct Case {
        const char* what;
        float demand;
        bool learning, offer;
    };
    for (const Case& c : {Case{"good", 1.5f, false, false}, Case{"bad", 0.5f, false, true},
             Case{"bad, but the player is still learning", 0.5f, true, false}}) {
        SCOPED_TRACE(c.what);
        Company().S.tutorialDone = !c.learning;
        Start(c.what, c.demand);
        EXPECT_TRUE(Probe(c.what).Found());
        EXPECT_EQ(Probe("AdBtn").Found(), c.offer);
        Probe("Btn_OK").Press();
        EXPECT_FALSE(Ui().modal);
    }
}

TEST_F(Popups, KeepAnOfferUntilItIsAnswered) {
    Start("Nice weather", 1.5f);
    Pass(9);
    EXPECT_FALSE(Ui().modal) << "nothing is lost with it";

    Start("Heavy rain", 0.5f);
    Pass(60);
    EXPECT_TRUE(Probe("AdBtn").Found());
    Company().OnTier(1);
    EXPECT_FALSE(Probe("Heavy rain").Found()) << "a target is reached on the same day";
    Ui().CloseModal();
    Pass(0.1f);
    EXPECT_TRUE(Probe("Heavy rain").Found());
    Probe("Btn_OK").Press();
    Pass(1);
    EXPECT_FALSE(Ui().modal);
}

TEST_F(Popups, BringAnOfferBackAfterTheGameWasClosedOverIt) {
    const auto comesBack = [this](float hoursAway = 0) {
        Company().PendingAwaySec = hoursAway * 3600;
        Company().Quit();
        Open();
        if (hoursAway > 0) EXPECT_TRUE(Probe("Btn_COLLECT").Press());
        Pass(0.5f);
        return Probe("Heavy rain").Found();
    };
    Start("Heavy rain", 0.5f);
    EXPECT_TRUE(comesBack());
    EXPECT_TRUE(comesBack(2)) << "on the next day it still rains";
    Probe("Btn_OK").Press();
    EXPECT_FALSE(comesBack());

    Start("Heavy rain", 0.5f);
    EXPECT_FALSE(comesBack(8)) << "it is over after four days";
}

TEST_F(Popups, DoNotPushADialogAside) {
    Ui().Confirm("Sell the bus?", [] {});
    Start("Heavy rain", 0.5f);
    EXPECT_TRUE(Probe("Sell the bus?").Found());
    EXPECT_EQ(ToastText(), "Heavy rain");
    Start("Diesel", 0.5f);
    Start("Nice weather", 1.5f);
    for (const char* waits : {"Heavy rain", "Diesel"}) {
        SCOPED_TRACE(waits);
        Ui().CloseModal();
        Pass(0.1f);
        EXPECT_TRUE(Probe(waits).Found());
        EXPECT_TRUE(Probe("AdBtn").Found());
        Start("Complaint", 1.5f);
        Probe("Btn_OK").Press();
    }
    Pass(0.1f);
    EXPECT_FALSE(Ui().modal);
}

TEST_F(Popups, ExplainTheNewRuleOnce) {
    Company().S.notice45 = true;
    Pass(0.5f);
    EXPECT_TRUE(Probe("Btn_UNDERSTOOD").Press());
    Pass(0.5f);
    EXPECT_FALSE(Ui().modal);
    EXPECT_FALSE(CorvaSim::Peek()->notice45);
}

TEST_F(Popups, CloseABankruptCompanyAndFoundTheNextOne) {
    Company().RenameCompany("PO ABADI");
    Company().S.homeBase = "mlg";
    Company().S.cash = -1;
    Company().GoBankrupt();
    Open();
    EXPECT_TRUE(Probe("PO ABADI IS CLOSED").Found()) << "also when the player comes back";

    Probe("Btn_START A NEW PO").Press();
    Pass(0.5f);
    EXPECT_EQ(Company().S.companyName, "PO ABADI");
    EXPECT_EQ(Company().S.homeBase, "sby");
    EXPECT_EQ(Company().S.cash, Company().D->startCash);
    EXPECT_TRUE(Probe("1 / 3").Found());
}

}  // namespace
