/*
 * Drives the company simulation through the life of a charter: which trips are offered, what they
 * cost, which bus may take them and how they settle. The tests set the clock in sim.S.minute by
 * hand and then call RefreshCharters or Tick, so the step that follows acts on that minute.
 * Expected texts and amounts rest on the data from TestCompany, and a change there shifts them.
 */
#include "bus_company/sim/BusReturns.h"
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class Charters : public TestCompany {
protected:
    // A group of 30 that goes to Kuta for three days, by way of many other places.
    CharterOffer& AddOffer() {
        // The id is drawn from charterNextId, as for the company's own offers, so it stays unique.
        // The returned reference lets a test change the stored offer, as the price test does with
        // vip.
        return sim.S.charterOffers.Add({
            .id = sim.S.charterNextId++,
            .spot = 1,
            .days = 3,
            .pax = 30,
            .expiresDay = 2,
            .city = "Denpasar",
            .km = 700,
        });
    }
};

TEST_F(Charters, ComeAndGoByTheDay) {
    // Reads sim.Charters() anew at each call, so the same lambda shows the list before and after
    // the days pass.
    auto offers = [this] {
        std::string text;
        for (const CharterOffer& offer : sim.Charters()) {
            text += std::to_string(offer.id) + " " + sim.CharterTitle(offer) + ", " +
                    std::to_string(offer.days) + " days, " + std::to_string(offer.pax) + " pax\n";
        }
        return text;
    };
    EXPECT_EQ(offers(), "1 School trip to Kuta, 3 days, 34 pax\n"
                        "2 School trip to Borobudur, 3 days, 58 pax\n");
    EXPECT_EQ(sim.Charters().size(), 2) << "no more come on the same day";
    // Refreshes once per day, on days 1 to 3. Offers 1 and 2 are gone by then, and the ids run on
    // from 3 instead of being used again.
    for (int day = 1; day <= 3; day++) {
        sim.S.minute = day * 1440;
        sim.RefreshCharters(true);
    }
    EXPECT_EQ(offers(), "3 Pilgrimage to Batu, 2 days, 51 pax\n"
                        "4 Pilgrimage to Borobudur, 3 days, 41 pax\n"
                        "5 School trip to Kuta, 4 days, 23 pax\n");
}

TEST_F(Charters, GoWhereABusCanGo) {
    struct Case {
        const char* city;
        float km;
        bool offered;
    };
    // Pairs on both sides of a limit: 59 km is too near and 60 is enough, 1400 is still allowed
    // and 1401 is too far. Surabaya fails as the place the trip starts from, and Pontianak fails
    // at a distance that would do, for it lies on another landmass.
    for (const Case& c : {Case{"Kediri", 59, false}, Case{"Kediri", 60, true},
             Case{"Medan", 1400, true}, Case{"Medan", 1401, false}, Case{"Surabaya", 100, false},
             Case{"Pontianak", 500, false}}) {
        SCOPED_TRACE(std::string(c.city) + " " + std::to_string(c.km));
        // One route and one spot are left in the catalogue, so the number of offers, 0 or 1, tells
        // whether this city passed.
        CorvaData data = TestCatalogue();
        data.routes = {{"trip", "Surabaya", c.city, c.km}};
        data.charter.spots = {{c.city, "Town square"}};
        sim.D = std::make_shared<CorvaData>(data);
        sim.S.charterOffers.clear();
        sim.RefreshCharters(true);
        EXPECT_EQ(sim.S.charterOffers.size(), c.offered);
    }
    EXPECT_TRUE(CorvaSim::SameLandmass("Makassar", "Manado"));
    EXPECT_FALSE(CorvaSim::SameLandmass("Makassar", "Pontianak"));
}

TEST_F(Charters, MeasureAlongARouteInItsOwnDirectionOnly) {
    // The two directions give different figures, so callers must not swap the cities.
    EXPECT_EQ(sim.CityKm("Surabaya", "Malang"), 100);
    EXPECT_EQ(sim.CityKm("Malang", "Surabaya"), 105);
}

TEST_F(Charters, CostMoreForImportantGuestsAndInATourBus) {
    BusState& bus = AddBus();
    CharterOffer& offer = AddOffer();
    // Three days at 2.5 million, and 350 km more than are included: 10,650,000.
    EXPECT_EQ(sim.CharterPrice(offer, bus), 10'600'000);
    // Offer and bus are references to the stored records, so each change shows in the next price
    // and they add up: the last price is for important guests and a tour bus together.
    offer.vip = true;
    EXPECT_EQ(sim.CharterPrice(offer, bus), 16'000'000);
    sim.SetRole(bus.uid, BusRole::Tour);
    EXPECT_EQ(sim.CharterPrice(offer, bus), 17'600'000);
}

