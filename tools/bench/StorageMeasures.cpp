// What it costs to keep a player's values.

#include "Bench.h"
#include "engine/files/UserStore.h"
#include "storage/Vz_UserDefault.h"

namespace {

constexpr int values = 1000, flushes = 100;

template <class Change>
Measured flushTime(const std::string& remark, Change change) {
    double time = 0;
    {
        Vz_UserDefault store;
        store.setMainDataKey("bench", false);
        for (int i = 0; i < values; ++i) store.setIntegerForKey("value " + std::to_string(i), i);
        store.flush();
        for (int i = 0; i < flushes; ++i) {
            change(store);
            time += millisecondsOf([&] { store.flush(); });
        }
    }
    engine::UserStore::getInstance()->remove("bench");
    return {.value = time / flushes, .unit = "ms", .limit = 1, .remark = remark};
}

void measureStorage(Bench& bench) {
    bench.measure("store.unchanged",
                  [] { return flushTime("flush of 1,000 values", [](Vz_UserDefault&) {}); });
    bench.measure("store.changed", [] {
        return flushTime("the same with one new value",
                         [](Vz_UserDefault& store) { store.trigger("value 7", 1, 0); });
    });
}

const Family family(measureStorage);

}  // namespace
