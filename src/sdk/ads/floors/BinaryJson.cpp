#include "sdk/ads/floors/BinaryJson.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <utility>

using json11::Json;

namespace ad {
namespace {

constexpr int deepest = 32;  // how deep arrays and objects may be nested; models have nine levels

// Reads values in binary JSON. A letter before each value names its type. Numbers begin with their highest
// byte.
class Reader {
public:
    explicit Reader(std::string_view text) : rest(text) {}

    Json readValue(int depth = 0) { return readValue(take<char>(), depth); }

private:
    Json readValue(char kind, int depth) {
        if (depth > deepest) throw std::runtime_error("too deep");
        switch (kind) {
            case '{':
                return readObject(depth);
            case '[':
                return readArray(depth);
            case 'S':
                return std::string(takeText());
            case 'd':
                return static_cast<double>(take<float>());
            case 'i':
                return take<int8_t>();
            case 'U':
                return take<uint8_t>();
            case 'I':
                return take<int16_t>();
            case 'l':
                return take<int32_t>();
            case 'L':
                return static_cast<double>(take<int64_t>());
            case 'T':
            case 'F':
                return kind == 'T';
            case 'Z':
                return {};
        }
        throw std::runtime_error("unknown kind");
    }

    Json readObject(int depth) {
        Json::object members;
        while (!skip('}')) {
            const std::string name(takeText());
            if (!members.emplace(name, readValue(depth + 1)).second) throw std::runtime_error("told twice");
        }
        return members;
    }

    // Reads an array. Either it names its length, and perhaps one type for all items, or it ends with "]".
    Json readArray(int depth) {
        Json::array items;
        const char kind = skip('$') ? take<char>() : '\0';
        // Items of these types (true, false and null) take no bytes of their own, so a short text could ask
        // for a huge number of them.
        if (kind == 'T' || kind == 'F' || kind == 'Z') throw std::runtime_error("no bytes");
        if (!skip('#')) {
            while (!skip(']')) items.push_back(readValue(depth + 1));
            return items;
        }
        for (size_t left = takeLength(); left > 0; --left) {
            items.push_back(readValue(kind ? kind : take<char>(), depth + 1));
        }
        return items;
    }

    std::string_view takeText() {
        const size_t length = takeLength();
        const std::string_view text = rest.substr(0, length);
        rest.remove_prefix(length);
        return text;
    }

    // Reads the length of a text or an array. Each letter or item takes at least one byte, so a length above
    // the number of bytes that are left is wrong.
    size_t takeLength() {
        const auto length = skip('L') ? take<int64_t>() : -1;
        if (length < 0 || std::cmp_greater(length, rest.size())) throw std::runtime_error("no length");
        return static_cast<size_t>(length);
    }

    template <class T>
    T take() {
        std::array<char, sizeof(T)> bytes;
        if (rest.size() < bytes.size()) throw std::runtime_error("cut off");
        std::reverse_copy(rest.begin(), rest.begin() + bytes.size(), bytes.begin());
        rest.remove_prefix(bytes.size());
        return std::bit_cast<T>(bytes);
    }

    bool skip(char letter) {
        if (!rest.starts_with(letter)) return false;
        rest.remove_prefix(1);
        return true;
    }

    std::string_view rest;
};

}  // namespace

Json readBinaryJson(std::string_view text) {
    try {
        return Reader(text).readValue();
    } catch (const std::runtime_error&) {
        return {};
    }
}

}  // namespace ad
