/*
 * Pins down the daily market to exact offers and follows purchases through to plate, slot, crew,
 * books and save. Further tests collect the refusals in the order they arise and try a catalogue
 * without models. A change to a draw or to the price formula shows up in the table of the first
 * test.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class BusMarket : public TestCompany {};

TEST_F(BusMarket, OffersTheSameBusesToEverybodyEachDay) {
    struct Offer {
        const char* model;
        int year;
        float condition, km;
        Rupiah price;
    };
    // The first two are the first two models of the catalogue, as UsedBus demands; the remaining
    // ones are drawn.
    const Offer offers[] = {
        {"micro", 2018, 49.248f, 882'116, 100'000'000},
        {"medium", 2018, 49.627f, 884'453, 195'000'000},
        {"micro", 2019, 72.699f, 783'795, 120'000'000},
        {"medium", 2019, 70.404f, 777'073, 235'000'000},
        {"micro", 2024, 53.895f, 304'574, 245'000'000},
        {"exec", 2016, 74.851f, 1'062'934, 305'000'000},
        {"micro", 2016, 67.719f, 1'061'344, 75'000'000},
        {"micro", 2016, 70.494f, 1'051'032, 75'000'000},
    };
    // A day has 1440 minutes, so this is the start of the second day.
    sim.S.minute = 1440;
    const std::vector<BusState>& market = sim.Market();
    ASSERT_EQ(market.size(), std::size(offers));
    for (size_t i = 0; i < market.size(); i++) {
        SCOPED_TRACE(i);
        EXPECT_EQ(market[i].model, offers[i].model);
        EXPECT_EQ(market[i].year, offers[i].year);
        EXPECT_NEAR(market[i].condition, offers[i].condition, 0.001);
        EXPECT_NEAR(market[i].km, offers[i].km, 1);
        EXPECT_EQ(market[i].purchasePrice, offers[i].price);
    }

    // Stands for a sale: Market on the same day must not refill the list.
    sim.S.market.pop_back();
    EXPECT_EQ(sim.Market().size(), 7) << "what is sold today stays sold";
}

TEST_F(BusMarket, SellsABusWithPlatePlaceAndIdleCrew) {
    const StaffState& driver = AddStaff();
    const StaffState& conductor = AddStaff(StaffRole::Conductor);
    // Takes the first slot, so that the bought bus has to get slot 1.
    AddBus().slot = 0;
    sim.S.tutorialStep = 1;
    // Copies, because Buy moves one offer out of the list and shifts those behind it.
    const BusState offer = sim.Market()[1], next = sim.Market()[2];
    ASSERT_TRUE(sim.Buy(1));

    const BusState& bus = sim.S.buses.back();
    EXPECT_EQ(bus.model, "medium");
    EXPECT_EQ(bus.year, offer.year);
    EXPECT_EQ(bus.plate, sim.PlateFor(bus.uid));
    EXPECT_EQ(bus.slot, 1);
    EXPECT_EQ(bus.driverUid, driver.uid);
    EXPECT_EQ(driver.busUid, bus.uid);
    EXPECT_EQ(bus.conductorUid, conductor.uid);
    EXPECT_EQ(sim.S.cash, 2'000'000'000 - offer.purchasePrice);
    EXPECT_EQ(sim.Book().capex, offer.purchasePrice);
    // What was offer 2 has moved up into the place of the sold one.
    EXPECT_EQ(sim.Market()[1].year, next.year);
    EXPECT_EQ(sim.S.tutorialStep, 2);
    EXPECT_EQ(CorvaSim::Peek()->buses.size(), 2);
}

TEST_F(BusMarket, RefusesWhatDoesNotFitOrCannotBePaid) {
    // With eight offers the valid indices are 0 to 7. Both calls fail without a toast, so neither
    // appears in the list at the end.
    EXPECT_FALSE(sim.Buy(-1));
    EXPECT_FALSE(sim.Buy(8));
    sim.S.cash = 1'000'000;
    EXPECT_FALSE(sim.Buy(0));
    EXPECT_EQ(sim.S.cash, 1'000'000);

    sim.S.cash = 2'000'000'000;
    sim.S.branches = {{"mlg"}};
    // Nine buses and the one bought next fill the pool of ten.
    for (int i = 0; i < 9; i++)
        AddBus().pool = "mlg";
    sim.BuyPool = "mlg";
    EXPECT_TRUE(sim.Buy(0));
    EXPECT_FALSE(sim.Buy(0));
    sim.BuyPool = "jkt";  // never opened, so it goes home
    EXPECT_TRUE(sim.Buy(0));
    EXPECT_EQ(sim.BusesIn(""), 1);
    // With the bus that went home these make six, all that the first garage holds.
    for (int i = 0; i < 5; i++)
        AddBus();
    EXPECT_FALSE(sim.Buy(0));
    // At the top level the advice to upgrade must give way to the plain message.
    sim.S.garageLevel = int(sim.D->garageCapacity.size()) - 1;  // it cannot grow any more
    while (sim.BusesIn("") < sim.Capacity())
        AddBus();
    EXPECT_FALSE(sim.Buy(0));

    // Drops the toasts of the purchases that worked; the four refusals remain in order.
    std::erase_if(toasts, [](const std::string& text) { return text.ends_with("fleet!"); });
    EXPECT_THAT(toasts,
        ElementsAre("Not enough cash. Consider a bank loan", "Pool Malang is full (10 buses)",
            "Garage is full (6 buses). Upgrade your garage", "Pool Surabaya is full (14 buses)"));
}

TEST_F(BusMarket, HasNothingWithoutModels) {
    CorvaData none = TestCatalogue();
    none.busModels.clear();
    sim.D = std::make_shared<CorvaData>(none);
    // Forced, since a list already made for today would otherwise be kept.
    sim.RefreshMarket(true);
    EXPECT_TRUE(sim.Market().empty());
}

}  // namespace
