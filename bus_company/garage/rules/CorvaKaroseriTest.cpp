/*
 * Checks the rules of the trade on the real tables, not on made-up rows. The expected numbers
 * therefore follow from both: a changed price, seat count or comfort in a table can fail a test
 * here although the rules are untouched. Most cases are picked at a border, such as a half step in
 * the price, a clamped value or an unknown id.
 */
#include "bus_company/garage/rules/CorvaKaroseri.h"

#include <gmock/gmock.h>

namespace {

using K = CorvaKaroseri;
using testing::ElementsAre;
using testing::IsEmpty;

const LayoutDef* Layout(const char* id) {
    return K::LayoutOf(id);
}

// Which bodies a chassis bears changes with what is built, and is said by the rules alone.
TEST(CorvaKaroseri, AdviceNamesNoBody) {
    for (const ChassisDef& chassis : K::Chassis()) {
        // Looks for "Bus " followed by a digit in the four texts of advice, and names the chassis
        // when it finds one.
        for (const std::string& words : {chassis.note, chassis.bestFor, chassis.pros, chassis.cons})
            EXPECT_THAT(words, testing::Not(testing::ContainsRegex("Bus [0-9]"))) << chassis.id;
    }
}

TEST(CorvaKaroseri, MountsABodyOnlyWhereItFits) {
    // Which of the six chassis carry it, and which of them can be ordered.
    struct Case {
        const char* model;
        const char* fits;
        const char* orderable;
    };
    // Micro fits the two-axle chassis but belongs to the older series, so none can be ordered. Zt1
    // needs a premium chassis with two axles, which leaves number 3.
    const Case cases[] = {
        {"micro", "123", ""},
        {"zt1", "3", ""},
        {"economy", "456", ""},
        {"exec", "123", ""},
        {"dd", "456", "456"},
        {"sleeper", "123", "123"},
        {"zt5dd", "456", "456"},
        {"rickshaw", "", ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.model);
        std::string fits, orderable;
        for (const ChassisDef& chassis : K::Chassis()) {
            // The eighth character is the second digit of the number, as the 1 in Sasis_01. The
            // digits are joined in the order of the table, so moving its rows changes the strings.
            const char number = chassis.id[7];
            if (K::Fits(c.model, chassis.id)) fits += number;
            if (K::Orderable(c.model, chassis.id)) orderable += number;
        }
        EXPECT_EQ(fits, c.fits);
        EXPECT_EQ(orderable, c.orderable);
    }
    EXPECT_FALSE(K::Fits("micro", "Sasis_07"));
}

TEST(CorvaKaroseri, FitsSeatsToBodyAndChassis) {
    EXPECT_TRUE(K::LayoutFits("zt5dd", Layout("dd")));
    EXPECT_FALSE(K::LayoutFits("zt5dd", Layout("eks22")));
    EXPECT_FALSE(K::LayoutFits("dd", Layout("dd"))) << "it only looks like a double-decker";
    EXPECT_FALSE(K::LayoutFits("dd", nullptr));

    // Both layouts are refused for the leaf springs, the first for its class and the second for
    // its id.
    EXPECT_FALSE(K::LayoutOnChassis(Layout("sleeper21"), "Sasis_01_Medium_PerDaun"));
    EXPECT_FALSE(K::LayoutOnChassis(Layout("vip22"), "Sasis_01_Medium_PerDaun"));
    EXPECT_TRUE(K::LayoutOnChassis(Layout("eks22"), "Sasis_01_Medium_PerDaun"));
    EXPECT_TRUE(K::LayoutOnChassis(Layout("vip22"), "Sasis_02_Medium_Udara"));
    EXPECT_TRUE(K::LayoutOnChassis(Layout("vip22"), "unknown"));

    // The sleeper body is short and keeps the seats of the layout. The economy body below is long:
    // 55 times 1.12 is 61.6, so 62.
    EXPECT_THAT(K::SeatOptions("sleeper", Layout("eko32")), ElementsAre(59, 55, 50));
    EXPECT_THAT(K::SeatOptions("economy", Layout("eko32")), ElementsAre(66, 62, 56));
    EXPECT_THAT(K::SeatOptions("economy", Layout("eks22")), ElementsAre(40, 36, 34));
    EXPECT_THAT(K::SeatOptions("zt5dd", Layout("dd")), ElementsAre(60, 54, 48));
    EXPECT_THAT(K::SeatOptions("zt5dd", nullptr), IsEmpty());
    EXPECT_EQ(K::FinalSeats(22, true, true), 18);
    EXPECT_EQ(K::FinalSeats(10, true, true), 8);
}

TEST(CorvaKaroseri, AddsUpTheComfort) {
    const ChassisDef* leafSpring = K::ChassisOf("Sasis_01_Medium_PerDaun");
    const ChassisDef* tronton = K::ChassisOf("Sasis_04_Tronton_A");
    // 0.72 for the layout, 0.04 for the roomiest of three options, 0.06 for the chassis and 0.03
    // for the toilet.
    EXPECT_FLOAT_EQ(K::Comfort(Layout("eks22"), 2, 3, tronton, true, false), 0.85f);
    EXPECT_FLOAT_EQ(K::Comfort(Layout("eko32"), 0, 3, leafSpring, false, false), 0.31f);
    EXPECT_FLOAT_EQ(K::Comfort(Layout("combi"), 0, 1, nullptr, false, false), 0.92f);
    // This adds up to 1.1, and the upper bound cuts it.
    EXPECT_FLOAT_EQ(K::Comfort(Layout("sleeper11"), 1, 2, tronton, true, true), 0.98f);

    // The specialist knows sleepers and whatever is as high as a double-decker.
    const InteriorSpec samudra{.builder = "samudra", .material = "leather", .usb = true};
    // Leather 0.03, USB 0.01, the builder 0.03 and his special skill 0.03. The next line loses the
    // last part, since an executive layout makes the sleeper body nothing special.
    EXPECT_FLOAT_EQ(K::InteriorComfort(samudra, Layout("sleeper21"), "sleeper"), 0.1f);
    EXPECT_FLOAT_EQ(K::InteriorComfort(samudra, Layout("eks22"), "sleeper"), 0.07f);
    EXPECT_FLOAT_EQ(K::InteriorComfort(samudra, Layout("eks22"), "dd"), 0.1f);
    EXPECT_EQ(K::InteriorComfort({}, Layout("sleeper21"), "sleeper"), 0);
}

TEST(CorvaKaroseri, ChargesForBodySeatsAndInterior) {
    // Half a step goes to the even side: up for the sleeper, down for the microbus.
    const InteriorSpec arunika{.builder = "arunika"};
    const LayoutDef* eko = Layout("eko32");
    EXPECT_EQ(K::OrderPrice("sleeper", eko, 59, false, false, arunika), 782'800'000);
    // 656,200,000 times 1.25 is 8202.5 steps, so 8202. With the air conditioning of 100,000,000
    // that gives the price.
    EXPECT_EQ(K::OrderPrice("micro", eko, 59, false, false, arunika), 920'200'000);
    // Without an interior there is no coachbuilder, so the factor is 1. The two facilities add
    // 35,000,000 unscaled.
    EXPECT_EQ(K::OrderPrice("micro", eko, 59, true, true), 791'200'000);

    const InteriorSpec rich{
        .material = "leather", .motif = "logo", .usb = true, .avod = true, .curtain = true};
    // 4,325,000 a seat makes 129,750,000 for 30, and the curtains add 8,000,000 for the bus.
    EXPECT_EQ(K::InteriorPrice(rich, 30), 137'750'000);
    // Gold is in no row, so the free first material takes its place.
    EXPECT_EQ(K::InteriorPrice(InteriorSpec{.material = "gold"}, 30), 0);
}

TEST(CorvaKaroseri, TakesItsTime) {
    const InteriorSpec screens{.avod = true};
    // 60 days for the body and 3 for the screens. The sleeper seats below add 5 to the 50 of zt1.
    EXPECT_EQ(K::RealWorkDays("zt5dd", Layout("dd"), screens), 63);
    EXPECT_EQ(K::RealWorkDays("zt1", Layout("sleeper21"), {}), 55);
    EXPECT_EQ(K::RealWorkDays("micro", nullptr, {}), 30);
    EXPECT_EQ(K::RealWorkDays("rickshaw", nullptr, {}), 45);

    const InteriorSpec arunika{.builder = "arunika"};
    EXPECT_EQ(K::BuildDays("zt5dd", "Sasis_06_Tronton_Maxi", Layout("dd"), arunika), 67);
    EXPECT_EQ(K::BuildDays("zt5dd", "Sasis_05_Tronton_B", Layout("dd")), 10);
}

TEST(CorvaKaroseri, KnowsWhoBuildsABody) {
    EXPECT_EQ(K::MakerOf("dd")->id, "wira");
    EXPECT_EQ(K::MakerOf("sleeper")->id, "arunika");
    EXPECT_EQ(K::MakerOf("zt5dd")->id, "arunika");
    // Zt1 is body 2, which stands only in the lists for the older series.
    EXPECT_EQ(K::MakerOf("zt1"), nullptr);
}

TEST(CorvaKaroseri, TellsHowFarABuildIs) {
    struct Case {
        int readyDay, day;
        const char* stage;
    };
    // Work starts on day 16, after 6 days in the queue. With day 66 as the ready day, day 19 is 3
    // / 50 = 0.06, just where the second stage begins. The last two cases have no working time at
    // all, and it counts as one day.
    const Case cases[] = {
        {66, 15, "In the coachbuilder queue"},
        {66, 16, "Chassis preparation"},
        {66, 18, "Chassis preparation"},
        {66, 19, "Frame building"},
        {66, 65, "Type approval papers (SKLB, SRUT)"},
        {66, 80, "Type approval papers (SKLB, SRUT)"},
        {16, 16, "Chassis preparation"},
        {16, 17, "Type approval papers (SKLB, SRUT)"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.day);
        const KaroseriOrder order{.orderDay = 10, .readyDay = c.readyDay, .queueDays = 6};
        EXPECT_STREQ(K::StageOf(order, c.day), c.stage);
    }
}

}  // namespace
