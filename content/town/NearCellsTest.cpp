#include "content/town/NearCells.h"

#include "content/town/Plots.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/Quality.h"
#include "engine/objects/TestScene.h"

namespace {

class NearHouses : public TestScene {
protected:
    void TearDown() override {
        TestScene::TearDown();
        Quality::SetLevel(1);
    }
};

// However many cars queue before them, on the lowest tier as well.
TEST_F(NearHouses, KeepTheirDoorsAndWindows) {
    constexpr float Away = 20;
    const auto yard = CargoPlaces().front().yard;
    const Cell cell{int2(glm::floor(float2(yard[3].x, yard[3].z) / CellSize)) + TownCells / 2};
    for (const int level : {0, 1, 2}) {
        SCOPED_TRACE(Quality::LevelNames[level]);
        Quality::SetLevel(level);
        Object& eye = World::ActiveScene().Add("Eye");
        eye.tag = "MainCamera";
        auto& camera = eye.Add<Camera>();
        camera.fieldOfView = 55;  // as one drives
        eye.SetPosition(cell.Middle() - float3(0, 0, CellSize / 2 + Away));

        Object& houses = World::ActiveScene().Add("Houses");
        houses.SetPosition(cell.Middle());
        auto& far = houses.Add("Far").Add<MeshRenderer>(UnitBox(), nullptr);
        houses.Add<DetailLevels>().levels = {{0.01f, {far}}};
        eye.Add<NearCells>().Add(cell, houses);
        World::Step();
        ASSERT_TRUE(houses.Child("Near"));

        DetailLevels::MostTriangles = 1;
        DetailLevels::ChooseAll(camera);
        EXPECT_TRUE(houses.Child("Near")->Get<MeshRenderer>()->InUse());
        EXPECT_FALSE(far.InUse());
        houses.DestroyNow();
        eye.DestroyNow();
    }
}

}  // namespace
