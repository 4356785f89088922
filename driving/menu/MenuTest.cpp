/*
 * Builds a menu with its manager, screen, wallet and routes in a test scene, works it by keys,
 * named buttons and direct calls, and reads the outcome from the wallet, the preferences and the
 * open panel. The fixture sets all of it up before its first frames. The tests then change what
 * they need and let frames pass, because a change reaches the screen only with a later rebuild.
 * Preferences carry both the starting state and the result, so they are set before the step that
 * reads them.
 */
#include "app/adverts/RewardedAdManager.h"
#include "app/wallet/CurrencyManager.h"
#include "driving/menu/MenuScreen.h"
#include "driving/menu/PlayModes.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/base/Resources.h"
#include "engine/canvas/Probe.h"
#include "engine/device/Gallery.h"
#include "engine/device/Input.h"
#include "engine/objects/TestScene.h"
#include "vehicles/parts/VehicleKeys.h"
#include "vehicles/parts/VehicleMod.h"

#include <gmock/gmock.h>

#include <thread>

// A menu with three vehicles, and a player with 100,000 coins.
class MenuTest : public TestScene {
protected:
    // The wallet and the menu exist already when this body runs, as their initialisers come first.
    // Vehicles, routes and view are all set before the first frames pass.
    MenuTest() {
        // The order of the lines gives the index of a city: Gudang is 0, Pasar 1 and Toko 2.
        Resources::Replace("CityList", "Gudang;0;0\nPasar;900;0\nToko;0;700");
        // Templates may still be there from an earlier test. The first one stands for all three,
        // since they are added together.
        if (!HasTemplate("Pickup"))
            for (const char* name : {"Pickup", "Truck", "Tractor"})
                AddTemplate(name, [](Object& root) {
                    root.Add<VehicleMod>().materialBody = Material::Shared("paint", "Truck paint");
                });
        // Enough for one vehicle at 60,000 but not for two.
        wallet.coin = 100'000;
        wallet.SaveMoney();
        menu.vehicles = {
            {"Pickup", "Pickup", 0}, {"Truck", "Truck", 60'000}, {"Tractor", "Tractor", 60'000}};
        menu.SpawnPoint = World::ActiveScene().Add("SpawnPoint");
        Object& eye = World::ActiveScene().Add("Eye");
        eye.Add<Camera>();
        auto& screen = Canvas::Make("Canvas").Owner().Add<MenuScreen>();
        screen.menu = menu;
        screen.roadRoutes = menu.Owner().Add<RouteManager>();
        screen.view = eye.Add<FreeView>();
        Frames();
    }
    // What was replaced and pressed is shared by the whole program, and would reach the next test.
    ~MenuTest() override {
        Resources::PutBack();
        Input::Clear();
    }

    // Refresh only marks the screen as stale, so a few steps must pass before its buttons can be
    // looked for.
    static void Frames() {
        for (int i = 0; i < 3; ++i)
            World::Step();
    }
    // For what takes longer than a rebuild, such as a popup that doesn't take a yes in its first
    // moments.
    static void Wait() {
        for (int i = 0; i < 40; ++i)
            World::Step();
    }
    // The key is down for just one step, so that it counts as one press.
    static void Press(Key key) {
        Input::PressKey(key, true);
        World::Step();
        Input::PressKey(key, false);
        Frames();
    }

    CurrencyManager& wallet = World::ActiveScene().Add("Wallet").Add<CurrencyManager>();
    MenuManager& menu = World::ActiveScene().Add("MenuManager").Add<MenuManager>();
};

