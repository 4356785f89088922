#include "engine/base/Json.h"

#include "engine/base/Records.h"

#include <gtest/gtest.h>

#include <array>
#include <deque>
#include <limits>
#include <map>

namespace {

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

struct Nothing {};
JSON_RECORD(Nothing)

TEST(Json, BringsBackWhatItWrote) {
    Company company;
    company.log = {"06:00  \"Jaya\" \\ founded\n\x01", "Tiếng Việt"};
    company.days = {true, false};
    Bus& bus = company.buses.Add(
        {.uid = 3, .price = std::numeric_limits<int64_t>::min(), .condition = 0.1f});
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
        EXPECT_EQ(ToJson(read, style), text);
        EXPECT_EQ(read.log, company.log);
        EXPECT_EQ(read.buses[0].minute, bus.minute);
        EXPECT_EQ(read.buses[0].price, bus.price);
    }
}

}  // namespace
