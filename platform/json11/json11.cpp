/*
 * Turns JSON text into immutable value trees and back. For reading, `Json::parse` lets RapidJSON's
 * reader send events to a `Builder`, which keeps a stack of the open arrays and objects and hands
 * each finished one to its parent. `parse` then makes checks of its own that the reader lacks.
 * Writing walks the tree recursively and appends to one string. The getters return references,
 * either into shared storage or to empty values that live until the process ends.
 */
#include "json11/json11.hpp"

#include <charconv>
#include <cmath>
#include <limits>
#include <optional>
#include <string_view>

#include <fast_float/fast_float.h>
#include <rapidjson/error/en.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/reader.h>

namespace json11 {
namespace {

constexpr size_t deepestNesting = 200;

// Returns the null value. It is never destroyed, because static objects read values in their destructors.
const Json& nullValue() {
    static const Json& only = *new Json;
    return only;
}

// Gives the getters something to refer to when the type doesn't match. There is one object for
// each `T`, and it is never destroyed, for the same reason as the null value.
template <class T>
const T& emptyOne() {
    static const T& only = *new T;
    return only;
}

// Reads a number: an int if it is one, otherwise the nearest double. Returns nothing if it is too large for a
// double.
std::optional<Json> numberFrom(const char* first, const char* last) {
    int whole = 0;
    // The whole text must be used up: "12" becomes an int, while "1.5" and "1e2" stop early and
    // "3000000000" overflows, so these go on as doubles. "-0" becomes the int 0 and loses its
    // sign.
    if (const auto end = std::from_chars(first, last, whole); end.ec == std::errc() && end.ptr == last) {
        return Json(whole);
    }
    // Becomes 0 if the number is too small for a double, and infinite if it is too large.
    double number = 0;
    fast_float::from_chars(first, last, number);
    return std::isfinite(number) ? std::optional(Json(number)) : std::nullopt;
}

// Puts a value together from what RapidJSON's reader reports. A function that returns false stops the reader.
class Builder {
public:
    bool Null() { return put(nullptr); }
    bool Bool(bool value) { return put(value); }
    bool String(const char* text, size_t size, bool) { return put(std::string(text, size)); }
    bool RawNumber(const char* text, size_t size, bool) {
        auto number = numberFrom(text, text + size);
        if (!number) return fail("number out of range");
        return put(std::move(*number));
    }

    bool StartArray() { return enter(); }
    bool EndArray(size_t) {
        // The order matters: the items are moved out before `pop_back` destroys their level, and
        // the level is gone before `put` runs, so that `put` finds the parent on top.
        Json value(std::move(levels_.back().items));
        levels_.pop_back();
        return put(std::move(value));
    }
    bool StartObject() { return enter(); }
    bool Key(const char* text, size_t size, bool) {
        // The key waits in its level while a nested value is built on the levels above it. `put`
        // uses it once that value is complete.
        levels_.back().key = std::string(text, size);
        return true;
    }
    bool EndObject(size_t) {
        Json value(std::move(levels_.back().members));
        levels_.pop_back();
        return put(std::move(value));
    }

    // Never called: the reader hands over numbers as text, to `RawNumber`.
    bool Int(int) { return false; }
    bool Uint(unsigned) { return false; }
    bool Int64(int64_t) { return false; }
    bool Uint64(uint64_t) { return false; }
    bool Double(double) { return false; }

    Json result;
    const char* error = nullptr;

private:
    struct Level {
        std::optional<std::string> key;  // the key of the next member; empty in an array
        Json::array items;
        Json::object members;
    };

    bool fail(const char* reason) {
        error = reason;
        return false;
    }

    bool enter() {
        // 200 open levels are allowed, and the 201st stops the reader. This bounds the recursion
        // of the reader, and later that of `dump` and the destructors, for parsed values.
        if (levels_.size() == deepestNesting) return fail("nested too deeply");
        levels_.emplace_back();
        return true;
    }

    // Places a finished value: as the result if nothing is open, otherwise in the innermost object
    // or array. A repeated key replaces the earlier member, so {"a":1,"a":2} keeps 2.
    bool put(Json value) {
        if (levels_.empty()) {
            result = std::move(value);
        } else if (Level& level = levels_.back(); level.key) {
            level.members.insert_or_assign(std::move(*level.key), std::move(value));
        } else {
            level.items.push_back(std::move(value));
        }
        return true;
    }

