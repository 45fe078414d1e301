#pragma once
// Reads and writes tables of numbers as JSON objects.

#include <map>
#include <string>

#include "_Lib/StoredNumbers.h"
#include "json11/json11.hpp"
#include "sdk/ads/shows/Worth.h"

namespace ad {

template <class Number>
using NumbersByName = std::map<std::string, Number>;

// Reads a table of prices, or of sums of prices. A value counts as 0 if it is not a number, or impossibly
// high.
inline NumbersByName<float> readFloats(const json11::Json& object) {
    NumbersByName<float> numbers;
    for (const auto& [name, value] : object.object_items()) {
        numbers[name] = possibleWorth(static_cast<float>(value.number_value()));
    }
    return numbers;
}

inline NumbersByName<int> readCounts(const json11::Json& object) {
    NumbersByName<int> numbers;
    for (const auto& [name, value] : object.object_items()) numbers[name] = storedCount(value.int_value());
    return numbers;
}

template <class Number>
std::string toText(const NumbersByName<Number>& numbers) {
    json11::Json::object object;
    for (const auto& [name, number] : numbers) object[name] = static_cast<double>(number);
    return json11::Json(object).dump();
}

}  // namespace ad
