#pragma once

#include "json11/json11.hpp"

// Returns money as reports have it: in thousandths, cut to a whole number and kept within 32 bits.
inline int thousandths(float money) {
    return json11::Json(money * 1000).int_value();
}
