/*
 * Moves values between memory and a saved form through four classes with the same interface, so
 * that one list of fields serves them all. `Transfer` handles plain numbers and booleans itself
 * and passes other types to `TransferFields`, which comes back to `Transfer` for each field, down
 * to the plain values. The JSON reader finds fields by name, so their order is free and some may
 * be missing. The binary classes ignore names, so reading must follow exactly the order and types
 * of writing.
 */
#pragma once
// The two formats in which particle systems are saved: a JSON document, and packed little-endian bytes. Every
// type lists its fields once, in a member template `Transfer`. The classes here read or write these fields.
// `flags` change nothing and may be left out.
//
//     JsonWrite json;
//     system->Transfer(json);
//     const std::string text = json.Finish();

#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Vec2.h"

namespace KQV {

// The binary classes copy values as they lie in memory, so on a big-endian machine the bytes would
// be in the wrong order.
static_assert(std::endian::native == std::endian::little);

// The general case, for types that list their own fields. The overloads below list the fields of
// engine types from outside.
template <class T, class TransferObject>
void TransferFields(T& value, TransferObject& transfer) {
    value.Transfer(transfer);
}

template <class TransferObject>
void TransferFields(engine::Vec2& value, TransferObject& transfer) {
    transfer.Transfer(value.x, "x");
    transfer.Transfer(value.y, "y");
}

template <class TransferObject>
void TransferFields(engine::Color4& value, TransferObject& transfer) {
    transfer.Transfer(value.r, "r");
    transfer.Transfer(value.g, "g");
    transfer.Transfer(value.b, "b");
    transfer.Transfer(value.a, "a");
}

// Reads a JSON document. Values that are missing or of another type read as zero, false or empty.
class JsonRead {
public:
    static constexpr bool isReading = true, isJson = true;

    // Only the address is kept, so the document must outlive the reader.
    explicit JsonRead(const rapidjson::Value& root) : values_{&root} {}

    template <class T>
    void Transfer(T& value, std::string_view name, int /*flags*/ = 0) {
        name_ = name;
        if constexpr (std::is_arithmetic_v<T>)
            TransferBasicData(value);
        else
            TransferDeepData(value);
    }

    template <class T>
    void TransferBasicData(T& value) {
        // Only a literal true counts: the number 1 reads as false. Integers are cut to the width
        // of the field, so -1 becomes 4294967295 in a `uint32_t`.
        if constexpr (std::is_same_v<T, bool>)
            value = Member().IsTrue();
        else if constexpr (std::is_same_v<T, float>)
            value = ToFloat(Member());
        else
            value = static_cast<T>(ToInteger(Member()));
    }

    template <class T>
    void TransferDeepData(T& value) {
        // The member is looked up before going deeper, because the fields inside overwrite
        // `name_`. If it is missing, a null value is pushed and all fields inside read as missing
        // too.
        values_.push_back(&Member());
        TransferFields(value, *this);
        values_.pop_back();
    }

    template <class T>
    void TransferSTLStyleArray(std::vector<T>& array, std::string_view name, int /*flags*/ = 0) {
        name_ = name;
        // Kept in a reference, because the loop changes `name_` to "data". Each element sits in an
        // object of its own, as in [{"data": 1}, {"data": 2}]. Old contents of the array are
        // dropped.
        const rapidjson::Value& elements = Member();
        array.assign(elements.IsArray() ? elements.Size() : 0, T());
        for (size_t i = 0; i < array.size(); i++) {
            values_.push_back(&elements[static_cast<rapidjson::SizeType>(i)]);
            Transfer(array[i], "data");
            values_.pop_back();
        }
    }

private:
    // Returns the member called `name_` of the object that is being read.
    const rapidjson::Value& Member() const;
    static float ToFloat(const rapidjson::Value& value);
    static int64_t ToInteger(const rapidjson::Value& value);

    std::string name_;
    // The path from the root to the value being read, which is last. Each push needs its pop, or
    // later fields would be looked up in the wrong object.
    std::vector<const rapidjson::Value*> values_;
};

class JsonWrite {
public:
    static constexpr bool isReading = false, isJson = true;

    // Opens the outermost object, which `Finish` closes, so fields can be written at once.
    JsonWrite() : writer_(buffer_) { writer_.StartObject(); }

    // Ends the document and returns its text. Nothing can be written after that.
    std::string Finish();

    template <class T>
    void Transfer(T& value, std::string_view name, int /*flags*/ = 0) {
        writer_.Key(name.data(), static_cast<rapidjson::SizeType>(name.size()));
        if constexpr (std::is_arithmetic_v<T>)
            TransferBasicData(value);
        else
            TransferDeepData(value);
    }

