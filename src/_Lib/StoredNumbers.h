#pragma once
// Numbers from the stores, brought into their range: a damaged store may hold any.

#include <algorithm>

// Of things or seconds. There is room to count on, and to add several.
constexpr int mostCounted = 100'000'000;
inline int storedCount(int value) {
    return std::clamp(value, 0, mostCounted);
}

// Seconds or days since 1970.
inline int storedTime(int value) {
    return std::max(value, 0);
}
