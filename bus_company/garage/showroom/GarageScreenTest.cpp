/*
 * Plays the garage through its buttons, in a small scene built by the fixture. A test adds buses,
 * enters the hall with Enter or CorvaGarasi::Open and Arrive, presses what a Probe finds by name,
 * and then compares the company's state, the stored preferences or the shown bus. Adverts do not
 * run: the fixture keeps the reward, and a test calls watched when the advert is to be over.
 * Callbacks that a test sets on CorvaGarasi are static, so they are emptied again before the
 * test's local variables go.
 */
#include "bus_company/garage/showroom/GarageScreen.h"

#include "bus_company/bodywork/CorvaLivery.h"
#include "bus_company/bodywork/CorvaSuspension.h"
#include "bus_company/garage/rules/CorvaKaroseri.h"
#include "bus_company/garage/showroom/Showroom.h"
#include "bus_company/look/TestRoom.h"
#include "bus_company/sim/TestCompany.h"
#include "engine/base/Files.h"
#include "engine/canvas/Probe.h"
#include "engine/device/Gallery.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Voice.h"
#include "vehicles/parts/VehicleKeys.h"
#include "vehicles/parts/VehicleMod.h"

#include <thread>

namespace {

// A company with a garage scene, a model of a medium bus and a depot camera, all made in code.
class Garage : public TestCompany {
protected:
    Garage() {
        // Enough schemes for the numbers the tests press, such as Livery_7 and Livery_9.
        for (int i = 0; i < 31; ++i)
            CorvaLivery::Schemes.push_back({std::to_string(i)});
        // Tiny pictures keep the painting quick: a width of 2048 becomes 32 by 32.
        CorvaLivery::Draw = [](const std::string&, int width) {
            return PictureData::Filled(width / 64, width / 64);
        };
        // Keeps the reward instead of giving it, so that a test can do things while the advert
        // runs. The answer for a failed advert is dropped.
        CorvaGarasi::Advert = [this](const char*, CorvaGarasi::Answer reward, CorvaGarasi::Answer) {
            watched = std::move(reward);
        };
        Scenes::SetTable({{"Garasi", "Garasi", [](Scene& scene) {
                               auto& garage = scene.Add("Garage").Add<CorvaGarasi>();
                               garage.turntable = scene.Add("Turntable");
                               Object& view = scene.Add("Eye");
                               view.tag = "MainCamera";
                               view.SetPose({14, 2, 0}, LookAlong({-1, 0, 0}));
                               view.Add<Camera>();
                               Object& screen = Canvas::Make("Screen").Owner();
                               screen.Add<GarageScreen>();
                               screen.Add<Showroom>();
                           }}});
        // The bus gets its variants hidden, as parts that are not fitted, and VehicleMod is added
        // when they are all there.
        AddTemplate("Corva/Buses/medium", [](Object& bus) {
            Object& mods = bus.Add("Mods");
            for (const char* part :
                {"Spoiler_1", "Spoiler_2", "Tanduk_1", "Tangga_1", "Dunmar_1"}) {
                Object& variant = mods.Add(part);
                // The place along the bus comes from the letters of the name: Spoiler_1 goes to
                // -5, Tanduk_1 to -2.
                variant.SetLocalPosition({0, 2, part[0] == 'S' ? -5 : part[2] == 'n' ? -2 : 0});
                variant.SetActive(false);
            }
            bus.Add<VehicleMod>();
        });
        eye.Add<Camera>();
    }
    // Schemes and Advert are static and would outlast the fixture; Advert also holds a pointer to
    // it.
    void TearDown() override {
        World::Clear();
        CorvaLivery::Schemes.clear();
        CorvaGarasi::Advert = {};
    }

    void Enter(const BusState& bus) {
        CorvaGarasi::Open(bus.uid);
        Arrive();
    }
    // The scene is made over several frames, so this steps until the hall is open, 100 times at
    // most, and once more for what starts in the frame after. It does not fail by itself if the
    // hall stays shut; one test relies on that.
    static void Arrive() {
        for (int i = 0; i < 100 && !CorvaGarasi::IsOpen; ++i) {
            Scenes::FinishMaking();
            World::Step();
        }
        World::Step();
    }

