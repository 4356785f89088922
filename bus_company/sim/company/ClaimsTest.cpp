/*
 * Checks what adverts bring: cash, repairs, promos and VIP charters. The tests set the clock,
 * health or cash directly in the state, make a claim with an advert's id and look at the result.
 * Two limits are kept apart throughout: an id pays once, and an offer has its own limit by day,
 * bus, event or total. Refused claims are often followed by one with the same id, which shows that
 * the refusal did not spend it.
 */
#include "bus_company/sim/TestCompany.h"

#include <gmock/gmock.h>

namespace {

using testing::IsEmpty;

class Claims : public TestCompany {
protected:
    // Closed days with that income each, up to yesterday.
    void EarnFor(int days, Rupiah ticket) {
        // The clock stands at the start of the day after the last one earned, so all the days
        // filled here are closed.
        sim.S.minute = days * CorvaSave::DayMinutes;
        for (int day = 0; day < days; day++)
            sim.PostOn(day, "ticket", ticket, ticket, "test");
    }

    EventState BadWeather(int startDay) const {
        // Runs for three days, as the end day is included: BadWeather(6) covers days 6 to 8.
        return {.id = "rain", .startDay = startDay, .endDay = startDay + 2, .breakdownMul = 1.6f};
    }
};

TEST_F(Claims, PayOnceForEachAdvertAndOffer) {
    BusState& bus = AddBus();
    const EventState event = BadWeather(0);
    // An investor comes only while the company is in trouble, and 3 is within that range.
    sim.S.health = 3;
    struct Case {
        const char* log;
        std::function<bool(const std::string&)> claim;
        Rupiah value;
    };
    // The office costs 500,000 a day, which is less than the least that these pay.
    const Case cases[] = {
        {"Sponsor income Rp 2.000.000", [&](auto& id) { return sim.ClaimSponsor(id); }, 2'000'000},
        {"Investor injected Rp 10.000.000", [&](auto& id) { return sim.ClaimInvestor(id); },
            10'000'000},
        {"Dealer cashback Rp 25.000.000", [&](auto& id) { return sim.ClaimCashback(bus.uid, id); },
            25'000'000},
        {"Government subsidy Rp 3.000.000",
            [&](auto& id) { return sim.ClaimEventSubsidy(event, id); }, 3'000'000},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.log);
        const Rupiah cash = sim.S.cash;
        // The log text doubles as the advert's id.
        EXPECT_TRUE(c.claim(c.log));
        EXPECT_EQ(sim.S.cash, cash + c.value);
        EXPECT_TRUE(sim.S.log.back().ends_with(c.log));
        // Peek shows what is in the save. Had the payment been saved before its use was counted,
        // the two would differ.
        EXPECT_EQ(ToJson(*CorvaSim::Peek()), ToJson(sim.S)) << "saved with the use counted";
        // The id is new, so it is the offer itself that is used up.
        EXPECT_FALSE(c.claim("another advert"));
    }
    EXPECT_EQ(sim.Book().adIncome, 40'000'000);

    // Seven days later the investor's pause is over, and the rain of days 0 to 2 has ended.
    sim.S.minute = 7 * CorvaSave::DayMinutes;
    EXPECT_FALSE(sim.ClaimSponsor(cases[0].log)) << "that advert has been paid for";
    EXPECT_TRUE(sim.ClaimSponsor("new advert"));
    EXPECT_TRUE(sim.ClaimInvestor("newer advert"));
    EXPECT_FALSE(sim.ClaimEventSubsidy(event, "newest advert")) << "the weather is fine again";
    // The same id as in the refused claim above, which must have left it unspent.
    EXPECT_TRUE(sim.ClaimEventSubsidy(BadWeather(6), "newest advert"));
}

