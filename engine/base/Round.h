#pragma once

#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>

// Whole numbers out of floats. What is too large gives the largest whole number, and NaN gives 0.

template <std::integral Whole> Whole WholeWithin(double value) {
    constexpr Whole lowest = std::numeric_limits<Whole>::min(),
                    highest = std::numeric_limits<Whole>::max();
    if (std::isnan(value)) return 0;
    if (value <= double(lowest)) return lowest;
    if (value >= double(highest)) return highest;
    return static_cast<Whole>(value);
}

// Halves to the even neighbour: 2.5 gives 2, 3.5 gives 4.
template <std::integral Whole = int64_t> Whole HalfEven(double value) {
    return WholeWithin<Whole>(std::nearbyint(value));
}

// Halves away from zero: 2.5 gives 3, -2.5 gives -3.
template <std::integral Whole = int64_t> Whole HalfAway(double value) {
    return WholeWithin<Whole>(std::round(value));
}

// Without what stands behind the point: 2.9 gives 2, -2.9 gives -2.
template <std::integral Whole = int64_t> Whole Cut(double value) {
    return WholeWithin<Whole>(value);
}
