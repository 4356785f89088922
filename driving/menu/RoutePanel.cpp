/*
 * Shows departures and destinations in two lists side by side and sums up the choice for the
 * waybill. A click writes to the route manager and marks the screen as stale; the next build reads
 * both indices back from there, so the lists keep no state of their own. A negative index means
 * that nothing is chosen.
 */
#include "driving/menu/MenuScreen.h"
#include "engine/base/Number.h"
#include "engine/base/TX.h"

// Where a train sets out and where it ends, and the places on the way.

void MenuScreen::CityLists(Box& panel) {
    constexpr float Head = 34, High = 50, Gap = 6;
    const auto list = [&](bool finish) {
        // Both halves stop 5 short of the middle, which leaves a gap of 10.
        const float from = finish ? 0.5f : 0;
        Box& half = Area(panel, finish ? "ListFinish" : "ListCities",
            {{from, 0}, {from + 0.5f, 1}, {finish ? 5.0f : 0, 0}, {finish ? 0.0f : -5, 0}});
        Words(half, finish ? TX::T("Destination") : TX::T("Departure"),
            {{0, 1}, {1, 1}, {6, -Head}, {-6, -4}},
            {.font = 18, .color = Quiet, .align = Align::Left});
        ScrollView& cities = AddList(half, {.name = finish ? "Finishes" : "Starts",
                                               .anchor = {0, 0},
                                               .anchorTo = float2(1, 1),
                                               .pivot = float2(0.5f, 0),
                                               .size = {0, -Head},
                                               .spacing = Gap});
        const int chosen = finish ? routes->FinishIndex() : routes->StartIndex();
        for (int city = 0; city < std::ssize(routes->board.cities); ++city) {
            // No train ends where it sets out. The others keep their index: with departure 1 of
            // three cities, Finish_0 and Finish_2 remain.
            if (finish && city == routes->StartIndex()) continue;
            Btn(AddRow(cities, High), routes->NameOf(city), {},
                {.name = (finish ? "Finish_" : "Start_") + Digits(city),
                    .color = city == chosen ? Gold : Field},
                [this, city, finish] {
                    finish ? routes->SelectFinish(city) : routes->SelectStart(city);
                    Refresh();
                });
        }
    };
    list(false);
    list(true);
}

MenuScreen::Bill MenuScreen::RouteBill() const {
    const int start = routes->StartIndex(), finish = routes->FinishIndex();
    // Without both ends there is no pay, and the text says what to choose next.
    if (start < 0) return {"-", "-", TX::T("Select Departure City"), {}};
    if (finish < 0) return {routes->NameOf(start), "-", TX::T("Select Destination City"), {}};
    return {routes->NameOf(start), routes->NameOf(finish), routes->Route(" → "),
        routes->PotentialIncome()};
}
