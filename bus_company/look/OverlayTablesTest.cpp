/*
 * Checks the wording of the weekday masks and counts how the game's towns spread over zoom steps
 * and label sides. The counts run over the whole city data, so adding a town there or moving one
 * between lists changes the numbers expected here.
 */
#include "bus_company/look/OverlayTables.h"

#include "bus_company/sim/tables/Geography.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::Pair;

TEST(OverlayTables, WriteDaysFromMondayOn) {
    struct Case {
        int mask;
        const char* text;
    };
    const Case cases[] = {
        {0, "Every day"},
        {127, "Every day"},
        {62, "Mon–Fri"},
        {65, "Sat–Sun"},
        {3, "Mon, Sun"},
        {63, "Mon, Tue, Wed, Thu, Fri, Sun"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(OverlayTables::DaysText(c.mask), c.text) << c.mask;
}

// Each name in the lists must be that of a town, or these would be fewer.
TEST(OverlayTables, NameMoreTownsTheNearerTheMapIs) {
    // Ordered maps, so the pairs below must stand in rising order of step and of Side.
    std::map<int, int> towns;
    std::map<OverlayTables::Side, int> moved;
    for (const Geography::City& city : Geography::Cities()) {
        towns[OverlayTables::LabelledFrom(city.name)]++;
        moved[OverlayTables::LabelSide(city.name)]++;
    }
    // Both lines add up to the same 329 towns.
    EXPECT_THAT(towns, ElementsAre(Pair(0, 17), Pair(2, 82), Pair(3, 175), Pair(5, 55)));
    using enum OverlayTables::Side;
    EXPECT_THAT(moved, ElementsAre(Pair(Usual, 299), Pair(Left, 4), Pair(Right, 5), Pair(Below, 11),
                           Pair(Above, 10)));
    EXPECT_EQ(OverlayTables::LabelledFrom("Lamongan"), 5);
}

}  // namespace
