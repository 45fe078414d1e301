#pragma once
// Money in the form that reports use.

#include "json11/json11.hpp"

// Returns money in thousandths, cut to a whole number and kept within 32 bits.
inline int thousandths(float money) {
    return json11::Json(money * 1000).int_value();
}
