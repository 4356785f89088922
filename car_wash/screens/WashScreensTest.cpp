#include "app/adverts/AdvertNetwork.h"
#include "app/fit/TalvikScreenFit.h"
#include "app/graphics/CorvaGraphics.h"
#include "app/localisation/Localization.h"
#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/CarWashBills.h"
#include "car_wash/business/CarWashLedger.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/CarWashStrategy.h"
#include "car_wash/forecourt/TestForecourt.h"
#include "car_wash/screens/CarWashGameplayUI.h"
#include "car_wash/screens/CarWashOffice.h"
#include "car_wash/screens/Siesta.h"
#include "engine/base/Percent.h"
#include "engine/canvas/Probe.h"
#include "engine/canvas/TextFaults.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "places/Layers.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

constexpr int2 Windows[] = {{1280, 720}, {2340, 1080}, {1024, 768}};

class Screens : public TestForecourt {
protected:
    // The play scene's screens, before a camera that looks into the first bay.
    void AddHud() {
        Scene& scene = business->GetScene();
        auto& place = scene.Add("Place").Add<WashPlace>();
        place.business = business;
        place.assets = place.Owner();
        auto& manager = queue->Owner().Add<ForecourtManager>();
        manager.business = business;
        manager.queue = queue;
        manager.place = place;
        manager.lighting = scene.Add("Lighting").Add<CarWashLighting>();
        Object& eye = scene.Add("Eye");
        eye.tag = "MainCamera";
        eye.Add<Camera>();
        auto& hud = scene.Add("HUD").Add<CarWashUIManager>();
        hud.business = business;
        hud.forecourt = manager;
        hud.cameraManager = eye.Add<CarWashCameraManager>();
        hud.cameraManager->sequence = queue->sequences[0];
        auto& game = hud.Owner().Add<CarWashGameplayUI>();
        game.hud = hud;
        game.sparkle = scene.Add("Sparkle").Add<Particles>(Material::Shared("solid", "Solid"), 120);
        game.spray = game.sparkle;
        World::Step();
    }

    void PassUntil(const std::function<bool()>& test) {
        constexpr int Patience = 3000;
        for (int frame = 0; frame < Patience && !test(); ++frame)
            World::Step(0.05f);
        ASSERT_TRUE(test());
    }
};

TEST_F(Screens, AreDrawnAsThePlayerHasChosenInAnotherMode) {
    CorvaGraphics::Set(2);
    AddHud();
    EXPECT_EQ(business->Get<CarWashSaveManager>()->Data->quality, 2);
    CorvaGraphics::Set(-1);
}

TEST_F(Screens, LetThePlayerHelp) {
    business->Get<CarWashSaveManager>()->Data->businessName = "KILAU";
    AddHud();
    WashSequenceController& bay = *queue->sequences[0];
    bay.faultChance = 0;
    PassUntil([&] { return bay.Current && bay.Current->chosen < 0; });
    const std::string wish = Customer::PackageNames[size_t(bay.Current->request)];
    EXPECT_TRUE(Probe("Btn_" + wish).Press());
    EXPECT_TRUE(bay.Current->Matched());

    PassUntil([&] { return bay.WashStepIndex == 2; });
    bay.Fault = true;
    World::Step();
    EXPECT_TRUE(Probe("Btn_ic_wrench").Press());
    EXPECT_FALSE(bay.Fault);

    World::Step();
    for (int hit = 0; bay.Current->dirt->SpotsCleaned() == 0 && hit < 20; ++hit)
        EXPECT_TRUE(Probe("Btn_ic_foam").Press());
    EXPECT_GE(bay.PlayerSpotsCleaned, 1);
}

TEST_F(Screens, HideNoWishBehindNews) {
    business->Get<CarWashSaveManager>()->Data->businessName = "KILAU";
    AddHud();
    FindOne<CarWashCameraManager>()->SetMode(CarWashCameraManager::Mode::Wash);
    int seen = 0;
    PassUntil([&] {
        const Probe wish("Request");
        if (!wish.Found()) return false;
        EXPECT_TRUE(wish.Place().Common(Probe("Toast").Place()).Empty());
        return ++seen > 100;
    });
}

