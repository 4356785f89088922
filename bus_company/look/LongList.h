#pragma once

#include "engine/canvas/ScrollView.h"

#include <functional>
#include <map>

// Rows of one height in a list, for a company may have a thousand buses: only those in sight are
// built, and others as they come into sight.
//
//   LongList::Add(list, 74, uids.size(), [this, uids](Box& row, size_t place) { ... });
//
// By then the bus of a row may be gone, so `fill` keeps uids.
class LongList : public Component {
public:
    using Fill = std::function<void(Box& row, size_t place)>;

    static void Add(ScrollView& list, float height, size_t rows, Fill fill);

    void OnLate(float) override { Show(); }
    void Show();  // at once, for a list that is built anew and has been scrolled before

private:
    Ref<ScrollView> list;
    float height = 0;
    size_t rows = 0;
    Fill fill;
    std::map<size_t, Ref<Object>> built;  // by place
};
