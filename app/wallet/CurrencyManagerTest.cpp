/*
 * Puts the wallet through purchases, storage, adverts and another payer, and reads the result both
 * from its coins and from the text on the screen. Pass moves time on, Restart begins a new run
 * from what is stored, and a forked process plays a second mode. Most expected numbers build on
 * the 100,000 coins of a new wallet, and within a case each step goes on from the balance that the
 * last one left.
 */
#include "app/wallet/CurrencyManager.h"

#include "app/start/AppPanelsTest.h"
#include "app/wallet/DailyRewardManager.h"

#include <sys/resource.h>
#include <sys/wait.h>

#include <csignal>

namespace {

class CurrencyManagerTest : public AppPanelsTest {
protected:
    // The functions are static and would outlive the test, while the lambdas in them refer to
    // local variables of a test body that has ended.
    ~CurrencyManagerTest() override {
        CurrencyManager::ExternalBalance = {};
        CurrencyManager::ExternalSpend = {};
        CurrencyManager::ExternalNotEnough = {};
        CurrencyManager::ExternalFormat = {};
    }

    static CurrencyManager& Wallet() { return *CurrencyManager::Instance; }
    // The player does this in another mode of the game, which has been open for as long.
    static void InAnotherMode(const std::function<void()>& act) {
        // The child starts with a copy of this memory, so both wallets hold the same coins at
        // first. What it does comes back through the shared storage alone.
        const pid_t other = fork();
        if (other == 0) {
            act();
            // Leaves without the exit handlers and static destructors, which belong to the
            // parent's run of the tests.
            _exit(0);
        }
        int status = -1;
        waitpid(other, &status, 0);
        // Zero means that the child came to its end. A crash gives another status, and a failed
        // wait leaves the -1.
        ASSERT_EQ(status, 0);
    }

