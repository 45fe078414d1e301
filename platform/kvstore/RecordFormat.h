#pragma once
// How values lie in a store's file: a header of 64 bytes, then records, of which the last one of a key wins.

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

// With a key text, each record's key and value are sealed on their own.
class RecordFormat {
public:
    static constexpr size_t headerSize = 64;
    static constexpr size_t usedOffset = 16;  // of the 64-bit number of record bytes in use

    explicit RecordFormat(const std::string& cryptKey = {});

    // A record of kind None removes the key.
    std::string encode(const std::string& key, const StoredValue& record) const;
    size_t encodedSize(const std::string& key, const StoredValue& record) const;

    std::string encodeFile(const StoredValues& records) const;

    struct Content {
        StoredValues records;
        uint64_t used = 0;      // record bytes, if the file is whole
        bool isWhole = false;   // nothing is damaged, and the key fits
        bool wrongKey = false;  // sealed with another key, or only one of the two has one
    };
    // Reads every record that is whole, wherever it stands: a damaged one costs its own value alone.
    Content decodeFile(std::string_view file) const;

private:
    bool sealed_ = false;
    std::array<uint8_t, 32> cipherKey_{};
};
