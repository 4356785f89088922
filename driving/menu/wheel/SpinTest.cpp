/*
 * Tests the prizes on their own, and then the wheel in a scene with a wallet, under a held clock
 * and seeded chance. The wheel tests compare the coins before and after. A killed game is played
 * by forgetting the preferences, loading the wallet again and making a new wheel, whose start pays
 * what is still owed.
 */
#include "app/adverts/RewardedAdManager.h"
#include "app/wallet/CurrencyManager.h"
#include "driving/menu/wheel/SpinPrizes.h"
#include "driving/menu/wheel/SpinWheelManager.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/objects/TestScene.h"

#include <gtest/gtest.h>

namespace {

constexpr int BigPrize = 200'000;

class SpinPrizesTest : public TestWorld {};

TEST_F(SpinPrizesTest, GiveALargeOneOnTheFirstDayAndOnEachDayWithSixSpins) {
    for (int seed = 0; seed < 20; ++seed) {
        SCOPED_TRACE(seed);
        // A big prize can also come by luck, so the rule is tried with twenty seeds.
        Random::Seed(uint64_t(seed));
        // The seed before has left this mark, and without deleting it the next spin would not
        // count as the very first.
        Preferences::Delete("Game_Spin_FirstDone");
        Clock::Hold(Date(2026, 4, 10));
        EXPECT_GE(SpinPrizes::coins[SpinPrizes::PickPrizeIndex()], BigPrize) << "the very first";
        // A new date clears the day's count and its mark for a big prize, so the one just won does
        // not excuse the six spins below. The sixth exchanges a small prize for certain.
        Clock::Hold(Date(2026, 4, 11));
        int most = 0;
        for (int spin = 0; spin < 6; ++spin)
            most = std::max(most, SpinPrizes::coins[SpinPrizes::PickPrizeIndex()]);
        EXPECT_GE(most, BigPrize);
    }
}

TEST_F(SpinPrizesTest, AreWrittenShort) {
    struct Case {
        int amount;
        const char* written;
    };
    for (const Case& c : {Case{999, "999"}, {1'234, "1,234"}, {25'000, "25K"}, {1'000'000, "1M"},
             {2'500'000, "2500K"}})
        EXPECT_EQ(SpinPrizes::FormatShort(c.amount), c.written);
}

class SpinWheelTest : public TestScene {
protected:
    static void Pass(float seconds) {
        for (float passed = 0; passed < seconds; passed += 1 / 60.0f)
            World::Step();
    }

    // Members are made in the order of their declaration, so the wallet is there before the wheel,
    // which pays into it.
    CurrencyManager& wallet = World::ActiveScene().Add("Wallet").Add<CurrencyManager>();
    SpinWheelManager& wheel = SpinWheelManager::Make(0);
};

TEST_F(SpinWheelTest, TurnsOnceADayForNothing) {
    // A minute before midnight: the second case below comes only 61 seconds later and still gives
    // a free spin, because days are compared and not hours.
    Clock::Hold(Date(2026, 4, 10, 23, 59));
    wheel.ShowSpinWheel();
    const int before = wallet.coin;
    EXPECT_TRUE(wheel.canFreeSpin);
    wheel.SpinFree();
    wheel.ClosePanel();  // not while it turns
    // Long enough for the turn to end; the prize is paid and lastPrizeIndex set only then.
    Pass(10);
    ASSERT_GE(wheel.lastPrizeIndex, 0);
    EXPECT_EQ(wallet.coin - before, SpinPrizes::coins[wheel.lastPrizeIndex]);
    EXPECT_FALSE(wheel.canFreeSpin);

    struct Case {
        const char* what;
        Date now;
        bool free, wrongClock;
    };
    const Case cases[] = {
        {"the same day", Date(2026, 4, 10, 23, 59, 50), false, false},
        {"after midnight", Date(2026, 4, 11, 0, 0, 1), true, false},
        {"the clock was set back", Date(2026, 4, 9), false, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Clock::Hold(c.now);
        wheel.CheckSpinStatus();
        EXPECT_EQ(wheel.canFreeSpin, c.free);
        EXPECT_EQ(wheel.timeManipulationDetected, c.wrongClock);
    }
}

TEST_F(SpinWheelTest, PaysWhatWasDrawnHoweverHeLeaves) {
    struct Case {
        const char* what;
        std::function<void(SpinWheelManager& turning)> leave;
    };
    const Case cases[] = {
        {"to the road", [](SpinWheelManager& turning) { turning.Owner().Destroy(); }},
        {"the game is killed",
            [this](SpinWheelManager&) {
                // Draw has stored the prize before the turn began, so the new wheel finds it in
                // its OnStart.
                Preferences::Forget();
                wallet.LoadMoney();
                SpinWheelManager::Make(0);
            }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        // The cases run on one day's preferences, so without this the second would have no free
        // spin.
        Preferences::Delete("Game_Spin_LastFree");
        Preferences::Delete("Game_Spin_FirstDone");  // so that the prize is a large one
        SpinWheelManager& turning = SpinWheelManager::Make(0);
        Pass(0.1f);
        turning.ShowSpinWheel();
        const int before = wallet.coin;
        turning.SpinFree();
        Pass(0.1f);
        EXPECT_EQ(wallet.coin, before) << "nobody knows yet";
        c.leave(turning);
        Pass(0.1f);
        const int won = wallet.coin - before;
        EXPECT_GE(won, BigPrize);
        // In the second case the old wheel goes on turning and pays out at its end as well, but by
        // then the stored prize has been deleted.
        Pass(10);
        EXPECT_EQ(wallet.coin - before, won) << "once";
    }
}

TEST_F(SpinWheelTest, AnAdvertsSpinIsHisBeforeHeClosesIt) {
    World::ActiveScene().Add("Adverts").Add<RewardedAdManager>();
    Pass(2);
    wheel.ShowSpinWheel();
    const int before = wallet.coin;
    wheel.SpinWithAd();
    Pass(9);
    EXPECT_FALSE(wheel.isSpinning) << "he would not see it";
    Preferences::Forget();  // the game is killed, and started again
    wallet.LoadMoney();
    SpinWheelManager& next = SpinWheelManager::Make(0);
    Pass(0.1f);
    // No wheel has turned for this prize: it was stored when the advert gave its reward, and the
    // new wheel paid it at its start. It is a big one because it was the first spin of all.
    EXPECT_GE(wallet.coin - before, BigPrize);
    EXPECT_EQ(next.adSpinsUsed, 1);
}

TEST_F(SpinWheelTest, GivesNoSpinsForANumberWrittenByHand) {
    Clock::Hold(Date(2026, 4, 10));
    Preferences::SetText("Game_Spin_AdDate", "20260410");
    // Written without its check value, so the count cannot be read back and stands for a day used
    // up. The date has to be today's, or the count would be ignored.
    Preferences::SetInt("Game_Spin_AdCount", 1);
    wheel.CheckSpinStatus();
    EXPECT_EQ(wheel.adSpinsUsed, SpinWheelManager::MaxAdSpinsPerDay);
}

}  // namespace
