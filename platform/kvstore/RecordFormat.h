#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

#include "kvstore/KeyValueStore.h"

struct StoredValue {
    KeyValueStore::Kind kind = KeyValueStore::Kind::None;
    std::string value;

    bool operator==(const StoredValue&) const = default;
};

using StoredValues = std::unordered_map<std::string, StoredValue>;

// Writes and reads the bytes of a store's file: a header of 64 bytes, then records. If a key has several
// records, the last one is valid. With a `cryptKey` it encrypts the key and value of each record.
class RecordFormat {
public:
    static constexpr size_t headerSize = 64;

    // Where the records are, in bytes after the header: from `past` to `used`. `past` is 0, except while the
    // valid records are being moved to the front of the file.
    struct Counts {
        uint64_t past = 0;
        uint64_t used = 0;  // bytes from the end of the header to the end of the last record
    };
    static constexpr size_t countsOffset = 8;  // where the header holds `Counts`

    explicit RecordFormat(const std::string& cryptKey = {});

    // Returns the bytes of a record. A record of kind None removes the key.
    std::string encode(const std::string& key, const StoredValue& record) const;
    size_t encodedSize(const std::string& key, const StoredValue& record) const;

    std::string encodeFile(const StoredValues& records) const;

    struct Content {
        StoredValues records;
        Counts counts;          // where the records begin and end; right only if `isWhole` is true
        uint64_t leftover = 0;  // bytes after the last record, up to the last byte that is not zero
        bool isWhole = false;   // nothing is damaged, and `cryptKey` is the right one
        bool wrongKey = false;  // the file was written with another `cryptKey`, perhaps an empty one
    };
    // Reads a whole file. A damaged record is skipped, and all others are still found.
    Content decodeFile(std::string_view file) const;

private:
    bool sealed_ = false;
    std::array<uint8_t, 32> cipherKey_{};
};