// Seen from afar, too, each of them can be pressed.
TEST_F(Screens, KeepSpotsApart) {
    business->Get<CarWashSaveManager>()->Data->businessName = "KILAU";
    AddHud();
    FindOne<CarWashCameraManager>()->businessDist = 200;
    queue->sequences[0]->faultChance = 0;
    PassUntil([&] { return queue->sequences[0]->WashStepIndex == 2; });
    World::Step();
    std::vector<float2> places;
    for (const Button* marker : FindObject("Car markers")->AllBelow<Button>()) {
        const float2 place = marker->Owner().Get<Box>()->Pos();
        for (const float2 other : places)
            EXPECT_GT(glm::distance(place, other), 25);
        places.push_back(place);
    }
    EXPECT_GE(places.size(), 2u);
}

// Of a double click only the first press counts, and its good news stays to be read.
TEST_F(Screens, BuyOnceWhenThePlayerClicksTwice) {
    auto& data = *business->Get<CarWashSaveManager>()->Data;
    data.businessName = "KILAU";
    business->Get<BusinessEconomyManager>()->Init(1'000'000, 0, 0, 0);
    AddHud();
    struct Case {
        const char *panel, *button, *news;
    };
    for (const Case& c : {
             Case{"Btn_UPGRADES", "Btn_Buy", "upgraded to level 1"},
             Case{"Btn_BILLS", "Btn_PAY", "Electricity paid"},
             Case{"Btn_BILLS", "Btn_PAY ALL", "1 bills paid"},
             Case{"Btn_MARKETING", "Btn_Promo", "More customers are coming"},
         }) {
        SCOPED_TRACE(c.button);
        data.billOwed.assign(data.billOwed.size(), 0);
        data.billOwed[0] = 5'000;
        Probe(c.panel).Press();
        EXPECT_TRUE(Probe(c.button).DoubleClick());
        EXPECT_THAT(Probe("Toast").Words(), HasSubstr(c.news));
        Probe("Btn_Close").Press();
    }
    EXPECT_EQ(business->Get<BusinessUpgradeManager>()->TotalLevels(), 1);
}

