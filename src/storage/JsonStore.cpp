/*
 * Holds one JSON object in memory and saves it as a single text under the main key.
 * `setMainDataKey` comes first, as it loads the object. The setters for keys all end in
 * `setMember`, which replaces the member and marks the object as changed; `flush` then writes the
 * whole object if there is a change. The getters look a member up and check or convert its type,
 * so a value of the wrong type does no harm. Integer lists can also be packed into one text with a
 * fixed number of characters for each value.
 */
#include "storage/JsonStore.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <limits>

#include "engine/events/EventDispatcher.h"
#include "engine/files/UserStore.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"

using engine::Vec2;
using json11::Json;

namespace {

// The position of a character is its value: "A" is 10, "a" is 36, "-" is 62 and "_" is 63.
// `to64Int` reverses this by its own ranges, so both must change together, and a new order would
// give stored texts another meaning.
constexpr char digits[] = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz-_";

// Cuts off the decimals of a number. A number beyond the limits of 32 bits becomes the nearest limit.
int toInt(double value) {
    return Json(value).int_value();
}

// Returns 64 to the power of `place`, for example 4096 for place 2. The cap at 100 keeps the
// result finite: zero times an infinite weight would not be a number.
double weightOf(size_t place) {
    return std::ldexp(1.0, static_cast<int>(std::min<size_t>(place, 100)) * 6);
}

// Anything but a list gives an empty result. An item that is no number becomes 0, so the others
// keep their positions.
std::vector<int> intsOf(const Json& list) {
    std::vector<int> values;
    for (const Json& item : list.array_items()) values.push_back(item.int_value());
    return values;
}

}  // namespace

void JsonStore::setMainDataKey(const std::string& key, bool encrypt) {
    // This also flushes, and must come before the key changes: pending changes still belong under
    // the old key.
    setDataEncrypt(encrypt);
    // With the same key, the object in memory stays and is not read again.
    if (key == mainKey_) return;
    mainKey_ = key;
    // Reading leaves `data_` alone if there is no text or no valid JSON, so the members of the old
    // key have to go first.
    data_.clear();
    // The flush above may have failed. Its changes are given up here, or they would count as
    // changes of the new key.
    dirty_ = false;
    readJsonData();
}

void JsonStore::setDataEncrypt(bool encrypt) {
    // An empty object is not stored. A new store has the key "dat" until it gets one of its own, and would
    // overwrite what another store has saved under "dat".
    if (encrypt != encrypt_ && !data_.empty()) markDirty();
    // The new setting is in place before the flush, so that the object is written again under it.
    encrypt_ = encrypt;
    flush();
}

void JsonStore::readJsonData() {
    const std::string text = readText(mainKey_);
    if (text.empty()) return;
    std::string error;
    const Json object = Json::parse(text, error);
    if (error.empty()) {
        // Valid JSON that is no object, such as a list, gives an empty map.
        data_ = object.object_items();
    } else {
        engine::log("the store %s is no JSON: %s", mainKey_.c_str(), error.c_str());
    }
}

void JsonStore::flush() {
    // A failed write leaves the mark set, so the next flush tries again. Without changes, nothing
    // is written.
    if (dirty_) dirty_ = !writeText(mainKey_, Json(data_).dump());
}

std::string JsonStore::readText(const std::string& mainKey) const {
    return engine::UserStore::getInstance()->getText(mainKey);
}

bool JsonStore::writeText(const std::string& mainKey, const std::string& text) {
    engine::UserStore& store = *engine::UserStore::getInstance();
    const bool stored = store.setText(mainKey, text);
    store.flush();
    return stored;
}

void JsonStore::setMember(const std::string& key, Json value) {
    // A member of the same name is replaced even if it had another type.
    data_.insert_or_assign(key, std::move(value));
    markDirty();
}

// ---- Single values

void JsonStore::setBoolForKey(const std::string& key, bool value) {
    setMember(key, value);
}

bool JsonStore::getBoolForKey(const std::string& key, bool fallback) {
    const Json& value = member(key);
    // The check is needed because `bool_value` gives false for other types: for a member that
    // holds 1, the caller gets `fallback`.
    return value.is_bool() ? value.bool_value() : fallback;
}

