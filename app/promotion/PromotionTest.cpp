#include "app/analytics/Notebook.h"
#include "app/promotion/AdsManager.h"
#include "app/promotion/MoreGames.h"
#include "app/promotion/PromotionPanel.h"
#include "engine/base/TX.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasTest.h"
#include "engine/canvas/Probe.h"
#include "engine/device/NextProgram.h"
#include "engine/drawing/Material.h"
#include "engine/web/Web.h"

#include <filesystem>
#include <set>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
namespace fs = std::filesystem;

namespace {

// The loading panel opens again and again, while the maker changes what it shows.
class PromotionTest : public CanvasTest {
protected:
    PromotionTest() {
        Resources::Replace("Settings", R"({"GameLinks.Promo": "https://feed"})");
        Web::SetStandIn([this](const std::string& address) {
            asked.push_back(address);
            // An empty feed plays the part of a failed request. Any other address gets a picture 4
            // wide and 2 high.
            if (address == "https://feed") return WebAnswer{.ok = !feed.empty(), .text = feed};
            const std::vector<uint8_t> png = WritePng(PictureData::Filled(4, 2));
            return WebAnswer{.ok = true, .text = {png.begin(), png.end()}};
        });
        World::Build([this] { game = &AddPromotion(screen); });
    }

    // The clock moves on by the given hours and then stands still, so hours add up from call to
    // call. Switching the object off and on brings OnEnable, and the three steps give the routines
    // time to fetch the feed and then the picture.
    bool OpenPanel(float hoursLater = 0) {
        Clock::Hold(Clock::Utc().AddMinutes(60 * hoursLater));
        asked.clear();
        screen.Owner().SetActive(false);
        screen.Owner().SetActive(true);
        game->Show();
        for (int i = 0; i < 3; ++i)
            World::Step();
        return game->featuredPanel->ActiveInScene();
    }

    static std::string Feed(std::string_view campaign, std::string_view image) {
        // Doubled braces come out as single ones. The url is the same for each campaign, and the
        // test of taps expects it.
        return *Format(
            R"({{"enable": true, "campaign": "{0}", "image": "{1}", "url": "https://play"}})",
            campaign, image);
    }

    std::string feed;
    std::vector<std::string> asked;
    FeaturedGame* game = nullptr;
};

TEST_F(PromotionTest, FollowsTheFeed) {
    struct Case {
        const char* what;
        float hoursLater;
        std::string feed;
        std::vector<std::string> asked;
        bool shownNext;  // by the next load
    };
    const Case cases[] = {
        {"no network", 0, "", {"https://feed"}, false},
        {"a first campaign", 0, Feed("Truck", "https://a"), {"https://feed", "https://a"}, true},
        {"soon after it", 5, Feed("Ship", "https://b"), {}, true},
        {"nothing new", 2, Feed("Truck", "https://a"), {"https://feed"}, true},
        {"another picture", 6, Feed("Truck", "https://b"), {"https://feed", "https://b"}, true},
        {"another campaign", 6, Feed("Ship", "https://b"), {"https://feed", "https://b"}, true},
        {"without picture it is passed over", 6, Feed("Plane", ""), {"https://feed"}, true},
        {"which counts as a look at the feed", 5, Feed("Plane", "https://c"), {}, true},
        {"a page that is no feed", 6, "<html>", {"https://feed"}, true},
        {"is asked for again at once", 0, "{\"enable\": oops", {"https://feed"}, true},
        {"the end", 0, R"({"enable": false})", {"https://feed"}, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        feed = c.feed;
        OpenPanel(c.hoursLater);
        EXPECT_EQ(asked, c.asked);
        // With the feed now failing and the clock unmoved, whatever the second opening shows must
        // have been kept from before.
        feed.clear();
        EXPECT_EQ(OpenPanel(), c.shownNext);
    }
}

TEST_F(PromotionTest, ViewsAndTapsAreReported) {
    feed = Feed("Truck", "https://a");
    // Brings the campaign in before the notebook listens, so this opening is not among the events.
    OpenPanel();
    std::string opened;
    const Subscription pages = Device::OnWebPage.Listen(
        [&](const std::string& page) { opened = page; });
    Notebook reported;
    GameAnalytics::SetService(&reported);

    OpenPanel();
    // A second Show within one opening adds no view; the next opening does.
    game->Show();
    OpenPanel();
    EXPECT_TRUE(Probe("FeaturedGame").Press());
    EXPECT_EQ(opened, "https://play");
    EXPECT_THAT(reported.events,
        ElementsAre("featured_game_view campaign=Truck", "featured_game_view campaign=Truck",
            "featured_game_click campaign=Truck"));
}

TEST_F(PromotionTest, TheGamesOwnModesTakeTurns) {
    Resources::Replace("Settings", R"({"GameLinks.Promo": "Promotion/Feed"})");
    // A set, because only the three titles matter and not whose turn comes first. It sorts them,
    // which gives the order expected below.
    std::set<std::string> shown;
    for (int i = 0; i < 3; ++i) {
        EXPECT_TRUE(OpenPanel());
        shown.insert(game->caption->Get());
    }
    EXPECT_THAT(shown, ElementsAre("Bus company", "Car wash", "Truck driving"));
    EXPECT_THAT(asked, IsEmpty()) << "nothing goes over the web";
}

TEST_F(PromotionTest, MoreGamesLeadToAnotherMode) {
    // The look-up is in place only while the card is built, so the prefix proves that the title
    // was translated then.
    TX::SetLookUp([](std::string_view english) { return "es: " + std::string(english); });
    ShowMoreGames();
    TX::SetLookUp({});
    World::Step();
    EXPECT_EQ(Probe("Title").Words(), "es: More Games");
    Probe driving("Game_driving");
    // No program of that name lies beside the test yet, so the game stays and the tile's words
    // turn into the hint.
    EXPECT_TRUE(driving.Press());
    EXPECT_FALSE(Device::Now().leaving);
    EXPECT_THAT(Probe("Words_driving").Words(), HasSubstr("./play driving")) << "it is not built yet";

    const fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "kelvane_driving";
    // A link to a program that does nothing stands for the built mode. It has to be removed again,
    // as create_symlink throws if the name is taken on the next run.
    fs::create_symlink("/bin/true", program);
    EXPECT_TRUE(driving.Press());
    fs::remove(program);
    EXPECT_TRUE(Device::Now().leaving);
    EXPECT_EQ(NextProgram::path, program);
}

TEST_F(PromotionTest, AllBillboardsShowWhatTheWebHas) {
    World::ActiveScene().Add("Billboard").Add<AdsManager>().pictures = {"ads", "ads"};
    World::Step();
    for (const size_t board : {0, 1})
        EXPECT_EQ(AdsManager::Poster(board)->GetTexture("_BaseMap")->Width(), 4) << board;
}

}  // namespace
