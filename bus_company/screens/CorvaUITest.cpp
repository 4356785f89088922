/*
 * Uses the interface as a player does, by buttons, keys, touches and passing time, and checks what
 * can then be seen. A test prepares the Company, opens a screen, lets frames run with Pass or
 * World::Step and reads the result through Probe. The waiting times follow from the rhythm of the
 * interface: the bars are refreshed about every quarter of a second, an open screen at most about
 * every three seconds on the slowest tier.
 */
#include "app/localisation/Localization.h"
#include "bus_company/look/CorvaFont.h"
#include "bus_company/screens/RoutesScreen.h"
#include "bus_company/screens/TestOverlay.h"
#include "bus_company/sim/TestFleet.h"

#include <gmock/gmock.h>

namespace {

class Frame : public TestOverlay {
protected:
    Frame() { SkipGuide(); }

    // No open panel gives an empty title, so a closed screen can be compared like any other.
    static std::string Title() { return Ui().PanelOpen() ? Probe("Title").Words() : ""; }
};

TEST_F(Frame, ATabOpensItsScreenAndClosesItAgain) {
    struct Case {
        const char *pressed, *title;
    };
    // Each press builds on the one before: Staff opens, closes and opens again, Finance takes its
    // place directly, and X closes Finance.
    for (const Case& c : {Case{"Btn_Staff", "EMPLOYEES"}, Case{"Btn_Staff", ""},
             Case{"Btn_Staff", "EMPLOYEES"}, Case{"Btn_Finance", "FINANCE"}, Case{"Btn_X", ""}}) {
        Probe(c.pressed).Press();
        EXPECT_EQ(Title(), c.title) << c.pressed;
        // Longer than a tick of 0.25 s, so the bar has been refreshed before its colour is read.
        Pass(0.3f);
        EXPECT_EQ(Probe("Btn_Staff").Color() == Overlay::Gold, Title() == "EMPLOYEES");
    }
    Probe("Btn_Staff").Press();
    Probe("Tab_hire").Press();
    Probe("Btn_Fleet").Press();
    EXPECT_EQ(Ui().sub, "") << "each screen begins with its first tab";
}

TEST_F(Frame, EscapeLeavesAScreenAndThenOpensTheMenu) {
    Probe("Btn_Staff").Press();
    for (const char* title : {"", "SETTINGS", ""}) {
        // Down and up get a frame each, so that the next round counts as a new stroke.
        for (bool down : {true, false}) {
            Input::PressKey(Key::Escape, down);
            World::Step();
        }
        EXPECT_EQ(Title(), title);
    }
}

TEST_F(Frame, NoTextIsSmallAtFirstAndThenGrows) {
    AddBusOn(Company(), "sby-jkt");
    for (const char* screen : {"Fleet", "Routes", "Staff", "Workshop", "Map", "Develop"}) {
        SCOPED_TRACE(screen);
        Ui().Open(screen);
        // The pattern matches size tags of one character or from 10 to 15, so 16 is the smallest
        // size that passes.
        for (const Text* text : Ui().content->Owner().AllBelow<Text>())
            EXPECT_THAT(text->Get(), testing::Not(testing::ContainsRegex("<size=(.|1[0-5])>")));
    }
}

TEST_F(Frame, ABusIsShownWhereverItStands) {
    Company().S.branches = {{"mlg", 1, 0}};
    AddBus(Company());
    BusState& away = AddBus(Company());
    away.pool = "mlg";
    // Another bus is opened first, so the selection really has to move to the one in the branch.
    Ui().OpenBus(Company().S.buses.begin()->uid);
    Ui().OpenBus(away.uid);
    EXPECT_EQ(Ui().Part<RoutesScreen>().selBus, away.uid);
}

TEST_F(Frame, OfSeveralMessagesTheLastOneStays) {
    Ui().Toast("First");
    Ui().Toast("Second");
    World::Step();
    EXPECT_EQ(ToastText(), "First");
    // Both times run on from the first message: after about 3.1 s the second one shows, after
    // about 3.3 s none does.
    Pass(3.1f);
    EXPECT_EQ(ToastText(), "Second");
    Pass(0.2f);
    EXPECT_FALSE(Probe("Toast").Found());
}

TEST_F(Frame, AMessageCoversNothing) {
    const auto tell = [](std::initializer_list<const char*> free) {
        Ui().Toast("KUDA BESI back from charter Borobudur. Profit Rp 12 M");
        Pass(0.1f);
        for (const char* each : free)
            EXPECT_TRUE(Probe("Toast").Place().Common(Probe(each).Place()).Empty()) << each;
    };
    // Checked over a screen with tabs and then over a dialog, as the message has to keep clear of
    // different things in each.
    Ui().Open("Fleet", "market");
    tell({"TopBar", "Nav", "Title", "Body"});
    Ui().Modal(1100, 640);
    tell({"TopBar", "Card"});
}

TEST_F(Frame, ANoticeIsTakenOnce) {
    // The same words are already waiting when the notice is taken, so one entry must remain of the
    // two.
    Ui().Toast("Cash corrected");
    CorvaSim::PendingNotice = "Cash corrected";
    World::Step();
    EXPECT_EQ(Ui().toasts.size(), 1);
    EXPECT_EQ(CorvaSim::PendingNotice, "");
}

TEST_F(Frame, AnOpenScreenFollowsTheWindow) {
    AddBus(Company());
    // The screen is built for the wide window first. If it were not rebuilt for the narrow one,
    // its button would reach beyond the panel.
    Device::Now().screen = {2340, 1080};
    World::Step();
    Ui().Open("Routes");
    Device::Now().screen = {1280, 720};
    Pass(0.1f);
    EXPECT_LT(Probe("Btn_Weekends").Place().right, Probe("Panel").Place().right);
}

TEST_F(Frame, AListStaysWhereItWas) {
    for (int i = 0; i < 20; ++i)
        AddBus(Company());
    const auto list = [] { return Overlay::ListScroll(*Ui().content); };
    Ui().Open("Fleet");
    World::Step();
    list()->SetPosition({0, 0});
    const float end = list()->content->Pos().y;
    // Makes sure that the list really scrolls; with everything at zero the comparisons below would
    // prove nothing.
    ASSERT_GT(end, 500);
    Ui().Render();
    EXPECT_EQ(list()->content->Pos().y, end);

    // With five buses fewer the old place lies beyond the end, so the list must move back, though
    // not to its top.
    while (Company().S.buses.size() > 15)
        Company().S.buses.Remove(*Company().S.buses.begin());
    Ui().Render();
    EXPECT_LT(list()->content->Pos().y, end);
    EXPECT_GT(list()->content->Pos().y, 0);
    // Going to another screen and back forgets the place, unlike a mere redraw.
    Ui().Open("Staff");
    Ui().Open("Fleet");
    EXPECT_EQ(list()->content->Pos().y, 0);
}

TEST_F(Frame, AScreenIsDrawnAnewWhenSomethingHasChangedAndThePlayerIsIdle) {
    const auto touch = [] { Input::PressTouch(1, Touch::State::Began, {5, 5}); };
    const auto ask = [] { Ui().Confirm("Sell?", [] {}); };
    struct Case {
        const char *what, *screen;
        Rupiah earned;
        std::function<void()> busyWith;
        bool drawn;
    };
    const Case cases[] = {
        {"something has changed", "Dashboard", 1, [] {}, true},
        {"nothing has changed", "Dashboard", 0, [] {}, false},
        {"a screen to work in", "Staff", 1, [] {}, false},
        {"a finger is down", "Dashboard", 1, touch, false},
        {"a dialog is open", "Dashboard", 1, ask, false},
    };
    // With the clock stopped the time of day cannot change the signature, which leaves the cash as
    // the only difference.
    Company().SetSpeed(0);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Ui().Open(c.screen);
        // Also long enough for the signature of the newly opened screen to be stored, so that the
        // later redraw can only come from the change.
        Pass(4);  // at most every three seconds
        const Ref<Object> panel = *Ui().Owner().Below("Panel");
        c.busyWith();
        Company().S.cash += c.earned;
        Pass(4);
        EXPECT_EQ(!panel, c.drawn);  // then there is a new panel
        // Takes away the finger and the dialog, or the next case would not begin idle.
        Input::Clear();
        Ui().CloseModal();
    }
}

