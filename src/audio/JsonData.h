#pragma once

#include "_Lib/LibData.h"

namespace zw {

// Stores integers, each under a number as its key, in one JSON object.
class JsonData : private LibData {
public:
    using LibData::deleteData;
    using LibData::loadData;
    using LibData::saveData;
    using LibData::setup;

    // Changes one value, then saves all values.
    void set(int key, int value) {
        setInt(key, value);
        saveData();
    }
    int get(int key, int fallback) const { return getInt(key, fallback); }
};

}  // namespace zw
