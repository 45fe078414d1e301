#pragma once
// Money as reports give it.

#include "json11/json11.hpp"

// Cut toward zero, within the 32-bit limits.
inline int thousandths(float money) {
    return json11::Json(money * 1000).int_value();
}