TEST_F(Charters, PayWhenTheBusIsBack) {
    BusState& bus = AddBusOn("sby-mlg");
    StaffState& driver = sim.S.staff[0];
    const StaffState& driver2 = AddStaff();
    bus.driver2Uid = driver2.uid;
    const int offer = AddOffer().id;
    ASSERT_TRUE(sim.AcceptCharter(offer, bus.uid));
    EXPECT_FALSE(sim.AcceptCharter(offer, bus.uid));
    EXPECT_EQ(bus.status, BusStatus::Charter);
    // 4200 minutes, which is two hours before the third day ends.
    EXPECT_EQ(bus.tripEnd, 3 * 1440 - 120);

    // Declared before the subscription, so it is destroyed after the listener that writes to it by
    // reference.
    std::string told;
    const Subscription returns = BusReturns::Told.Listen(
        [&](const std::string& text, Rupiah) { told = text; });
    sim.S.minute = bus.tripEnd - 1;
    sim.Tick(1);
    EXPECT_EQ(sim.S.cash, 2'000'000'000);
    // The tick one minute early left the cash alone. Now that the clock has reached tripEnd, even
    // a tick of zero settles the charter.
    sim.S.minute++;
    bus.role = BusRole::Tour;  // too late for a better price
    sim.Tick(0);

    // The 1520 km are 700 there, 700 back and 120 more. Fuel is 304 times 10,000 = 3,040,000 and
    // the crew 1,050,000, so 6,510,000 of the 10,600,000 remains, told as 6.5 M.
    const Rupiah fuel = 1520 / 5 * 10'000, crew = 3 * 350'000;
    EXPECT_EQ(bus.status, BusStatus::Parked);
    EXPECT_EQ(sim.S.cash, 2'000'000'000 + 10'600'000 - fuel - crew);
    EXPECT_EQ(bus.lifeProfit, 10'600'000 - fuel - crew);
    EXPECT_EQ(sim.Book().charter, 10'600'000);
    EXPECT_EQ(bus.km, 1520);
    EXPECT_FLOAT_EQ(bus.condition, 100 - 1520 * 0.0042f);
    EXPECT_EQ(driver.fatigue, 25);
    EXPECT_EQ(driver2.fatigue, 0);
    EXPECT_FLOAT_EQ(sim.S.reputation, 3.03f);
    EXPECT_EQ(sim.S.chartersDone, 1);
    EXPECT_EQ(sim.S.charterVipDone, 0);
    EXPECT_THAT(sim.S.charterIslands, ElementsAre("Bali"));
    EXPECT_THAT(
        toasts, ElementsAre("Medium bus (L 1234 AB) leaves for charter: Pilgrimage to Kuta"));
    EXPECT_EQ(told, "Medium bus (L 1234 AB) back from charter. Profit Rp 6.5 M");
}

TEST_F(Charters, NeedABusThatIsFitForIt) {
    BusState& bus = AddBusOn("sby-mlg");
    const CharterOffer& offer = AddOffer();
    // Changes a copy, so each case differs from the fit bus in one thing and the real bus stays as
    // it was.
    auto block = [&](auto change) {
        BusState other = bus;
        change(other);
        return sim.CharterBlock(offer, other);
    };
    EXPECT_EQ(block([](BusState& b) { b.condition = 40; }), "");
    EXPECT_EQ(block([](BusState& b) { b.condition = 39; }), "Bus condition too low");
    EXPECT_EQ(block([](BusState& b) { b.model = "micro"; }), "Needs 30 seats");
    EXPECT_EQ(block([](BusState& b) { b.driverUid = -1; }), "Assign a driver first");
    EXPECT_EQ(block([](BusState& b) { b.status = BusStatus::Workshop; }), "Bus is not ready");

    // The same driver now sits on a second bus that is under way, there as second driver. Any seat
    // on a moving bus makes a person busy, not just the wheel.
    AddBus().status = BusStatus::OnTrip;
    sim.S.buses.back().driver2Uid = bus.driverUid;
    EXPECT_EQ(sim.CharterBlock(offer, bus), "Driver is busy");
    EXPECT_FALSE(sim.AcceptCharter(offer.id, bus.uid));
    EXPECT_EQ(bus.status, BusStatus::Parked);
}

}  // namespace
