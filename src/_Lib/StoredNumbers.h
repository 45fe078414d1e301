#pragma once
// Brings stored numbers into their range, because damaged data may hold any number.

#include <algorithm>

// The largest number of things or seconds that is accepted from stored data. It is far below the limit of an
// int, so that sums of several such numbers do not overflow.
constexpr int mostCounted = 100'000'000;

// Brings a stored number of things or seconds into the range from 0 to `mostCounted`.
inline int storedCount(int value) {
    return std::clamp(value, 0, mostCounted);
}

// Returns a stored time, in seconds or days since 1970, or 0 if the stored number is negative.
inline int storedTime(int value) {
    return std::max(value, 0);
}
