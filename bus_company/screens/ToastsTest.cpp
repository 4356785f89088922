#include "bus_company/shell/Toasts.h"

#include "app/localisation/Localization.h"
#include "bus_company/screens/TestOverlay.h"
#include "bus_company/sim/BusReturns.h"
#include "engine/base/TX.h"

namespace {

TEST_F(TestOverlay, OneMessageTellsOfAllBusesThatCameSinceTheLast) {
    SkipGuide();
    BusReturns::Tell("KUDA BESI arrived", 400'000);
    Pass(0.2f);
    EXPECT_EQ(ToastText(), "KUDA BESI arrived");
    for (int i = 0; i < 3; ++i) {
        BusReturns::Tell("SI GESIT arrived", 2'000'000);
        Pass(2);
    }
    EXPECT_FALSE(Probe("Toast").Found()) << "the company's name can be read meanwhile";

    Company().Toast("Not enough cash");
    Pass(0.2f);
    EXPECT_EQ(ToastText(), "Not enough cash") << "all else is told at once";
    Pass(14);
    EXPECT_EQ(ToastText(), "3 buses are back. Profit Rp 6 M");
}

TEST_F(TestOverlay, WhatConcernsThePropertyIsShownForItsTimeAndThenTheNext) {
    SkipGuide();
    CorvaSim& sim = Company();
    sim.S.concerns.clear();
    sim.S.karoseri.Add({.readyDay = 99, .waitNotified = true});
    sim.S.loans.Add({.nextDueDay = 99, .overdue = 1});
    const std::string bus = "A finished bus is waiting: the pool is full",
                      loan = "Loan installment overdue! The bank will charge a penalty";
    sim.Remind(Concern::FullPool);
    sim.Remind(Concern::Loan);
    sim.Remind(Concern::FullPool);          // the next midnight
    sim.Remind(Concern::Health);            // over
    Ui().Get<Canvas>()->SetEnabled(false);  // he walks about in the yard
    Pass(5);
    Ui().Get<Canvas>()->SetEnabled(true);
    Pass(0.2f);
    EXPECT_EQ(ToastText(), bus);

    Ui().Part<Toasts>().AddNews("A rival came");
    Pass(2);
    EXPECT_EQ(ToastText(), bus);
    Ui().Toast("Not enough cash");
    Pass(0.1f);
    EXPECT_EQ(ToastText(), "Not enough cash") << "whoever presses a button hears at once";
    Pass(3.3f);
    EXPECT_EQ(ToastText(), bus) << "cut short, it comes again";

    TX::SetLookUp(Localization::T);
    Localization::Set(Localization::German);
    Pass(3.3f);
    EXPECT_EQ(ToastText(), TX::T(loan)) << "in the language of now";
    Pass(3.3f);
    EXPECT_EQ(ToastText(), "A rival came");
    EXPECT_TRUE(sim.S.concerns.empty());
    TX::SetLookUp({});
}

TEST_F(TestOverlay, WhatConcernsThePropertyWaitsForThePlayerWhoHasClosedTheGame) {
    SkipGuide();
    Company().S.concerns = {};
    Company().S.loans.Add({.nextDueDay = 99, .overdue = 1});
    Company().Remind(Concern::Loan);
    for (const bool told : {true, false}) {
        Company().Quit();
        Open();
        Pass(0.2f);
        EXPECT_EQ(ToastText() == "Loan installment overdue! The bank will charge a penalty", told);
        Pass(3.3f);
    }
}

}  // namespace
