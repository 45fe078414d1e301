#pragma once

#include <array>
#include <map>
#include <string>

#include "sdk/tracking/GTDataDay.h"

namespace gtuser2 {

constexpr int trackedDays = 730;
constexpr int customIntCount = 25;
constexpr char userDataKey[] = "user_data_gt_214_201";

// What the tracker knows about the player. Times are in seconds. The device, the app, the group and the
// highest level are not taken from the stored record, but read anew at the start of each run.
struct GTDataUser {
    using Numbers = std::map<int, int>;

    int firstLoginTime = 0;  // seconds since 1970
    std::string deviceId;
    std::string randomUUID;
    std::string language;
    std::string packageName;
    int firstVersion = 0;
    int currentVersion = 0;
    std::string deviceName;
    std::string deviceResolution;
    std::string androidVersion;
    int maxLevel = 0;
    int group = 0;

    int totalMin = 0;  // seconds played, in spite of its name
    int totalUseCount = 0;
    int totalAdShow = 0;
    // Numbers that the game and the SDK set for reports. The first is number 1.
    std::array<int, customIntCount> customInts{};
    std::string dbg;
    int firstPayLv = 0;
    float totalPay = 0;
    int totalPayCount = 0;
    int gemCount = 0;
    int totalCostGem = 0;
    Numbers props;
    Numbers customIntDic;

    std::map<int, GTDataDay> days;  // key: days since the first login
    // For each day, how often the server has confirmed that it got the day's data. The number grows by at
    // most 1 a day.
    std::array<int, trackedDays> submitCounts{};

    // `number` counts from 1
    int& customInt(int number) { return customInts[static_cast<size_t>(number) - 1]; }

    // Fills in all fields except `group`, which `GTUser::setup` sets.
    void init();
    // Reads the fields that earlier runs have stored.
    void loadAllLocalData();

    std::string toJsonString();
    std::string getPropsString() const;
    // Returns `customIntDic` as a text. Before that, updates its numbers about what ads have earned.
    std::string getCustomIntsString();

private:
    void _fillCustomIntDicWithAdWorthDatas();
};

}  // namespace gtuser2
