#include "bus_company/bodywork/CorvaSeatKit.h"
#include "bus_company/garage/rules/CorvaKaroseri.h"
#include "content/garage/FloorMirror.h"
#include "content/garage/GarageScene.h"
#include "content/garage/chassis/Chassis.h"
#include "content/garage/chassis/ChassisShape.h"
#include "content/garage/hall/Hall.h"
#include "engine/drawing/Quality.h"

#include <gmock/gmock.h>

namespace {

// All that can be bought is there, and a floor with seats can stand on it.
TEST(Chassis, CarryTheSeatsThatAreOrdered) {
    Scenes::SetTable({{"Dealer", "Dealer", [](Scene&) {},
        [] {
            AddChassisTemplates();
            return ChassisAssets();
        }}});
    ASSERT_TRUE(Scenes::LoadNow("Dealer"));
    for (const ChassisDef& sold : CorvaKaroseri::Chassis()) {
        SCOPED_TRACE(sold.id);
        const ChassisShape* shape = ChassisShapeOf(sold.id);
        ASSERT_TRUE(shape && HasTemplate("Corva/Sasis/" + sold.id));
        EXPECT_EQ(sold.axles, shape->tagAxle != 0 ? 3 : 2);
        EXPECT_NEAR(
            shape->frontAxle - shape->drivenAxle, std::min(sold.wheelbase, 6350) / 1000.0f, 0.01f);

        const CorvaSeatKit::WheelInfo& wheels = CorvaSeatKit::Wheels.at(sold.id);
        const auto inArch = [&](float axle, int arch) {
            constexpr float Tyre = 0.5f;
            return axle - Tyre >= wheels.arches[2 * arch] &&
                   axle + Tyre <= wheels.arches[2 * arch + 1];
        };
        EXPECT_TRUE(inArch(shape->frontAxle, 0));
        EXPECT_TRUE(inArch(shape->drivenAxle, 1));
        if (shape->tagAxle != 0) EXPECT_TRUE(inArch(shape->tagAxle, 1));

        const MeshData& mesh = Mesh::Named("Corva/Sasis/" + sold.id)->Data();
        const float floor = wheels.tireTop + 0.3f, front = BoundsOf(mesh).high.z - 2.05f;
        float highest = 0;
        for (const float3& place : mesh.positions) {
            ASSERT_TRUE(std::isfinite(place.x + place.y + place.z));
            if (place.z < front) highest = std::max(highest, place.y);
        }
        EXPECT_LT(highest, floor - 0.06f) << "sticks through the floor";
    }
    World::Clear();
}

// The camera goes as far as 18 m, low over the floor.
TEST(Hall, LeavesRoomForTheCamera) {
    constexpr float HighestView = 6;
    for (const MeshData& mesh : {MakeHallWalls(), MakeHallThings()}) {
        float nearest = HallHalf;
        for (const float3& place : mesh.positions) {
            if (place.y < HighestView) nearest = std::min(nearest, std::hypot(place.x, place.z));
        }
        EXPECT_GE(nearest, 18);
    }
}

// On a machine that turns out too slow, what nobody can see through the floor costs nothing either.
TEST(Hall, IsNoLongerMirroredOnTheLowestLevel) {
    Quality::SetLevel(2);
    Scene& scene = World::AddScene("Hall", "", [](Scene&) {});
    Object& hall = scene.Add("Hall");
    Object& bus = scene.Add("Bus");
    bus.Add<MeshRenderer>(UnitBox(), std::vector{Material::Shared("solid", "Solid")});
    Object& floor = scene.Add("Floor");
    auto& mirror = floor.Add<FloorMirror>();
    mirror.surroundings = hall;
    mirror.mirrored = bus;
    World::Step();
    EXPECT_TRUE(hall.Active() && floor.Below<MeshRenderer>());

    Quality::SetLevel(0);
    World::Step();
    EXPECT_FALSE(hall.Active() || floor.Below<MeshRenderer>());
    World::Clear();
    Quality::SetLevel(1);
}

}  // namespace
