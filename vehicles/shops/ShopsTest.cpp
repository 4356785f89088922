/*
 * Tests the part shop, the rims shop and the tabbed screen on one truck with the id 12, three
 * lamps, a lamp bar and two rims. The fixture makes the wallet, the catalogue and a real popup, so
 * purchases run through to coins and preferences. Rims are also installed directly, without the
 * popup, where only the saved goods matter.
 */
#include "app/wallet/CurrencyManager.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Input.h"
#include "engine/objects/TestScene.h"
#include "vehicles/parts/VehicleCatalogue.h"
#include "vehicles/parts/VehicleKeys.h"
#include "vehicles/shops/CustomCar.h"
#include "vehicles/shops/PartShop.h"
#include "vehicles/shops/RimsShop.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// A truck in the driving mode's garage, and a player with 100,000 coins.
class Shops : public TestScene {
protected:
    Shops() {
        World::ActiveScene().Add("Wallet").Add<CurrencyManager>();
        Object& mods = truck.Add("Mods");
        // The lamp bar's name begins like those of the lamps, yet it must not be sold as one of
        // them.
        for (const char* part : {"Lamp_0", "Lamp_1", "Lamp_2", "Lamp_Bar_1"})
            mods.Add(part);
        // One rim on either side, since they have to face opposite ways.
        for (const int side : {-1, 1}) {
            Object& rim = truck.Add("Rim");
            rim.SetLocalPosition({side, 0, 0});
            rim.Add<MeshRenderer>(UnitBox(), Material::Make("solid", {.name = "Rims"}));
        }
        // A mesh under the name of catalogue entry 1, for the rims test to find on the truck.
        MeshData spokes = UnitBox()->Data();
        spokes.name = "Five spokes";
        Mesh::Make(spokes);
        VehicleCatalogue::rims = {"Plain", "Five spokes"};
        mod.VehicleID = 12;
        mod.LoadVariants();
        popup.modal = screen.Add("Popup");
    }
    // The catalogue is static and would carry its entries into the next test.
    ~Shops() override { VehicleCatalogue::rims.clear(); }

    bool Shows(const char* part) const { return truck.Child("Mods")->Child(part)->Active(); }
    static int Coins() { return CurrencyManager::Instance->coin; }
    static std::string Colour() { return Preferences::GetText(VehicleKeys::RimsColor(12)); }

    // The order of these members counts: the truck is there before its VehicleMod, and the screen
    // before its popup.
    Object& truck = World::ActiveScene().Add("Truck");
    VehicleMod& mod = truck.Add<VehicleMod>();
    Object& screen = Canvas::Make("Screen").Owner();
    BuyPopup& popup = screen.Add<BuyPopup>();
};

