#pragma once
// All that the tracker knows of the player of this installation.

#include <array>
#include <map>
#include <string>

#include "sdk/tracking/GTDataDay.h"

namespace gtuser2 {

constexpr int trackedDays = 730;
constexpr int customIntCount = 25;
constexpr char userDataKey[] = "user_data_gt_214_201";

// Times are seconds. The device, the app, the group and the highest level are as of this run and not stored.
struct GTDataUser {
    using Numbers = std::map<int, int>;

    int firstLoginTime = 0;  // since 1970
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

    int totalMin = 0;  // seconds, in spite of its name
    int totalUseCount = 0;
    int totalAdShow = 0;
    std::array<int, customIntCount> customInts{};  // the first one is number 1
    std::string dbg;
    int firstPayLv = 0;
    float totalPay = 0;
    int totalPayCount = 0;
    int gemCount = 0;
    int totalCostGem = 0;
    Numbers props;
    Numbers customIntDic;

    std::map<int, GTDataDay> days;                // by the number of days since the first login
    std::array<int, trackedDays> submitCounts{};  // how often the server has confirmed each day

    int& customInt(int number) { return customInts[static_cast<size_t>(number) - 1]; }  // from 1 on

    // What the runs before have stored.
    void init();
    void loadAllLocalData();

    std::string toJsonString();
    std::string getPropsString() const;
    std::string getCustomIntsString();  // brings what ads have earned up to date first

private:
    void _fillCustomIntDicWithAdWorthDatas();
};

}  // namespace gtuser2
