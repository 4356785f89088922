/*
 * Plays through the offers that reward a watched advert: sponsor, promo, investor, cheaper service
 * and a dealer's cashback. The fixture puts an advert manager into a running company, and the
 * tests press buttons found by name or words, let time pass and compare the cash with a sum worked
 * out beforehand from the simulation's own values. They also hold the limits: an offer pays once,
 * returns the next day or never for the same bus, and costs nothing when it is refused.
 */
#include "bus_company/shell/AdOffers.h"

#include "app/adverts/RewardedAdManager.h"
#include "bus_company/screens/RewardsHub.h"
#include "bus_company/screens/TestOverlay.h"
#include "bus_company/sim/CorvaSaveGuard.h"
#include "bus_company/sim/TestFleet.h"
#include "engine/base/Files.h"

#include <gmock/gmock.h>

#include <thread>

using testing::StartsWith;

namespace {

class Offers : public TestOverlay {
protected:
    Offers() {
        World::ActiveScene().Add("Adverts").Add<RewardedAdManager>();
        SkipGuide();
        Pass(2);
    }

    // Waiting 9 is long enough to earn the reward, while closing after 1, as the cashback test
    // does, earns nothing. The last wait gives the payment time to arrive.
    static void WatchAdvert() {
        Pass(9);
        Probe("CloseAdvert").Press();
        Pass(1);
    }
    // Opens the hub afresh for each count, so the rows show the present state, and closes it again
    // so that the next Probe meets the screen beneath. A row counts if its button can be pressed.
    static int ReadyRows() {
        Ui().Part<RewardsHub>().Show();
        int ready = 0;
        for (Button* button : Ui().modal->AllBelow<Button>())
            ready += button->Owner().name == "AdBtn" && button->interactable;
        Ui().CloseModal();
        return ready;
    }