    static bool Offered() { return Wallet().adsOfferModal->Active(); }
};

TEST_F(CurrencyManagerTest, SpendsWhatIsThereAndOffersCoinsOtherwise) {
    struct Case {
        const char* what;
        int price;
        bool spent;
        int left;
        bool offered;
    };
    const Case cases[] = {
        {"nothing is no purchase", 0, false, 100'000, false},
        {"nor is less", -5, false, 100'000, false},
        {"one coin too few", 100'001, false, 100'000, true},
        {"to the last coin", 100'000, true, 0, false},
    };
    // The rows share one wallet, so the one that empties it has to come last.
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(Wallet().SpendMoney(c.price), c.spent);
        EXPECT_EQ(Wallet().coin, c.left);
        EXPECT_EQ(Offered(), c.offered);
        Wallet().CloseAdsOffer();
        // Gives the offer time to go, or the next row would still find it open.
        Pass(0.5f);
    }
}

TEST_F(CurrencyManagerTest, CoinsSurviveButEditedOnesDoNot) {
    Wallet().AddMoney(23'000);
    EXPECT_EQ(Probe("Coins").Words(), "123,000");
    Restart();
    EXPECT_EQ(Wallet().coin, 123'000);

    // The number changes but not the hash beside it, so the wallet has to begin again with
    // 100,000.
    Preferences::SetInt("Local_Coin", 9'000'000);
    Preferences::Save();
    Restart();
    EXPECT_EQ(Wallet().coin, 100'000);

    // Makes it 100,001, so that a fresh start with 100,000 can be told from a balance that was
    // read after all.
    Wallet().AddMoney(1);
    Preferences::Delete("Local_Coin_Hash");
    Preferences::Save();
    Restart();
    EXPECT_EQ(Wallet().coin, 100'000);
}

TEST_F(CurrencyManagerTest, AllModesPayFromOneWallet) {
    InAnotherMode([] { Wallet().AddMoney(100'000); });
    // This wallet still held 100,000 when the other mode stored 200,000. Adding to its own number
    // would give 105,000 and lose the other's coins.
    Wallet().AddMoney(5'000);
    EXPECT_EQ(Wallet().coin, 205'000);

    InAnotherMode([] { Wallet().SpendMoney(200'000); });
    EXPECT_FALSE(Wallet().SpendMoney(200'000)) << "they were spent over there";
    EXPECT_EQ(Wallet().coin, 5'000);

    InAnotherMode([] { Wallet().AddMoney(1'000); });
    // Nothing is bought or earned here in between: the text has to follow the other mode by
    // itself.
    Pass(1);
    EXPECT_EQ(Probe("Coins").Words(), "6,000");
    Restart();
    EXPECT_EQ(Wallet().coin, 6'000);
}

TEST_F(CurrencyManagerTest, CoinsThatWaitForAFullDiskAreNeitherLostNorGivenTwice) {
    const auto onFullDisk = [](const std::function<void()>& act) {
        rlimit usual;
        getrlimit(RLIMIT_FSIZE, &usual);
        // Lowers the soft limit and keeps the hard one, since an ordinary process could not raise
        // that again.
        const rlimit none{0, usual.rlim_max};
        // Writing beyond the limit raises this signal, which would end the process. Ignored, it
        // lets the write fail with an error, as on a full disk.
        const auto before = std::signal(SIGXFSZ, SIG_IGN);
        setrlimit(RLIMIT_FSIZE, &none);
        act();
        EXPECT_TRUE(Preferences::SavingFails());
        // The limit goes back before the signal does, so that no write in between can end the
        // test.
        setrlimit(RLIMIT_FSIZE, &usual);
        std::signal(SIGXFSZ, before);
    };
    const auto change = [](int coins) {
        coins > 0 ? Wallet().AddMoney(coins) : void(Wallet().SpendMoney(-coins));
    };
    struct Case {
        int here, there, left;
    };
    // Changes from both sides add up: 100 + 20 + 50 = 170. In the last row 100 - 80 - 60 would be
    // -40, and the wallet stops at 0.
    for (const Case& c : {Case{20, 50, 170}, {20, -60, 60}, {-80, 50, 70}, {-80, -60, 0}}) {
        SCOPED_TRACE(c.left);
        Wallet().ResetAllData();
        // Brings the wallet to 100 from either side: with 100,000 in it the change is -99,900.
        change(100 - Wallet().coin);
        onFullDisk([&] { change(c.here); });
        EXPECT_EQ(Wallet().coin, 100 + c.here);
        // Two modes one after the other, each with a half: -60 becomes -30 and -30. A waiting
        // change that was counted again at every news from outside would show here.
        for (const int there : {c.there / 2, c.there - c.there / 2}) {
            InAnotherMode([&] {
                // The fork has copied the change that still waits. The child drops it and loads
                // what is stored, as a mode would that knows nothing of it.
                Preferences::Forget();
                Wallet().LoadMoney();
                change(there);
            });
            Pass(1);
        }
        Pass(11);
        // First the balance on the screen, then after a new start the stored one, which proves
        // that the waiting change was written.
        EXPECT_EQ(Probe("Coins").Words(), Digits(c.left));
        Restart();
        EXPECT_EQ(Wallet().coin, c.left);
    }
}

TEST_F(CurrencyManagerTest, AFullWalletStaysFull) {
    // On top of 100,000 the sum does not fit an int. It has to stop at the largest one and not
    // turn negative.
    Wallet().AddMoney(2'147'483'647);
    EXPECT_EQ(Wallet().coin, 2'147'483'647);
}

TEST_F(CurrencyManagerTest, OneWalletServesAllScenes) {
    const Ref<CurrencyManager> first = CurrencyManager::Instance;
    Wallet().AddMoney(1);
    ChangeScene();
    EXPECT_EQ(CurrencyManager::Instance, first);
    EXPECT_EQ(FindAll<CurrencyManager>(Find::All).size(), 1u);
    EXPECT_EQ(Probe("Coins").Words(), "100,001");
}

TEST_F(CurrencyManagerTest, ACompanyCanPayInstead) {
    // More than an int can hold, so the balance for comparing prices has to stop at 2,147,483,647
    // while the text is made from the full amount.
    int64_t cash = 3'000'000'000;
    int refusals = 0;
    CurrencyManager::ExternalBalance = [&] { return cash; };
    CurrencyManager::ExternalSpend = [&](int amount) {
        if (amount > cash) return false;
        cash -= amount;
        return true;
    };
    CurrencyManager::ExternalNotEnough = [&] { ++refusals; };
    CurrencyManager::ExternalFormat = [](int64_t amount) { return "Rp" + Digits(amount); };

    EXPECT_EQ(Wallet().GetDisplayBalance(), 2'147'483'647);
    EXPECT_TRUE(Wallet().SpendMoney(2'000'000'000));
    EXPECT_EQ(Probe("Coins").Words(), "Rp1000000000");
    // One thousand million is left and two are asked for. The refusal goes to ExternalNotEnough,
    // and the advert for coins stays shut.
    EXPECT_FALSE(Wallet().SpendMoney(2'000'000'000));
    EXPECT_EQ(refusals, 1);
    EXPECT_FALSE(Offered());

    cash = -5;
    EXPECT_EQ(Wallet().GetDisplayBalance(), 0);
    Wallet().AddMoney(1);
    // The coin lands in the wallet, not in the cash, and the purchases above have taken nothing
    // from its 100,000.
    EXPECT_EQ(Wallet().coin, 100'001);
}

TEST_F(CurrencyManagerTest, AnAdvertFillsTheWalletAlsoWhileTheGameIsPaused) {
    Pass(2);  // until an advert is there
    Clock::SetScale(0);
    Wallet().SpendMoney(150'000);
    // No time has passed since the refusal, and the game's clock stands still, so the offer has to
    // be visible at once.
    EXPECT_EQ(Wallet().adsOfferModal->Get<Group>()->opacity, 1);
    EXPECT_TRUE(Probe("Btn_WATCH AD").Press());
    Pass(9);
    EXPECT_TRUE(Probe("CloseAdvert").Press());
    EXPECT_EQ(Wallet().coin, 150'000);
    EXPECT_FALSE(Offered());
}

// Or adverts would buy a truck sooner than driving does. Whatever else they pay for goes on.
TEST_F(CurrencyManagerTest, CoinsForAnAdvertRestInEveryScene) {
    // Returns what the wallet gained. While the offer rests no advert opens, so the press on its
    // close button may come to nothing.
    const auto watchFor = [](const std::function<void()>& ask) {
        const int before = Wallet().coin;
        Pass(2);
        ask();
        Pass(9);
        Probe("CloseAdvert").Press();
        Pass(1);
        return Wallet().coin - before;
    };
    const auto coins = [] {
        Wallet().ShowAdsOffer();
        Pass(0.5f);
        Probe("Btn_WATCH AD").Press();
    };
    EXPECT_EQ(watchFor(coins), 50'000);
    EXPECT_EQ(watchFor(coins), 0);
    // Between two and three minutes are left to wait.
    EXPECT_EQ(Probe("Btn_WATCH AD").Words().substr(0, 2), "2:");
    Wallet().CloseAdsOffer();
    // The double reward of the first day, 2 * 100,000, is paid although the offer of coins rests.
    EXPECT_EQ(watchFor([] { FindOne<DailyRewardManager>(Find::All)->ClaimDouble(); }), 200'000);

    ChangeScene();
    EXPECT_EQ(watchFor(coins), 0);
    Pass(180);
    EXPECT_EQ(Probe("Btn_WATCH AD").Words(), "WATCH AD");
    EXPECT_EQ(watchFor(coins), 50'000);
}

}  // namespace
