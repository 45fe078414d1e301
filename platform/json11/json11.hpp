#pragma once
// A JSON value, with which most of the program reads and writes JSON. Immutable, cheap to copy, safe to share
// between threads.

#include <concepts>
#include <cstddef>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

namespace json11 {

class Json final {
public:
    enum Type { NUL, NUMBER, BOOL, STRING, ARRAY, OBJECT };

    using array = std::vector<Json>;
    using object = std::map<std::string, Json>;

    Json() noexcept = default;
    Json(std::nullptr_t) noexcept {}
    Json(double value) : data_(value) {}
    Json(int value) : data_(value) {}
    Json(bool value) : data_(value) {}
    Json(std::string value);
    Json(const char* value);  // makes a text; a null pointer counts as the empty text
    Json(std::string_view value) : Json(std::string(value)) {}
    Json(array values);
    Json(object values);

    // Deleted, because a pointer would otherwise turn into a bool.
    template <class T>
    requires(!std::same_as<std::remove_cv_t<T>, char>) Json(T*)
    = delete;

    template <class T>
    requires requires(const T& value) { value.to_json(); }
    Json(const T& value) : Json(value.to_json()) {}

    // Makes a JSON object from any map whose keys can become a text.
    template <class Map>
    requires std::constructible_from<std::string, typename Map::key_type> &&
        std::constructible_from<Json, typename Map::mapped_type>
        Json(const Map& values) : Json(object(values.begin(), values.end())) {}

    // Makes a JSON array from any list or set.
    template <class List>
    requires std::constructible_from<Json, typename List::value_type> &&
        (!std::convertible_to<const List&, std::string>)Json(const List& values)
        : Json(array(values.begin(), values.end())) {}

    Type type() const;
    bool is_null() const { return type() == NUL; }
    bool is_number() const { return type() == NUMBER; }
    bool is_bool() const { return type() == BOOL; }
    bool is_string() const { return type() == STRING; }
    bool is_array() const { return type() == ARRAY; }
    bool is_object() const { return type() == OBJECT; }

    // ---- Reading. A value of another type reads as 0, false or empty.

    double number_value() const;
    int int_value() const;  // the number without its decimals; beyond the limits of an int, the nearest int
    bool bool_value() const;
    const std::string& string_value() const;
    const array& array_items() const;
    const object& object_items() const;

    // `[]` returns the item with this index, or the member with this key. If there is none, it returns a null
    // value.
    const Json& operator[](size_t index) const;
    const Json& operator[](const std::string& key) const;

    // Compares the contents. The numbers 1 and 1.0 are equal.
    bool operator==(const Json& other) const;

    // Appends the value as JSON text. The form of the text must not change: stored data, uploads and
    // checksums depend on every byte.
    void dump(std::string& out) const;
    std::string dump() const;

    // Reads a text that must hold exactly one JSON value. If it does not, returns a null value and puts the
    // reason into `error`. After a success `error` is empty.
    static Json parse(const std::string& text, std::string& error);

private:
    template <class T>
    using Shared = std::shared_ptr<const T>;

    std::variant<std::monostate, int, double, bool, Shared<std::string>, Shared<array>, Shared<object>> data_;
};

}  // namespace json11