    // The open arrays and objects, innermost last. Empty before the outermost value starts and
    // again after it ends.
    std::vector<Level> levels_;
};

// Returns whether the text has an escaped second half of a surrogate pair without the first half, such as
// "\udc00". RapidJSON's reader would accept such a text.
bool hasLoneLowSurrogate(std::string_view text) {
    const auto escapes = [&](size_t at, std::string_view second) {
        return text.substr(at, 2) == "\\u" && at + 3 < text.size() && (text[at + 2] | 0x20) == 'd' &&
               second.find(text[at + 3]) != std::string_view::npos;
    };
    for (size_t i = text.find('\\'); i != std::string_view::npos; i = text.find('\\', i)) {
        if (escapes(i, "cdefCDEF")) return true;
        i += escapes(i, "89abAB") ? 12 : 2;
    }
    return false;
}

void dumpText(const std::string& text, std::string& out) {
    static constexpr std::string_view digits = "0123456789abcdef";
    // The two strings correspond by position: the newline is at index 4 of `special`, and `n` at
    // index 4 of `letters`.
    static constexpr std::string_view special = "\"\\\b\f\n\r\t", letters = "\"\\bfnrt";
    const auto isPlain = [](char c) {
        // 0xe2 is the first byte of U+2028 and U+2029 in UTF-8, so the run stops there for a
        // closer look. Other bytes from 0x80 up are copied unchanged.
        return static_cast<unsigned char>(c) >= 0x20 && c != '"' && c != '\\' && c != '\xe2';
    };

    out += '"';
    for (size_t i = 0; i < text.size();) {
        const size_t start = i;
        while (i < text.size() && isPlain(text[i])) ++i;
        out.append(text, start, i - start);
        if (i == text.size()) break;

        const char c = text[i];
        if (const size_t at = special.find(c); at != std::string_view::npos) {
            out += '\\';
            out += letters[at];
        } else if (c != '\xe2') {
            out += "\\u00";
            out += digits[c >> 4];
            out += digits[c & 15];
        } else if (text.compare(i, 3, "\u2028") == 0 || text.compare(i, 3, "\u2029") == 0) {
            out += text[i + 2] == '\xa8' ? "\\u2028" : "\\u2029";
            // Together with the `++i` below, this passes all three bytes of the character.
            i += 2;
        } else {
            out += c;
        }
        ++i;
    }
    out += '"';
}

void dumpNumber(double number, std::string& out) {
    // JSON has no notation for infinity or NaN, so such a number reads back as null.
    if (!std::isfinite(number)) {
        out += "null";
        return;
    }
    // Writes the same text as printf's "%.17g", whatever the locale.
    char text[32];
    // 17 digits bring back the same double, though 0.1 is written as 0.10000000000000001. The
    // longest result has 24 characters, such as -1.7976931348623157e+308, so `text` is large
    // enough.
    out.append(text, std::to_chars(text, text + sizeof text, number, std::chars_format::general, 17).ptr);
}

}  // namespace

// Copies of a `Json` share this storage. It is const, so no copy can change what another one
// reads.
Json::Json(std::string value) : data_(std::make_shared<const std::string>(std::move(value))) {}
Json::Json(const char* value) : Json(std::string(value ? value : "")) {}
Json::Json(array values) : data_(std::make_shared<const array>(std::move(values))) {}
Json::Json(object values) : data_(std::make_shared<const object>(std::move(values))) {}

Json::Type Json::type() const {
    // Must list the types in the order of the alternatives in `data_`. NUMBER appears twice
    // because int and double are separate alternatives.
    static constexpr Type types[] = {NUL, NUMBER, NUMBER, BOOL, STRING, ARRAY, OBJECT};
    return types[data_.index()];
}

double Json::number_value() const {
    if (const auto* whole = std::get_if<int>(&data_)) return *whole;
    const auto* number = std::get_if<double>(&data_);
    return number ? *number : 0;
}

int Json::int_value() const {
    using Limits = std::numeric_limits<int>;
    const double number = number_value();
    // NaN would fail both comparisons below and reach the cast, which is undefined for it. The
    // comparisons keep numbers such as 3e9 away from the cast too; -2.7 becomes -2.
    if (std::isnan(number)) return 0;
    if (number >= Limits::max()) return Limits::max();
    if (number <= Limits::min()) return Limits::min();
    return static_cast<int>(number);
}

bool Json::bool_value() const {
    const auto* value = std::get_if<bool>(&data_);
    return value && *value;
}

const std::string& Json::string_value() const {
    const auto* text = std::get_if<Shared<std::string>>(&data_);
    // The first `*` gives the shared pointer, the second the text. The reference stays valid only
    // while some `Json` still holds this text.
    return text ? **text : emptyOne<std::string>();
}

const Json::array& Json::array_items() const {
    const auto* items = std::get_if<Shared<array>>(&data_);
    return items ? **items : emptyOne<array>();
}

const Json::object& Json::object_items() const {
    const auto* members = std::get_if<Shared<object>>(&data_);
    return members ? **members : emptyOne<object>();
}

const Json& Json::operator[](size_t index) const {
    const array& items = array_items();
    // Returning a null value instead of failing lets lookups be chained: in `value["a"][3]["b"]`,
    // a missing step makes the rest null too.
    return index < items.size() ? items[index] : nullValue();
}

const Json& Json::operator[](const std::string& key) const {
    const object& members = object_items();
    const auto found = members.find(key);
    return found != members.end() ? found->second : nullValue();
}

bool Json::operator==(const Json& other) const {
    if (type() != other.type()) return false;
    switch (type()) {
        case NUL:
            return true;
        case NUMBER:
            return number_value() == other.number_value();
        case BOOL:
            return bool_value() == other.bool_value();
        case STRING:
            return string_value() == other.string_value();
        case ARRAY:
            // Values that share storage are equal without a walk through the items. An array with
            // a NaN therefore equals its own copy, although NaN doesn't equal itself.
            return &array_items() == &other.array_items() || array_items() == other.array_items();
        case OBJECT:
            return &object_items() == &other.object_items() || object_items() == other.object_items();
    }
    return false;
}

void Json::dump(std::string& out) const {
    switch (type()) {
        case NUL:
            out += "null";
            break;
        case NUMBER:
            if (const auto* whole = std::get_if<int>(&data_)) {
                out += std::to_string(*whole);
            } else {
                dumpNumber(number_value(), out);
            }
            break;
        case BOOL:
            out += bool_value() ? "true" : "false";
            break;
        case STRING:
            dumpText(string_value(), out);
            break;
        case ARRAY: {
            // The opening bracket is written with the first item, which is why an empty array
            // needs both brackets at the end. Two items give "[1, 2]".
            const char* before = "[";
            for (const Json& item : array_items()) {
                out += before;
                item.dump(out);
                before = ", ";
            }
            out += array_items().empty() ? "[]" : "]";
            break;
        }
        case OBJECT: {
            const char* before = "{";
            // The map is sorted by key, so the members come out in that order and not in the order
            // of the text they were read from.
            for (const auto& [key, value] : object_items()) {
                out += before;
                dumpText(key, out);
                out += ": ";
                value.dump(out);
                before = ", ";
            }
            out += object_items().empty() ? "{}" : "}";
            break;
        }
    }
}

std::string Json::dump() const {
    std::string out;
    dump(out);
    return out;
}

Json Json::parse(const std::string& text, std::string& error) {
    error.clear();
    rapidjson::MemoryStream stream(text.data(), text.size());
    Builder builder;
    // The flag makes the reader call `RawNumber`. Without it, numbers would go to `Int`, `Double`
    // and the like, which return false and would end the parse.
    const auto outcome = rapidjson::Reader().Parse<rapidjson::kParseNumbersAsStringsFlag>(stream, builder);
    if (outcome.IsError()) {
        // The builder's reason comes first, because the reader itself knows only that it was told
        // to stop.
        error = builder.error ? builder.error : rapidjson::GetParseError_En(outcome.Code());
        error += " at byte " + std::to_string(outcome.Offset());
    } else if (stream.Tell() != text.size()) {
        error = "more text behind the value";  // the reader also stops at a zero byte, even if text follows
    } else if (hasLoneLowSurrogate(text)) {
        error = "half a surrogate pair";
    }
    // The result may be complete even though a later check failed, so it is handed out only if
    // there is no error.
    return error.empty() ? std::move(builder.result) : Json();
}

}  // namespace json11
