/*
 * Checks the wardrobe without any menu, on bodies put together from three named pieces. One test
 * follows what is saved for each character and what happens when an item is not, or no longer,
 * owned. The other follows the materials themselves: how a variant is coloured, that it is reused,
 * and that the original returns.
 */
#include "driving/menu/outfits/Wardrobe.h"

#include "engine/base/Preferences.h"
#include "engine/objects/TestScene.h"

namespace {

class WardrobeTest : public TestScene {
protected:
    void SetUp() override {
        TestScene::SetUp();
        // "red" and "brown" keep the usual price of 10,000 and so begin locked, while "own" is
        // free and the default for Top. Hair has no default.
        Wardrobe::Database = {
            {.id = "own", .price = 0, .isDefault = true},
            {.id = "red", .tint = {1, 0, 0, 1}},
            {.id = "brown", .slot = WardrobeSlot::Hair, .tint = {0.5f, 0.25f, 0, 1}},
        };
    }
    Object& Somebody(const char* name) {
        Object& body = World::ActiveScene().Add(name);
        const auto wear = [&](const char* material) {
            const Ref<Material> cloth = Material::Make("solid", {.name = material});
            // Grey and partly transparent, so that tinting, dyeing and the kept alpha give
            // different numbers.
            cloth->Set("_BaseColor", Colour{0.5f, 0.5f, 0.5f, 0.75f});
            body.Add(material).Add<MeshRenderer>(UnitBox(), cloth);
        };
        wear("Hoodie_A");
        wear("Budi_Hair");
        wear("Denim_pants_02");
        return body;
    }
    static Ref<Material> On(const Object& body, const char* part) {
        return body.Child(part)->Get<MeshRenderer>()->Materials()[0];
    }
};

TEST_F(WardrobeTest, KeepsAnOutfitForEachCharacter) {
    // One name carries the suffix of a spawned copy, which must not get into the key.
    Object &budi = Somebody("Budi(Clone)"), &siti = Somebody("Siti");
    const WardrobeItem& red = *Wardrobe::Find("red");
    Wardrobe::Equip(red, &budi);
    EXPECT_EQ(Wardrobe::GetEquipped(WardrobeSlot::Top, &budi)->id, "own") << "not bought yet";

    Wardrobe::Unlock(red);
    Wardrobe::Equip(red, &budi);
    // This goes under the key without a name. Siti, who has nothing saved, must not take it for
    // hers.
    Wardrobe::Equip(red);  // on nobody
    EXPECT_EQ(Preferences::GetText("WardrobeEquip_Budi_0"), "red");
    EXPECT_EQ(Wardrobe::GetEquipped(WardrobeSlot::Top, &budi)->id, "red");
    EXPECT_EQ(Wardrobe::GetEquipped(WardrobeSlot::Top, &siti)->id, "own");

    // The choice saved for Budi still says "red", but the deed no longer holds, so he falls back
    // to the default.
    Preferences::SetText("Wardrobe_red_Check", "by hand");
    EXPECT_EQ(Wardrobe::GetEquipped(WardrobeSlot::Top, &budi)->id, "own");
}

TEST_F(WardrobeTest, DressesByMaterialAndGivesTheOldOneBack) {
    Object& body = Somebody("Budi");
    const Ref<Material> own = On(body, "Hoodie_A");
    const WardrobeItem *red = Wardrobe::Find("red"), *brown = Wardrobe::Find("brown");
    Wardrobe::Apply(&body, red, WardrobeSlot::Top);
    Wardrobe::Apply(&body, brown, WardrobeSlot::Hair);

    const Ref<Material> worn = On(body, "Hoodie_A");
    EXPECT_EQ(worn->Name(), "Hoodie_A [W]red");
    // The tint is multiplied in: 0.5 times 1, 0 and 0. Multiplied likewise, the brown hair would
    // be 0.25, 0.125, 0 instead of the tint itself.
    EXPECT_EQ(worn->GetColour("_BaseColor"), (Colour{0.5f, 0, 0, 0.75f})) << "on top of its colour";
    EXPECT_EQ(On(body, "Budi_Hair")->GetColour("_BaseColor"), (Colour{0.5f, 0.25f, 0, 0.75f}))
        << "hair is dyed";

    Wardrobe::Apply(&body, red, WardrobeSlot::Top);
    // It is the very same material, not one made anew or tinted a second time.
    EXPECT_EQ(On(body, "Hoodie_A"), worn);
    EXPECT_TRUE(Wardrobe::HasSlot(&body, WardrobeSlot::Pants));
    EXPECT_FALSE(Wardrobe::HasSlot(&body, WardrobeSlot::Shoes));
    // Nothing was equipped, so this takes the try-on off again.
    Wardrobe::Apply(&body);
    EXPECT_EQ(On(body, "Hoodie_A"), own);
}

}  // namespace
