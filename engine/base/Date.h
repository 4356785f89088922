#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A day and a time of the calendar.
class Date {
public:
    static constexpr int64_t TicksPerSecond = 10'000'000;
    static constexpr int64_t UnixStart = 621'355'968'000'000'000;  // 1970, in ticks

    Date() = default;  // the first moment of year 1
    Date(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static Date FromTicks(int64_t ticks);

    int64_t Ticks() const { return ticks; }  // 100 ns each, since year 1
    int Year() const;
    int Month() const;    // from 1
    int Day() const;      // from 1
    int Weekday() const;  // Sunday is 0
    int Hour() const;
    int Minute() const;
    int Second() const;
    int DayNumber() const;  // since year 1: two dates lie so many midnights apart as these differ

    Date AddDays(int days) const;
    Date AddMinutes(double minutes) const;

    auto operator<=>(const Date&) const = default;

private:
    int64_t ticks = 0;
};

// Patterns are made of yyyy, yy, MMMM, MMM, MM, dd, HH, mm and ss: "dd MMM yyyy". The names of
// months are those of the game's language.
std::string DateText(Date date, std::string_view pattern);
std::string DayText(Date date);  // "5", or "5." where that is how a day is written

// Reads what DateText has written in digits.
std::optional<Date> ReadDate(std::string_view text, std::string_view pattern);
