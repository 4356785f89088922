/*
 * Checks ToJson and FromJson against each other and against literal texts, using small records
 * declared here with JSON_RECORD. Bus mixes numbers, an enum, a text, holders, an array and a map,
 * and Company nests it in a list. Tyre has two numbers whose defaults are not zero, which shows
 * what reading has left alone. The tests go from round trips over key order and incomplete or
 * mismatched input to broken texts that must be refused.
 */
#include "engine/base/Json.h"

#include "engine/base/Records.h"

#include <gtest/gtest.h>

#include <array>
#include <deque>
#include <limits>
#include <map>

namespace {

// The gap before 7 makes a round trip fail if an enum were written by its position and not by its
// number.
enum class Fuel { Diesel, Gas = 7 };

struct Interior {
    std::string motif = "plain";
    bool usb = false;
};
JSON_RECORD(Interior, motif, usb)

struct Bus {
    int uid = -1;
    int64_t price = 0;
    float condition = 80;
    double minute = 0;
    Fuel fuel = Fuel::Diesel;
    std::string name;
    std::optional<Interior> interior;
    std::shared_ptr<Interior> spare;
    std::array<bool, 4> claimed{};
    std::map<std::string, int> seats;
};
JSON_RECORD(Bus, uid, price, condition, minute, fuel, name, interior, spare, claimed, seats)

struct Company {
    Records<Bus> buses;
    std::deque<std::string> log;
    std::vector<bool> days;
};
JSON_RECORD(Company, buses, log, days)

struct Tyre {
    int uid = -1;
    float wear = 80;
};
JSON_RECORD(Tyre, uid, wear)

struct Nothing {};
JSON_RECORD(Nothing)

TEST(Json, BringsBackWhatItWrote) {
    Company company;
    // Quote, backslash, newline and the control character 1 each take another branch of the
    // writer's escaping; the second string holds bytes above 127, which pass unescaped.
    company.log = {"06:00  \"Jaya\" \\ founded\n\x01", "Tiếng Việt"};
    company.days = {true, false};
    // bus is read again after the second Add below, so the test relies on Records keeping its
    // items in place.
    Bus& bus = company.buses.Add(
        {.uid = 3, .price = std::numeric_limits<int64_t>::min(), .condition = 0.1f});
    // Has more digits than a float or six fixed decimals would keep.
    bus.minute = 1234567.0000001;
    bus.fuel = Fuel::Gas;
    bus.interior = Interior{.motif = "batik", .usb = true};
    bus.claimed[2] = true;
    bus.seats = {{"2-2", 40}};
    company.buses.Add();

    for (const JsonStyle style : {JsonStyle::Compact, JsonStyle::Indented}) {
        const std::string text = ToJson(company, style);
        Company read;
        std::string error;
        ASSERT_TRUE(FromJson(text, read, &error)) << error << text;
        // Comparing a second writing covers the fields without an own check. It would miss a loss
        // that the first writing has already made, so the lines below compare with the source
        // itself.
        EXPECT_EQ(ToJson(read, style), text);
        EXPECT_EQ(read.log, company.log);
        EXPECT_EQ(read.buses[0].minute, bus.minute);
        EXPECT_EQ(read.buses[0].price, bus.price);
    }
}

TEST(Json, WritesKeysInTheirOrder) {
    EXPECT_EQ(ToJson(Interior{}), R"({"motif":"plain","usb":false})");
    EXPECT_EQ(ToJson(Company{}), R"({"buses":[],"log":[],"days":[]})");
    EXPECT_EQ(ToJson(Nothing{}), "{}");
    // Empty lists stay on one line even when indented, since Close starts a new line only after an
    // item.
    EXPECT_EQ(ToJson(Company{.log = {"a", "b"}}, JsonStyle::Indented),
        "{\n    \"buses\": [],\n    \"log\": [\n        \"a\",\n        \"b\"\n    ],\n    "
        "\"days\": []\n}");
}

TEST(Json, KeepsWhatTheTextDoesNotSay) {
    struct Case {
        const char *what, *text, *read;
    };
    // Values of the wrong kind are skipped and are no failure. 5.9 loses its fraction and becomes
    // 5, 5e300 stops at the largest int, and 1e99, which no float can hold, leaves wear at 80.
    const Case cases[] = {
        {"a missing key", R"({"uid": 5})", R"({"uid":5,"wear":80})"},
        {"an unknown key", R"({"new": {"a": [1, {"b": null}]}, "uid": 5})",
            R"({"uid":5,"wear":80})"},
        {"another order", R"({"wear": 1, "uid": 5})", R"({"uid":5,"wear":1})"},
        {"another kind of value", R"({"uid": "five", "wear": [1]})", R"({"uid":-1,"wear":80})"},
        {"nothing", R"({"uid": null, "wear": null})", R"({"uid":-1,"wear":80})"},
        {"a broken number for a whole one", R"({"uid": 5.9, "wear": 1e1})",
            R"({"uid":5,"wear":10})"},
        {"too large a number", R"({"uid": 5e300, "wear": 1e99})",
            R"({"uid":2147483647,"wear":80})"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Tyre tyre;
        std::string error;
        EXPECT_TRUE(FromJson(c.text, tyre, &error)) << error;
        EXPECT_EQ(ToJson(tyre), c.read);
    }
}

TEST(Json, KeepsAbsentRecordsAbsent) {
    Bus bus{.interior = Interior{}};
    ASSERT_TRUE(FromJson("{}", bus));
    EXPECT_TRUE(bus.interior);
    // A default Bus is written with null for interior. That null empties the optional, while a
    // missing key, as above, leaves it as it was.
    ASSERT_TRUE(FromJson(ToJson(Bus{}), bus));
    EXPECT_FALSE(bus.interior);
    EXPECT_FALSE(bus.spare);
}

TEST(Json, IsNotSpoiltByANumberThatIsNone) {
    // Both are written as null, which leaves a plain number alone, so read keeps its defaults 80
    // and 0.
    const Bus broken{.condition = NAN, .minute = -INFINITY};
    Bus read;
    ASSERT_TRUE(FromJson(ToJson(broken), read));
    EXPECT_EQ(read.condition, 80);
    EXPECT_EQ(read.minute, 0);
}

TEST(Json, ReadsEscapes) {
    std::string text;
    // The two halves d83d and de8c join into one character. The second d83d has no partner and
    // becomes the replacement character U+FFFD.
    ASSERT_TRUE(FromJson(R"("\u0041\/\n\ud83d\ude8c \ud83d!")", text));
    EXPECT_EQ(text, "A/\n🚌 \uFFFD!");
}

TEST(Json, RefusesBrokenTextAndChangesNothing) {
    std::string deep;
    // Each turn opens two levels, 200,000 in all and never closed. A reader that called itself for
    // each level without a limit could run out of stack here.
    for (int i = 0; i < 100'000; i++)
        deep += R"({"a":[)";
    const std::string broken[] = {"", "{", R"({"uid": 5)", R"({"uid": 5} x)", R"({"uid" 5})",
        R"({"uid": 5 "name": ""})", R"({"uid": 5,})", R"({,"uid": 5})", R"({"uid": -})",
        R"({"uid": nan})", R"({"name": "a)", R"({"name": "\x"})", R"({"name": "\u12"})",
        R"({uid: 5})", R"({"uid": 5])", "\xFF", deep};
    for (const std::string& text : broken) {
        Bus bus{.uid = 3};
        std::string error;
        EXPECT_FALSE(FromJson(text, bus, &error)) << text.substr(0, 50);
        // Several of the texts give uid 5 before they break, so a 3 here shows that a failed
        // reading does not leave the record half filled.
        EXPECT_EQ(bus.uid, 3);
        EXPECT_NE(error, "");
    }
}

}  // namespace