TEST_F(Frame, DrawingRestsOverTheDepotButTheCompanyGoesOn) {
    // The rest begins somewhere between 18 and 21 seconds without input.
    Pass(18);
    EXPECT_EQ(Device::Now().drawEvery, 1);
    Pass(3);
    EXPECT_EQ(Device::Now().drawEvery, 2);
    const double minute = Company().S.minute;
    Pass(1);
    EXPECT_GT(Company().S.minute, minute);

    // An open screen only suspends the rest, which is back one frame after closing. The wheel
    // counts as input and ends it.
    Ui().Open("Staff");
    World::Step();
    EXPECT_EQ(Device::Now().drawEvery, 1) << "the player may be reading";
    Ui().Close();
    World::Step();
    EXPECT_EQ(Device::Now().drawEvery, 2);
    Input::MoveMouse({600, 300});
    Input::TurnWheel(1);
    World::Step();
    EXPECT_EQ(Device::Now().drawEvery, 1);

    Preferences::SetInt("corva_saver", 0);
    Pass(25);
    EXPECT_EQ(Device::Now().drawEvery, 1);
}

TEST_F(Frame, ANewLanguageReachesAllThatIsShown) {
    TX::SetLookUp(Localization::T);
    Ui().Open("Staff");
    Localization::Set(Localization::German);
    // These are looked for without a frame in between, because the change of language redraws the
    // bars and the open screen at once.
    for (const char* text : {"KASSE", "Personal", "MITARBEITER"})
        EXPECT_TRUE(Probe(text).Found()) << text;
    Pass(0.3f);
    EXPECT_EQ(Probe("Health").Words(), "GESUND");
}

// Hundreds of buses leave and arrive in one moment when the player comes back.
TEST_F(Frame, WhatHappenedInAnAbsenceIsNotPlayed) {
    BusState& bus = AddBus(Company());
    for (bool offline : {true, false}) {
        CorvaSim::Offline = offline;
        // Set back each time, so that both rounds start from the step that waits for a departure.
        Company().S.tutorialStep = 5;
        Company().OnBusDeparted(bus);
        EXPECT_EQ(Company().S.tutorialStep, offline ? 5 : 6);
    }
}

TEST_F(Frame, NothingReachesAnOverlayThatIsGone) {
    // The overlay listened to all four events below; a subscription left over would now run on a
    // destroyed object.
    Ui().Owner().DestroyNow();
    Localization::Changed();
    CorvaFont::Changed();
    Company().Toast("Hello");
    Company().OnBankrupt();
    EXPECT_EQ(Device::Now().drawEvery, 1);
}

}  // namespace
