#include "car_wash/dirt/DirtGrid.h"

#include <gmock/gmock.h>

using Brush = DirtGrid::Brush;
using State = DirtGrid::SurfaceState;

namespace {

constexpr float3 Seat{0.1f, 0.7f, 0.3f}, Door{0.9f, 0.8f, 0.2f};

// A box of a car, with seats inside it.
DirtGrid Car() {
    DirtGrid car;
    car.Cover({{-0.9f, 0.2f, -2.1f}, {0.9f, 1.5f, 2.1f}}, 0.12f);
    for (float z = -2.1f; z <= 2.1f; z += 0.05f)
        for (float share = 0; share <= 1; share += 0.03f) {
            for (float side : {-0.9f, 0.9f})
                car.AddSurface({side, std::lerp(0.2f, 1.5f, share), z});
            car.AddSurface({std::lerp(-0.9f, 0.9f, share), 1.5f, z});
        }
    for (float z : {-2.1f, 2.1f})
        for (float x = -0.9f; x <= 0.9f; x += 0.05f)
            for (float y = 0.2f; y <= 1.5f; y += 0.05f)
                car.AddSurface({x, y, z});
    car.AddSurface(Seat);
    car.CloseSurface();
    car.Soil(0.95f, 7);
    return car;
}
void WashAll(DirtGrid& car, Brush brush, float seconds) {
    for (float z = car.profileZMin; z <= car.profileZMax; z += 0.1f)
        car.ApplyBand(brush, z, 0.4f, seconds);
}

}  // namespace

TEST(DirtGrid, BecomesCleanOnlyStepByStep) {
    DirtGrid car = Car();
    struct Step {
        Brush brush;
        State then;
        float clean, cleanTo;
    };
    const Step steps[] = {
        {Brush::PreWash, State::WetDirty, 0.35f, 0.65f},  // however long one sprays
        {Brush::Foam, State::FoamCovered, 0.35f, 0.65f},
        {Brush::Scrub, State::FoamCovered, 0.95f, 1},
        {Brush::Rinse, State::WetClean, 0.99f, 1},
        {Brush::Dry, State::DryClean, 0.99f, 1},
        {Brush::Polish, State::DryClean, 0.99f, 1},
    };
    EXPECT_EQ(car.State(), State::DryDirty);
    for (const Step& step : steps) {
        SCOPED_TRACE(int(step.brush));
        WashAll(car, step.brush, 3);
        EXPECT_GT(car.StageProgress(step.brush), 0.95f);
        EXPECT_EQ(car.State(), step.then);
        EXPECT_GE(car.Cleanliness(), step.clean);
        EXPECT_LE(car.Cleanliness(), step.cleanTo);
    }
    EXPECT_EQ(car.WorkCell(Brush::Polish), -1) << "nothing is left";
}

TEST(DirtGrid, CountsTheSkinAlone) {
    const DirtGrid car = Car();
    EXPECT_TRUE(car.IsSurface(car.CellIndex(Door)));
    EXPECT_FALSE(car.IsSurface(car.CellIndex(Seat))) << "it has skin all around and above";
    EXPECT_EQ(car.CellIndex({0, 5, 0}), -1);
    EXPECT_NEAR(car.ProfileTopAt(0.2f), 1.5f, 0.01f);
    EXPECT_NEAR(car.ProfileHalfWidthAt(0.2f), 0.9f, 0.01f);
}

TEST(DirtGrid, HasSpotsThatOnlyAHandRemoves) {
    struct Case {
        DirtGrid::DirtType type;
        int hits;
        float lowest, highest;  // of what is seen of the car
    };
    const Case cases[] = {
        {DirtGrid::Debu, 1, 0, 2},
        {DirtGrid::Lumpur, 2, 0, 0.55f},
        {DirtGrid::Burung, 1, 0.72f, 2},
        {DirtGrid::Banjir, 2, 0, 0.55f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(int(c.type));
        DirtGrid car = Car();
        car.Reshape(c.type, 5, 4);
        ASSERT_EQ(car.spots.size(), 4u);
        for (Brush brush : {Brush::Foam, Brush::Scrub, Brush::Rinse})
            WashAll(car, brush, 5);
        for (size_t i = 0; i < car.spots.size(); ++i) {
            const DirtGrid::Spot& spot = car.spots[i];
            const float height = (spot.local.y - car.bMin.y) / (1.5f - car.bMin.y);
            EXPECT_GE(height, c.lowest);
            EXPECT_LE(height, c.highest);
            for (size_t other = 0; other < i; ++other)
                EXPECT_GE(glm::distance(car.spots[other].local, spot.local), 0.9f);

            const int cell = spot.cells.front();
            EXPECT_FLOAT_EQ(car.dirt[cell], 0.82f) << "no brush gets below that";
            for (int hit = 1; hit <= c.hits; ++hit)
                EXPECT_EQ(car.HitSpot(int(i)), hit == c.hits);
            EXPECT_EQ(car.dirt[cell], 0);
            EXPECT_FALSE(car.HitSpot(int(i)));
        }
        EXPECT_EQ(car.SpotsCleaned(), 4);
        EXPECT_FALSE(car.HitSpot(9));
    }
}

TEST(DirtGrid, IsWashedWhereTheToolIs) {
    DirtGrid car = Car();
    EXPECT_EQ(car.ApplyAt(Brush::Foam, {0, 0.8f, 30}, 0.5f, 1), 0);
    EXPECT_GT(car.ApplyAt(Brush::Foam, Door, 0.5f, 1), 0);
    EXPECT_GT(car.foam[car.CellIndex(Door)], 0.8f);
    EXPECT_EQ(car.foam[car.CellIndex(Door * float3(-1, 1, 1))], 0) << "the other side";

    DirtGrid lower = Car();
    lower.ApplyBand(Brush::Foam, 0, 0.4f, 1, DirtGrid::UpperBody);
    EXPECT_EQ(lower.foam[lower.CellIndex({0.9f, 0.4f, 0})], 0);
    EXPECT_GT(lower.foam[lower.CellIndex({0, 1.5f, 0})], 0.5f);
}
