#pragma once
// Numbers in settings, which also come from servers and updates.

#include <climits>

#include "json11/json11.hpp"

// What is no number from `least` on, such as "50" in quotes, leaves the usual value.
inline int numberOr(int usual, const json11::Json& setting, int least = INT_MIN) {
    return setting.is_number() && setting.int_value() >= least ? setting.int_value() : usual;
}