TEST_F(Shops, SellOneVariantOfEachPart) {
    PartShop shop;
    shop.SetPlayer(&mod);
    shop.ShowModList("Lamp");
    EXPECT_THAT(shop.ForSale(), ElementsAre(1, 2)) << "no lamp bars";
    // Reverts at the end, so that what shows afterwards comes from what was saved and not from the
    // preview.
    const auto buy = [&](int variant) {
        shop.Try(variant);
        popup.Offer(shop.Wanted());
        popup.Buy();
        shop.Revert();
    };
    shop.Try(2);
    EXPECT_TRUE(Shows("Lamp_2"));
    shop.Revert();
    EXPECT_TRUE(Shows("Lamp_0")) << "nobody has paid";
    buy(1);
    buy(2);
    // Two lamps at the usual 5,000 each, from 100,000; the replaced one brings nothing back.
    EXPECT_EQ(Coins(), 90'000);
    EXPECT_TRUE(Shows("Lamp_2"));
    EXPECT_EQ(shop.Bought(), 2) << "the first one has been given back";
    EXPECT_FALSE(popup.Open());

    // Another variant in between makes no difference: Wanted compares the last one tried with the
    // fitted one.
    shop.Try(1);
    shop.Try(2);
    EXPECT_FALSE(shop.Wanted()) << "he has it";
    shop.Remove();
    EXPECT_TRUE(Shows("Lamp_0"));
    // Removing costs nothing and refunds nothing.
    EXPECT_EQ(Coins(), 90'000);
}

TEST_F(Shops, KeepWhatWasTriedOnOpenWhenCoinsAreShort) {
    // One coin less than a lamp costs.
    CurrencyManager::Instance->coin = 4'999;
    CurrencyManager::Instance->SaveMoney();
    PartShop shop;
    shop.SetPlayer(&mod);
    shop.ShowModList("Lamp");
    shop.Try(1);
    popup.Offer(shop.Wanted());
    popup.Buy();
    // A purchase that fails leaves the offer standing, with neither goods nor coins changed.
    EXPECT_TRUE(popup.Open());
    EXPECT_EQ(shop.Bought(), 0);
    EXPECT_EQ(Coins(), 4'999);
}

// A game that is killed on the way leaves what is in the file by then.
TEST_F(Shops, WritePriceAndGoodsAtOnce) {
    // Reads the file itself, because the values in memory change earlier.
    const auto stored = [] {
        std::string text;
        Files::Read(Files::InData("preferences.json"), text);
        return text;
    };
    const std::string before = stored();
    popup.Offer(Purchase{"Lamp", "lamp", 100, [&](Purchase::Paid) {
                             // The price is already off when install runs: 100,000 less 100.
                             EXPECT_EQ(Coins(), 99'900);
                             VehicleKeys::Fit("Lamp", 1, 12);
                             // Neither price nor goods are in the file yet. Had the price been
                             // written by itself, a game killed here would have lost the coins for
                             // nothing.
                             EXPECT_EQ(stored(), before);
                             return true;
                         }});
    popup.Buy();
    // Drops what is in memory, so that the checks below see what reached the file.
    Preferences::Forget();
    CurrencyManager::Instance->LoadMoney();
    EXPECT_EQ(Coins(), 99'900);
    EXPECT_EQ(VehicleKeys::Fitted("Lamp", 12), 1);
}

TEST_F(Shops, SellRimsAndTheirColourByThemselves) {
    RimsShop shop;
    shop.SetPlayer(&mod);
    shop.TryColour({1, 0, 0.25f});
    EXPECT_FALSE(shop.Wanted()) << "the first touch only shows it";
    // The same colour again: it is the number of touches that counts, not a change between them.
    shop.TryColour({1, 0, 0.25f});
    ASSERT_TRUE(shop.Wanted());
    // Choosing a model takes the colour off the offer, although it had been touched twice.
    shop.TryModel(1);
    EXPECT_EQ(shop.Wanted()->price, shop.rimsModelPrice);
    shop.Wanted()->install(Purchase::Paid::Advert);
    EXPECT_EQ(Colour(), "") << "nobody has paid for it";
    // Loads the rims from what was saved, so the meshes below prove the purchase and not the
    // preview.
    shop.Revert();
    std::vector<float> turns;
    for (const MeshRenderer* rim : truck.AllBelow<MeshRenderer>()) {
        EXPECT_EQ(rim->GetMesh()->Name(), "Five spokes");
        // Rounded, as angles out of a rotation are seldom exact.
        turns.push_back(std::round(EulerOf(rim->Owner().LocalRotation()).y));
    }
    EXPECT_THAT(turns, ElementsAre(0, 180)) << "each shows its face";

    shop.TryColour({1, 0, 0.25f});
    shop.TryColour({1, 0, 0.25f});
    shop.Wanted()->install(Purchase::Paid::Money);
    // 0.25 of 255 is 63.75, rounded to 64, which is 40 in hexadecimal.
    EXPECT_EQ(Colour(), "#FF0040");
    shop.Open();
    // Two touches would be enough for an offer, but the second one returns to the saved colour.
    shop.TryColour({0, 1, 0});
    shop.TryColour({1, 0, 0.25f});
    EXPECT_FALSE(shop.Wanted()) << "back to what it has";
    // The saved model goes and the rims are plain boxes again, as the fixture built them.
    shop.ResetRims();
    EXPECT_EQ(truck.Below<MeshRenderer>()->GetMesh(), UnitBox());
    EXPECT_FALSE(Preferences::Has(VehicleKeys::ModelRims(12)));
    EXPECT_EQ(Colour(), "#FF0040") << "which was bought by itself";
    shop.ResetColour();
    EXPECT_EQ(Colour(), "");
}

namespace {

// Two tabs that count what happens to them.
struct Tab : ShopTab {
    void Enter() override { ++entered; }
    void Leave() override { ++left; }
    std::optional<Purchase> Wanted() const override {
        // The test switches this on by hand in place of a real preview.
        if (!tried) return {};
        return Purchase{"Lamp", "lamp", 100, [](Purchase::Paid) { return true; }};
    }
    int entered = 0, left = 0;
    bool tried = false;
};
struct Screen : CustomCar {
    bool HasVehicle() const override { return true; }
    // Counting the calls shows whether a drawing was put off or done twice.
    void Draw() override { ++drawn; }
    int drawn = 0;
};

}  // namespace

TEST_F(Shops, AreNotDrawnAnewUnderAFinger) {
    auto& shown = screen.Add<Screen>();
    Tab &lamps = screen.Add<Tab>(), &rims = screen.Add<Tab>();
    // Lets OnStart run first. No popup was set, so the screen takes the fixture's, which sits on
    // the same object.
    World::Step();
    shown.Open(lamps);
    lamps.tried = true;
    shown.Redraw();
    EXPECT_TRUE(popup.Open());
    Input::PressButton(0, true);
    World::Step();
    // Counted with the button already down, so any later drawing would show.
    const int before = shown.drawn;
    shown.Redraw();  // an advert has been watched to its end
    World::Step();
    EXPECT_EQ(shown.drawn, before);
    Input::PressButton(0, false);
    World::Step();
    // One frame after the release makes up for it, and only once, since that Redraw clears the
    // flag.
    EXPECT_EQ(shown.drawn, before + 1);

    // The rims have nothing tried on, so the offer is empty and the popup closes.
    shown.Open(rims);
    EXPECT_EQ(lamps.left, 1) << "what was tried on is taken off";
    EXPECT_FALSE(popup.Open());
}