// Who cannot pay is offered an advert, and is back among the buildings when he declines.
TEST_F(Screens, LeadBackToWhatWasTooDear) {
    business->Get<CarWashSaveManager>()->Data->businessName = "KILAU";
    business->Get<BusinessEconomyManager>()->Init(1'000, 0, 0, 0);
    AddHud();
    Probe("Btn_ASSETS").Press();
    Probe("Btn_Buy").Press();
    ASSERT_TRUE(FindObject("CASH"));
    Input::PressKey(Key::Escape, true);
    World::Step();
    Input::PressKey(Key::Escape, false);
    World::Step();
    EXPECT_FALSE(FindObject("CASH"));
    EXPECT_TRUE(FindObject("ASSETS"));
}

TEST_F(Screens, ShowTheMachineFromAllSidesAndNeverFromWithin) {
    AddHud();
    for (const float side : {-1.0f, 1.0f}) {
        auto& leg = queue->sequences[0]->machine->carriage->Add("Leg").Add<BoxCollider>();
        leg.Owner().SetLayer(Layers::WashMachine);
        leg.trigger = true;
        leg.centre = {2.33f * side, 1.5f, 0};
        leg.size = {0.6f, 3, 1.5f};
    }
    auto& view = *FindOne<CarWashCameraManager>();
    view.SetMode(CarWashCameraManager::Mode::Cinematic);
    constexpr float Frame = 0.05f, ToTheMachine = 3, AllShotsTwice = 45;
    for (float time = 0; time < AllShotsTwice; time += Frame) {
        World::Step(Frame);
        if (time < ToTheMachine) continue;
        const Physics::Sphere eye{view.Owner().Position(), 0.2f};
        ASSERT_TRUE(Physics::Overlaps(eye, {.layers = MaskOf(int(Layers::WashMachine))}).empty())
            << "after " << time << " seconds";
    }
}

TEST_F(Screens, TurnTheViewOnlyWhereAFingerMeansIt) {
    business->Get<CarWashSaveManager>()->Data->businessName = "KILAU";
    AddHud();
    auto& view = *FindOne<CarWashCameraManager>();
    const Rect button = Probe("Btn_Office").Place();
    struct Case {
        const char* what;
        float2 from;
        bool walks, turns;
    };
    const Case cases[] = {
        {"over the place", {200, 360}, false, true},
        {"from a button", button.Centre(), false, false},
        {"with the walker's stick", {200, 360}, true, false},
        {"right of his stick", {700, 360}, true, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        view.followTarget = c.walks ? &view.Owner() : nullptr;
        view.SetMode(CarWashCameraManager::Mode::Business);
        Input::PressTouch(0, Touch::State::Began, c.from);
        World::Step();
        Input::PressTouch(0, Touch::State::Moved, c.from - float2(50, 0));
        World::Step();
        EXPECT_EQ(view.ExploreYaw() != 0, c.turns);
        Input::PressTouch(0, Touch::State::Ended, c.from - float2(50, 0));
        World::Step();
        World::Step();
    }
}

// The books know of all money, also of what the album pays.
TEST_F(Screens, KeepTrueBooks) {
    CarWashSaveData& data = *business->Get<CarWashSaveManager>()->Data;
    data.businessName = "KILAU";
    AddHud();
    const std::string car = queue->pool.front()->displayName;
    data.album = {car + "|0", car + "|1", car + "|2"};
    for (int frame = 0; frame < 20 * 3600 && data.albumRewardMask == 0; ++frame)
        World::Step(0.05f);
    ASSERT_NE(data.albumRewardMask, 0);
    const CarWashLedger::Day day = business->Get<CarWashLedger>()->TodaySummary();
    EXPECT_EQ(business->Get<BusinessEconomyManager>()->Cash(), 150'000 + day.Profit());
}

TEST_F(Screens, RestWhileNobodyIsThere) {
    business->Get<CarWashSaveManager>()->Data->businessName = "KILAU";
    AddHud();
    Siesta& siesta = Siesta::Add();
    const auto& bills = *business->Get<CarWashBills>();
    const auto pass = [](float seconds) {
        for (; seconds > 0; seconds -= 0.1f)
            World::Step(0.1f);
    };
    pass(Siesta::Patience + 1);
    const float due = bills.Due(0);
    pass(3600);
    EXPECT_EQ(bills.Due(0), due);
    Input::MoveMouse({200, 200});
    pass(1);
    EXPECT_LT(bills.Due(0), due);

    siesta.onlyWatches = [] { return true; };
    pass(Siesta::Patience + 1);
    const float dueNow = bills.Due(0);
    const double time = Clock::Time();
    pass(3600);
    EXPECT_GT(Clock::Time() - time, 3500) << "whom he watches goes on";
    EXPECT_EQ(bills.Due(0), dueNow);
    Input::MoveMouse({300, 200});
    pass(1);
    EXPECT_LT(bills.Due(0), dueNow);
}

TEST_F(Screens, RestBehindAnAdvert) {
    business->Get<CarWashSaveManager>()->Data->businessName = "KILAU";
    AddHud();
    Siesta::Add();
    const WashSequenceController& bay = *queue->sequences[0];
    PassUntil([&] { return bay.AwaitingChoice; });
    Advert(AdvertKind::Rewarded).Show([](AdvertEvent, const std::string&) {});
    for (int second = 0; second < 20; ++second)
        World::Step(1);
    EXPECT_TRUE(bay.AwaitingChoice);
    EXPECT_TRUE(Probe("CloseAdvert").Press());
    PassUntil([&] { return !bay.AwaitingChoice; });
}

TEST_F(Screens, SayWhyNoCarComes) {
    business->Get<CarWashSaveManager>()->Data->businessName = "KILAU";
    AddHud();
    const auto status = [] {
        for (int frames = 0; frames < 2; ++frames)
            World::Step();
        return FindObject("Status")->Get<Text>()->Get();
    };
    EXPECT_EQ(status(), "Waiting for car");
    queue->SetRoute(1);
    EXPECT_EQ(status(), "All cars go to machine 2");
    queue->ToggleBayOpen(0);
    EXPECT_EQ(status(), "Machine closed");
}

TEST_F(Screens, GiveTheSameCarsTheSameStarsOnEachPageOfTheReport) {
    business->Get<CarWashSaveManager>()->Data->businessName = "KILAU";
    AddHud();
    for (const float satisfaction : {0.2f, 0.2f, 0.8f})
        business->Get<BusinessEconomyManager>()->Pay(10'000, satisfaction);
    Probe("Btn_REPORT").Press();
    EXPECT_TRUE(Probe("2.0 / 5").Found());
    Clock::Hold(Clock::Utc().AddDays(1));
    Probe("Btn_HISTORY").Press();
    EXPECT_TRUE(Probe("In all: Rp 30.000   -   3 cars   -   2.0 / 5").Found());
}

// Nothing that can be translated is left from the language before.
TEST_F(Screens, SpeakTheNewLanguageAtOnce) {
    TX::SetLookUp(Localization::T);
    Localization::Set(Localization::English);
    business->Get<CarWashSaveManager>()->Data->businessName = "KILAU";
    business->Get<CarWashSaveManager>()->AddHistory("14:05|VIP Hatchback|FOAM - Mud|61000");
    AddHud();
    Localization::Set(Localization::German);
    Probe("Btn_REPORT").Press();
    Probe("Btn_HISTORY").Press();
    World::Step(0.3f);
    EXPECT_TRUE(Probe("VIP Kompaktwagen").Found());
    EXPECT_TRUE(Probe("SCHAUM - Schlamm").Found());
    EXPECT_TRUE(Probe("Insgesamt: Rp 0   -   0 Autos").Found());
    std::string words;
    for (WashPanel* panel : FindAll<WashPanel>(Find::All)) {
        panel->Open();
        World::Step(0.3f);
        for (const Text* text : panel->Owner().AllBelow<Text>())
            EXPECT_EQ(text->Get(), Localization::T(text->Get()));
        if (const Probe discount("Btn_Discount1"); discount.Found()) words = discount.Words();
    }
    EXPECT_EQ(words, PercentText(CarWashStrategy::Discounts[1]));
    EXPECT_TRUE(CarWashLedger::Short(1'200'000).starts_with("1,2 "));
}

// In each language.
class WashScreens : public Screens, public testing::WithParamInterface<int> {
protected:
    WashScreens() {
        TX::SetLookUp(Localization::T);
        Localization::Set(GetParam());
        TalvikScreenFit::Boot();
        business->Get<BusinessEconomyManager>()->Init(123'456'500, 987'654'500, 12'345, 0.9f);
        CarWashSaveData& data = *business->Get<CarWashSaveManager>()->Data;
        data.businessName = "WWWWWWWWWWWWWWWWWWWW";
        data.membership = true;
        data.members = 999;
        data.discount = 2;
        data.billDue = {10, 100, -400, 100, 100, 100, 100};
        data.billOwed = std::vector(7, 1'234'500);
    }

    void Look(float seconds) {
        for (; seconds > 0; seconds -= 0.1f)
            World::Step(0.1f);
        for (const std::string& text : TextFaults())
            found.insert(text);
    }

    // What cannot be read, with each panel open.
    std::set<std::string> Unreadable(Box& panels) {
        for (const int2 window : Windows) {
            Device::Now().screen = window;
            Device::Now().safeArea = {0, 0, window};
            Look(0.3f);
            for (WashPanel* panel : panels.Owner().AllBelow<WashPanel>(Find::All)) {
                panel->Open();
                Look(0.3f);
                panel->Close();
            }
        }
        return found;
    }

    std::set<std::string> found;
};

TEST_P(WashScreens, CanBeReadBesideTheMachines) {
    AddHud();
    for (int second = 0; second < 150; second += 2)
        Look(2);
    EXPECT_THAT(Unreadable(*FindObject("Wash panels")->Get<Box>()), testing::IsEmpty());
}

TEST_P(WashScreens, CanBeReadInTheOffice) {
    Scene& scene = business->GetScene();
    auto& office = scene.Add("Office").Add<CarWashOffice>();
    office.business = business;
    office.cameraRig = scene.Add("Eye");
    office.lighting = scene.Add("Lighting").Add<CarWashLighting>();
    World::Step();
    EXPECT_THAT(Unreadable(*FindObject("Office panels")->Get<Box>()), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(All, WashScreens, testing::Range(0, Localization::Count));

}  // namespace
