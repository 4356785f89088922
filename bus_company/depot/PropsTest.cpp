#include "bus_company/depot/CorvaLevelVariant.h"
#include "bus_company/depot/CorvaShedRoof.h"
#include "bus_company/sim/TestCompany.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/World.h"

namespace {

class Props : public TestCompany {
protected:
    void TearDown() override { World::Clear(); }
};

TEST_F(Props, OfOneLevelGoWithTheNext) {
    auto& variant = World::ActiveScene().Add("Variant").Add<CorvaLevelVariant>();
    variant.minLevel = 1;
    variant.maxLevel = 2;
    const Object& tent = variant.Owner().Add("Tent");
    for (int level : {0, 1, 2, 3, 2}) {
        SCOPED_TRACE(level);
        sim.S.garageLevel = level;
        World::Step(0.6f);
        EXPECT_EQ(tent.Active(), level == 1 || level == 2);
    }
}

TEST_F(Props, TheShedRoofIsSeenThroughFromAbove) {
    Object& shed = World::ActiveScene().Add("Roof");
    shed.SetPosition({0, 9, 16});
    shed.SetScale({50, 1, 40});
    auto& sheets = shed.Add<MeshRenderer>(UnitBox(), Material::Make("solid"));
    auto& roof = shed.Add<CorvaShedRoof>();
    roof.roof = sheets.Materials()[0];
    roof.roofFade = Material::Make("letters");

    Object& eye = World::ActiveScene().Add("Eye");
    eye.tag = "MainCamera";
    eye.Add<Camera>();
    struct Case {
        const char* from;
        float height, pitch;
        bool seenThrough;
    };
    for (const Case& c : {Case{"high above, looking down", 23, 40, true},
             {"high above, looking level", 23, 0, false}, {"on the ridge", 11.2f, 40, false},
             {"the yard", 1.7f, 5, false}, {"above again", 23, 40, true}}) {
        SCOPED_TRACE(c.from);
        eye.SetPose({0, c.height, 15.9f}, Euler(c.pitch, 0));
        World::Step(0.2f);
        EXPECT_EQ(sheets.Materials()[0], c.seenThrough ? roof.roofFade : roof.roof);
    }
}

}  // namespace
