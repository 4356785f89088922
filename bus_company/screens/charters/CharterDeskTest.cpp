/*
 * Plays the charter tab through its buttons and checks the outcome in the sim: a bus sent out, a
 * double click, and texts that must fit. The tests set up their buses before the fixture opens the
 * tab, since it is drawn from them.
 */
#include "bus_company/screens/charters/CharterDesk.h"

#include "bus_company/look/TestRoom.h"
#include "bus_company/screens/TestOverlay.h"
#include "bus_company/sim/TestFleet.h"

namespace {

class Charters : public TestOverlay {
protected:
    Charters() { SkipGuide(); }

    void Look() {
        Ui().Open("Fleet", "charter");
        World::Step();
    }

    CorvaSim& sim = Company();
};

TEST_F(Charters, ABusIsChosenAndSentOut) {
    const BusState &ready = AddBusOn(sim, "sby-jkt", "exec"), &driverless = AddBus(sim, "exec");
    ASSERT_FALSE(sim.Charters().empty());
    // With one passenger the number of seats cannot be what holds a bus back.
    for (CharterOffer& offer : sim.S.charterOffers)
        offer.pax = 1;
    Look();
    EXPECT_TRUE(Probe("TakeCharter").CanPress());

    // The other one can be looked at, but does not leave without a driver.
    Probe("Btn_>").Press();
    EXPECT_FALSE(Probe("TakeCharter").CanPress());
    // Both buses are parked, so the arrows go to and fro between two places, with the ready one
    // ranked first.
    Probe("Btn_<").Press();
    Probe("TakeCharter").Press();
    EXPECT_EQ(ready.status, BusStatus::Charter);
    EXPECT_EQ(driverless.status, BusStatus::Parked);
    EXPECT_FALSE(Probe("No bus on charter").Found());
}

TEST_F(Charters, ADoubleClickTakesOnlyOne) {
    const BusState &first = AddBusOn(sim, "sby-jkt", "exec"),
                   &second = AddBusOn(sim, "sby-jkt", "exec");
    // A second offer and a second bus must remain, or the button could not be pressed again
    // afterwards.
    ASSERT_GT(sim.Charters().size(), 1u);
    for (CharterOffer& offer : sim.S.charterOffers)
        offer.pax = 1;
    Look();
    EXPECT_TRUE(Probe("TakeCharter").DoubleClick());
    EXPECT_TRUE(Probe("TakeCharter").CanPress()) << "the next one lies there";
    // Two unequal truths mean that exactly one bus has left.
    EXPECT_NE(first.status == BusStatus::Charter, second.status == BusStatus::Charter);
}

class CharterTexts : public Charters, protected TestRoom {};

TEST_F(CharterTexts, HaveRoom) {
    Open();
    SkipGuide();
    AddBusOn(Company(), "sby-jkt", "exec").role = BusRole::Tour;
    AddBus(Company(), "exec");
    // Put on the road by hand, so that the list of buses on charter has a long line to fit in.
    BusState& away = AddBusOn(Company(), "sby-mlg", "exec");
    away.status = BusStatus::Charter;
    away.charterTitle = "Office outing to Pangandaran";
    away.tripEnd = 10'000;
    InAllLanguagesAndSizes([this] {
        Charters::Look();
        TestRoom::Look();
        Probe("ChooseBus").Press();
        TestRoom::Look();
        Ui().CloseModal();
    });
}

}  // namespace
