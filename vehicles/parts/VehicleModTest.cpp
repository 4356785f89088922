#include "vehicles/parts/VehicleMod.h"

#include "engine/base/Files.h"
#include "engine/objects/TestScene.h"
#include "vehicles/parts/VehicleCatalogue.h"
#include "vehicles/parts/VehicleKeys.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

std::string Photo(const char* name, int width, int height) {
    const std::vector<uint8_t> png = WritePng(PictureData::Filled(width, height, 0xFF0000FF));
    const std::string path = Files::InData(name);
    Files::Write(path, {reinterpret_cast<const char*>(png.data()), png.size()});
    return path;
}

}  // namespace

class VehicleModTest : public TestScene {
protected:
    VehicleMod& Vehicle(std::initializer_list<const char*> parts) {
        Object& mods = vehicle.Add("Mods");
        for (const char* part : parts)
            mods.Add(part);
        auto& mod = vehicle.Add<VehicleMod>();
        mod.VehicleID = 5;
        mod.LoadVariants();
        return mod;
    }
    std::vector<std::string> Shown() const {
        std::vector<std::string> shown;
        for (const Object* part : vehicle.Child("Mods")->Children()) {
            if (part->Active()) shown.push_back(part->name);
        }
        return shown;
    }

    Object& vehicle = World::ActiveScene().Add("Truck");
};

TEST_F(VehicleModTest, TellsPartsByTheirNames) {
    const VehicleMod& mod = Vehicle({"Spoiler_0", "Spoiler_10", "Spoiler_2", "Lamp_1", "Lamp_Bar_1",
        "Spoiler_x", "Spoiler_-1"});
    EXPECT_THAT(mod.AllModKeys(), ElementsAre("Spoiler", "Lamp", "Lamp_Bar"));
    EXPECT_THAT(mod.Variants("Spoiler"), ElementsAre(0, 2, 10));
    EXPECT_TRUE(mod.HasDefaultMod("Spoiler"));
    EXPECT_FALSE(mod.HasDefaultMod("Lamp"));
}

TEST_F(VehicleModTest, ShowsWhatIsPaidForAndElseWhatItWasBuiltWith) {
    VehicleMod& mod = Vehicle({"Spoiler_0", "Spoiler_1", "Spoiler_2", "Lamp_1"});
    EXPECT_THAT(Shown(), ElementsAre("Spoiler_0"));
    Preferences::SetInt(VehicleKeys::Selected("Spoiler", 5), 1);
    mod.LoadVariants();
    EXPECT_THAT(Shown(), ElementsAre("Spoiler_0")) << "chosen, but not paid for";

    VehicleKeys::Fit("Spoiler", 1, 5);
    VehicleKeys::Fit("Spoiler", 2, 5);
    EXPECT_EQ(Preferences::GetInt(VehicleKeys::Variant("Spoiler", 1, 5)), 0) << "given back";
    mod.PreviewVariant("Lamp", 1);
    mod.PreviewVariant("Spoiler", 1);
    EXPECT_THAT(Shown(), ElementsAre("Spoiler_1", "Lamp_1"));
    mod.ResetPreviewMods();
    EXPECT_THAT(Shown(), ElementsAre("Spoiler_2"));

    mod.RemoveVariant("Spoiler", 2);
    EXPECT_THAT(Shown(), ElementsAre("Spoiler_0"));
}

TEST_F(VehicleModTest, PaintsRimsAndGivesThemTheirOwnColourBack) {
    auto& wheel = vehicle.Add("Wheel").Add<MeshRenderer>(
        UnitBox(), std::vector{Material::Make("solid"), Material::Make("solid", {.name = "Rims"})});
    VehicleMod& mod = Vehicle({});
    mod.SetRimsColor({1, 0, 0.5f}, true);
    EXPECT_EQ(Preferences::GetText("RimsColor5"), "#FF0080");
    EXPECT_EQ(wheel.Overridden("_BaseColor", 1), float4(1, 0, 0.5f, 1));
    EXPECT_FALSE(wheel.Overridden("_BaseColor", 0));
    Preferences::Delete("RimsColor5");
    mod.LoadRimsColor();
    EXPECT_EQ(wheel.Overridden("_BaseColor", 1), float4(1));
}

TEST_F(VehicleModTest, WearsOneLiveryAndItsOwnersName) {
    const std::string photo = Photo("own.png", 8, 8);
    const Ref<Texture> built = Texture::Make(PictureData::Filled(1, 1), {.name = "Built"}),
                       sold = Texture::Make(PictureData::Filled(1, 1), {.name = "Sold"});
    VehicleCatalogue::liveries = {"Sold"};
    Preferences::SetText(VehicleKeys::Username, "RINA");

    auto& mod = vehicle.Add<VehicleMod>();
    mod.VehicleID = 5;
    mod.materialBody = Material::Make("paint");
    mod.materialGlass = Material::Make("paint");
    mod.builtLivery = mod.builtGlass = built;
    mod.plateFront = vehicle.Add("Plate").Add<WorldText>();
    mod.OnCreate();
    EXPECT_EQ(mod.plateFront->Words(), "RINA");

    const auto body = [&] { return mod.materialBody->GetTexture("_BaseMap"); };
    const auto glass = [&] { return mod.materialGlass->GetTexture("_BaseMap"); };
    Preferences::SetText(VehicleKeys::Livery(5), photo);
    mod.LoadVariants();
    EXPECT_EQ(body()->Width(), 8);
    EXPECT_EQ(glass(), body());
    Preferences::SetInt(VehicleKeys::LiveryReady(5), 0);
    mod.LoadVariants();
    EXPECT_EQ(body(), sold) << "one of the shop's wins";
    EXPECT_EQ(glass(), built) << "and leaves nothing of the other on the windows";
    Preferences::Delete(VehicleKeys::LiveryReady(5));
    Preferences::SetText(VehicleKeys::Livery(5), photo + ".gone");
    mod.LoadVariants();
    EXPECT_EQ(body(), sold) << "as it was";
    Preferences::Delete(VehicleKeys::Livery(5));
    mod.LoadVariants();
    EXPECT_EQ(body(), built);
    EXPECT_EQ(glass(), built);
    VehicleCatalogue::liveries.clear();
}

// Whoever pages through his trucks for an hour must not run out of memory.
TEST_F(VehicleModTest, ReadsAnOwnPictureOnceAndKeepsItSmall) {
    const std::string photo = Photo("large.png", 2500, 2500);
    Preferences::SetText(VehicleKeys::Livery(5), photo);
    const auto worn = [] {
        auto& mod = World::ActiveScene().Add("Truck").Add<VehicleMod>();
        mod.VehicleID = 5;
        mod.materialBody = Material::Make("paint");
        mod.LoadVariants();
        return mod.materialBody->GetTexture("_BaseMap");
    };
    EXPECT_EQ(worn()->Width(), 2048);
    const Ref<Texture> second = worn();
    EXPECT_EQ(worn(), second);
    EXPECT_EQ(second->Width(), 2048);

    Photo("large.png", 16, 16);
    EXPECT_EQ(worn()->Width(), 16) << "another picture in the same file";
}