TEST_F(MenuTest, LeadsFromTheFirstPickupToTheRoadByKeys) {
    EXPECT_TRUE(menu.HasVehicleAccess(0)) << "everybody has one";
    // There is nothing before the first vehicle, and the pages don't run round to the last.
    Press(Key::Left);
    EXPECT_EQ(menu.VehicleID, 0);

    Press(Key::Right);
    // The first Enter opens the popup. The second comes too soon after it to count as the answer.
    Press(Key::Enter);
    Press(Key::Enter);
    EXPECT_FALSE(menu.HasVehicleAccess(1)) << "who presses twice is still only asked";
    Wait();
    // Escape drops the question, and the next Enter asks it anew.
    Press(Key::Escape);
    Press(Key::Enter);
    Wait();
    // Turning the page away and back drops it as well, so the Enter after it asks once more and
    // only the one after the wait pays: 100,000 - 60,000 = 40,000.
    Press(Key::Left);
    Press(Key::Right);
    Press(Key::Enter);
    EXPECT_FALSE(menu.HasVehicleAccess(1)) << "he had looked at another one";
    Wait();
    Press(Key::Enter);
    EXPECT_TRUE(menu.HasVehicleAccess(1));
    EXPECT_EQ(wallet.coin, 40'000);
    EXPECT_EQ(Preferences::GetInt("VehicleID"), 0) << "bought, and not yet chosen";

    Press(Key::Right);
    Press(Key::Enter);
    EXPECT_FALSE(menu.HasVehicleAccess(2)) << "too dear by now";
    EXPECT_EQ(wallet.coin, 40'000);
    Preferences::SetInt("Vehicle2", 3);
    EXPECT_FALSE(menu.HasVehicleAccess(2)) << "who writes it into the file doesn't own it";

    // Back at the truck that is his, Enter no longer asks for money: it chooses the truck and
    // leads to the garage.
    Press(Key::Left);
    Wait();
    Press(Key::Enter);
    EXPECT_EQ(Preferences::GetInt("VehicleID"), 1);
    EXPECT_EQ(menu.Open(), MenuManager::Panel::Garage);

    Wait();
    // From the garage Enter leads on to the jobs, Down marks the first one and Enter sets out with
    // it.
    Press(Key::Enter);
    Press(Key::Down);
    Wait();
    Press(Key::Enter);
    EXPECT_TRUE(Preferences::Has("Job_PickupIndex")) << "on the way with the first job";
    // One step back for each panel: from the jobs to the garage, and from there home.
    Press(Key::Escape);
    Press(Key::Escape);
    EXPECT_EQ(menu.Open(), MenuManager::Panel::Home);
}

// Saves go on counting the vehicles as they always have.
TEST_F(MenuTest, ShowsTrucksByPriceAndThenTrains) {
    // On show they stand as 0, 2, 1, 3: the trucks at 0, 60,000 and 90,000, then the engine,
    // although it costs less than the dearest truck. VehicleID remains the index in this list.
    menu.vehicles = {{"Pickup", "Pickup", 0}, {"Truck", "Dear", 90'000},
        {"Tractor", "Cheap", 60'000}, {"Pickup", "Engine", 70'000, true}};
    FindOne<MenuScreen>()->railRoutes = FindOne<RouteManager>();
    Preferences::SetInt("VehicleID", 1);
    // Started again, so that the new list and the saved VehicleID are taken up.
    menu.OnStart();
    Frames();
    EXPECT_STREQ(menu.OnShow().name, "Dear");
    std::vector<int> seen{menu.VehicleID};
    // Both ends are pressed once more than there is room: the second Right stays at 3, the fourth
    // Left at 0.
    for (const Key key : {Key::Right, Key::Right, Key::Left, Key::Left, Key::Left, Key::Left}) {
        Press(key);
        seen.push_back(menu.VehicleID);
    }
    EXPECT_THAT(seen, testing::ElementsAre(1, 3, 3, 1, 2, 0, 0));
    EXPECT_TRUE(FindObject("NextButton"));
    EXPECT_FALSE(FindObject("PrevButton"));
}

TEST_F(MenuTest, EachPageOfTheGarageGivesUpOnlyWhatItSells) {
    // The keys belong to the truck's own VehicleID, so it is read from the truck that stands
    // there.
    const int truck = menu.Player->Get<VehicleMod>()->VehicleID;
    const std::string own = VehicleKeys::Livery(truck), rims = VehicleKeys::ModelRims(truck),
                      colour = VehicleKeys::RimsColor(truck);
    Preferences::SetText(own, "own.png");
    Preferences::SetInt(rims, 1);
    Preferences::SetText(colour, "#FF0040");
    menu.TombolGarage();
    Wait();
    // Opens a page by its tab and presses its reset button once. The wait at the end lets a second
    // press count as the answer.
    const auto reset = [](const char* page, const char* button) {
        Probe(page).Press();
        Wait();
        Probe(button).Press();
        Wait();
    };
    reset("LiveryReady", "ResetLivery");
    EXPECT_TRUE(Preferences::Has(own));
    reset("Rims", "ResetRims");
    EXPECT_TRUE(Preferences::Has(rims)) << "he is asked first";
    Probe("ResetRims").Press();
    EXPECT_FALSE(Preferences::Has(rims));
    EXPECT_TRUE(Preferences::Has(colour));
    reset("RimsColor", "ResetRimColor");
    Probe("ResetRimColor").Press();
    EXPECT_FALSE(Preferences::Has(colour));
}

TEST_F(MenuTest, OpensAtTheBoardForWhoWantsTheNextJob) {
    for (const bool wants : {true, false}) {
        // Home first, so that a board still open from the round before can't pass for one that
        // OnStart has opened.
        menu.TombolHome();
        RouteManager::wantsNextJob = wants;
        menu.OnStart();
        EXPECT_EQ(menu.Open() == MenuManager::Panel::Scene, wants);
    }
}

TEST_F(MenuTest, DrivesWithoutAJobAtTheChosenHour) {
    // Left over from an earlier drive. Play gets no route manager here, so it has to forget this
    // job.
    Preferences::SetInt("Job_PickupIndex", 2);
    struct Case {
        const char* mode;
        int stands;
        float hour;
    };
    for (const Case& c : {Case{"Normal", 0, 9.5f}, {"Night", 1, 21}, {"Sunset", 1, 17.5f}}) {
        SCOPED_TRACE(c.mode);
        // Night and Sunset are played while still locked: Play itself doesn't ask whether a mode
        // is unlocked, that is up to the caller.
        std::ranges::find(PlayModes, std::string_view(c.mode), &PlayMode::key)->Play();
        EXPECT_EQ(Preferences::GetInt("TimeCycleSetting"), c.stands);
        EXPECT_EQ(Preferences::GetFloat("StartTimeSetting"), c.hour);
        EXPECT_FALSE(Preferences::Has("Job_PickupIndex")) << "the last job is not driven again";
    }
}

TEST_F(MenuTest, UnlocksAnHourAtOnceAndDrivesWhenTheAdvertIsClosed) {
    World::ActiveScene().Add("Adverts").Add<RewardedAdManager>();
    // Small steps instead of one long one, so that routines which wait from frame to frame get
    // their turns: two seconds are about 40 steps.
    const auto pass = [](float seconds) {
        for (; seconds > 0; seconds -= 0.05f)
            World::Step(0.05f);
    };
    pass(2);
    const PlayMode& night = *std::ranges::find(
        PlayModes, std::string_view("Night"), &PlayMode::key);
    night.WatchAd();
    // Long enough to earn the reward, while the advert still covers the screen. The mode is
    // unlocked by now, but its hour is not yet written, as Play waits for the advert to close.
    pass(9);
    EXPECT_TRUE(night.Unlocked());
    EXPECT_FALSE(Preferences::Has("StartTimeSetting"));
    Probe("CloseAdvert").Press();
    pass(0.1f);
    EXPECT_EQ(Preferences::GetFloat("StartTimeSetting"), night.hour);
}

// The hour is all that "Just drive" chooses for a train, and the mountain has no rails.
TEST_F(MenuTest, LetsATrainKeepItsStationsWhateverTheHour) {
    // Both scenes are in the table and do nothing, so a missing scene can't be the reason why the
    // mountain road is not offered.
    Scenes::SetTable({{"Play", "", [](Scene&) {}}, {"Extreme", "", [](Scene&) {}}});
    auto& rails = World::ActiveScene().Add("Railway").Add<RouteManager>();
    rails.cityDelivery = false;
    rails.incomePerCity = 70'000;
    FindOne<MenuScreen>()->railRoutes = rails;
    menu.vehicles[0].byRail = true;
    // A departure without a destination: -1 stands for none.
    rails.Choose(2, -1);
    menu.TombolScene();
    Frames();
    Probe("DriveTab").Press();
    Wait();
    EXPECT_FALSE(FindObject("Extreme"));
    EXPECT_FALSE(Probe("Day").CanPress()) << "it would not know where to go";
    rails.Choose(2, 1);
    // The choice was made past the screen's own lists, so the menu is told and the button built
    // again before it is pressed.
    menu.OnVehicle();
    Frames();
    Probe("Day").Press();
    EXPECT_EQ(Preferences::GetFloat("StartTimeSetting"), 12);
    EXPECT_EQ(Preferences::GetText("Route_Path"), "Toko|Pasar");
    // From Toko to Pasar one city is reached, which pays the 70,000 once.
    EXPECT_EQ(Preferences::GetInt("Route_PotentialIncome"), 70'000);
}

// The second one, too: it comes in the file that the first one had.
TEST_F(MenuTest, PaintsATruckWithAPictureOfThePlayersOwn) {
    wallet.coin = 10'000'000;
    wallet.SaveMoney();
    menu.SelectCar();
    Frames();
    Probe("LiveryOwn").Press();
    // Two sizes, so that the width of the texture tells which picture the truck wears.
    for (const int side : {32, 16}) {
        const std::vector<uint8_t> png = WritePng(PictureData::Filled(side, side));
        const std::string photo = Files::InData("photo.png");
        Files::Write(photo, {reinterpret_cast<const char*>(png.data()), png.size()});
        Gallery::SetDialog([photo](const std::string&, std::stop_token) { return photo; });
        Probe("PickPicture").Press();
        // The file is read on another thread, so real time has to pass as well as frames: up to
        // 1000 rounds of at least 2 ms, each with a step in which the routine can go on.
        for (int i = 0; i < 1000 && !Probe("Buy").CanPress(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            World::Step();
        }
        Gallery::SetDialog({});
        Files::Delete(photo);  // he may tidy up before he pays
        const auto& truck = *menu.Player->Get<VehicleMod>();
        EXPECT_EQ(truck.materialBody->GetTexture("_BaseMap")->Width(), side) << "before he pays";
        const int before = wallet.coin;
        Probe("Buy").Press();
        Wait();
        ASSERT_LT(wallet.coin, before);
        // In the second round 16 must have replaced 32 although both were saved under the same
        // path. A texture remembered by its path alone would fail here.
        EXPECT_EQ(truck.materialBody->GetTexture("_BaseMap")->Width(), side);
    }
}