TEST_F(Claims, AreWorthMoreToALargeCompany) {
    struct Case {
        const char* what;
        Rupiah ticket, salaries;  // a day
        Rupiah sponsor, investor, subsidy;
    };
    // Costs are the salaries plus 500,000 for the office. With many employees that is 15,000,000 a
    // day, and the investor pays three times as much. With much revenue a fifth of 30,160,000 is
    // 6,032,000, rounded down to 6,000,000. The very large company meets the limits of sponsor and
    // investor, while its subsidy of 40,000,000 has none.
    const Case cases[] = {
        {"small", 0, 0, 2'000'000, 10'000'000, 3'000'000},
        {"much revenue", 30'160'000, 0, 6'000'000, 45'200'000, 12'000'000},
        {"many employees", 0, 14'500'000, 15'000'000, 45'000'000, 15'000'000},
        {"very large", 90'000'000, 39'500'000, 25'000'000, 50'000'000, 40'000'000},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        // A new game for every case, or the books of the last one would count in the averages.
        sim.NewGame("PO Jaya", true, 0, "sby");
        EarnFor(9, c.ticket);
        sim.Post("ticket", 900'000'000, 0, "today does not count");
        // Salaries are paid by the month, so 30 times the daily figure gives the cost wanted for a
        // day.
        AddStaff().salary = 30 * c.salaries;
        EXPECT_EQ(sim.SponsorValue(), c.sponsor);
        EXPECT_EQ(sim.InvestorValue(), c.investor);
        EXPECT_EQ(sim.EventSubsidyValue(), c.subsidy);
    }
    EXPECT_EQ(sim.AvgDailyTicket(7), 90'000'000);
}

TEST_F(Claims, AnInvestorHelpsOnlyInNeedAndThreeTimes) {
    // Just below and above the range of health, and a company in good order.
    for (const int health : {0, 2, 6}) {
        sim.S.health = health;
        EXPECT_FALSE(sim.CanInvestor()) << health;
    }
    sim.S.health = 5;
    int days = 0;
    for (int day = 1; day < 100; day++) {
        sim.S.minute = day * CorvaSave::DayMinutes;
        if (!sim.ClaimInvestor("advert " + std::to_string(day))) continue;
        // The claims succeed on days 1, 8 and 15. After that the total is used up, though the days
        // go on to 99.
        EXPECT_EQ(day, 1 + 7 * days);
        days++;
    }
    EXPECT_EQ(days, 3);
}

