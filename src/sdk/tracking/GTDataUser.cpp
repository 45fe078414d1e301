#include "sdk/tracking/GTDataUser.h"

#include <algorithm>

#include "_Lib/StoredNumbers.h"
#include "json11/parseOrNull.h"
#include "sdk/ads/shows/AdWorthStatistic.h"
#include "sdk/core/DeviceIdUtils.h"
#include "sdk/core/KestroUserData.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"
#include "sdk/tracking/AdFigures.h"

using json11::Json;

namespace gtuser2 {

namespace {

constexpr int firstAdFigure = 18;  // key of the first number about ads in `customIntDic`

std::string customIntKey(size_t place) {
    return "customInt" + std::to_string(place + 1);
}

// Returns the numbers and their keys as a text such as "3:10|5:1".
std::string dictionaryText(const GTDataUser::Numbers& numbers) {
    std::string text;
    for (const auto& [key, value] : numbers) {
        if (!text.empty()) text += '|';
        text += std::to_string(key) + ":" + std::to_string(value);
    }
    return text;
}

GTDataUser::Numbers readDictionary(const std::string& text) {
    GTDataUser::Numbers numbers;
    for (const std::string& entry : split1(text, "|")) {
        const std::vector<std::string> parts = split1(entry, ":");
        if (parts.size() > 1) numbers.emplace(string2Int(parts[0]), string2Int(parts[1]));
    }
    return numbers;
}

}  // namespace

void GTDataUser::init() {
    const KestroUserData& user = *KestroUserData::getInstance();
    *this = {};
    language = user.getCurrentLanguageCode();
    packageName = platform().getPackageName();
    firstVersion = user.getFirstAppVersion();
    currentVersion = user.getAppVersion();
    deviceName = user.getDeviceName();
    deviceResolution = user.getDeviceResolution();
    androidVersion = user.getAndroidVersion();
    maxLevel = user.getMaxLevel();
    deviceId = DeviceIdUtils::getDeviceId();
    randomUUID = kept().getRandomUUID();
    loadAllLocalData();
}

// Reads the stored record. If the record is missing or damaged, a new one begins, with the present time as
// the time of the first login.
void GTDataUser::loadAllLocalData() {
    const Json stored = json11::parseOrNull(store().getText(userDataKey));
    const auto count = [&stored](const char* key) { return storedCount(stored[key].int_value()); };
    firstLoginTime = storedTime(stored["firstLoginTime"].int_value());
    if (firstLoginTime == 0) firstLoginTime = getTime();
    for (int day = 0; day < trackedDays; ++day) {
        const std::string& text = stored[std::to_string(day)].string_value();
        if (!text.empty()) days.emplace(day, GTDataDay::create(text));
    }
    const std::vector<std::string> counts = split1(stored["submit"].string_value(), ",");
    for (size_t day = 0; counts.size() == submitCounts.size() && day < counts.size(); ++day) {
        submitCounts[day] = storedCount(string2Int(counts[day]));
    }
    for (size_t i = 0; i < customInts.size(); ++i) customInts[i] = stored[customIntKey(i)].int_value();

    totalMin = count("totalMin");
    totalUseCount = count("totalUseCount");
    totalAdShow = count("totalAdShow");
    dbg = stored["dbg"].string_value();
    firstPayLv = stored["firstPayLv"].int_value();
    totalPay = static_cast<float>(stored["totalPay"].number_value());
    totalPayCount = count("totalPayCount");
    totalCostGem = count("totalCostGem");
    gemCount = std::clamp(stored["gemCount"].int_value(), -mostCounted, mostCounted);
    props = readDictionary(stored["props"].string_value());
    customIntDic = readDictionary(stored["customInts"].string_value());
}

std::string GTDataUser::toJsonString() {
    Json::object record = {
        {"firstLoginTime", firstLoginTime},
        {"deviceId", deviceId},
        {"randomUUID", randomUUID},
        {"totalMin", totalMin},
        {"totalUseCount", totalUseCount},
        {"totalAdShow", totalAdShow},
        {"dbg", dbg},
        {"firstPayLv", firstPayLv},
        {"totalPay", totalPay},
        {"totalPayCount", totalPayCount},
        {"totalCostGem", totalCostGem},
        {"gemCount", gemCount},
        {"props", getPropsString()},
        {"customInts", getCustomIntsString()},
    };
    for (const auto& [day, data] : days) record[std::to_string(day)] = data.toJsonString();
    for (size_t i = 0; i < customInts.size(); ++i) record[customIntKey(i)] = customInts[i];
    std::string counts;
    for (const int count : submitCounts) counts += (counts.empty() ? "" : ",") + std::to_string(count);
    record["submit"] = counts;
    return Json(record).dump();
}

std::string GTDataUser::getPropsString() const {
    return dictionaryText(props);
}

std::string GTDataUser::getCustomIntsString() {
    _fillCustomIntDicWithAdWorthDatas();
    return dictionaryText(customIntDic);
}

void GTDataUser::_fillCustomIntDicWithAdWorthDatas() {
    int key = firstAdFigure;
    for (const int figure : adFigures()) customIntDic[key++] = figure;
    for (const auto& [unit, figure] : ad::AdWorthStatistic::getInstance()->statisticMap()) {
        customIntDic[unit] = figure;
    }
}

}  // namespace gtuser2
