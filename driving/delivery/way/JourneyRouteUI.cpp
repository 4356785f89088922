/*
 * Draws the trip as a row of dots joined by lines, and keeps the next stop moving. The cities come
 * once, at the start, from the stored text "Route_Path"; without it there are no stations and the
 * later calls find nothing to do. SetCurrentStation changes the index and Refresh repaints from
 * it, while OnFrame only moves and scales what Refresh has coloured.
 */
#include "driving/delivery/way/JourneyRouteUI.h"

#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"

namespace {

constexpr Colour Passed = Hex(0x4CC97B), Next = Hex(0xF5B42F), Waiting = Hex(0xF3EEE2);

}  // namespace

void JourneyRouteUI::OnStart() {
    const std::string path = Preferences::GetText("Route_Path");
    if (path.empty()) return;
    for (const std::string& city : Split(path, '|'))
        cities.push_back(Trim(city));
    GenerateRoute();
    Refresh();
}

// Names stand below their stations, the first and the last within the strip.
void JourneyRouteUI::GenerateRoute() {
    constexpr float Dot = 14, LineHeight = 4, ArrowSize = 8, DotDown = -10, NameDown = -20;
    Box& strip = *Get<Box>();
    // Each city has an equal share and stands in its middle: four on a strip 400 wide are 100
    // apart, at 50, 150, 250 and 350. A line of that same length therefore ends at the next dot.
    const float apart = strip.Width() / float(cities.size());
    for (size_t i = 0; i < cities.size(); ++i) {
        const float x = apart * (float(i) + 0.5f);
        Station station;
        // The last city has no line and no arrow, so these stay empty there and have to be tested
        // before use.
        if (i + 1 < cities.size()) {
            Box& line = strip.Add({.name = "Line",
                .pivot = float2(0, 0.5f),
                .pos = {x, DotDown},
                .size = {apart, LineHeight},
                .color = Waiting,
                .corner = LineHeight / 2});
            station.line = line.Get<Image>();
            station.arrow = line.Add({.name = "Arrow",
                .anchor = {0, 0.5f},
                .pivot = float2(0.5f),
                .size = float2(ArrowSize),
                .color = Next,
                .corner = ArrowSize / 2});
        }
        station.circle = strip
                             .Add({.name = "Station",
                                 .pivot = float2(0.5f),
                                 .pos = {x, DotDown},
                                 .size = float2(Dot),
                                 .color = Waiting,
                                 .corner = Dot / 2})
                             .Get<Image>();
        station.text = AddText(strip, cities[i],
            {.pivot = float2(0.5f, 1),
                .pos = {x, NameDown},
                .size = {apart - 8, 22},
                .font = 17,
                .color = Waiting,
                .align = Align::Centre,
                .bestFitFrom = 10});
        stations.push_back(station);
    }
}

// May come before OnStart: the index is kept, and OnStart paints with it. It must not be below -1,
// since OnFrame uses index + 1 to pick a station.
void JourneyRouteUI::SetCurrentStation(int index) {
    currentIndex = index;
    Refresh();
}

void JourneyRouteUI::Refresh() {
    for (int i = 0; i < std::ssize(stations); ++i) {
        const Station& station = stations[i];
        // OnFrame leaves a dot at whatever size its pulse had reached, so one that is no longer
        // next must be set back.
        station.circle->Component::Get<Box>()->SetScale(1);
        station.circle->SetColor(i <= currentIndex       ? Passed
                                 : i == currentIndex + 1 ? Next
                                                         : Waiting);
        if (!station.line) continue;
        station.line->SetColor(i < currentIndex ? Passed : i == currentIndex ? Next : Waiting);
        station.arrow->Owner().SetActive(i == currentIndex);
    }
}

void JourneyRouteUI::OnFrame(float) {
    const auto time = float(Clock::Time());
    if (currentIndex + 1 >= std::ssize(stations)) return;
    const float pulse = Clamp01((std::sin(time * pulseSpeed) + 1) / 2);
    stations[currentIndex + 1].circle->Component::Get<Box>()->SetScale(
        1 + (pulseScale - 1) * pulse);
    if (currentIndex < 0) return;
    const Ref<Box>& arrow = stations[currentIndex].arrow;
    // The fraction starts again at 0 after each run, and the arrow goes from 15 to 85 percent of
    // the line, clear of the dots' centres. At time 1 and speed 1.5 it is 0.5, the middle.
    const float run = time * arrowSpeed - std::floor(time * arrowSpeed);
    if (arrow) arrow->SetPos({arrow->Parent()->Width() * (0.15f + 0.7f * run), 0});
}