TEST_F(Claims, APartnerPaysTheLastBitOfAPrice) {
    struct Case {
        Rupiah price, missing, value;
    };
    // A fifth of 300,000,000 is 60,000,000, so 50,000,001 is within the limit and rounds up to
    // 51,000,000. For 200,000,000 the limit is exactly 40,000,000, which is still paid. For
    // 3,000,000,000 a fifth would be 600,000,000, so the cap of 400,000,000 decides.
    const Case cases[] = {
        {300'000'000, 50'000'000, 50'000'000},
        {300'000'000, 50'000'001, 51'000'000},
        {200'000'000, 40'000'000, 40'000'000},
        {200'000'000, 50'000'000, 0},
        {3'000'000'000, 400'000'000, 400'000'000},
        {3'000'000'000, 400'000'001, 0},
        {300'000'000, 0, 0},
    };
    for (const Case& c : cases) {
        sim.S.cash = c.price - c.missing;
        EXPECT_EQ(sim.ShortfallFor(c.price), c.value) << c.missing;
    }

    sim.S.cash = sim.S.openingCash = 250'000'000;
    EXPECT_TRUE(sim.ClaimShortfall(300'000'000, "advert"));
    EXPECT_EQ(sim.S.cash, 300'000'000);
    sim.S.minute = CorvaSave::DayMinutes;
    // Day 1 is too soon after the claim on day 0. On day 2 the missing 10,000,000 is offered.
    EXPECT_EQ(sim.ShortfallFor(310'000'000), 0);
    sim.S.minute = 2 * CorvaSave::DayMinutes;
    EXPECT_EQ(sim.ShortfallFor(310'000'000), 10'000'000);
}

TEST_F(Claims, MendABusAtOnce) {
    BusState& bus = AddBus();
    EXPECT_FALSE(sim.ClaimFixNow(bus.uid, "advert")) << "nothing is broken, and nothing is used up";
    for (int i = 0; i < 4; i++) {
        bus.status = BusStatus::Broken;
        bus.condition = 50;
        EXPECT_EQ(sim.BrokenBus(), &bus);
        // The first round uses "advert" again, which the refusal above must not have spent. The
        // fourth meets the limit of three a day and leaves the bus as it was.
        EXPECT_EQ(sim.ClaimFixNow(bus.uid, i == 0 ? "advert" : std::to_string(i)), i < 3);
        EXPECT_EQ(bus.condition, i < 3 ? 60 : 50);
    }
    for (int i = 0; i < 3; i++) {
        bus.status = BusStatus::Workshop;
        // Finishing a service has its own count, two a day here, whatever the repairs have used.
        EXPECT_EQ(sim.FinishServiceNow(bus.uid), i < 2);
        EXPECT_EQ(bus.status, i < 2 ? BusStatus::Parked : BusStatus::Workshop);
    }
    EXPECT_FALSE(sim.FinishServiceNow(99));
}

TEST_F(Claims, APromoFillsARouteForADay) {
    EXPECT_EQ(sim.BusiestRoute(), "");
    for (const char* route : {"sby-slo", "sby-mlg", "sby-mlg", "sby-slo"})
        AddBusOn(route);
    EXPECT_EQ(sim.BusiestRoute(), "sby-mlg") << "it had two first";

    const float usual = sim.SeasonMul("sby-mlg");
    // An unknown route costs neither the advert nor one of the two promos of the day.
    EXPECT_FALSE(sim.ClaimPromo("nowhere", "advert"));
    EXPECT_TRUE(sim.ClaimPromo("sby-mlg", "advert"));
    EXPECT_TRUE(
        sim.S.log.back().ends_with("Ticket promo on Surabaya - Malang: passengers +50% for 1 day"));
    EXPECT_FLOAT_EQ(sim.SeasonMul("sby-mlg"), usual * 1.5f);
    EXPECT_FLOAT_EQ(sim.SeasonMul("sby-slo"), usual);
    EXPECT_TRUE(sim.ClaimPromo("sby-slo", "second")) << "in its place";
    EXPECT_EQ(sim.PromoRouteNow(), "sby-slo");
    EXPECT_FALSE(sim.ClaimPromo("sby-mlg", "third"));

    // Exactly one day after the second promo began, which is the first minute without it.
    sim.S.minute += CorvaSave::DayMinutes;
    EXPECT_EQ(sim.PromoRouteNow(), "");
}

TEST_F(Claims, ImportantGuestsAskForABus) {
    const int offers = int(sim.Charters().size());
    const CharterOffer* offer = sim.ClaimCharterVip("advert");
    ASSERT_TRUE(offer);
    EXPECT_EQ(offer, &sim.S.charterOffers[0]);
    EXPECT_EQ(sim.S.charterOffers.size(), offers + 1);
    EXPECT_TRUE(offer->vip);
    EXPECT_GE(offer->pax, 30);
    EXPECT_LE(offer->pax, 58);
    EXPECT_EQ(sim.ClaimCharterVip("another"), nullptr) << "one a day";

    // None is far enough, so it is the first one within reach.
    CorvaData data = *sim.D;
    data.charter.spots = {{"Surabaya", "Zoo"}, {"Pontianak", "Equator"}, {"Solo", "Palace"}};
    // Solo at 70 km is too near for the draws, which want at least 80, but far enough for the
    // fallback, which asks for 60.
    data.routes = {{"sby-slo", "Surabaya", "Solo", 70}};
    sim.D = std::make_shared<CorvaData>(data);
    // A new day, as today's VIP request has been used.
    sim.S.minute = CorvaSave::DayMinutes;
    offer = sim.ClaimCharterVip("third");
    ASSERT_TRUE(offer);
    EXPECT_EQ(offer->city, "Solo");
}

}  // namespace
