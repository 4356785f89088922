#include "bus_company/screens/TestOverlay.h"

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

}  // namespace
