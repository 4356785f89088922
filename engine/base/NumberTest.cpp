#include "engine/base/TestWorld.h"

using Number = TestWorld;

TEST_F(Number, FollowsItsPattern) {
    struct Case {
        double value;
        const char *pattern, *text;
    };
    const Case cases[] = {
        {1234567.5, "N0", "1,234,568"},
        {-999.5, "N0", "-1,000"},
        {999, "N0", "999"},
        {1234.5, "N2", "1,234.50"},
        {7, "D2", "07"},
        {-7, "D2", "-07"},
        {123, "D2", "123"},
        {0.5, "0", "1"},
        {2.5, "0", "3"},
        {-0.4, "0", "0"},
        {2.15, "0.0", "2.2"},
        {3, "0.#", "3"},
        {3.04, "0.#", "3"},
        {3.999, "0.##", "4"},
        {3.1239, "0.###", "3.124"},
        {3.5, "00.00", "03.50"},
        {99.996, "00.00", "100.00"},
        {0.125, "0%", "13%"},
        {1.5, "0%", "150%"},
        {0.5, "+0.00;-0.00;0", "+0.50"},
        {-0.5, "+0.00;-0.00;0", "-0.50"},
        {0.001, "+0.00;-0.00;0", "0"},
        {-1.25, "+0.0 m;-0.0 m;0 m", "-1.3 m"},
        {12, "0°", "12°"},
        {1e21, "N0", "1,000,000,000,000,000,000,000"},
        {-0.1, "", "-0.1"},
        {1500, "", "1500"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(NumberText(c.value, c.pattern), c.text) << c.value << " as " << c.pattern;
}

TEST_F(Number, KeepsTheLastDigitOfLargeAndSmallTypes) {
    EXPECT_EQ(NumberText(INT64_MIN, "N0"), "-9,223,372,036,854,775,808");
    EXPECT_EQ(NumberText(2.35f, "0.0"), "2.4");
    EXPECT_EQ(NumberText(0.1f, ""), "0.1");
}

TEST_F(Number, SpeaksThreeCultures) {
    SetCulture(Culture::Device, "de-DE");
    SetCulture(Culture::Game, "pt-BR");
    EXPECT_EQ(NumberText(1234.5, "N1"), "1.234,5");
    EXPECT_EQ(NumberText(1234.5, "N1", Culture::Fixed), "1,234.5");
    SetCulture(Culture::Fixed, "de-DE");
    EXPECT_EQ(NumberText(0.5, "0.0", Culture::Fixed), "0.5");
}
