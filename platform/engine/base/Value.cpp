/*
 * Converts a value of one stored type to the type a caller asks for, giving zero, false or
 * something empty where no conversion exists. Numeric reads fall through from `asBool` to
 * `asFloat` to `asInt`, with text handled separately on the way. The `as` functions leave the
 * value alone, whereas `vector` and `map` may replace its content.
 */
#include "engine/base/Value.h"

#include <charconv>
#include <cmath>
#include <cstdlib>
#include <limits>

#include <fast_float/fast_float.h>

namespace engine {
namespace {

// Skips white space and a plus sign, which the parser does not accept, and ignores what follows
// the number: " +12px" gives 12. Text without a number, or with an infinite one, gives 0.
double leadingNumber(const std::string& text) {
    const char* first = text.c_str();
    const char* last = first + text.size();
    while (first != last && (*first == ' ' || (*first >= '\t' && *first <= '\r'))) ++first;
    if (first != last && *first == '+') ++first;
    double number = 0;
    fast_float::from_chars(first, last, number);
    return std::isfinite(number) ? number : 0;
}

int cutToInt(double number) {
    // Converting NaN or an out-of-range number to int is undefined, so both are caught first. NaN
    // would slip through the comparisons below. 1e10 gives the largest int, and -3.7 gives -3.
    if (std::isnan(number)) return 0;
    if (number >= std::numeric_limits<int>::max()) return std::numeric_limits<int>::max();
    if (number <= std::numeric_limits<int>::min()) return std::numeric_limits<int>::min();
    return static_cast<int>(number);
}

std::string shortestText(float number) {
    char text[64];
    // Writes the fewest digits that read back as the same float, so 0.1f gives "0.1".
    const auto end = std::to_chars(text, text + sizeof text, number).ptr;
    return {text, end};
}

}  // namespace

Value::Value(ValueVector value) : data_(std::move(value)) {}
Value::Value(ValueMap value) : data_(std::move(value)) {}

bool Value::operator==(const Value& other) const {
    return data_ == other.data_;
}

int Value::asInt() const {
    switch (getType()) {
        case Type::Byte:
            return std::get<uint8_t>(data_);
        case Type::Integer:
            return std::get<int>(data_);
        case Type::Float:
            return cutToInt(std::get<float>(data_));
        case Type::Boolean:
            return std::get<bool>(data_);
        case Type::String:
            return cutToInt(leadingNumber(std::get<std::string>(data_)));
        default:
            return 0;
    }
}

float Value::asFloat() const {
    switch (getType()) {
        case Type::Float:
            return std::get<float>(data_);
        case Type::String:
            return static_cast<float>(leadingNumber(std::get<std::string>(data_)));
        default:
            // Whole numbers beyond 2^24 may be rounded: 16777217 becomes 16777216.
            return static_cast<float>(asInt());
    }
}

bool Value::asBool() const {
    if (const auto* text = std::get_if<std::string>(&data_)) {
        // Text is not read as a number here, so "0.0" counts as true.
        return !text->empty() && *text != "0" && *text != "false";
    }
    // Going through `asFloat` keeps 0.5 true, which `asInt` would cut to 0. Lists and maps give
    // false even when filled.
    return asFloat() != 0;
}

std::string Value::asString() const {
    switch (getType()) {
        case Type::Byte:
        case Type::Integer:
            return std::to_string(asInt());
        case Type::Float:
            return shortestText(std::get<float>(data_));
        case Type::Boolean:
            return std::get<bool>(data_) ? "true" : "false";
        case Type::String:
            return std::get<std::string>(data_);
        default:
            return {};
    }
}

const ValueVector& Value::asValueVector() const {
    // Not destroyed at exit, so the returned reference stays valid for static objects that end
    // late.
    static const auto& none = *new ValueVector;
    const auto* list = std::get_if<ValueVector>(&data_);
    return list ? *list : none;
}

const ValueMap& Value::asValueMap() const {
    static const auto& none = *new ValueMap;
    const auto* map = std::get_if<ValueMap>(&data_);
    return map ? *map : none;
}

ValueVector& Value::vector() {
    // Any other content is discarded, so that the caller can fill the list at once.
    if (getType() != Type::Vector) data_ = ValueVector();
    return std::get<ValueVector>(data_);
}

ValueMap& Value::map() {
    if (getType() != Type::Map) data_ = ValueMap();
    return std::get<ValueMap>(data_);
}

static const Value& noValue() {
    static const auto& none = *new Value;
    return none;
}

const Value& valueAt(const ValueMap& map, const std::string& key) {
    const auto found = map.find(key);
    return found == map.end() ? noValue() : found->second;
}

const Value& valueAt(const ValueVector& list, size_t index) {
    // A negative number passed as the index wraps to a huge one and also yields the empty value.
    return index < list.size() ? list[index] : noValue();
}

}  // namespace engine
