/*
 * Reads and writes typed values in the JSON object `data_`. The typed getters work on a copy of a
 * member, let `_convert` parse it if it is a text, and check its kind before they use it. For a
 * set or a map, the result starts as the fallback and is replaced only if the stored value has the
 * right kind. Both event listeners hold `this`, so they must end before the object does.
 */
#include "storage/Vz_UserDefault.h"

using json11::Json;

namespace {

// Returns a copy, not a reference, because `fallback` may be a temporary such as `{}`.
Json memberOr(const Json::object& members, const std::string& key, const Json& fallback) {
    const auto found = members.find(key);
    return found != members.end() ? found->second : fallback;
}

// Returns the value that a JSON text describes. Returns any other value unchanged.
Json spelledOut(Json value) {
    Vz_UserDefault::_convert(value);
    return value;
}

}  // namespace

Vz_UserDefault::~Vz_UserDefault() {
    flush();
    removeListener(true);
    removeListener(false);
}

void Vz_UserDefault::setBackEvent(const std::string& eventName) {
    // The old listener has to go first, since the assignment below overwrites the only handle to
    // it.
    removeListener(false);
    backListener_ = listen(eventName, [this] { toBackground(); });
}

void Vz_UserDefault::setForeEvent(const std::string& eventName) {
    removeListener(true);
    foreListener_ = listen(eventName, [this] { toForeground(); });
}

void Vz_UserDefault::removeListener(bool fore) {
    stopListening(fore ? foreListener_ : backListener_);
}

bool Vz_UserDefault::getBoolForKey(const std::string& key, bool fallback) {
    const Json value = spelledOut(member(key));
    // There is no conversion between kinds: a stored number 1 gives the fallback, not true.
    return value.is_bool() ? value.bool_value() : fallback;
}

int Vz_UserDefault::getIntegerForKey(const std::string& key, int fallback) {
    const Json value = spelledOut(member(key));
    return value.is_number() ? value.int_value() : fallback;
}

void Vz_UserDefault::setIntSet(const std::string& key, const std::set<int>& values) {
    setMember(key, values);
}

void Vz_UserDefault::getIntSet(const std::string& key, std::set<int>& values, const std::set<int>& fallback) {
    values = fallback;
    const Json list = spelledOut(memberOr(data_, key, {}));
    if (!list.is_array()) return;
    // An empty stored list gives an empty set, not the fallback. Items that are not numbers count
    // as 0.
    values.clear();
    for (const Json& item : list.array_items()) values.insert(item.int_value());
}

void Vz_UserDefault::setStrStrMap(const std::string& key, const std::map<std::string, std::string>& values) {
    setMember(key, values);
}

void Vz_UserDefault::getStrStrMap(const std::string& key, std::map<std::string, std::string>& values,
                                  const std::map<std::string, std::string>& fallback) {
    values = fallback;
    const Json object = spelledOut(memberOr(data_, key, {}));
    if (!object.is_object()) return;
    values.clear();
    // Only the outer value was parsed, not the members. A member that is no text, such as the
    // number 5, becomes an empty text.
    for (const auto& [name, value] : object.object_items()) values.emplace(name, value.string_value());
}

void Vz_UserDefault::setStrIntMap(const std::string& key, const std::map<std::string, int>& values) {
    setMember(key, values);
}

void Vz_UserDefault::getStrIntMap(const std::string& key, std::map<std::string, int>& values,
                                  const std::map<std::string, int>& fallback) {
    values = fallback;
    const Json object = spelledOut(memberOr(data_, key, {}));
    if (!object.is_object()) return;
    values.clear();
    // The text "7" as a member gives 0 here, because `int_value` does not read texts.
    for (const auto& [name, value] : object.object_items()) values.emplace(name, value.int_value());
}

void Vz_UserDefault::setJson(const std::string& key, const Json& value) {
    setMember(key, value);
}

void Vz_UserDefault::getJson(const std::string& key, Json& value, const Json& fallback) const {
    // The fallback is for a missing key only. A stored null is returned as null.
    value = memberOr(data_, key, fallback);
}

int Vz_UserDefault::trigger(const std::string& key, int delta, int fallback) {
    // With nothing stored, a fallback of 10 and a `delta` of -3, this returns and stores 7.
    const int sum = getIntegerForKey(key, fallback) + delta;
    setIntegerForKey(key, sum);
    return sum;
}

void Vz_UserDefault::erase(const std::string& key) {
    data_.erase(key);
    markDirty();
    flush();
}

void Vz_UserDefault::eraseAll() {
    data_.clear();
    markDirty();
    flush();
}

// Does not flush, so the copied values are stored by a later `flush`, at the latest the one in the
// destructor.
void Vz_UserDefault::clone(const Vz_UserDefault& other) {
    data_ = other.data_;
    markDirty();
}

std::string Vz_UserDefault::log(const std::string& key) const {
    return memberOr(data_, key, data_).dump();
}

void Vz_UserDefault::_convert(Json& value) {
    if (!value.is_string()) return;
    std::string error;
    Json parsed = Json::parse(value.string_value(), error);
    // A text such as "hello" is not JSON and stays as it is. Without this check, it would be
    // replaced by null.
    if (error.empty()) value = std::move(parsed);
}
