#pragma once
// A number, text, list or map in one type: property lists, scene files, timelines.

#include <cstdint>
#include <map>
#include <string>
#include <variant>
#include <vector>

namespace engine {

class Value;
using ValueVector = std::vector<Value>;
using ValueMap = std::map<std::string, Value>;

// Copies deeply. Reading as another kind converts; what has no counterpart reads as 0, false or empty.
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

    // Keeps the low 8 bits.
    static Value byte(int value) { return Value(static_cast<uint8_t>(value)); }

    Type getType() const { return static_cast<Type>(data_.index()); }
    bool isNull() const { return getType() == Type::Null; }
    bool operator==(const Value& other) const;

    uint8_t asByte() const { return static_cast<uint8_t>(asInt()); }
    int asInt() const;      // a float is cut toward zero
    float asFloat() const;  // a text gives its leading number
    bool asBool() const;
    std::string asString() const;
    const ValueVector& asValueVector() const;
    const ValueMap& asValueMap() const;

    // The list or map itself, to be changed; the value becomes one when it was something else.
    ValueVector& vector();
    ValueMap& map();

private:
    // The order of the alternatives is the order of Type.
    std::variant<std::monostate, uint8_t, int, float, bool, std::string, ValueVector, ValueMap> data_;
};

// The value under a key or at a place; a null value when there is none.
const Value& valueAt(const ValueMap& map, const std::string& key);
const Value& valueAt(const ValueVector& list, size_t index);

}  // namespace engine
