/*
 * Tests what the player is told after an absence and after a closed day. Return feigns time away
 * and CloseDay a finished day; the tests then let frames pass and look for words in the open
 * dialog or for changes in the company's clock. Several keep another dialog open first, since both
 * kinds of news have to wait for it.
 */
#include "bus_company/look/TestRoom.h"
#include "bus_company/screens/TestOverlay.h"
#include "bus_company/screens/reports/DayReport.h"
#include "bus_company/screens/reports/WelcomeBack.h"
#include "bus_company/sim/TestFleet.h"
#include "engine/base/Clock.h"

namespace {

class Reports : public TestOverlay {
protected:
    Reports() { SkipGuide(); }

    static bool Shows(const char* words) { return Probe(words).Found(); }
    // As if the game had been closed for so long.
    void Return(float seconds) {
        // The absence is only handed over here; the one frame that follows is what deals with it.
        Company().PendingAwaySec = seconds;
        World::Step();
    }
    void CloseDay(int day) {
        // The book is needed because DayReport opens nothing for a day without one. The event is
        // then raised directly, without the rest of the company's CloseDay.
        if (Company().S.books.empty() || Company().S.books.back().day != day)
            Company().S.books.emplace_back().day = day;
        Company().OnDayClosed(day);
    }
};

TEST_F(Reports, ShortAbsencesAreDropped) {
    const double before = Company().S.minute;
    // One second below the limit: the clock may move by a normal frame, but the absence must be
    // used up and not added to the next one.
    Return(119);
    EXPECT_LT(Company().S.minute, before + 5);
    EXPECT_EQ(Company().PendingAwaySec, 0);
    Return(120);
    // Two minutes are a thirtieth of an hour, and 720 / 30 = 24.
    EXPECT_GE(Company().S.minute, before + 24);  // half a day for each hour
}

TEST_F(Reports, TheTimeAwayWaitsForAnOpenDialogAndIsThenTold) {
    AddBusOn(Company(), "sby-jkt");
    Ui().Modal(300, 200);
    const double before = Company().S.minute;
    Return(10 * 3600);
    // While the dialog is open the clock must not jump; the hours are added after it closes.
    EXPECT_LT(Company().S.minute, before + 5);
    Ui().CloseModal();
    World::Step();
    EXPECT_TRUE(Shows("WELCOME BACK"));
    EXPECT_GT(Company().S.minute, before + 7 * 720);  // a small garage works on for eight hours
    Company().S.offlineBonus = 1'000;
    Probe("COLLECT").Press();
    EXPECT_EQ(Company().AwayBonus(), 0);
    EXPECT_FALSE(Ui().modal);
}

TEST_F(Reports, ABusThatWasFinishedMeanwhileIsAnnouncedToo) {
    Company().S.karoseri.Add(
        {.chassis = "Sasis_04_Tronton_A", .model = "dd", .layout = "eks22", .readyDay = 1});
    // Five hours bring 5 * 720 = 3600 minutes, or two and a half days, which takes the company
    // past the day on which the bus is ready.
    Return(5 * 3600);
    Pass(0.2f);
    EXPECT_TRUE(ToastText().starts_with("Bus 8 Executive (")) << ToastText();
}

TEST_F(Reports, TheTimeAwayIsCountedOnceAlsoWhenTheGameIsClosedBeforeItWasTold) {
    const double before = Company().S.minute;
    Ui().Modal(300, 200);
    Return(2 * 3600);
    for (int restart = 0; restart < 2; restart++) {
        Company().Quit();
        Clock::Step(3600);
        Open();
        // The two hours that waited and the first hour closed make 3 * 720 minutes. The second
        // restart may add only its own 720; more would mean that the waiting hours were counted
        // again.
        EXPECT_NEAR(Company().S.minute, before + 3 * 720 + restart * 720, 20);
    }
}

// It is given up by COLLECT, and by nothing else.
TEST_F(Reports, TheFullShiftIsOfferedUntilItIsAnswered) {
    struct Case {
        const char* what;
        std::function<void()> happens;
    };
    // The button names the bonus of 1,000 set below, so both must change together.
    const auto watch = [] { Probe("Full shift x2 +Rp 1,000").Press(); };
    const Case cases[] = {
        {"no advert is ready", watch},
        {"again", watch},
        {"the other offer first", [] { Probe("Overtime +4 hours").Press(); }},
        {"the game was closed for a moment", [this] { Open(); }},
        {"and for an hour",
            [this] {
                Clock::Step(3600);
                Open();
            }},
    };
    Return(3600);
    Company().S.offlineBonus = 1'000;
    // Saved because two of the cases open the game again, and the bonus has to survive that.
    Company().Save();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Company().S.speed = 0;
        // Each round closes the dialog without an answer, so that its return shows the offer still
        // stands.
        Ui().CloseModal();
        Pass(0.1f);
        c.happens();
        Pass(0.1f);
        EXPECT_TRUE(Shows("WELCOME BACK"));
        EXPECT_EQ(Company().AwayBonus(), 1'000);
    }
    Probe("COLLECT").Press();
    Pass(0.5f);
    EXPECT_FALSE(Ui().modal);
}

TEST_F(Reports, AnAbsenceCountsWhileTheGuideIsReplayedButNotBeforeItsFirstEnd) {
    for (const bool replayed : {false, true}) {
        SCOPED_TRACE(replayed);
        Company().S.tutorialDone = replayed;
        Ui().Open("Menu");
        Probe("Btn_Replay tutorial").Press();
        Probe("Btn_SKIP").Press();
        const double before = Company().S.minute;
        Return(3600);
        // An hour away is worth 720 minutes, so the mark of 700 tells a counted absence from the
        // few minutes of normal running.
        EXPECT_EQ(Company().S.minute > before + 700, replayed);
    }
}

TEST_F(Reports, OnlyTheLatestDayIsReportedOnceNothingElseIsOpen) {
    // This dialog holds both days back, so that the second replaces the first in pendingDay.
    Ui().Modal(300, 200);
    CloseDay(0);
    Company().S.books.back().pax = 111;
    CloseDay(1);
    Company().S.books.back().pax = 222;
    Pass(0.5f);
    Ui().CloseModal();
    Pass(0.1f);
    EXPECT_TRUE(Shows("222"));
    Pass(Overlay::ReportAutoSeconds);
    EXPECT_FALSE(Ui().modal);
    // Time for a report of day 0 to appear, had it been queued behind the other.
    Pass(0.5f);
    EXPECT_FALSE(Ui().modal);
}

TEST_F(Reports, AFinishedBusStandsInTheReportByTheNameOfItsOrder) {
    Company().S.karoseri.Add({.chassis = "Sasis_04_Tronton_A",
        .model = "dd",
        .layout = "eks22",
        .seats = 36,
        .readyDay = 1});
    CorvaSave& save = Company().S;
    // The first minute of day 1, as if midnight had just passed when day 0 is closed.
    save.minute = CorvaSave::LastMinuteOf(0) + 1;
    Company().CloseDay(0);
    // TryShow would wait behind it.
    Ui().CloseModal();  // of the night's market event
    Pass(0.1f);
    EXPECT_TRUE(Probe("Bus 8 Executive (" + save.buses.back().plate + ")").Found());
}

TEST_F(Reports, WhoeverSwitchesThemOffLosesThoseThatWait) {
    DayReport::SetOn(false);
    CloseDay(0);
    // The frame between the two switches matters: the waiting day is dropped in TryShow, not in
    // SetOn.
    World::Step();
    DayReport::SetOn(true);
    World::Step();
    EXPECT_FALSE(Ui().modal);
}

class ReportTexts : public Reports, protected TestRoom {};

TEST_F(ReportTexts, HaveRoom) {
    Open();
    SkipGuide();
    DayBook book{.day = 0};
    // Large amounts make long texts, and filling the optional fields brings up the rows that are
    // otherwise left out.
    book.ticket = book.fuel = book.capex = book.assetSale = 12'345'600'000;
    book.other = book.subsidy = book.tax = book.depreciation = book.loanIn = 123'456'000;
    book.loanPrincipal = 123'456'000;
    book.pax = book.trips = book.paxLost = 12'345;
    book.seats = 20'000;
    Company().S.books = {book, {.day = 1}};
    Company().S.speed = 0;
    BusState& bus = AddBus(Company(), "zt5dd");
    InAllLanguagesAndSizes([&] {
        // Two rounds for each language and size. Without cash four buses are announced, one more
        // than are named singly, so the line with their number is tried; with cash three appear by
        // name. The same bus can serve repeatedly, as DayReport does not look for duplicates.
        for (Rupiah cash : {0, 2'000'000'000}) {
            Company().S.cash = cash;
            for (int i = 0; i < (cash > 0 ? 3 : 4); ++i)
                Company().OnBusBuilt(bus);
            Company().OnDayClosed(0);
            Look();
            Look();
            Ui().CloseModal();
            Company().S.offlineBonus = cash;
            // Called directly with made-up figures, so no absence has to be simulated for the
            // second dialog.
            Ui().Get<WelcomeBack>()->Show({.usedSec = 71'999,
                .capped = true,
                .days = 12,
                .trips = 1'234,
                .pax = 56'789,
                .cashDelta = 12'345'678'900,
                .revenue = 12'345'678'900});
            Look();
            Ui().CloseModal();
        }
    });
}

}  // namespace
