/*
 * Checks the text helpers, and the fallback of TX, on letters of several languages, broken UTF-8
 * and broken patterns. Each test runs in a TestWorld, which sets culture and look-up back before
 * the next one starts.
 */
#include "engine/base/Text.h"

#include "engine/base/TestWorld.h"

using Text = TestWorld;

TEST_F(Text, ChangesLettersOneForOne) {
    struct Case {
        const char *text, *upper, *lower;
    };
    // The byte \xC3 opens a character of two bytes that never ends; it has to come through
    // unchanged.
    const Case cases[] = {
        {"PO Jaya 12", "PO JAYA 12", "po jaya 12"},
        {"Straße", "STRAßE", "straße"},
        {"Tiếng Việt", "TIẾNG VIỆT", "tiếng việt"},
        {"Śląsk", "ŚLĄSK", "śląsk"},
        {"half \xC3", "HALF \xC3", "half \xC3"},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(Upper(c.text), c.upper);
        EXPECT_EQ(Lower(c.text), c.lower);
        EXPECT_TRUE(SameNoCase(c.upper, c.lower));
        // With the longer text second, the comparison of the start fails; with the longer text
        // first, only the character count tells them apart.
        EXPECT_FALSE(SameNoCase(c.upper, std::string(c.lower) + "x"));
        EXPECT_FALSE(SameNoCase(std::string(c.lower) + "x", c.upper));
    }
}

TEST_F(Text, GivesTurkishItsDotOnlyInTheGamesLanguage) {
    SetCulture(Culture::Game, "tr-TR");
    EXPECT_EQ(Upper("bitir", Culture::Game), "BİTİR");
    // Without a culture Upper uses Culture::Fixed, so the game's language must not matter.
    EXPECT_EQ(Upper("bitir"), "BITIR");
}

TEST_F(Text, CountsAndCutsCharacters) {
    const std::string name = "Đà Nẵng 🚌 Express";
    // The bus has four bytes but counts as one character: ten up to the space behind it, then
    // seven for "Express".
    EXPECT_EQ(CharCount(name), 17);
    EXPECT_EQ(FirstChars(name, 9), "Đà Nẵng 🚌");
    EXPECT_EQ(SkipChars(name, 10), "Express");
    EXPECT_EQ(FirstChars(name, 99), name);
    EXPECT_EQ(SkipChars(name, 99), "");

    // A prefix of other bytes but as many characters.
    EXPECT_TRUE(StartsWithNoCase("đÀ NẴNG 12", "Đà Nẵng"));
    EXPECT_FALSE(StartsWithNoCase("Đà", "Đà Nẵng"));
}

TEST_F(Text, TrimsReplacesAndSplits) {
    // The no-break space and the wide ideographic space count as white space too; the two spaces
    // inside stay.
    EXPECT_EQ(Trim(" \t\u00A0PO  Jaya\u3000\r\n"), "PO  Jaya");
    EXPECT_EQ(Trim(" \n"), "");
    EXPECT_EQ(ReplaceAll("a.a.a", "a", "aa"), "aa.aa.aa");
    EXPECT_EQ(ReplaceAll("abc", "", "x"), "abc");
    EXPECT_EQ(Split("a,,b,", ','), (std::vector<std::string>{"a", "", "b", ""}));
    EXPECT_EQ(Split("", ','), std::vector<std::string>{""});
}

TEST_F(Text, FillsThePlacesOfAPattern) {
    struct Case {
        const char* pattern;
        std::optional<std::string> filled;
    };
    // 3.25 written with one digit gives 3.3, so the half does not go to the even neighbour. "{3}"
    // fails because the values end at index 2.
    const Case cases[] = {
        {"{0} has {1} buses", "Jaya has 1234 buses"},
        {"{1:N0} for {0}, {0}", "1,234 for Jaya, Jaya"},
        {"{2:0.0} km/L", "3.3 km/L"},
        {"{{{0}}}", "{Jaya}"},
        {"no place", "no place"},
        {"{3} is missing", {}},
        {"{0", {}},
        {"0}", {}},
        {"{x}", {}},
        {"{}", {}},
        {"{0 }", {}},
        {"{-1}", {}},
    };
    for (const Case& c : cases)
        EXPECT_EQ(Format(c.pattern, "Jaya", 1234, 3.25f), c.filled) << c.pattern;
}

TEST_F(Text, FallsBackToEnglishWhenATranslationIsBroken) {
    // The first translation is whole but differs from the English, the second lacks its closing
    // brace.
    TX::SetLookUp([](std::string_view english) {
        return english == "{0} buses"    ? "{0} bus"
               : english == "{0} of {1}" ? "{1} {2"
                                         : std::string(english);
    });
    EXPECT_EQ(TX::F("{0} buses", 3), "3 bus");
    EXPECT_EQ(TX::F("{0} of {1}", 3, 8), "3 of 8");
    // Here the English pattern is broken as well, so it comes back as it stands.
    EXPECT_EQ(TX::F("{0} is {", 3), "{0} is {");
}
