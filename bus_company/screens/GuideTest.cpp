#include "bus_company/screens/TestOverlay.h"
#include "bus_company/sim/TestFleet.h"

namespace {

class Guide : public TestOverlay {
protected:
    static bool Shown() { return Probe("Tutorial").Found(); }
    static float TabSize(const char* tab) {
        return FindObject(std::string("Btn_") + tab)->Get<Box>()->OnParent().Width();
    }
    // Whether the tab grows and shrinks, so that the player sees it.
    static bool Pulses(const char* tab) {
        Pass(0.5f);
        float least = TabSize(tab), most = least;
        for (int i = 0; i < 8; ++i) {
            Pass(0.25f);
            least = std::min(least, TabSize(tab));
            most = std::max(most, TabSize(tab));
        }
        return most > least;
    }
};

TEST_F(Guide, ShowsANewCompanyWhatToDoFirst) {
    for (const char* page : {"1 / 3", "2 / 3"}) {
        EXPECT_TRUE(Probe(page).Found()) << page;
        EXPECT_FALSE(Shown()) << "behind the dialog";
        Probe("Btn_NEXT").Press();
    }
    Probe("Btn_START MY PO").Press();
    Pass(0.3f);
    EXPECT_TRUE(Shown());
    EXPECT_EQ(Company().S.tutorialStep, 1);

    EXPECT_TRUE(Pulses("Fleet"));
    EXPECT_FALSE(Pulses("Staff"));
    Probe("Btn_Fleet").Press();
    EXPECT_FALSE(Pulses("Fleet")) << "the player has found it";

    Probe("Skip").Press();
    Pass(0.3f);
    EXPECT_FALSE(Shown());
    Open();
    EXPECT_FALSE(Ui().modal || Shown()) << "and it does not come back";
}

TEST_F(Guide, EndsWhenItsLastWordsHaveBeenRead) {
    Probe("Btn_SKIP").Press();
    Company().S.tutorialStep = 8;
    Pass(10);
    Ui().Confirm("Sell the bus?", [] {});
    Pass(10);  // which do not count
    Probe("Btn_CANCEL").Press();
    Pass(3);
    EXPECT_TRUE(Shown());
    Pass(6);
    EXPECT_FALSE(Shown());
    EXPECT_TRUE(CorvaSim::Peek()->tutorialDone);
}

TEST_F(Guide, SendsNobodyToTheMapWhileHisBusStillBoards) {
    SkipGuide();
    BusState& bus = AddBus(Company());
    Company().S.tutorialDone = false;
    Company().S.tutorialStep = 6;
    const auto boards = [] {
        Pass(0.3f);
        return Probe("Passengers are boarding. Then the bus leaves through the EXIT gate.").Found();
    };
    bus.status = BusStatus::Boarding;
    bus.tripStart = Company().S.minute + 60;
    EXPECT_TRUE(boards());
    bus.status = BusStatus::OnTrip;
    EXPECT_FALSE(boards());
}

TEST_F(Guide, CanBeReplayedAndAsksForNothingThatIsThere) {
    SkipGuide();
    struct Case {
        const char* what;
        void (*prepare)();
        int step;
    };
    const Case cases[] = {
        {"a new company", [] {}, 1},
        {"it has a bus", [] { AddBus(Company()); }, 2},
        {"and a driver", [] { AddStaff(Company(), StaffRole::Driver); }, 3},
        {"who drives it",
            [] { Company().S.buses.begin()->driverUid = Company().S.staff.begin()->uid; }, 4},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        c.prepare();
        Ui().Open("Menu");
        Probe("Btn_Replay tutorial").Press();
        EXPECT_FALSE(Ui().PanelOpen());
        EXPECT_TRUE(Probe("1 / 3").Found());
        Probe("Btn_SKIP").Press();
        Pass(0.3f);
        EXPECT_TRUE(Shown());
        EXPECT_EQ(Company().S.tutorialStep, c.step);
    }
}

}  // namespace
