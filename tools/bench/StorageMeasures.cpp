// Measures how long it takes to store a player's values.

#include <algorithm>
#include <vector>

#include "Bench.h"
#include "Classes/classic/player/CPlayerStat.h"
#include "Classes/classic/settings/CbCfg.h"
#include "engine/files/UserStore.h"
#include "storage/Vz_UserDefault.h"
#include "ui/core/CDataJsonSer.h"
#include "ui/qj/http.h"

namespace {

constexpr int values = 1000, flushes = 100;

// Returns the median time, on which single disturbed runs have no influence.
double middleOf(std::vector<double> times) {
    std::ranges::nth_element(times, times.begin() + static_cast<std::ptrdiff_t>(times.size() / 2));
    return times[times.size() / 2];
}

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
    return {.value = middleOf(times), .unit = "ms", .limit = 1, .remark = remark};
}

// Counts how often the disk is asked to write while a player makes 100 moves without a pause.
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

CPlayerStat::sLvlStat finishedGame(int number) {
    const int score = number * 7919 % 20011;
    return {.l = number,
            .d = number / 10,
            .s = score,
            .e1 = score / 150,
            .e2 = score / 400,
            .e3 = score % 7,
            .pi = 500 + score % 997,
            .ei = 3000 + score % 4999,
            .tu = score / 10};
}

// Measures how long it takes to store the player's statistics when a game ends, after a year with ten games a
// day. The result is a multiple of the time that it takes to pack the statistics of all these games.
Measured endOfGame() {
    constexpr int before = 3650, more = 50;
    json11::Json::array games;
    for (int i = 1; i <= before; ++i) games.emplace_back(finishedGame(i).toMap());
    const json11::Json record = json11::Json::object{{"uuid", "bench"}, {"lvlstats", games}};
    std::string packed;
    const double all = millisecondsOf([&] { packed = qj::http::zipContentBase64(record.dump()); });
    CDataJsonSer::_saveData(g_bCfg.playerStatKey, packed, false);

    std::vector<double> times;
    CPlayerStat player;
    for (int i = 1; i <= more; ++i)
        times.push_back(millisecondsOf([&] { player.finishOneLvl(finishedGame(before + i)); }));
    engine::UserStore::getInstance()->remove(g_bCfg.playerStatKey);
    return {.value = middleOf(times) / all, .unit = "x", .limit = 0.2, .remark = "after 3,650 games"};
}

void measureStorage(Bench& bench) {
    bench.measure("store.games", endOfGame);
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
