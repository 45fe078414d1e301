#pragma once
// Reads settings of "ad_worth_event.json". Wrong settings are replaced by defaults. `isRequired` has no
// effect at run time.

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

// Returns the setting `name`, or `absent` if it is missing or not a number, such as "5" in quotes.
int _initInt(const std::string& name, int absent, const Members& members, bool isRequired = true);
// Like `_initInt`, for fractions.
float _initFloat(const std::string& name, float absent, const Members& members, bool isRequired = true);
// Returns the setting `name`, or `absent` if it is missing. A setting that is not a text reads as empty.
std::string _initString(const std::string& name, const std::string& absent, const Members& members,
                        bool isRequired = true);
// Returns the setting `name`, or `absent` if it is missing. A setting that is neither true nor false reads as
// false.
bool _initBool(const std::string& name, bool absent, const Members& members, bool isRequired = true);

// Limits a number to the range of `int`. Large settings may exceed this range, for instance when minutes
// become seconds.
inline int toInt(int64_t number) {
    return static_cast<int>(std::clamp<int64_t>(number, INT_MIN, INT_MAX));
}

// Returns the members of the object `name`, or an empty object if it is missing.
const Members& membersOf(const Members& members, const std::string& name);

// Reads a whole number. Returns nothing if the text is something else.
std::optional<int> readWholeNumber(const std::string& text);

// Reads an object as a table. Names that are not whole numbers are left out.
std::map<int, float> _jsonObject2IntFloatMap(const Members& members);
std::map<int, int> readIntTable(const Members& members);

// ---- Numbers, counters and names that events already use. These sets are only needed while the events are
// being read.

inline std::set<int> kEventNumSet;
inline std::set<int> kConditionTimeKey, kConditionWorthKey;
inline std::set<int> kSendPlatformTimeKey, kSendPlatformWorthKey;
inline std::set<int> kFacebookEvents;
inline std::set<std::string> kFirebaseEvents;

// Adds the key to the set. Returns whether the set already had this key.
template <class Key>
bool _checkKeyisExist(std::set<Key>& keys, const Key& key) {
    const bool isNew = keys.insert(key).second;
    QXASSERT(isNew, "【AWE】key值重复！");
    return !isNew;
}

// Adds the key of a counter to the set. Ignores keys below 0, which mean that there is no counter.
inline void addCounterKey(std::set<int>& keys, int key) {
    if (key >= 0) _checkKeyisExist(keys, key);
}

}  // namespace ad::event
