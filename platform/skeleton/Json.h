#pragma once
// Reads JSON objects, even if members are missing or have another type than expected.

#define RAPIDJSON_HAS_STDSTRING 1
#include <rapidjson/document.h>

#include <cmath>
#include <string>
#include <string_view>

namespace skeleton {

using Json = rapidjson::Value;

// Reads a JSON object. Returns a null value if the text is anything else. Even a text that is nested very
// deeply does not use up the stack.
inline rapidjson::Document parseObject(std::string_view text) {
    rapidjson::Document document;
    document.Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size());
    if (document.HasParseError() || !document.IsObject()) document.SetNull();
    return document;
}

// Returns a member of an object. Returns a null value if the member is missing or `value` is no object.
inline const Json& member(const Json& value, const char* key) {
    static const Json missing;
    if (!value.IsObject()) return missing;
    const auto found = value.FindMember(key);
    return found == value.MemberEnd() ? missing : found->value;
}

// Returns the items of an array. Any other value counts as an empty array.
inline Json::ConstArray listOf(const Json& value) {
    static const Json empty(rapidjson::kArrayType);
    return (value.IsArray() ? value : empty).GetArray();
}
// Returns the members of an object. Any other value counts as an empty object.
inline Json::ConstObject mapOf(const Json& value) {
    static const Json empty(rapidjson::kObjectType);
    return (value.IsObject() ? value : empty).GetObject();
}

inline std::string textOf(const Json& value) {
    return value.IsString() ? std::string(value.GetString(), value.GetStringLength()) : std::string();
}

// Returns a number, or `missing` if the value is not a number. Numbers beyond a billion, which can only be
// mistakes, count as 0.
inline float numberOf(const Json& value, float missing = 0) {
    if (!value.IsNumber()) return missing;
    return std::abs(value.GetDouble()) < 1e9 ? static_cast<float>(value.GetDouble()) : 0;
}

}  // namespace skeleton
