#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

// The row of a table that has this id, or none.
template <class Row> const Row* WithId(const std::vector<Row>& rows, std::string_view id) {
    const auto found = std::ranges::find(rows, id, &Row::id);
    return found == rows.end() ? nullptr : &*found;
}

// The bus or employee that has this uid, or none. Who joins last has the highest uid, so the lists
// are in order.
template <class List> auto* WithUid(List& list, int uid) {
    const auto found = std::ranges::lower_bound(list, uid, {}, &List::value_type::uid);
    return found != list.end() && found->uid == uid ? &*found : nullptr;
}
