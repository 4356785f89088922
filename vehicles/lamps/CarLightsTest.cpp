/*
 * Checks how lamps and the scene answer to night. The tests switch the hour by hand with
 * CarWashLighting::Apply and read back what it left on materials, overrides and sky settings.
 * CarLights hears of the change through NightChanged, which belongs to the class and not to one
 * object, as does the Night flag.
 */
#include "vehicles/lamps/CarLights.h"

#include "engine/objects/TestScene.h"
#include "places/light/CarWashLighting.h"

namespace {

class Lamps : public TestScene {
protected:
    Object& car = World::ActiveScene().Add("Car");
    Ref<Material> paint = Material::Make("solid", {.name = "Lamp"});

    MeshRenderer& AddPart(const char* name) {
        return car.Add(name).Add<MeshRenderer>(UnitBox(), paint);
    }
};

TEST_F(Lamps, GlowByNight) {
    paint->Set("_BaseColor", Colour{1, 0.2f, 0.2f, 1});
    // The name decides: the first is taken for a lamp, while "LampChrome" keeps its paint although
    // its name begins with "Lamp".
    MeshRenderer &lamp = AddPart("Lampu_Depan"), &body = AddPart("Body"),
                 &rim = AddPart("LampChrome");
    auto& lights = car.Add<CarLights>();
    auto& hour = World::ActiveScene().Add("Lighting").Add<CarWashLighting>();

    hour.Apply(true);
    const Ref<Material> glowing = lamp.Materials()[0];
    EXPECT_EQ(glowing->Name(), "Lamp_Night");
    // The glow is the base colour times 2.2: red 1 gives 2.2, green 0.2 gives 0.44.
    EXPECT_FLOAT_EQ(glowing->GetColour("_EmissionColor").r, 2.2f);
    EXPECT_FLOAT_EQ(glowing->GetColour("_EmissionColor").g, 0.44f);
    EXPECT_EQ(body.Materials()[0], paint);
    EXPECT_EQ(rim.Materials()[0], paint);
    // Asking again for the same source must give the same copy, or cars would not share it.
    EXPECT_EQ(CarLights::Glow(paint), glowing);

    // What sleeps hears nothing, and catches up when it wakes.
    lights.SetEnabled(false);
    // Disabling has dropped the subscription, so the lamp still glows by day until OnEnable.
    hour.Apply(false);
    EXPECT_EQ(lamp.Materials()[0], glowing);
    lights.SetEnabled(true);
    EXPECT_EQ(lamp.Materials()[0], paint);
}

TEST_F(Lamps, ShineWithTheirOwnPicture) {
    const Ref<Material> lens = Material::Make("textured", {.name = "Lens"});
    lens->Set("_BaseMap", Texture::Make(PictureData::Filled(1, 1, 0xFF3DA3E8)));
    const Ref<Material> glowing = CarLights::Glow(lens);
    EXPECT_EQ(glowing->GetTexture("_EmissionMap"), lens->GetTexture("_BaseMap"));
    EXPECT_FLOAT_EQ(glowing->GetColour("_EmissionColor").r, 2.2f);
}

TEST_F(Lamps, TheSceneChangesWithTheHour) {
    auto& hour = World::ActiveScene().Add("Lighting").Add<CarWashLighting>();
    hour.dayOnly = World::ActiveScene().Add("By day");
    hour.nightOnly = World::ActiveScene().Add("By night");
    hour.nightGlow = {&AddPart("Sign"), nullptr, &AddPart("Window")};
    hour.nightGlowColor = {Colour{0.5f, 0, 0, 1}};
    SkySettings& sky = World::ActiveScene().Settings<SkySettings>();
    sky.wet = 0.7f;

    int changes = 0;
    const Subscription heard = CarWashLighting::NightChanged.Listen([&](bool) { ++changes; });
    hour.Apply(true);
    hour.Apply(true);
    // A repeated hour is announced again, so listeners must bear hearing the same value twice.
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(sky.picture, "night");
    EXPECT_EQ(sky.wet, 0.7f);  // the rain goes on
    EXPECT_FALSE(hour.dayOnly->Active());
    EXPECT_TRUE(hour.nightOnly->Active());
    // The only colour in the list goes to the first renderer: 0.5 times 1.6 is 0.8, and alpha 1
    // becomes 1.6. The third has no colour at its place and glows plain 1.6; the null between them
    // is skipped.
    EXPECT_EQ(hour.nightGlow[0]->Overridden("_EmissionColor"), float4(0.8f, 0, 0, 1.6f));
    EXPECT_EQ(hour.nightGlow[2]->Overridden("_EmissionColor"), float4(1.6f));

    // Night is static and would outlive the scene if its owner's end did not clear it.
    hour.Owner().DestroyNow();
    EXPECT_FALSE(CarWashLighting::Night);
}

}  // namespace
