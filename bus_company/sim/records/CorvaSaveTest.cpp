/*
 * Checks CorvaSave through its JSON text and its clock: reading an incomplete text leaves the
 * defaults in place, writing and reading back changes nothing, and days turn at midnight.
 */
#include "bus_company/sim/records/CorvaSave.h"

#include <gtest/gtest.h>

namespace {

TEST(CorvaSave, KeepsTheDefaultOfWhatAnOlderFileLacks) {
    CorvaSave save;
    const char*
        old = R"({"version":2,"buses":[{"uid":3,"interior":{"usb":true},"km":1.25},{"uid":4}],
        "books":[{"day":1}],"tierDay":[5],"charterOffers":null,"garageTheme":"gone"})";
    ASSERT_TRUE(FromJson(old, save));
    EXPECT_EQ(save.version, 2);
    EXPECT_EQ(save.adPromoDay, -999);
    // A shorter array fills only its first places; the others keep -1.
    EXPECT_EQ(save.tierDay, (std::array{5, -1, -1, -1}));
    EXPECT_EQ(save.books[0].cashStart, DayBook::Unset);
    EXPECT_EQ(save.buses[0].condition, 80);
    EXPECT_EQ(save.buses[0].interior->material, "fabric");
    EXPECT_FALSE(save.buses[1].interior) << "a bus without an interior must not get the usual one";
}

TEST(CorvaSave, KeepsEveryDigit) {
    CorvaSave save, read;
    save.lastSeenUtc = 639'344'016'123'456'789;
    save.minute = 5'256'000.0625000001;
    save.reputation = 4.15f;
    save.ledgerTrimmedCash = -9'007'199'254'740'993;  // more than a double can hold
    save.books.emplace_back();
    ASSERT_TRUE(FromJson(ToJson(save), read));
    EXPECT_EQ(read.lastSeenUtc, save.lastSeenUtc);
    EXPECT_EQ(read.minute, save.minute);
    EXPECT_EQ(read.reputation, save.reputation);
    EXPECT_EQ(read.ledgerTrimmedCash, save.ledgerTrimmedCash);
    // Equal texts also cover the fields not compared above, among them the book's cashStart and
    // cashEnd, which hold the lowest 64-bit number.
    EXPECT_EQ(ToJson(read), ToJson(save));
}

TEST(CorvaSave, BeginsItsDaysAtMidnight) {
    CorvaSave save;
    EXPECT_EQ(save.MinuteOfDay(), 360);
    save.minute = 1079.5;
    EXPECT_EQ(save.Day(), 0);
    EXPECT_EQ(save.MinuteOfDay(), 1439.5);
    // Minute 0 is six in the morning, so 1080 + 360 = 1440 is the first midnight.
    save.minute = 1080;
    EXPECT_EQ(save.Day(), 1);
    EXPECT_EQ(save.MinuteOfDay(), 0);
}

}  // namespace
