#include "content/car_wash/Layout.h"
#include "content/car_wash/Pieces.h"
#include "engine/base/Bounds.h"

#include <gtest/gtest.h>

namespace {

// Where customers drive, as wide as a car and as high as a minibus.
std::vector<Bounds> Ways() {
    using namespace layout;
    constexpr float CarHalf = 1.15f, Low = 0.35f, High = 1.95f;
    std::vector<Bounds> ways;
    const auto add = [&](float west, float south, float east, float north) {
        ways.push_back({{west, Low, south}, {east, High, north}});
    };
    add(-30 - CarHalf, Kerb, -30 + CarHalf, -24);
    add(-30, -24 - CarHalf, 18, -24 + CarHalf);
    add(-6, 20 - CarHalf, 34, 20 + CarHalf);
    add(34 - CarHalf, Kerb, 34 + CarHalf, 20);
    for (float x : BayX)
        add(x - CarHalf, -24, x + CarHalf, 20);
    add(HandWashX - CarHalf, Kerb, HandWashX + CarHalf, HandWash.z);
    add(HandWashX, HandWash.z - CarHalf, 34, HandWash.z + CarHalf);
    return ways;
}

TEST(AutoWash, KeepsTheWaysOfItsCustomersFree) {
    struct Piece {
        const char* name;
        MeshData mesh;
        std::vector<float3> places{float3(0)};
    };
    const std::vector<float3> bays{{-6, 0, 0}, {6, 0, 0}, {18, 0, 0}};
    const Piece pieces[] = {{"lounge", MakeGuestLounge()}, {"café", MakeCafe()},
        {"vacuums", MakeVacuums()}, {"walls", MakeWashWalls()}, {"sign", MakeSignFrame()},
        {"pylon", MakePylon()}, {"power line", MakePowerLine()}, {"neighbours", MakeShopRow()},
        {"gardens", MakeWashGardens()}, {"fountain", MakeFountain(), {FountainPlace}},
        {"pennants", MakePennants()}, {"flags", MakeFeatherFlags()},
        {"string lights", MakeStringLights()}, {"bubbles", MakeGiantBubbles()},
        {"station", MakeUpgradeStation(), {{0, 0, -14.2f}}}, {"roof", MakeBayFrame(), bays},
        {"panes", MakeBayGlass(), bays}};
    for (const Piece& piece : pieces) {
        bool blocks = false;
        for (size_t i = 0; i < piece.mesh.indices.size(); i += 3) {
            for (const float3 place : piece.places) {
                Bounds triangle{float3(INFINITY), float3(-INFINITY)};
                for (size_t corner = i; corner < i + 3; ++corner)
                    triangle.Include(place + piece.mesh.positions[piece.mesh.indices[corner]]);
                blocks |= std::ranges::any_of(Ways(), [&](const Bounds& way) {
                    return glm::all(glm::lessThan(triangle.low, way.high)) &&
                           glm::all(glm::greaterThan(triangle.high, way.low));
                });
            }
        }
        EXPECT_FALSE(blocks) << "The " << piece.name << " stands in the way";
    }
}

}  // namespace
