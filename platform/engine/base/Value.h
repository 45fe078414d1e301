#pragma once
// One type for the numbers, texts, lists and maps in property lists, scene files and timelines.

#include <cstdint>
#include <map>
#include <string>
#include <variant>
#include <vector>

namespace engine {

class Value;
using ValueVector = std::vector<Value>;
using ValueMap = std::map<std::string, Value>;

// Holds a number, a bool, a text, a list, a map or nothing. Copying a value also copies everything inside it.
// The `as` functions convert a value to the type that they name; if that is impossible, they return 0, false
// or something empty.
class Value {
public:
    enum class Type { Null, Byte, Integer, Float, Boolean, String, Vector, Map };

    Value() = default;
    explicit Value(uint8_t value) : data_(value) {}
    explicit Value(int value) : data_(value) {}
    explicit Value(unsigned value) : data_(static_cast<int>(value)) {}
    explicit Value(float value) : data_(value) {}
    explicit Value(double value) : data_(static_cast<float>(value)) {}
    explicit Value(bool value) : data_(value) {}
    explicit Value(const char* value) : data_(std::string(value ? value : "")) {}
    explicit Value(std::string value) : data_(std::move(value)) {}
    explicit Value(ValueVector value);
    explicit Value(ValueMap value);

    // Makes a byte value from the low 8 bits of a number.
    static Value byte(int value) { return Value(static_cast<uint8_t>(value)); }

    Type getType() const { return static_cast<Type>(data_.index()); }
    bool isNull() const { return getType() == Type::Null; }
    bool operator==(const Value& other) const;

    uint8_t asByte() const { return static_cast<uint8_t>(asInt()); }
    int asInt() const;      // returns the number without its fraction; for a text, the number at its start
    float asFloat() const;  // returns a float; for a text, the number at its start
    bool asBool() const;
    std::string asString() const;
    const ValueVector& asValueVector() const;
    const ValueMap& asValueMap() const;

    // `vector` and `map` return the list or map inside the value, so that callers can change it. A value of
    // another type first becomes an empty list or map.
    ValueVector& vector();
    ValueMap& map();

private:
    // The content. The types are in the same order as in the enum `Type`.
    std::variant<std::monostate, uint8_t, int, float, bool, std::string, ValueVector, ValueMap> data_;
};

// Returns the value with this key or index, or a null value when there is none.
const Value& valueAt(const ValueMap& map, const std::string& key);
const Value& valueAt(const ValueVector& list, size_t index);

}  // namespace engine
