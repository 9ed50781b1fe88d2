// From fractions to whole numbers. What does not fit becomes the nearest number that does; what is no number becomes 0.
#pragma once
#include <cmath>
#include <cstdint>
#include <limits>

template <class I = int32_t> I Trunc(double f) {
    constexpr double end = -static_cast<double>(std::numeric_limits<I>::min()); // one past the largest
    if (f >= end) return std::numeric_limits<I>::max();
    if (f <= -end) return std::numeric_limits<I>::min();
    return f == f ? static_cast<I>(f) : 0;
}
// To the nearest; halves to the even one.
template <class I = int32_t> I Round(double f) { return Trunc<I>(std::nearbyint(f)); }
// Sums that can grow for hours stay at the end of the numbers.
inline int32_t Sum(int32_t a, int32_t b) { return Trunc(double(a) + b); }
