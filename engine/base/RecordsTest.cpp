/*
 * Checks with small buses that records keep their address, outlive their removal while held, and
 * are copied with the list.
 */
#include "engine/base/Records.h"

#include <gtest/gtest.h>

#include <string>

namespace {

struct Bus {
    int uid = 0;
    std::string name;
};

Records<Bus> ThreeBuses() {
    Records<Bus> buses;
    for (int uid = 1; uid <= 3; uid++)
        buses.Add({.uid = uid});
    return buses;
}

TEST(Records, StayWhereTheyAreAndOutliveTheirSale) {
    Records<Bus> buses = ThreeBuses();
    Bus& second = buses[1];
    const std::shared_ptr<Bus> sold = buses.Hold(buses[0]);
    EXPECT_TRUE(buses.Remove(*sold));
    // The holder keeps the record alive, so it can still be passed here, though the list no longer
    // has it.
    EXPECT_FALSE(buses.Remove(*sold));
    // Enough to make the vector move its pointers to a larger place; the records themselves stay.
    for (int i = 0; i < 100; i++)
        buses.Add();

    EXPECT_EQ(&buses[0], &second);
    EXPECT_EQ(sold->uid, 1);
    EXPECT_EQ(buses.Hold(*sold), nullptr);
}

TEST(Records, CanChangeWhileACopyOfTheListIsWalked) {
    Records<Bus> buses = ThreeBuses();
    int visited = 0;
    for (const std::shared_ptr<Bus>& bus : buses.Held()) {
        visited += bus->uid;
        // Empties the list in the first round, yet the copy still gives 1 + 2 + 3 = 6.
        buses.clear();
    }
    EXPECT_EQ(visited, 6);
}

TEST(Records, ReadLikeAPlainList) {
    Records<Bus> buses = ThreeBuses();
    for (Bus& bus : buses)
        bus.name = "Jaya " + std::to_string(bus.uid);
    EXPECT_EQ(buses.Find([](const Bus& bus) { return bus.uid == 2; })->name, "Jaya 2");
    EXPECT_EQ(buses.Find([](const Bus& bus) { return bus.uid == 9; }), nullptr);
    EXPECT_EQ(std::ranges::max_element(buses, {}, &Bus::uid)->uid, 3);

    const Records<Bus> copy = buses;
    buses[0].name = "sold";
    EXPECT_EQ(copy[0].name, "Jaya 1");
}

}  // namespace
