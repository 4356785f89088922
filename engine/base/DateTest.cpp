/*
 * Checks the counting of days and times, the names of months in several languages, and that
 * ReadDate takes back what DateText wrote but refuses what does not fit.
 */
#include "engine/base/TestWorld.h"

using Calendar = TestWorld;

TEST_F(Calendar, CountsFromTheFirstDayOfTheGame) {
    const Date start(2027, 1, 1, 6);
    EXPECT_EQ(start.Weekday(), 5);
    EXPECT_EQ(start.AddDays(2).Weekday(), 0);
    // 1079.9 minutes are 18 hours less 6 seconds, counted from 06:00.
    EXPECT_EQ(DateText(start.AddMinutes(1079.9), "yyyy-MM-dd HH:mm:ss"), "2027-01-01 23:59:54");
    EXPECT_EQ(DateText(start.AddMinutes(1080), "dd/MM HH:mm"), "02/01 00:00");
    // 365 days lead to 1 January 2028, and 59 more to the leap day.
    EXPECT_EQ(start.AddDays(424), Date(2028, 2, 29, 6));
    // A single minute apart, yet one midnight lies between.
    EXPECT_EQ(Date(2027, 1, 2).DayNumber() - Date(2027, 1, 1, 23, 59).DayNumber(), 1);
    EXPECT_EQ(Date(1970, 1, 1).Ticks(), 621'355'968'000'000'000);
    EXPECT_EQ(Date(1, 1, 1), Date());
}

TEST_F(Calendar, NamesMonthsInTheGamesLanguage) {
    const Date day(2027, 5, 4, 3, 2, 1);
    struct Case {
        const char *locale, *pattern, *text;
    };
    const Case cases[] = {
        {"en-US", "dd MMM yyyy", "04 May 2027"},
        {"en-US", "yyyyMMdd_HHmmss", "20270504_030201"},
        {"id-ID", "dd MMM yyyy", "04 Mei 2027"},
        {"de-DE", "dd MMM yyyy HH:mm", "04. Mai 2027 03:02"},
        {"de-DE", "dd-MM-yyyy", "04-05-2027"},
        {"pl-PL", "MMM yy", "maj 27"},
        {"vi-VN", "dd MMMM", "04 Tháng 5"},
    };
    for (const Case& c : cases) {
        SetCulture(Culture::Game, c.locale);
        EXPECT_EQ(DateText(day, c.pattern), c.text) << c.locale;
    }
    SetCulture(Culture::Game, "de-DE");
    // December shows the dot of the German short name, which "Mai" does not have.
    EXPECT_EQ(DateText(Date(2026, 12, 25), "dd MMM yyyy"), "25. Dez. 2026");
}

TEST_F(Calendar, ReadsOnlyDaysThatExist) {
    constexpr const char* Pattern = "yyyy-MM-dd HH:mm:ss";
    const Date day(2028, 2, 29, 23, 59, 58);
    EXPECT_EQ(ReadDate(DateText(day, Pattern), Pattern), day);
    // The texts fail at different places: some are too short or too long, some have a wrong
    // separator or an unfilled run, and hours 24 and -1 read well as numbers but do not survive
    // the comparison of the parts.
    for (const char* text : {"", "2027-02-29 10:00:00", "2027-01-01 24:00:00", "2027-01-01 10:00",
             "2027-1-01 10:00:00", "2027-01-01 10:00:00 ", "0000-01-01 10:00:00",
             "2027/01/01 10:00:00", "2027-01-01 -1:00:00"}) {
        EXPECT_EQ(ReadDate(text, Pattern), std::nullopt) << text;
    }
}