void JsonStore::setIntegerForKey(const std::string& key, int value) {
    setMember(key, value);
}

int JsonStore::getIntegerForKey(const std::string& key, int fallback) {
    const Json& value = member(key);
    // Whole numbers and decimals both pass the check, so a stored 2.7 is read as 2.
    return value.is_number() ? value.int_value() : fallback;
}

void JsonStore::setFloatForKey(const std::string& key, float value) {
    setMember(key, value);
}

float JsonStore::getFloatForKey(const std::string& key, float fallback) {
    const Json& value = member(key);
    return value.is_number() ? static_cast<float>(value.number_value()) : fallback;
}

void JsonStore::setDoubleForKey(const std::string& key, double value) {
    setMember(key, value);
}

double JsonStore::getDoubleForKey(const std::string& key, double fallback) {
    const Json& value = member(key);
    return value.is_number() ? value.number_value() : fallback;
}

void JsonStore::setStringForKey(const std::string& key, const std::string& value) {
    setMember(key, value);
}

std::string JsonStore::getStringForKey(const std::string& key, const std::string& fallback) {
    const Json& value = member(key);
    return value.is_string() ? value.string_value() : fallback;
}

// ---- Lists and maps

void JsonStore::setIntArrayForKey(const std::string& key, const std::vector<int>& values) {
    setMember(key, values);
}

void JsonStore::getIntArrayForKey(const std::string& key, std::vector<int>& values) {
    // Without a list under the key, `values` stays as it is, so the caller can fill in a default
    // beforehand. The other overload returns an empty list in that case.
    if (const Json& list = member(key); list.is_array()) values = intsOf(list);
}

std::vector<int> JsonStore::getIntArrayForKey(const std::string& key) {
    return intsOf(member(key));
}

void JsonStore::setStringArrayForKey(const std::string& key, const std::vector<std::string>& values) {
    setMember(key, values);
}

void JsonStore::getStringArrayForKey(const std::string& key, std::vector<std::string>& values) {
    const Json& list = member(key);
    if (!list.is_array()) return;
    values.clear();
    // An item that is no text becomes an empty one, which keeps the positions of the rest.
    for (const Json& item : list.array_items()) values.push_back(item.string_value());
}

std::vector<std::string> JsonStore::getStringArrayForKey(const std::string& key) {
    std::vector<std::string> values;
    getStringArrayForKey(key, values);
    return values;
}

void JsonStore::setMapForKey(const std::string& key, const std::map<std::string, Json>& members) {
    setMember(key, members);
}

void JsonStore::getMapForKey(const std::string& key, std::map<std::string, Json>& members) {
    if (const Json& object = member(key); object.is_object()) members = object.object_items();
}

void JsonStore::setVec2ListForKey(const std::string& key, const std::vector<Vec2>& points, bool asInt) {
    // The points are laid out flat as x, y, x, y. (1.5, 2) and (3, 4) become [1.5, 2, 3, 4], or
    // [1, 2, 3, 4] with `asInt`.
    Json::array numbers;
    for (const Vec2 point : points) {
        for (const double number : {point.x, point.y}) {
            numbers.push_back(asInt ? Json(toInt(number)) : Json(number));
        }
    }
    setMember(key, std::move(numbers));
}

void JsonStore::getVec2ListForKey(const std::string& key, std::vector<Vec2>& points) {
    const Json::array& numbers = member(key).array_items();
    // An odd count cannot be split into pairs, so no point is taken at all. Otherwise the points
    // are added behind those already in `points`, which is not cleared.
    if (numbers.size() % 2 != 0) return;
    for (size_t i = 0; i < numbers.size(); i += 2) {
        points.emplace_back(static_cast<float>(numbers[i].number_value()),
                            static_cast<float>(numbers[i + 1].number_value()));
    }
}

void JsonStore::setMultIntArrayForKey(const std::string& key, const std::vector<std::vector<int>>& rows) {
    setMember(key, rows);
}

void JsonStore::getMultIntArrayForKey(const std::string& key, std::vector<std::vector<int>>& rows) {
    // The rows are added behind existing ones. An entry that is no list becomes an empty row, so
    // later rows keep their numbers.
    for (const Json& row : member(key).array_items()) rows.push_back(intsOf(row));
}