    CorvaSim& sim = Company();
};

TEST_F(Offers, AreCountedOnTheButtonThatLeadsToThem) {
    BusState& bus = AddBusOn(sim, "sby-mlg");
    // The steps add up: each one changes which offers are ready on top of those before it, and the
    // badge has to follow every time.
    const std::function<void()> steps[] = {
        [] {},
        [&] { bus.status = BusStatus::Broken; },
        [&] { sim.ClaimPromo("sby-mlg", "corva_promo:1"); },
        [&] { sim.ClaimSponsor("corva_sponsor:1"); },
        [&] { sim.S.health = 3; },
    };
    for (const auto& step : steps) {
        step();
        Pass(0.5f);
        Ui().CloseModal();  // in a crisis an investor comes by himself
        EXPECT_GT(ReadyRows(), 0);
        EXPECT_EQ(Probe("Badge").Words(), Digits(ReadyRows()));
    }
}

TEST_F(Offers, SayWhenTheyComeBack) {
    AddBusOn(sim, "sby-mlg");
    const auto finds = [](const std::string& words) {
        Ui().Part<RewardsHub>().Show();
        const bool found = Probe(words).Found();
        Ui().CloseModal();
        return found;
    };
    const int ready = ReadyRows();
    EXPECT_FALSE(finds("Come back tomorrow"));
    sim.ClaimSponsor("corva_sponsor:1");
    EXPECT_TRUE(finds("Come back tomorrow"));
    EXPECT_EQ(ReadyRows(), ready - 1);
    // A whole day of 1440 minutes leads into the next day at whatever hour the claim was made.
    sim.S.minute += 24 * 60;
    EXPECT_FALSE(finds("Come back tomorrow"));
    EXPECT_EQ(ReadyRows(), ready);
}

TEST_F(Offers, PayOnce) {
    const Rupiah before = sim.S.cash, value = sim.SponsorValue();
    Probe("SponsorFloat").Press();
    WatchAdvert();
    EXPECT_EQ(sim.S.cash, before + value);
    EXPECT_EQ(ToastText(), "Sponsor paid Rp " + CorvaSim::Rp(value));
    EXPECT_FALSE(Probe("SponsorFloat").Found()) << "until tomorrow";
}

TEST_F(Offers, AreOnTheDiskWhileTheAdvertIsStillOpen) {
    // Reads the sum back from the file, not from the running company, so it shows what would
    // survive if the game ended now.
    const auto saved = [] {
        CorvaSaveGuard::State state;
        std::string text;
        CorvaSave save;
        Files::Read(CorvaSim::SavePath(), text);
        FromJson(CorvaSaveGuard::Unwrap(text, state), save);
        return save.cash;
    };
    const Rupiah after = sim.S.cash + sim.SponsorValue();
    Probe("SponsorFloat").Press();
    sim.Save();  // still being written as the company comes to rest
    // Each round steps the world and also sleeps, since a file written in the background needs
    // real time. The limit of 2000 rounds ends the wait if the sum never arrives.
    for (int i = 0; i < 2'000 && saved() != after; ++i) {
        World::Step(0.05f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(saved(), after);
    // Proves that the reward was on the disk before the advert was closed, not because of it.
    ASSERT_TRUE(AdvertNetwork::Showing());

    Pass(60);  // he reads something else meanwhile
    Probe("CloseAdvert").Press();
    Pass(3);
    EXPECT_THAT(ToastText(), StartsWith("Sponsor paid"));
    // The same sum as before: closing brings the message but does not pay a second time.
    EXPECT_EQ(sim.S.cash, after);
}

TEST_F(Offers, AnInvestorComesWhenACrisisBegins) {
    // A higher health is worse here. From 2 to 3 a crisis begins, 4 belongs to the same one, 1
    // ends it, and so 5 begins another and brings the investor back.
    const auto comes = [this](int health) {
        Ui().CloseModal();
        sim.S.health = health;
        Pass(0.5f);
        return Probe("CASH CRISIS").Found();
    };
    EXPECT_FALSE(comes(2));
    EXPECT_TRUE(comes(3));
    EXPECT_FALSE(comes(4)) << "it is the same crisis";
    EXPECT_FALSE(comes(1));
    EXPECT_TRUE(comes(5));
    const Rupiah before = sim.S.cash, value = sim.InvestorValue();
    Probe("Take Rp " + CorvaSim::RpShort(value)).Press();
    WatchAdvert();
    EXPECT_EQ(sim.S.cash, before + value);
}

TEST_F(Offers, ABusIsServicedForLess) {
    BusState& bus = AddBus(sim);
    bus.condition = 50;
    Ui().Open("Workshop");
    const Rupiah before = sim.S.cash, cost = sim.ServiceCost(bus), saved = sim.ServiceSubsidy(bus);
    Probe("Service").Press();
    // The button shows the reduced price, so the cash falls by the cost less the subsidy.
    Probe("Pay Rp " + CorvaSim::RpShort(cost - saved)).Press();
    WatchAdvert();
    EXPECT_EQ(bus.status, BusStatus::Workshop);
    EXPECT_EQ(sim.S.cash, before - cost + saved);

    // The second one of the day costs its price, without a question.
    BusState& next = AddBus(sim);
    next.condition = 50;
    Ui().Render();
    Probe("Service").Press();
    EXPECT_FALSE(Ui().modal);
}

TEST_F(Offers, WhoOnlyAsksForThePriceOfAServicePaysNothing) {
    BusState& bus = AddBusOn(sim, "sby-mlg");
    bus.condition = 40;
    const Rupiah before = sim.S.cash;
    Ui().Part<AdOffers>().ServiceChoice(bus.uid);
    Pass(1);
    ASSERT_TRUE(Ui().modal);
    // Escape leaves the question unanswered, so neither the cheaper service nor the one at full
    // price may begin.
    Input::PressKey(Key::Escape, true);
    Pass(0.1f);
    EXPECT_FALSE(Ui().modal);
    EXPECT_EQ(sim.S.cash, before);
    EXPECT_EQ(bus.status, BusStatus::Parked);
}

TEST_F(Offers, ADealerPaysSomeMoneyBack) {
    BusState& bus = AddBus(sim);
    const Rupiah before = sim.S.cash, value = sim.CashbackValue(bus.purchasePrice);
    Ui().Part<AdOffers>().ShowCashbackOffer(bus.uid);
    const std::string offer = "Cashback +Rp " + CorvaSim::RpShort(value);
    Probe(offer).Press();
    Pass(1);
    Probe("CloseAdvert").Press();
    // Waits on so that a payment arriving late would be noticed. The offer itself stays open and
    // can be pressed again.
    Pass(4);
    EXPECT_EQ(sim.S.cash, before) << "closed too early";
    Probe(offer).Press();
    WatchAdvert();
    EXPECT_EQ(sim.S.cash, before + value);
    EXPECT_FALSE(Ui().modal);
    Ui().Part<AdOffers>().ShowCashbackOffer(bus.uid);
    EXPECT_FALSE(Ui().modal) << "once for each bus";

    BusState& refused = AddBus(sim);
    Ui().Part<AdOffers>().ShowCashbackOffer(refused.uid);
    Probe("Btn_NO THANKS").Press();
    // A refusal settles the matter for this bus just as a payment does.
    EXPECT_TRUE(refused.cashbackDone);
}

TEST_F(Offers, ADealerStillPaysWhoClosesTheGameOverHisOffer) {
    const BusState& bus = AddBus(sim);
    const Rupiah value = sim.CashbackValue(bus.purchasePrice);
    const std::string offer = "Cashback +Rp " + CorvaSim::RpShort(value);
    // Ends the company and starts it again from what was saved. The advert manager has to be added
    // anew, and from here on the test asks Company() instead of using sim, which was bound to the
    // company before.
    const auto reopen = [this] {
        Company().Quit();
        Open();
        World::ActiveScene().Add("Adverts").Add<RewardedAdManager>();
        Pass(2);
    };
    Ui().Part<AdOffers>().ShowCashbackOffer(bus.uid);
    reopen();
    const Rupiah before = Company().S.cash;
    // Nobody calls ShowCashbackOffer this time: the open offer must have been saved and come back
    // by itself.
    ASSERT_TRUE(Probe(offer).Press());
    WatchAdvert();
    EXPECT_EQ(Company().S.cash, before + value);
    reopen();
    // Once paid, the offer must not return with the next start.
    EXPECT_FALSE(Ui().modal);
}

}  // namespace
