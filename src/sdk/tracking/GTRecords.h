#pragma once

#include <optional>
#include <string>
#include <vector>

#include "json11/json11.hpp"

namespace gtuser2 {

// A report on one purchase or one change of a prop. Its fields have the statistics server's names.
template <class Amount>
struct GTDataRecord {
    int pltid = 0;  // a value that the game sets; reported unchanged
    int pid = 0;    // id of the prop or the purchase
    Amount amount = 0;
    std::vector<int> gais;  // numbers (`ai`) of the prop records that belong to this record
    int ci1 = 0;            // a value that the game sets; reported unchanged
    int ci2 = 0;            // a value that the game sets; reported unchanged
    int lsl = 0;            // a value that the game sets; reported unchanged

    int cdi = 0;  // days since the first login
    int ptm = 0;  // minutes played
    int flt = 0;  // time of the first login, seconds since 1970
    int cml = 0;  // the player's highest level
    int lth = 0;  // hours by which the local time is ahead of UTC
    int pt = 0;   // time of this record, seconds since 1970
    int ai = 0;   // number of this record, from 1; props and purchases are counted separately

    // Gives the record its number, and fills in level and time: the fields from `cml` on.
    void number();

    json11::Json toJson() const;
    static std::optional<GTDataRecord> create(const std::string& jsonText);
};

using GTDataProp = GTDataRecord<int>;        // a report on a change of a prop; `amount` tells how many props
using GTDataPurchase = GTDataRecord<float>;  // a report on a purchase; `amount` is the price

}  // namespace gtuser2
