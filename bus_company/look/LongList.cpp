#include "bus_company/look/LongList.h"

#include "bus_company/look/OverlayKit.h"

#include <algorithm>

namespace {

constexpr float Gap = 8;     // as between the list's other rows
constexpr float Ahead = 200;  // built before it comes into sight, for fast fingers

}  // namespace

void LongList::Add(ScrollView& list, float height, size_t rows, Fill fill) {
    if (rows == 0) return;
    Box& place = AddRow(list, float(rows) * (height + Gap) - Gap, {.name = "Rows"});
    LongList& added = place.Owner().Add<LongList>();
    added.list = list;
    added.height = height;
    added.rows = rows;
    added.fill = std::move(fill);
}

void LongList::Show() {
    const Box& place = *Get<Box>();
    const float above = list->content->Local().top - place.OnParent().top;
    const float top = list->content->Pos().y - above;
    const auto rowAt = [this](float y) {
        return size_t(std::clamp(y / (height + Gap), 0.0f, float(rows)));
    };
    const size_t first = rowAt(top - Ahead);
    const size_t end = std::min(rows, rowAt(top + list->viewport->Height() + Ahead) + 1);

    std::erase_if(built, [&](const auto& row) {
        const bool gone = row.first < first || row.first >= end;
        if (gone && row.second) row.second->Destroy();
        return gone;
    });
    for (size_t i = first; i < end; i++) {
        if (built.contains(i)) continue;
        Box& row = Get<Box>()->Add({.name = "Row",
            .anchorTo = float2(1, 1),
            .pivot = float2(0.5f, 1),
            .pos = {0, -float(i) * (height + Gap)},
            .size = {0, height},
            .color = CorvaTheme::CardC,
            .corner = OverlayKit::Corner});
        built[i] = row.Owner();
        fill(row, i);
    }
}