    // Made before the constructor's body runs, which gives it its camera.
    Object& eye = World::ActiveScene().Add("Depot camera");
    CorvaGarasi::Answer watched;
};

TEST_F(Garage, DressesOneBusOrAllOfThem) {
    BusState &first = AddBus(), &second = AddBus();
    Enter(first);
    Probe("LiveryReady").Press();
    Probe("Livery_7").Press();
    Probe("ApplyLivery").Press();
    EXPECT_EQ(first.livery, CorvaLivery::FollowFleet) << "only tried on until the advert is over";
    // The purchase holds the livery it was offered with, so 7 is expected below and not 9.
    Probe("Livery_9").Press();  // has come too late
    watched("a claim");
    EXPECT_EQ(first.livery, 7);
    EXPECT_EQ(second.livery, CorvaLivery::FollowFleet);

    // Painting the fleet writes the fleet's livery and lets the bus follow it again, so its own 7
    // gives way to 3.
    Probe("WholeFleet").Press();
    Probe("Livery_3").Press();
    Probe("ApplyLivery").Press();
    watched("another one");
    EXPECT_EQ(sim.S.fleetLivery, 3);
    EXPECT_EQ(first.livery, CorvaLivery::FollowFleet);
}

// What is chosen while the advert runs comes too late.
TEST_F(Garage, PaintsAllBusesOfAKindWithAPictureOfThePlayersOwn) {
    // The third bus gets another model, to show that painting a whole model stops at that model.
    BusState &first = AddBus(), &second = AddBus(), &other = AddBus();
    other.model = "micro";
    const std::vector<uint8_t> png = WritePng(PictureData::Filled(64, 64));
    const std::string photo = Files::InData("photo.png");
    Files::Write(photo, {reinterpret_cast<const char*>(png.data()), png.size()});
    Gallery::SetDialog([photo](const std::string&, std::stop_token) { return photo; });
    Enter(first);
    Probe("LiveryCustomPO").Press();
    // Nothing to apply until a picture has been picked.
    EXPECT_FALSE(Probe("ApplyCustom").CanPress());
    Probe("WholeModel").Press();
    Probe("PickPicture").Press();
    // The picture may take a while to come, so frames and short sleeps alternate for about two
    // seconds at least before this gives up.
    for (int i = 0; i < 1000 && !Probe("ApplyCustom").CanPress(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        World::Step();
    }
    Gallery::SetDialog({});
    Probe("ApplyCustom").Press();
    // Changing the scope while the advert runs must not change what is paid for: the picture still
    // goes to both buses of the model.
    Probe("ThisBus").Press();
    EXPECT_FALSE(CorvaLivery::IsCustom(first.livery)) << "only tried on until the advert is over";
    watched("a claim");
    const int livery = CorvaLivery::CustomForModel(first.model);
    EXPECT_EQ(first.livery, livery);
    EXPECT_EQ(second.livery, livery);
    EXPECT_EQ(other.livery, CorvaLivery::FollowFleet);
    EXPECT_TRUE(CorvaLivery::HasFile(livery));

    Probe("WholeModel").Press();
    Probe("ResetLivery").Press();
    EXPECT_EQ(second.livery, livery) << "he is asked first";
    // The second press counts as the answer only after a pause; without this step it would be
    // taken for a double click.
    World::Step(0.5f);
    Probe("ResetLivery").Press();
    EXPECT_EQ(second.livery, CorvaLivery::Default);
    // The picture's file goes together with the livery.
    EXPECT_FALSE(CorvaLivery::HasFile(livery));
}

// A game that is killed on the way has not taken the money for nothing.
TEST_F(Garage, SavesTheCashAfterTheGoods) {
    Enter(AddBus());
    // Gives Peek a saved state to read, with the cash from before the purchase.
    sim.Save();
    const Rupiah before = sim.S.cash;
    auto& popup = *FindOne<BuyPopup>();
    // The callback hands over the goods in the middle of Buy. At that moment the saved cash must
    // still be the old one; once Buy is through, it is 1,000,000 less.
    popup.Offer(Purchase{"Lamp", "lamp", 1'000'000, [&](Purchase::Paid) {
                             EXPECT_EQ(CorvaSim::Peek()->cash, before);
                             return true;
                         }});
    popup.Buy();
    EXPECT_EQ(CorvaSim::Peek()->cash, before - 1'000'000);
}

TEST_F(Garage, GivesABusItsNickname) {
    BusState& bus = AddBus();
    bus.nick = "SI";
    Enter(bus);
    Probe("NickTab").Press();
    // The name is the one the bus already has, so there is nothing to sell.
    EXPECT_FALSE(Probe("Buy").CanPress());
    FindObject("NickInput")->Get<InputField>()->Set("");
    EXPECT_FALSE(Probe("Buy").CanPress()) << "nobody pays for no name";
    FindObject("NickInput")->Get<InputField>()->Set("SI");
    // Typing adds to the SI that is there, and the name is kept in capitals: SI CANTIK.
    Probe("NickInput").Type(" Cantik");
    Probe("FontBack").Press();
    Probe("Colour_3").Press();
    const Rupiah before = sim.S.cash;
    Probe("Buy").Press();
    EXPECT_EQ(bus.nick, "SI CANTIK");
    EXPECT_EQ(bus.nickFont, "BlackOpsOne-Regular");
    EXPECT_EQ(bus.nickColor, "#FF3B3B");
    EXPECT_EQ(sim.S.cash, before - 250'000);
}

// What is kept was there when the advert began, whatever the sliders say when it ends.
TEST_F(Garage, LowersABusThatHasBeenPaidFor) {
    BusState& bus = AddBus();
    const int vehicle = sim.BusVid(bus);
    Enter(bus);
    Probe("SuspensionTab").Press();
    EXPECT_FALSE(Probe("Buy").CanPress());
    // The sliders count in centimetres, the stored suspension in metres: 12 is read back as 0.12.
    const auto slide = [](const char* name, float centimetres) {
        FindObject(name)->Get<Slider>()->Set(centimetres);
    };
    slide("S0", 12);
    Probe("WatchAd").Press();
    // Moved while the advert runs; the 12 from its beginning has to win.
    slide("S0", 3);
    EXPECT_FALSE(CorvaSuspension::Has(vehicle)) << "only tried on";
    watched("a claim");
    EXPECT_FLOAT_EQ(CorvaSuspension::Read(vehicle).travelFront, 0.12f);
    EXPECT_FALSE(FindOne<BuyPopup>()->Open());

    // Going back to the standard is a purchase too, at the full 3,500,000.
    Probe("Standard").Press();
    const Rupiah before = sim.S.cash;
    Probe("Buy").Press();
    EXPECT_EQ(CorvaSuspension::Read(vehicle), CorvaSuspension::Stance());
    EXPECT_EQ(sim.S.cash, before - 3'500'000);
}

TEST_F(Garage, FitsPartsThatAreSeenBeforeTheyArePaidFor) {
    BusState &bus = AddBus(), &other = AddBus();
    const int vehicle = sim.BusVid(bus);
    Enter(bus);
    const auto shown = [](const char* variant) {
        return FindOne<CorvaGarasi>()->Shown()->Child(variant)->Active();
    };
    // Trying on and owning are looked at separately: the variant shows on the bus at once, while
    // Fitted stays 0 until Buy and then gives the variant's number.
    Probe("Hotspot_Spoiler").Press();
    Probe("Spoiler_2").Press();
    EXPECT_TRUE(shown("Mods/Spoiler_2"));
    EXPECT_EQ(VehicleKeys::Fitted("Spoiler", vehicle), 0);
    const Rupiah before = sim.S.cash;
    Probe("Buy").Press();
    EXPECT_EQ(sim.S.cash, before - 1'000'000);
    EXPECT_EQ(VehicleKeys::Fitted("Spoiler", vehicle), 2);

    // What was only tried on goes with its panel.
    Probe("Hotspot_Tanduk").Press();
    Probe("Tanduk_1").Press();
    EXPECT_TRUE(shown("Mods/Tanduk_1"));
    // Opening another panel takes off the unpaid Tanduk_1 but leaves the paid Spoiler_2.
    Probe("RimsColor").Press();
    EXPECT_FALSE(shown("Mods/Tanduk_1"));
    EXPECT_TRUE(shown("Mods/Spoiler_2"));

    Probe(">").Press();
    EXPECT_FALSE(shown("Mods/Spoiler_2")) << "the other bus has none";
    EXPECT_EQ(VehicleKeys::Fitted("Spoiler", sim.BusVid(other)), 0);
}

// Once, and not because the bus came with it.
TEST_F(Garage, MakesAMusicalHornHeard) {
    BusState& bus = AddBus();
    Enter(bus);
    // Runs 30 frames and counts the sounds, so a horn that sounded anew in each frame would give
    // far more than 1.
    const auto heard = [] {
        for (int frame = 0; frame < 30; frame++)
            World::Step();
        return Sounds::Heard().size();
    };
    EXPECT_EQ(heard(), 0u);
    FindOne<CorvaGarasi>()->Shown()->Child("Mods/Dunmar_1")->SetActive(true);
    EXPECT_EQ(heard(), 1u);
}

TEST_F(Garage, PaintsRims) {
    BusState& bus = AddBus();
    Enter(bus);
    Probe("RimsColor").Press();
    EXPECT_FALSE(Probe("Buy").CanPress());
    // Where the drag ends is not compared with a certain colour; further down the stored text only
    // has to be readable as one.
    Probe("RimsPicker").Drag({60, 40});
    const Rupiah before = sim.S.cash;
    Probe("Buy").Press();
    EXPECT_EQ(sim.S.cash, before - sim.D->garageMods.rimsPaintPrice);
    const std::string key = VehicleKeys::RimsColor(sim.BusVid(bus));
    EXPECT_TRUE(ReadColour(Preferences::GetText(key)));
    // No time passes between these two presses, so the second is no confirmation. After half a
    // second the third one is, and the key is gone.
    for (int press = 0; press < 2; ++press) {
        Probe("Standard").Press();
        EXPECT_TRUE(Preferences::Has(key)) << "a double click is no answer";
    }
    World::Step(0.5f);
    Probe("Standard").Press();
    EXPECT_FALSE(Preferences::Has(key));
}

TEST_F(Garage, BuildsABusInFourSteps) {
    // So much that no step can fail for lack of money.
    sim.S.cash = sim.S.openingCash = 9'000'000'000;
    bool orders = false;
    CorvaGarasi::ShowOrders = [&orders] { orders = true; };
    CorvaGarasi::ToDealer();
    Arrive();
    // Each BuyButton leads one step on. The third reaches the fourth step, StepBack returns to the
    // third, and two more presses lead on again and place the order. What was chosen before must
    // survive going back.
    for (const char* button : {"NextButton", "BuyButton", "Layout_vip22", "Toilet", "Seats_1",
             "BuyButton", "BuyButton", "StepBack", "BuyButton", "BuyButton"}) {
        EXPECT_TRUE(Probe(button).CanPress()) << button;
        Probe(button).Press();
        World::Step();
    }
    CorvaGarasi::ShowOrders = {};
    EXPECT_TRUE(orders);
    EXPECT_FALSE(CorvaGarasi::IsOpen);
    ASSERT_EQ(sim.S.karoseri.size(), 1);
    const KaroseriOrder& order = *sim.S.karoseri.begin();
    EXPECT_EQ(order.chassis, "Sasis_02_Medium_Udara");
    EXPECT_EQ(order.layout, "vip22");
    EXPECT_TRUE(order.toilet);
    EXPECT_EQ(order.seats, 26);
}

// The same call does two things: from a bus it leads to the dealer, and from the dealer it closes
// the hall.
TEST_F(Garage, LeadsFromABusToTheDealerAndOut) {
    Enter(AddBus());
    EXPECT_TRUE(Probe("Hotspot_Spoiler").CanPress());
    CorvaGarasi::ToDealer();
    World::Step();
    EXPECT_FALSE(Probe("Hotspot_Spoiler").Found());
    EXPECT_TRUE(Probe("BuildSteps").Found());
    CorvaGarasi::ToDealer();
    World::Step();
    EXPECT_FALSE(CorvaGarasi::IsOpen);
}

TEST_F(Garage, StaysShutWhenThePlayerHasGoneElsewhereMeanwhile) {
    CorvaGarasi::ToDealer();
    EXPECT_TRUE(CorvaGarasi::AtDealer()) << "its button shows at once that the hall is coming";
    // While the hall is still on its way, a second call must not close it as it would at the open
    // dealer.
    CorvaGarasi::ToDealer();  // an impatient second click
    EXPECT_TRUE(CorvaGarasi::AtDealer());
    // Closing before the hall has come calls the visit off. The scene may still be finished by
    // Arrive, but it must not open, and a later ToDealer has to work as usual.
    CorvaGarasi::Close();
    Arrive();
    EXPECT_FALSE(CorvaGarasi::IsOpen);
    CorvaGarasi::ToDealer();
    Arrive();
    EXPECT_TRUE(CorvaGarasi::IsOpen);
}

TEST_F(Garage, LeadsFromTheDealerToABusThatStandsStill) {
    const BusState& bus = AddBus();
    CorvaGarasi::Open(CorvaGarasi::Face::Models, bus.model);
    Arrive();
    auto& garage = *FindOne<CorvaGarasi>();
    // The fixture's scene has no turntable camera, so one is added here and OnBusChanged is raised
    // by hand to let it take notice of what is shown.
    auto& camera = FindObject("Eye")->Add<TurntableCamera>();
    camera.SpawnPointCar = garage.turntable;
    garage.OnBusChanged();
    EXPECT_TRUE(camera.AutoRotate);
    Probe("VehicleSelectButton").Press();
    EXPECT_EQ(garage.Bus(), &bus);
    EXPECT_FALSE(camera.AutoRotate) << "nobody can dress a bus that turns away from him";
}

TEST_F(Garage, LeadsToTheUsedBusesWhereAModelIsNoLongerBuilt) {
    sim.NewGame("PO Jaya", true, 0, "sby");  // with the real buses
    int used = 0;
    std::string ordered;
    CorvaGarasi::ShowUsed = [&used] { ++used; };
    CorvaGarasi::OrderModel = [&ordered](const std::string& model) { ordered = model; };
    // Finds the first model that is, or is not, still in production. The result is dereferenced at
    // once, so the data must have one of both kinds; the new game above loads it.
    const auto built = [](bool still) {
        return std::ranges::find(CorvaSim::I->D->busModels, still,
            [](const BusModelDef& model) { return CorvaKaroseri::InProduction(model.id); })
            ->id;
    };
    // Three visits, each with a model and the button pressed there. Two of them must end at the
    // used buses and one in an order, for the model that is still built.
    for (const auto& [model, button] :
        {std::pair(built(false), "BuyButton"), {built(true), "Back"}, {built(true), "BuyButton"}}) {
        CorvaGarasi::Open(CorvaGarasi::Face::Models, model);
        Arrive();
        Probe(button).Press();
        World::Step();
        EXPECT_FALSE(CorvaGarasi::IsOpen);
    }
    CorvaGarasi::ShowUsed = {};
    CorvaGarasi::OrderModel = {};
    EXPECT_EQ(used, 2);
    EXPECT_EQ(ordered, built(true));
}

TEST_F(Garage, SellsAChassisAndTakesTheOrderForItsBody) {
    // Starts as -1 so that the comparison at the end fails if OrderBody is not called with the uid
    // of the chassis just put in stock.
    int unit = -1;
    CorvaGarasi::OrderBody = [&unit](int uid) { unit = uid; };
    CorvaGarasi::Open(CorvaGarasi::Face::Chassis, "Sasis_03_Premium_Udara");
    Arrive();
    Probe("BuyButton").Press();
    CorvaGarasi::OrderBody = {};
    ASSERT_EQ(sim.S.chassisStock.size(), 1);
    EXPECT_EQ(sim.S.chassisStock.begin()->id, "Sasis_03_Premium_Udara");
    EXPECT_EQ(unit, sim.S.chassisStock.begin()->uid);
}

class DealerTexts : public Garage, protected TestRoom {};

TEST_F(DealerTexts, HaveRoom) {
    using Face = CorvaGarasi::Face;
    sim.NewGame("PO Jaya", true, 0, "sby");  // with the real buses
    // Building is looked at in its four steps, the models in one.
    for (const auto& [face, steps] : {std::pair(Face::Build, 4), std::pair(Face::Models, 1)}) {
        CorvaGarasi::Open(face);
        Arrive();
        for (int step = 0; step < steps; ++step) {
            InAllLanguagesAndSizes([this] {
                // Drawn anew for each language and size before looking, as the texts are set when
                // they are drawn.
                FindOne<Showroom>()->Redraw();
                Look();
            });
            // Not pressed after the last step, where it would place the order instead of leading
            // on.
            if (step + 1 < steps) Probe("BuyButton").Press();
        }
        CorvaGarasi::Close();
        World::Step();
    }
}

TEST_F(DealerTexts, OfTheGarageHaveRoom) {
    sim.NewGame("PO Jaya", true, 0, "sby");
    Enter(AddBus());
    // The names are those that the panels give in Tab(). There are nine, as many as
    // GarageScreen::OnStart adds; a new panel has to be added here to have its texts looked at.
    for (const char* tab : {"LiveryReady", "LiveryCustomPO", "Modification", "RimsColor",
             "UnderglowTab", "SuspensionTab", "StroboTab", "NickTab", "BoardTab"}) {
        SCOPED_TRACE(tab);
        Probe(tab).Press();
        InAllLanguagesAndSizes([this] {
            FindOne<GarageScreen>()->Redraw();
            Look();
        });
    }
}

TEST_F(Garage, GivesTheDepotBackAsItWas) {
    // A camera that was off before the visit. Leaving the hall has to switch on again only what it
    // had switched off, not every camera in the depot.
    Object& off = World::ActiveScene().Add("Another camera");
    off.Add<Camera>().SetEnabled(false);
    Enter(AddBus());
    ASSERT_TRUE(CorvaGarasi::IsOpen);
    EXPECT_FALSE(eye.Get<Camera>()->Enabled());
    Probe("Back").Press();
    World::Step();
    EXPECT_FALSE(CorvaGarasi::IsOpen);
    EXPECT_TRUE(eye.Get<Camera>()->Enabled());
    EXPECT_FALSE(off.Get<Camera>()->Enabled());
}

}  // namespace
