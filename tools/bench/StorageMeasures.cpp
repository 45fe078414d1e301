// What it costs to keep a player's values.

#include <algorithm>
#include <vector>

#include "Bench.h"
#include "engine/files/UserStore.h"
#include "storage/Vz_UserDefault.h"

namespace {

constexpr int values = 1000, flushes = 100;

// Half of the flushes take no longer; some of the others were disturbed.
template <class Change>
Measured flushTime(const std::string& remark, Change change) {
    std::vector<double> times;
    {
        Vz_UserDefault store;
        store.setMainDataKey("bench", false);
        for (int i = 0; i < values; ++i) store.setIntegerForKey("value " + std::to_string(i), i);
        store.flush();
        for (int i = 0; i < flushes; ++i) {
            change(store);
            times.push_back(millisecondsOf([&] { store.flush(); }));
        }
    }
    engine::UserStore::getInstance()->remove("bench");
    std::ranges::nth_element(times, times.begin() + flushes / 2);
    return {.value = times[flushes / 2], .unit = "ms", .limit = 1, .remark = remark};
}

// How often the disk is asked to write while a player makes 100 moves without a pause.
Measured diskWrites() {
    engine::UserStore& store = *engine::UserStore::getInstance();
    int count = 0;
    for (int move = 0; move < 100; ++move) {
        store.setInt("bench", move);
        count += store.flush();
    }
    store.remove("bench");
    return {.value = static_cast<double>(count), .limit = 1, .remark = "of 100 moves"};
}

void measureStorage(Bench& bench) {
    bench.measure("store.disk", diskWrites);
    bench.measure("store.unchanged",
                  [] { return flushTime("flush of 1,000 values", [](Vz_UserDefault&) {}); });
    bench.measure("store.changed", [] {
        return flushTime("the same with one new value",
                         [](Vz_UserDefault& store) { store.trigger("value 7", 1, 0); });
    });
}

const Family family(measureStorage);

}  // namespace
