/*
 * Lays labelled facts out as two-column rows in a scroll list, measuring the wrapped words so that
 * a row grows with them.
 */
#include "bus_company/garage/showroom/FactTable.h"

#include <algorithm>

void FactTable::Add(ScrollView& list, const Facts& facts) {
    constexpr float Least = 30, Label = 0.45f, Edge = 10, Apart = 5;
    const float width = list.viewport->Width() - 16;  // beside the scroll bar
    list.content->Owner().Get<Layout>()->spacing = float2(2);
    bool dark = false;
    for (const auto& [label, value] : facts) {
        Box& row = AddRow(list, Least,
            {.name = "Fact", .color = White.WithAlpha(dark ? 0.02f : 0.07f), .corner = 4});
        dark = !dark;
        const Text& left = T(row, label, {{0, 0}, {Label, 1}, {Edge, Apart}, {-4, -Apart}},
            {.font = 15, .color = Muted, .bestFitFrom = 9});
        const Text& right = T(row, value, {{Label, 0}, {1, 1}, {4, Apart}, {-Edge, -Apart}},
            {.font = 15, .align = Align::TopRight, .bestFitFrom = 9});
        // The same widths as the two texts above have: a list 400 wide leaves 180 - 14 = 166 for
        // the label and 220 - 14 = 206 for the value.
        const float words = std::max(left.HeightFor(width * Label - Edge - 4),
            right.HeightFor(width * (1 - Label) - Edge - 4));
        LayoutElement& element = *row.Owner().Get<LayoutElement>();
        // Words 24 high make a row of 34; words 15 high stay at 30.
        element.least = element.preferred = float2(-1, std::max(words + 2 * Apart, Least));
    }
}
