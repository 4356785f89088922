/*
 * Stores a moment as one count of ticks since year 1 and works out the calendar parts whenever
 * they are asked for. Years, months and days go through the calendar of std::chrono, which counts
 * from 1970, while the time of day is plain division. DateText and ReadDate walk a pattern run by
 * run with the same RunLength, so that digits written with a pattern can be read back with it.
 */
#include "engine/base/Date.h"

#include "engine/base/Culture.h"
#include "engine/base/Round.h"

#include <charconv>
#include <chrono>

namespace {

constexpr int64_t TicksPerMinute = 60 * Date::TicksPerSecond;
constexpr int64_t TicksPerDay = 24 * 60 * TicksPerMinute;
// 719162 days lie between the first day of year 1 and 1970; it shifts day numbers to and from the
// count of std::chrono.
constexpr int UnixStartDay = Date::UnixStart / TicksPerDay;

std::chrono::year_month_day DayOf(Date date) {
    return std::chrono::sys_days(std::chrono::days(date.DayNumber() - UnixStartDay));
}

// The letters of a pattern come in runs, such as "yyyy". Anything else stands for itself.
size_t RunLength(std::string_view pattern) {
    if (std::string_view("yMdHms").find(pattern[0]) == std::string_view::npos) return 1;
    // A run that reaches the end of the pattern gives npos, which the minimum turns into the
    // remaining size.
    return std::min(pattern.find_first_not_of(pattern[0]), pattern.size());
}

// Fills up but never cuts: 5 at length 2 gives "05", while 123 at length 2 stays "123".
std::string Padded(int number, size_t length) {
    const std::string digits = std::to_string(number);
    return digits.size() < length ? std::string(length - digits.size(), '0') + digits : digits;
}

std::string MonthText(int month, size_t length) {
    // "MM" gives digits, "MMM" the short name and anything longer the full one.
    if (length < 3) return Padded(month, length);
    const CultureFacts& facts = FactsOf(Culture::Game);
    return (length == 3 ? facts.shortMonths : facts.months)[month - 1];
}

}  // namespace

Date::Date(int year, int month, int day, int hour, int minute, int second) {
    using namespace std::chrono;
    const sys_days date = std::chrono::year(year) / month / day;
    const int64_t seconds = (hour * 60 + minute) * 60 + second;
    // The day and the seconds are simply added, so an hour of 24 lands at midnight of the next
    // day. ReadDate relies on this to notice such hours.
    ticks = (date.time_since_epoch().count() + UnixStartDay) * TicksPerDay +
            seconds * TicksPerSecond;
}

Date Date::FromTicks(int64_t ticks) {
    Date date;
    date.ticks = ticks;
    return date;
}

int Date::Year() const {
    return int(DayOf(*this).year());
}
int Date::Month() const {
    return int(unsigned(DayOf(*this).month()));
}
int Date::Day() const {
    return int(unsigned(DayOf(*this).day()));
}
int Date::Weekday() const {
    // Day 0 was a Monday, and the 1 makes Sunday come out as 0.
    return (DayNumber() + 1) % 7;
}
int Date::Hour() const {
    return int(ticks / (60 * TicksPerMinute) % 24);
}
int Date::Minute() const {
    return int(ticks / TicksPerMinute % 60);
}
int Date::Second() const {
    return int(ticks / TicksPerSecond % 60);
}
int Date::DayNumber() const {
    return int(ticks / TicksPerDay);
}

Date Date::AddDays(int days) const {
    return FromTicks(ticks + days * TicksPerDay);
}
Date Date::AddMinutes(double minutes) const {
    // Rounds to a whole tick, since minutes may be fractions.
    return FromTicks(ticks + HalfEven(minutes * TicksPerMinute));
}

std::string DateText(Date date, std::string_view pattern) {
    std::string text;
    while (!pattern.empty()) {
        const size_t length = RunLength(pattern);
        switch (pattern[0]) {
        // "yyyy" writes 2027, "yy" only 27.
        case 'y': text += Padded(length > 2 ? date.Year() : date.Year() % 100, length); break;
        case 'M': text += MonthText(date.Month(), length); break;
        case 'd':
            text += Padded(date.Day(), length);
            // Looks ahead in the pattern: German "dd MMM" gives "04. Mai", but "dd-MM" stays
            // "04-05".
            if (pattern.substr(length).starts_with(" MMM")) text += FactsOf(Culture::Game).afterDay;
            break;
        case 'H': text += Padded(date.Hour(), length); break;
        case 'm': text += Padded(date.Minute(), length); break;
        case 's': text += Padded(date.Second(), length); break;
        default: text += pattern[0];
        }
        pattern.remove_prefix(length);
    }
    return text;
}

std::string DayText(Date date) {
    return std::to_string(date.Day()) + FactsOf(Culture::Game).afterDay;
}

std::optional<Date> ReadDate(std::string_view text, std::string_view pattern) {
    // Parts that the pattern leaves out keep these values: the first day of year 1, at midnight.
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;
    while (!pattern.empty()) {
        const size_t length = RunLength(pattern);
        // Keeps the reads below within the text.
        if (text.size() < length) return {};

        int* number = nullptr;
        switch (pattern[0]) {
        case 'y': number = &year; break;
        case 'M': number = &month; break;
        case 'd': number = &day; break;
        case 'H': number = &hour; break;
        case 'm': number = &minute; break;
        case 's': number = &second; break;
        default:
            if (text[0] != pattern[0]) return {};
        }
        const char* const end = text.data() + length;
        // The number must fill its whole run. In "2027-1-01" the month's run is "1-", where
        // reading stops at the dash and fails.
        if (number && std::from_chars(text.data(), end, *number).ptr != end) return {};
        text.remove_prefix(length);
        pattern.remove_prefix(length);
    }

    // A day or an hour that does not exist would come back as another one.
    if (!text.empty() || year < 1 || !(std::chrono::year(year) / month / day).ok()) return {};
    const Date date(year, month, day, hour, minute, second);
    // Hour 24 comes back as 0 and hour -1 as 23, so comparing the parts finds them out.
    const bool sameTime = date.Hour() == hour && date.Minute() == minute && date.Second() == second;
    return sameTime ? std::optional(date) : std::nullopt;
}
