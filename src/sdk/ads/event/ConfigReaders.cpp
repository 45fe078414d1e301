/*
 * Turns members of parsed JSON objects into typed values, without exceptions for missing or wrong
 * settings. The single-value readers share `find`, which reports a missing required setting
 * through an assertion, and then fall back to the caller's default. The table readers use
 * `readWholeNumber` to turn member names into keys.
 */
#include "sdk/ads/event/ConfigReaders.h"

#include <charconv>

using json11::Json;

namespace ad::event {

namespace {

// Returns null if the setting is missing. Otherwise the pointer leads into `members` and is valid
// only as long as that object is.
const Json* find(const std::string& name, const Members& members, bool isRequired) {
    const auto found = members.find(name);
    QXASSERT(found != members.end() || !isRequired, "【AWE】 配置文件缺少字段");
    return found == members.end() ? nullptr : &found->second;
}

}  // namespace

int _initInt(const std::string& name, int absent, const Members& members, bool isRequired) {
    const Json* const value = find(name, members, isRequired);
    // The type is tested because `int_value` gives 0 for a text: with a default of 30, "5" in
    // quotes must give 30, not 0.
    return value && value->is_number() ? value->int_value() : absent;
}

float _initFloat(const std::string& name, float absent, const Members& members, bool isRequired) {
    const Json* const value = find(name, members, isRequired);
    return value && value->is_number() ? static_cast<float>(value->number_value()) : absent;
}

std::string _initString(const std::string& name, const std::string& absent, const Members& members,
                        bool isRequired) {
    const Json* const value = find(name, members, isRequired);
    return value ? value->string_value() : absent;
}

bool _initBool(const std::string& name, bool absent, const Members& members, bool isRequired) {
    const Json* const value = find(name, members, isRequired);
    return value ? value->bool_value() : absent;
}

const Members& membersOf(const Members& members, const std::string& name) {
    // Static because the function returns a reference, which must stay valid after the call.
    static const Members none;
    const auto found = members.find(name);
    return found == members.end() ? none : found->second.object_items();
}

std::optional<int> readWholeNumber(const std::string& text) {
    int number = 0;
    const char* const end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, number);
    // Both tests are needed: "99999999999" fails with a range error, while "12a" parses as 12 but
    // leaves "a" over. An empty text or a leading space is an error, too; "-3" is accepted.
    return error == std::errc() && rest == end ? std::optional(number) : std::nullopt;
}

std::map<int, float> _jsonObject2IntFloatMap(const Members& members) {
    std::map<int, float> table;
    for (const auto& [name, value] : members) {
        if (const auto number = readWholeNumber(name)) {
            // A value that isn't a number is stored as 0, not left out. Names are visited in text
            // order, so of "07" and "7" the latter wins.
            table[*number] = static_cast<float>(value.number_value());
        }
    }
    return table;
}

std::map<int, int> readIntTable(const Members& members) {
    std::map<int, int> table;
    for (const auto& [name, value] : members) {
        // `int_value` cuts off fractions, so 2.7 is stored as 2.
        if (const auto number = readWholeNumber(name)) table[*number] = value.int_value();
    }
    return table;
}

}  // namespace ad::event
