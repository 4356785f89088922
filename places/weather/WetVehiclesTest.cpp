/*
 * Takes standing buses through rain and dry time in small steps and reads the overrides that
 * WetVehicles leaves on their renderers.
 */
#include "places/weather/WetVehicles.h"

#include "engine/objects/TestScene.h"

namespace {

class WetVehiclesTest : public TestScene {
protected:
    MeshRenderer& AddBus(float x) {
        Object& bus = vehicles.Add("Bus_1");
        bus.SetPosition({x, 0, 0});
        // Slot 0 is paint, slot 1 is kept dry by its name, slot 2 is glass.
        return bus.Add("Body").Add<MeshRenderer>(
            UnitBox(), std::vector{Material::Make("paint", {.name = "Body_exec"}),
                           Material::Make("solid", {.name = "Tyres"}), Material::Make("glass")});
    }

    void Pass(float seconds, float water) {
        for (; seconds > 0; seconds -= 0.05f) {
            // The world steps first, as wet.Step takes the frame's time from Clock.
            World::Step(0.05f);
            wet.Step(vehicles.Children(), roofs, water, {0, 3, -20});
        }
    }

    static float Gloss(const MeshRenderer& bus) {
        return bus.Overridden("_Smoothness", 0).value_or(float4(0)).x;
    }

    Scene& scene = World::ActiveScene();
    Object& vehicles = scene.Add("Vehicles");
    Roofs roofs;
    WetVehicles wet;
};

TEST_F(WetVehiclesTest, PaintIsSoakedInSecondsAndDriesWithinAMinute) {
    const MeshRenderer& bus = AddBus(0);
    // Seen dry first, so that the rain soaks the bus over time; one that arrives in rain is wet at
    // once.
    Pass(1, 0);
    EXPECT_FALSE(bus.HasOverrides(0));
    // Half of the 8 seconds that soaking takes.
    Pass(4, 1);
    const float half = Gloss(bus);
    Pass(6, 1);
    EXPECT_GT(half, 0.6f);
    EXPECT_GT(Gloss(bus), half);
    EXPECT_NEAR(Gloss(bus), 0.9f, 0.01f);
    EXPECT_FALSE(bus.HasOverrides(1)) << "tyres";
    EXPECT_FALSE(bus.HasOverrides(2)) << "glass";
    Pass(30, 0);
    EXPECT_TRUE(bus.HasOverrides(0));
    // With these 35 the dry time is 65 seconds, past the 60 that a soaked vehicle needs.
    Pass(35, 0);
    EXPECT_FALSE(bus.HasOverrides(0));
}

TEST_F(WetVehiclesTest, WhoStandsUnderARoofStaysDry) {
    Object& canopy = scene.Add("Kanopi");
    canopy.SetPosition({50, 5, 0});
    canopy.SetScale({20, 0.4f, 20});
    canopy.Add<MeshRenderer>(UnitBox(), nullptr);
    roofs.Scan(float3(0));
    const MeshRenderer &inside = AddBus(50), &outside = AddBus(0);
    Pass(1, 1);
    EXPECT_FALSE(inside.HasOverrides(0));
    EXPECT_NEAR(Gloss(outside), 0.9f, 0.01f) << "who arrives in the rain is wet already";
}

TEST_F(WetVehiclesTest, ANewLiveryIsWetToo) {
    MeshRenderer& bus = AddBus(0);
    Pass(1, 1);
    // Paint moves from slot 0 to slot 1 while the wetness stays 1, so it is the changed look alone
    // that leads to Show.
    bus.SetMaterials({Material::Make("glass"), Material::Make("paint", {.name = "Body_new"})});
    Pass(1, 1);
    EXPECT_FALSE(bus.HasOverrides(0));
    EXPECT_TRUE(bus.HasOverrides(1));
}

}  // namespace
