#pragma once
// Reads JSON objects whose members may be missing or of another kind.

#define RAPIDJSON_HAS_STDSTRING 1
#include <rapidjson/document.h>

#include <cmath>
#include <string>
#include <string_view>

namespace skeleton {

using Json = rapidjson::Value;

// An object; null when the text is something else. Nesting is no danger.
inline rapidjson::Document parseObject(std::string_view text) {
    rapidjson::Document document;
    document.Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size());
    if (document.HasParseError() || !document.IsObject()) document.SetNull();
    return document;
}

// Null when it is missing or `value` is no object.
inline const Json& member(const Json& value, const char* key) {
    static const Json missing;
    if (!value.IsObject()) return missing;
    const auto found = value.FindMember(key);
    return found == value.MemberEnd() ? missing : found->value;
}

// What is no array, or no object, counts as an empty one.
inline Json::ConstArray listOf(const Json& value) {
    static const Json empty(rapidjson::kArrayType);
    return (value.IsArray() ? value : empty).GetArray();
}
inline Json::ConstObject mapOf(const Json& value) {
    static const Json empty(rapidjson::kObjectType);
    return (value.IsObject() ? value : empty).GetObject();
}

inline std::string textOf(const Json& value) {
    return value.IsString() ? std::string(value.GetString(), value.GetStringLength()) : std::string();
}

// Numbers beyond any picture count as 0.
inline float numberOf(const Json& value, float missing = 0) {
    if (!value.IsNumber()) return missing;
    return std::abs(value.GetDouble()) < 1e9 ? static_cast<float>(value.GetDouble()) : 0;
}

}  // namespace skeleton
