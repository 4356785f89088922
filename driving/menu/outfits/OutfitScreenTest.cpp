/*
 * Plays a whole purchase through the real menus by pressing buttons by name: first a driver, then
 * a shirt for him. The fixture wires the menus together by hand, opens the character panel and
 * lets frames pass after each press, so the next step finds the redrawn buttons. Results are read
 * from the wallet, the saved preferences and the material on the previewed body.
 */
#include "driving/menu/outfits/OutfitScreen.h"

#include "app/wallet/CurrencyManager.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Probe.h"
#include "engine/objects/TestScene.h"

namespace {

// Who drives is found by what templates there are.
struct TwoDrivers : TestScene {
    TwoDrivers() {
        for (const char* name : {"Character/Agus", "Character/Budi"})
            AddTemplate(name, [](Object& body) {
                body.Add("Shirt").Add<MeshRenderer>(
                    UnitBox(), Material::Make("solid", {.name = "Hoodie_A"}));
            });
        AddTemplate("Pickup", [](Object&) {});
    }
};

// A player with 300,000 coins, and a red shirt for sale.
class OutfitScreenTest : public TwoDrivers {
protected:
    OutfitScreenTest() {
        // Both items fall to the Top slot by default. The database is static and would outlive the
        // test, hence the clearing in the destructor.
        Wardrobe::Database = {{.id = "own", .displayName = "Own", .price = 0, .isDefault = true},
            {.id = "red", .displayName = "Red", .price = 40'000}};
        wallet.coin = 300'000;
        wallet.SaveMoney();

        Scene& scene = World::ActiveScene();
        auto& menu = scene.Add("MenuManager").Add<MenuManager>();
        menu.vehicles = {{"Pickup", "Pickup", 0}};
        menu.SpawnPoint = scene.Add("SpawnPoint");
        Object& eye = scene.Add("Eye");
        eye.Add<Camera>();
        characters.menuManager = menu;
        characters.outfitMenu = outfits;
        outfits.characterMenu = characters;
        auto& screen = Canvas::Make("Canvas").Owner().Add<MenuScreen>();
        screen.menu = menu;
        screen.roadRoutes = menu.Owner().Add<RouteManager>();
        screen.view = eye.Add<FreeView>();
        auto& drivers = screen.Owner().Add<OutfitScreen>();
        drivers.characters = characters;
        drivers.outfits = outfits;
        drivers.menu = screen;
        // Set before the panel is opened below, so that its first drawing already goes to the
        // OutfitScreen.
        screen.drawCharacter = [&drivers](const auto& frame) { drivers.Draw(frame); };
        World::Step();
        menu.TombolCharacter();
        Wait();
    }
    ~OutfitScreenTest() override { Wardrobe::Database.clear(); }

    static void Wait() {
        for (int i = 0; i < 40; ++i)
            World::Step();
    }
    static void Press(const char* name) {
        EXPECT_TRUE(Probe(name).Press()) << name;
        Wait();
    }
    bool WearsRed() const {
        const auto* shirt = characters.PreviewObject->Below<MeshRenderer>();
        // A material that no item has touched has no mark in its name, so ItemOf gives an empty
        // text and this is false.
        return Wardrobe::ItemOf(shirt->Materials()[0]->Name()) == "red";
    }

    // Members are made in this order and before the constructor's body: outfits needs characters,
    // and the templates of the base class are there before either.
    CurrencyManager& wallet = World::ActiveScene().Add("Wallet").Add<CurrencyManager>();
    CharacterMenu& characters = World::ActiveScene().Add("Drivers").Add<CharacterMenu>();
    OutfitMenu& outfits = characters.Owner().Add<OutfitMenu>();
};

TEST_F(OutfitScreenTest, SellsADriverAndWhatHeWears) {
    Press("NextButton");
    Press("BuyButton");
    Press("PrevButton");
    EXPECT_FALSE(Probe("Buy").CanPress()) << "he looks at another one";
    Press("NextButton");
    Press("BuyButton");
    Press("Buy");
    EXPECT_TRUE(CharacterMenu::HasAccess(1));
    // The second driver costs 250,000: 300,000 less that leaves 50,000. The shirt at 40,000 later
    // brings it down to 10,000.
    EXPECT_EQ(wallet.coin, 50'000);

    Press("OutfitButton");
    Press("Item_red");
    EXPECT_TRUE(WearsRed());
    // Cancelling keeps the outfit panel open and just takes the shirt off, so the tile can be
    // pressed again at once.
    Press("Cancel");
    EXPECT_FALSE(WearsRed());
    Press("Item_red");
    Press("Buy");
    EXPECT_EQ(wallet.coin, 10'000);
    Press("BackButton");
    EXPECT_FALSE(WearsRed()) << "bought, and not yet chosen";

    Press("OutfitButton");
    Press("Item_red");
    Press("SelectButton");
    EXPECT_TRUE(WearsRed());
    // The key ends in the number of the slot, 0 for Top.
    EXPECT_EQ(Preferences::GetText("WardrobeEquip_Budi_0"), "red");
}

}  // namespace
