#pragma once

#include <climits>

#include "json11/json11.hpp"

// Returns the setting if it is a number and not below `least`, otherwise `usual`: settings may be missing or
// wrong, because they also come from servers and updates. A number in quotes, such as "50", is a text and
// gives `usual`.
inline int numberOr(int usual, const json11::Json& setting, int least = INT_MIN) {
    return setting.is_number() && setting.int_value() >= least ? setting.int_value() : usual;
}
