#pragma once
// Reads settings of "ad_worth_event.json". What is wrong there is noted and read as the default.

#include <algorithm>
#include <climits>
#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>

#include "json11/json11.hpp"
#include "sdk/bridge/QXASSERT.h"

namespace ad::event {

using Members = json11::Json::object;

// The default stands for an absent setting, and for a number that is none, such as "5" in quotes. Texts and
// switches of another type read as empty and false.
int _initInt(const std::string& name, int absent, const Members& members, bool isRequired = true);
float _initFloat(const std::string& name, float absent, const Members& members, bool isRequired = true);
std::string _initString(const std::string& name, const std::string& absent, const Members& members,
                        bool isRequired = true);
bool _initBool(const std::string& name, bool absent, const Members& members, bool isRequired = true);

// Settings may be large enough to leave the limits when they are counted in smaller units.
inline int toInt(int64_t number) {
    return static_cast<int>(std::clamp<int64_t>(number, INT_MIN, INT_MAX));
}

const Members& membersOf(const Members& members, const std::string& name);  // of the object of that name

std::optional<int> readWholeNumber(const std::string& text);

// Tables whose names are whole numbers. Others are left out.
std::map<int, float> _jsonObject2IntFloatMap(const Members& members);
std::map<int, int> readIntTable(const Members& members);

// What the events read so far have named. Emptied when the whole file is read.
inline std::set<int> kEventNumSet;
inline std::set<int> kConditionTimeKey, kConditionWorthKey;
inline std::set<int> kSendPlatformTimeKey, kSendPlatformWorthKey;
inline std::set<int> kFacebookEvents;
inline std::set<std::string> kFirebaseEvents;

// Adds the key. True when it was there.
template <class Key>
bool _checkKeyisExist(std::set<Key>& keys, const Key& key) {
    const bool isNew = keys.insert(key).second;
    QXASSERT(isNew, "【AWE】key值重复！");
    return !isNew;
}

// The same for the key of a counter. Those below 0 have none.
inline void addCounterKey(std::set<int>& keys, int key) {
    if (key >= 0) _checkKeyisExist(keys, key);
}

}  // namespace ad::event
