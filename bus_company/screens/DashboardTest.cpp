#include "app/localisation/Localization.h"
#include "bus_company/screens/TestOverlay.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

class Dashboard : public TestOverlay {
protected:
    Dashboard() { SkipGuide(); }

    static void Look() { Ui().Open("Dashboard"); }
    // The figure of a tile, by its label.
    static Text& Figure(const char* label) {
        for (Text* text : FindAll<Text>()) {
            if (text->Get() == label) return *text->Owner().Parent()->AllBelow<Text>().back();
        }
        throw std::runtime_error(label);
    }
};

TEST_F(Dashboard, ShowsHowFullTheBusesAre) {
    struct Case {
        int passengers, seats;
        const char* shown;
    };
    for (const Case& c : {Case{0, 0, "0"}, Case{1, 8, "1  <size=16>12% full</size>"},
             Case{27, 200, "27  <size=16>14% full</size>"}}) {
        Company().Book().pax = c.passengers;
        Company().Book().seats = c.seats;
        Look();
        EXPECT_EQ(Figure("Passengers today").Get(), c.shown);
    }
}

TEST_F(Dashboard, WarnsWhenTheCashWillNotDo) {
    const Rupiah due = Company().ObligationsWithin(3);
    ASSERT_GT(due, 0);
    for (const Rupiah cash : {due, due - 1}) {
        Company().S.cash = cash;
        Look();
        EXPECT_EQ(Figure("Due in 3 days").Color(), cash < due ? Overlay::Red : Overlay::White);
    }
}

TEST_F(Dashboard, ShowsTheNewestOfTheLogFirst) {
    Company().S.log.clear();
    for (int i = 1; i <= 12; ++i)
        Company().S.log.push_back("Trip " + std::to_string(i));
    Look();
    EXPECT_EQ(Figure("Activity log").Get(),
        "Trip 12\nTrip 11\nTrip 10\nTrip 9\nTrip 8\nTrip 7\nTrip 6\nTrip 5\nTrip 4");
}

// A headline ends with the same words as a shorter text, and its news may have a colon of its own.
TEST_F(Dashboard, TellsTheWholeLogInTheLanguageOfNow) {
    TX::SetLookUp(Localization::T);
    const auto tell = [](int language) {
        Localization::Set(language);
        const auto news = [](const char* title, const std::string& text) {
            return TX::T(title) + ": " + text;
        };
        return std::vector{
            news("Extreme Weather", TX::T("Delays and breakdown risk up for 3 days")),
            news("Lebaran Homecoming Season", TX::T("Passenger demand up to +70% for 10 days")),
            news("Ticket Promo Season", TX::T("Travelers hunt promos: demand +15% for 3 days")),
            news("Ticket Demand Spike", TX::F("{0} route demand +40% for 2 days", "Malang")),
            TX::F("{0} chartered: {1} ({2} days)", "B 1", TX::F("Office outing to {0}", "Bali"), 1),
            TX::F("Hired {0} ({1})", "Budi", CorvaSim::RoleName(StaffRole::Driver)),
            TX::F("Hired {0} ({1})", "Sari", CorvaSim::RoleName(StaffRole::Conductor)),
            TX::F("{0} is finished at the coachbuilder",
                CorvaSim::OrderedName("vantorak", 4) + " (L 1234 UZ)"),
        };
    };
    for (int then = 0; then < Localization::Count; ++then) {
        Company().S.log = {};
        for (const std::string& line : tell(then))
            Company().Log(line);
        for (int now = 0; now < Localization::Count; ++now) {
            const std::vector<std::string> lines = tell(now);
            Look();
            for (const std::string& line : lines)
                EXPECT_THAT(Figure(TX::T("Activity log").c_str()).Get(), HasSubstr(line));
        }
    }
    TX::SetLookUp({});
}

}  // namespace