void JsonStore::setMap_IntIntForKey(const std::string& key, const std::map<int, int>& values) {
    Json::object members;
    // JSON allows only texts as names, so the number 7 is stored as "7" and turned back by
    // `getMap_IntIntForKey`.
    for (const auto& [name, value] : values) members.emplace(std::to_string(name), value);
    setMember(key, std::move(members));
}

void JsonStore::getMap_IntIntForKey(const std::string& key, std::map<int, int>& values) {
    for (const auto& [name, value] : member(key).object_items()) {
        // Merges into the given map: equal numbers are overwritten, other entries stay.
        values[static_cast<int>(std::strtol(name.c_str(), nullptr, 10))] = value.int_value();
    }
}

// ---- Lists that are packed into one text

void JsonStore::setInt64ListForKey(const std::string& key, const std::vector<int>& values, int width) {
    std::string text;
    // There is no separator, so the reader must use the same width. With width 2, the values 1 and
    // 64 give "0110".
    for (const int value : values) text += to64Str(value, width);
    setMember(key, std::move(text));
}

void JsonStore::getInt64ListForKey(const std::string& key, std::vector<int>& values, int width) {
    const std::string& text = member(key).string_value();
    // The test for zero comes first because the remainder would otherwise divide by it. A length
    // that does not fit the width means no value is read.
    if (width <= 0 || text.size() % width != 0) return;
    for (size_t i = 0; i < text.size(); i += width) values.push_back(to64Int(text.substr(i, width)));
}

// Writes the highest digit first. With width 2, 700 gives 700 / 64 = 10, which is "A", and the
// rest 60, which is "y". Two characters hold values up to 4095.
std::string JsonStore::to64Str(int value, int width) {
    std::string text;
    for (int place = width - 1; place >= 0; --place) {
        // Place 5 has the weight 1073741824. From place 6 on, the weight is capped at 2147483647,
        // so the division below never meets an overflowed or zero weight.
        const int weight = toInt(weightOf(place));
        text += to64Char(value / weight);
        value %= weight;
    }
    return text;
}

int JsonStore::to64Int(const std::string& text) {
    int sum = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        // The sum is formed as a double and capped at each step, so a long text ends at the
        // largest int and does not overflow. "Ay" gives 10 * 64 + 60 = 700.
        sum = toInt(sum + to64Int(text[i]) * weightOf(text.size() - 1 - i));
    }
    return sum;
}

char JsonStore::to64Char(int digit) {
    if (digit >= 0 && digit < 64) return digits[digit];
    std::printf("============error======{num = %d}====\n", digit);
    // These two signs are not among the digits, and `to64Int` reads both as 0.
    return digit < 0 ? ',' : '.';
}

int JsonStore::to64Int(char digit) {
    if (digit >= '0' && digit <= '9') return digit - '0';
    if (digit >= 'A' && digit <= 'Z') return digit - 'A' + 10;
    if (digit >= 'a' && digit <= 'z') return digit - 'a' + 36;
    // "+" and "/" are accepted as other spellings of 62 and 63, though `to64Char` never writes
    // them. Unknown characters count as 0.
    if (digit == '-' || digit == '+') return 62;
    return digit == '_' || digit == '/' ? 63 : 0;
}

// ---- Events

JsonStore::Listener JsonStore::listen(const std::string& eventName, std::function<void()> action) {
    // The wrapper holds its own copy of `action` and drops the event, so the action gets no data
    // from it. The caller needs the returned listener for `stopListening`.
    const Listener listener =
        engine::CustomListener::create(eventName, [action](engine::CustomEvent*) { action(); });
    engine::Director::getInstance()->getEventDispatcher()->addListener(listener.get(),
                                                                       std::numeric_limits<int>::max());
    return listener;
}

void JsonStore::stopListening(Listener& listener) {
    // Removal comes before the reset because it needs the pointer. An empty listener is skipped,
    // so a second call does nothing.
    if (listener) engine::Director::getInstance()->getEventDispatcher()->removeListener(listener.get());
    listener.reset();
}
