#include "driving/offers/SubtractiveRandom.h"

#include <cstdlib>

namespace {

constexpr int64_t Most = 2'147'483'647, GoldenSeed = 161'803'398;

// A large seed counts on numbers of 32 bits that begin again.
int64_t Wrapped(int64_t value) {
    value = int32_t(uint32_t(value));
    return value < 0 ? value + Most : value;
}

}  // namespace

SubtractiveRandom::SubtractiveRandom(int seed) {
    int64_t last = table[Size] = GoldenSeed - std::abs(int64_t(seed));
    int64_t next = 1;
    for (int i = 1; i < Size; ++i) {
        int64_t& place = table[21 * i % Size];
        place = next;
        next = Wrapped(last - next);
        last = place;
    }
    for (int pass = 0; pass < 4; ++pass) {
        for (int i = 1; i <= Size; ++i)
            table[i] = Wrapped(table[i] - table[1 + (i + 30) % Size]);
    }
}

double SubtractiveRandom::NextDouble() {
    first = first % Size + 1;
    second = second % Size + 1;
    int64_t value = table[first] - table[second];
    if (value == Most) --value;
    table[first] = Wrapped(value);
    return double(table[first]) / double(Most);
}