    template <class T>
    void TransferBasicData(T& value) {
        // Booleans must be tested first, since `std::is_unsigned_v<bool>` is true: they would be
        // written as 1 or 0, and `JsonRead` would read both as false. `Uint` and `Int` take 32
        // bits, so integer fields must not be wider.
        if constexpr (std::is_same_v<T, bool>)
            writer_.Bool(value);
        else if constexpr (std::is_same_v<T, float>)
            WriteFloat(value);
        else if constexpr (std::is_unsigned_v<T>)
            writer_.Uint(value);
        else
            writer_.Int(value);
    }

    template <class T>
    void TransferDeepData(T& value) {
        writer_.StartObject();
        TransferFields(value, *this);
        writer_.EndObject();
    }

    template <class T>
    void TransferSTLStyleArray(std::vector<T>& array, std::string_view name, int /*flags*/ = 0) {
        writer_.Key(name.data(), static_cast<rapidjson::SizeType>(name.size()));
        writer_.StartArray();
        for (T& element : array) {
            // `Transfer` writes a key, which JSON allows only inside an object, hence the object
            // around each element.
            writer_.StartObject();
            Transfer(element, "data");
            writer_.EndObject();
        }
        writer_.EndArray();
    }

private:
    void WriteFloat(float value);

    // Declared before the writer, which refers to it, so that it is created first and destroyed
    // last.
    rapidjson::StringBuffer buffer_;
    rapidjson::Writer<rapidjson::StringBuffer> writer_;
};

class StreamedBinaryRead {
public:
    static constexpr bool isReading = true, isJson = false;

    StreamedBinaryRead(const uint8_t* data, size_t size) : data_(data), size_(size) {}

    // Returns whether the data ended too early. Values beyond the end read as zero.
    bool HasPassedEnd() const { return passedEnd_; }
    size_t GetPosition() const { return position_; }

    template <class T>
    void Transfer(T& value, std::string_view /*name*/, int /*flags*/ = 0) {
        if constexpr (std::is_arithmetic_v<T>)
            TransferBasicData(value);
        else
            TransferFields(value, *this);
    }

    template <class T>
    void TransferBasicData(T& value) {
        uint8_t bytes[sizeof(T)] = {};
        // `position_` never exceeds `size_`, so the subtraction cannot wrap. With two bytes left,
        // a four-byte float reads as 0 and the position moves to the end. Later values then read
        // as zero too, even a single byte that would still have fitted.
        if (size_ - position_ < sizeof(T)) {
            passedEnd_ = true;
            position_ = size_;
        } else {
            std::memcpy(bytes, data_ + position_, sizeof(T));
            position_ += sizeof(T);
        }
        // Copying a byte other than 0 or 1 into a boolean would be undefined, so it is compared
        // instead.
        if constexpr (std::is_same_v<T, bool>)
            value = bytes[0] != 0;
        else
            std::memcpy(&value, bytes, sizeof(T));
    }

    template <class T>
    void TransferSTLStyleArray(std::vector<T>& array, std::string_view /*name*/, int /*flags*/ = 0) {
        uint64_t count = 0;
        TransferBasicData(count);
        if (count > size_ - position_) passedEnd_ = true, count = 0;  // damaged: more elements than bytes
        // The check above also limits the memory taken: ten bytes left allow at most ten elements.
        array.assign(count, T());
        for (T& element : array) TransferFields(element, *this);
    }

private:
    const uint8_t* data_;
    size_t size_;
    size_t position_ = 0;
    bool passedEnd_ = false;
};

// Appends values without names or padding. `bytes` is complete after each call, with no closing
// step.
class StreamedBinaryWrite {
public:
    static constexpr bool isReading = false, isJson = false;

    std::vector<uint8_t> bytes;

    template <class T>
    void Transfer(T& value, std::string_view /*name*/, int /*flags*/ = 0) {
        if constexpr (std::is_arithmetic_v<T>)
            TransferBasicData(value);
        else
            TransferFields(value, *this);
    }

    template <class T>
    void TransferBasicData(T& value) {
        const auto* first = reinterpret_cast<const uint8_t*>(&value);
        bytes.insert(bytes.end(), first, first + sizeof(T));
    }

    template <class T>
    void TransferSTLStyleArray(std::vector<T>& array, std::string_view /*name*/, int /*flags*/ = 0) {
        // Always eight bytes, whatever the size of `size_t`, to match the count that
        // `StreamedBinaryRead` expects.
        uint64_t count = array.size();
        TransferBasicData(count);
        for (T& element : array) TransferFields(element, *this);
    }
};

}  // namespace KQV
