#include "bus_company/depot/yard/DepotYard.h"

#include <gtest/gtest.h>

using Garage = DepotYard;

namespace {

TEST(Slots, FillTheAnnexFirstAndThePlatformLast) {
    struct Case {
        int slot, place;
        float3 position;
        bool looksNorth;
    };
    const Case cases[] = {
        {0, 50, {-40, 0.02f, 28}, false},
        {5, 20, {-60.4f, 0.02f, 4}, true},
        {61, 81, {-196.8f, 0.02f, 4}, true},
        {62, 12, {-22, 0.02f, 28}, false},
        {70, 0, {-22, 0.02f, 4}, true},
        {79, 9, {17.6f, 0.02f, 4}, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.slot);
        EXPECT_EQ(Garage::Phys(c.slot), c.place);
        EXPECT_EQ(Garage::PhysOwner(c.place), c.slot);
        EXPECT_LT(glm::distance(Garage::SlotPos(c.slot), c.position), 1e-3f);
        EXPECT_EQ(Garage::RowA(c.slot), c.looksNorth);
        EXPECT_EQ(Garage::IsPeronSlot(c.slot), c.slot >= 70);
    }
}

TEST(Slots, SomePlacesBelongToNobody) {
    for (int place : {-3, 10, 11, 82})
        EXPECT_EQ(Garage::PhysOwner(place), -1);
    EXPECT_EQ(Garage::Phys(80), 80);
    EXPECT_EQ(Garage::Phys(-1), -1);
}

TEST(Slots, NoTwoBusesShareAPlace) {
    for (int a = 0; a < 80; ++a) {
        for (int b = 0; b < a; ++b)
            EXPECT_GT(glm::distance(Garage::SlotPos(a), Garage::SlotPos(b)), 4) << a << " " << b;
    }
}

TEST(Phase, RoundsItsCornersOff) {
    const auto phase = Garage::MakePhase({{0, 0, 0}, {0, 0, 20}, {10, 0, 20}}, 7, false, 8);
    ASSERT_EQ(phase.p.size(), 13u);
    EXPECT_FLOAT_EQ(phase.p[1].z, 20 - 7);
    EXPECT_NEAR(phase.Length(), 13 + 3.5f * std::numbers::pi_v<float> + 3, 0.05f);  // as an arc
    EXPECT_FLOAT_EQ(phase.Turn(0, 5), 0);
    EXPECT_NEAR(phase.Turn(5, 20), 90, 0.5f);
    EXPECT_NEAR(phase.PathSX(20, 9), phase.Length() - 1, 1e-3f);
    EXPECT_EQ(phase.PathSX(12, 9), -1);
}

TEST(Phase, GoesStraightOnBeyondItsEnds) {
    const auto phase = Garage::MakePhase({{0, 0.02f, 0}, {10, 0.02f, 0}}, 7, false, 8);
    EXPECT_EQ(phase.p.size(), 2u);
    EXPECT_EQ(phase.At(-5), float3(-5, 0.02f, 0));
    EXPECT_EQ(phase.At(4), float3(4, 0.02f, 0));
    EXPECT_EQ(phase.At(12), float3(12, 0.02f, 0));
}

}  // namespace
