#pragma once
// Reports on single purchases and changes of props.

#include <optional>
#include <string>
#include <vector>

#include "json11/json11.hpp"

namespace gtuser2 {

// The names are those that the statistics server reads.
template <class Amount>
struct GTDataRecord {
    // Passed through from the game.
    int pltid = 0;
    int pid = 0;  // the prop or the purchase
    Amount amount = 0;
    std::vector<int> gais;  // the numbers of records that belong to this one
    int ci1 = 0;
    int ci2 = 0;
    int lsl = 0;

    int cdi = 0;  // days since the first login
    int ptm = 0;  // minutes played
    int flt = 0;  // first login, seconds since 1970
    int cml = 0;  // highest level
    int lth = 0;  // hours of the time zone
    int pt = 0;   // when it was made, seconds since 1970
    int ai = 0;   // its number among the records of its kind, from 1

    // Completes a record that has all up to `flt`.
    void number();

    json11::Json toJson() const;
    static std::optional<GTDataRecord> create(const std::string& jsonText);
};

using GTDataProp = GTDataRecord<int>;        // how many
using GTDataPurchase = GTDataRecord<float>;  // for how much

}  // namespace gtuser2
