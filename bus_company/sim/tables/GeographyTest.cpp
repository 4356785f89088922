/*
 * Checks the table of towns and the lookups built on it: islands, provinces, road distances and
 * the towns on the way. The tests pin down the fallbacks as well as the hits, because callers get
 * a usable answer instead of an error for a name that is not on the map.
 */
#include "bus_company/sim/tables/Geography.h"

#include <gtest/gtest.h>

#include <set>

namespace {

TEST(Geography, KnowsEachTownOnce) {
    std::set<std::string_view> names;
    for (const Geography::City& city : Geography::Cities()) {
        names.insert(city.name);
        EXPECT_GT(city.place.x, 0) << city.name;
        EXPECT_LT(city.place.x, 1) << city.name;
        EXPECT_GT(city.place.y, 0) << city.name;
        EXPECT_LT(city.place.y, 1) << city.name;
    }
    // Both counts must agree: a town listed twice would leave the set smaller than the span.
    EXPECT_EQ(names.size(), 329);
    EXPECT_EQ(Geography::Cities().size(), 329);
    EXPECT_EQ(Geography::Cities().front().name, "Merak");
    EXPECT_EQ(Geography::Cities().back().name, "Pangururan");
}

TEST(Geography, KnowsTheIslands) {
    EXPECT_EQ(Geography::IslandOf("Banyuwangi"), "Java");
    EXPECT_EQ(Geography::IslandOf("Gilimanuk"), "Bali");
    EXPECT_EQ(Geography::IslandOf("Pontianak"), "Kalimantan");
    // Names are matched with their capitals, so this spelling is unknown and falls back to Java.
    EXPECT_EQ(Geography::IslandOf("pontianak"), "Java");
    EXPECT_EQ(Geography::IslandRank("Nusa Tenggara"), 3);
    EXPECT_EQ(Geography::IslandRank(""), 6);
    EXPECT_EQ(Geography::ProvinceOrder()[15].shortName, "Jatim");
}

TEST(Geography, MeasuresRoadsInStepsOfFive) {
    EXPECT_EQ(Geography::RoadKm("Surabaya", "Malang"), 105);
    EXPECT_EQ(Geography::RoadKm("Surabaya", "Surabaya"), 0);
    EXPECT_EQ(Geography::RoadKm("Surabaya", "Atlantis"), 0);
}

TEST(Geography, HasEveryTownOfItsItineraries) {
    for (const char* route : {"sby-mlg", "sby-slo", "sby-ygy", "sby-jkt", "sby-bdg"}) {
        EXPECT_GE(Geography::Via(route).size(), 4) << route;
        for (std::string_view town : Geography::Via(route))
            EXPECT_TRUE(Geography::CityNamed(town)) << town;
    }
    // An itinerary belongs to one direction; the reversed id finds none.
    EXPECT_TRUE(Geography::Via("mlg-sby").empty());
}

}  // namespace
