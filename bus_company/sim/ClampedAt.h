#pragma once

#include <algorithm>

// The entry for a level or a class. Beyond the table's ends its first or last entry counts; an
// empty table gives nothing (0 or an empty text).
template <class Table> typename Table::value_type ClampedAt(const Table& table, int index) {
    if (table.empty()) return {};
    return table[std::clamp(index, 0, int(table.size()) - 1)];
}
