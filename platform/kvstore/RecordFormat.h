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

    // Of record bytes. While what lives moves to the front of the file, those before it are past.
    struct Counts {
        uint64_t past = 0;
        uint64_t used = 0;  // the past ones among them
    };
    static constexpr size_t countsOffset = 8;  // in the header

    explicit RecordFormat(const std::string& cryptKey = {});

    // A record of kind None removes the key.
    std::string encode(const std::string& key, const StoredValue& record) const;
    size_t encodedSize(const std::string& key, const StoredValue& record) const;

    std::string encodeFile(const StoredValues& records) const;

    struct Content {
        StoredValues records;
        Counts counts;          // if the file is whole
        uint64_t leftover = 0;  // bytes behind the records, up to the last that is not zero
        bool isWhole = false;   // nothing is damaged, and the key fits
        bool wrongKey = false;  // sealed with another key, or only one of the two has one
    };
    // Reads every record that is whole, wherever it stands: a damaged one costs its own value alone.
    Content decodeFile(std::string_view file) const;

private:
    bool sealed_ = false;
    std::array<uint8_t, 32> cipherKey_{};
};
