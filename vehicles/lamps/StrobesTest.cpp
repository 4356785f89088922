/*
 * Steps the world by hand and checks which picture a strobe shows and in which order a panel
 * lights its lamps. Both tests set up what the component needs before it is enabled, because its
 * work starts there.
 */
#include "vehicles/lamps/Strobes.h"

#include "engine/base/Clock.h"
#include "engine/objects/TestScene.h"
#include "vehicles/lamps/MatrixLightController.h"

namespace {

class Flashing : public TestScene {
protected:
    Object& vehicle = World::ActiveScene().Add("Vehicle");
};

TEST_F(Flashing, StrobesShowThePictureOfTheMoment) {
    // Numbered from 1 without a gap, as the loader stops at the first one missing.
    for (int i = 1; i <= 8; ++i)
        Texture::Make(
            PictureData::Filled(1, 1), {.name = "Strobo/StroboAtas/" + std::to_string(i)});
    auto& lamp = vehicle.Add<MeshRenderer>(nullptr, Material::Make("unlit"));
    auto& strobe = vehicle.Add<StroboAtas>();
    ASSERT_EQ(strobe.loadedTextures.size(), 8u);
    for (int i = 0; i < 30; ++i) {
        World::Step(0.03f);
        // The same sum as in the lamp, with names from 1: at 0.45 s it is 9, so place 1 and
        // picture 2.
        const int wanted = int(Clock::Time() * 20) % 8 + 1;
        EXPECT_EQ(lamp.Materials()[0]->GetTexture("_BaseMap")->Name(),
            "Strobo/StroboAtas/" + std::to_string(wanted));
    }
    strobe.SetEnabled(false);
    EXPECT_EQ(lamp.Materials()[0]->GetTexture("_BaseMap")->Name(), "Strobo/StroboAtas/1");
}

TEST_F(Flashing, APanelOfLampsLightsOneAfterTheOther) {
    auto& panel = vehicle.Add("Panel");
    // Asleep until its lamps are in the list, so that the routine starts with all nine.
    panel.SetActive(false);
    auto& matrix = panel.Add<MatrixLightController>();
    for (int i = 0; i < 9; ++i)
        matrix.lights.push_back(panel.Add("Lamp").Add<MeshRenderer>());
    panel.SetActive(true);
    std::vector<int> seen;
    // 1.1 s in all: ten lamps at 0.1 s need one second, and the rest makes up for waits that end a
    // frame late.
    for (int i = 0; i < 110; ++i) {
        World::Step(0.01f);
        for (int lamp = 0; lamp < 9; ++lamp) {
            const auto glow = matrix.lights[size_t(lamp)]->Overridden("_EmissionColor");
            // A lamp stays lit for several steps but is noted once.
            if (glow && glow->x > 0 && (seen.empty() || seen.back() != lamp + 1))
                seen.push_back(lamp + 1);
        }
    }
    // An eleventh lamp may have been lit by now.
    seen.resize(10);
    EXPECT_EQ(seen, (std::vector{1, 3, 5, 6, 8, 2, 4, 5, 7, 9}));
}

}  // namespace
