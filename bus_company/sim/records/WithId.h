#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

// The row of a table that has this id, or none.
template <class Row> const Row* WithId(const std::vector<Row>& rows, std::string_view id) {
    const auto found = std::ranges::find(rows, id, &Row::id);
    return found == rows.end() ? nullptr : &*found;
}
