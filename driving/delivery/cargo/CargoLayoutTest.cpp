/*
 * Checks on plain boxes that LayOut fills a bed without overflowing it, stays under a roof and
 * stretches heaps over the bed, and that Mirror swaps layers. The kinds come from the CargoKinds
 * table that LayOut is used with, so changing a kind's size or layers there can fail the cases
 * here.
 */
#include "driving/delivery/cargo/CargoLayout.h"

#include <gtest/gtest.h>

namespace {

const CargoKind& Kind(std::string_view name) {
    // The name must be in the table, as the entry found is used at once.
    return *std::ranges::find(CargoKinds, name, &CargoKind::name);
}

TEST(CargoLayout, FillsTheBedAndNeverMore) {
    struct Case {
        const char* what;
        const char* cargo;
        bool overload;
        float3 piece, bed;  // as it was made; width, height and length
        int columns, rows, layers;
        float long_;  // the longer side of a piece on the bed
    };
    // For the sacks that lie across, 0.32 by 0.64 on a bed 2 by 3, straight gives 5 * 4 = 20 and
    // across 3 * 8 = 24.
    const Case cases[] = {
        {"boxes in three layers", "Cardboard Boxes", false, {1, 1, 1}, {2.1f, 0.4f, 4.2f}, 4, 8, 3,
            0.5f},
        {"overloaded they lie five deep", "Cardboard Boxes", true, {1, 1, 1}, {2.1f, 0.4f, 4.2f}, 4,
            8, 5, 0.5f},
        {"of a tie they stay straight", "Rice Sacks", false, {2, 0.5f, 1}, {1.3f, 0.4f, 1.3f}, 2, 3,
            4, 0.64f},
        {"across the bed more find room", "Rice Sacks", false, {1, 0.5f, 2}, {2, 0.4f, 3}, 3, 8, 4,
            0.64f},
        {"drums stand once, by their height", "Oil Drums", false, {0.6f, 0.88f, 0.6f}, {2, 0.4f, 4},
            3, 6, 1, 0.6f},
        {"more cement comes in larger stacks", "Cement", true, {1, 1, 1}, {2, 0.4f, 4}, 2, 4, 2,
            0.868f},
        {"what is too large is made smaller", "Furniture", false, {1, 1, 1}, {0.5f, 0.4f, 2}, 1, 3,
            1, 0.49f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const Bounds piece{c.piece / -2.0f, c.piece / 2.0f};
        const CargoLayout layout = LayOut(Kind(c.cargo), c.overload, piece, c.bed);
        EXPECT_EQ(layout.columns, c.columns);
        EXPECT_EQ(layout.rows, c.rows);
        EXPECT_EQ(layout.layers, c.layers);
        ASSERT_EQ(int(layout.slots.size()), c.columns * c.rows * c.layers);
        // Compares the longer side, which a turn does not change.
        EXPECT_NEAR(std::max(c.piece.x, c.piece.z) * layout.scale.x, c.long_, 1e-3f);
        for (const auto& [place, turn] : layout.slots) {
            EXPECT_LT(std::abs(place.x), c.bed.x / 2);
            EXPECT_LT(std::abs(place.z), c.bed.z / 2);
            EXPECT_GT(place.y, 0) << "a piece that was made round its middle stands on the floor";
        }
    }
}

// Overloaded or not: the roof of a box truck stays whole.
TEST(CargoLayout, NothingGoesThroughTheRoof) {
    constexpr float Roof = 2;
    const float3 bed(2.1f, 1.9f, 4.2f);
    const Bounds piece{{-0.5f, 0, -0.5f}, {0.5f, 1.2f, 0.5f}};
    for (const CargoKind& kind : CargoKinds) {
        SCOPED_TRACE(kind.name);
        const CargoLayout layout = LayOut(kind, true, piece, bed, Roof);
        // Made from 0 upwards, a piece has its underside at place.y, and the last slot lies in the
        // top layer.
        const float top = layout.slots.back().place.y + 1.2f * layout.scale.y;
        EXPECT_LT(top, Roof);
        // Guards against a layout that keeps clear of the roof by shrinking to almost nothing.
        EXPECT_GT(top, Roof / 4);
    }
}

TEST(CargoLayout, AHeapCoversTheBed) {
    const Bounds heap{{-0.5f, 0, -1}, {0.5f, 0.5f, 1}};
    // The second bed is wider than long, so the heap has to be turned there.
    for (const float3 bed : {float3(2, 0.5f, 4), float3(4, 0.5f, 2)}) {
        for (const bool overload : {false, true}) {
            const CargoLayout layout = LayOut(Kind("Sand"), overload, heap, bed);
            ASSERT_EQ(layout.slots.size(), 1);
            const auto& [place, turn] = layout.slots[0];
            // A quarter turn may make a side negative, hence the abs.
            const float3 size = glm::abs(turn * (heap.Size() * layout.scale));
            EXPECT_NEAR(size.x, 0.96f * bed.x, 1e-3f);
            EXPECT_NEAR(size.z, 0.96f * bed.z, 1e-3f);
            EXPECT_NEAR(size.y, bed.y * (overload ? 2.4f : 0.9f), 1e-3f);
            EXPECT_EQ(layout.Mirror(0), 0);
        }
    }
}

TEST(CargoLayout, TheLowestLayerIsTakenFromTheTopOfTheStack) {
    CargoLayout layout{.layers = 3, .perLayer = 6};
    // Mirror hands back the slot itself when the result is beyond the slots, so they have to
    // exist.
    layout.slots.resize(18);
    EXPECT_EQ(layout.Mirror(0), 12);
    EXPECT_EQ(layout.Mirror(13), 1);
    EXPECT_EQ(layout.Mirror(7), 7);
}

}  // namespace
