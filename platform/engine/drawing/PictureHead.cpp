#include "engine/drawing/PictureHead.h"

#include <zlib.h>

#include <cstdint>

namespace engine {

namespace {

using Head = std::optional<PictureHead>;

enum class Order { HighFirst, LowFirst };

// Reads a number of `size` bytes at `place`. Returns 0 when the number would reach beyond the last byte.
uint32_t number(std::string_view bytes, size_t place, int size, Order order) {
    if (place + static_cast<size_t>(size) > bytes.size()) return 0;
    uint32_t value = 0;
    for (int i = 0; i < size; ++i) {
        const int next = order == Order::HighFirst ? i : size - 1 - i;
        value = value << 8 | static_cast<uint8_t>(bytes[place + static_cast<size_t>(next)]);
    }
    return value;
}

uint32_t checksum(std::string_view bytes) {
    return static_cast<uint32_t>(
        crc32(0, reinterpret_cast<const Bytef*>(bytes.data()), static_cast<uInt>(bytes.size())));
}

// Reads the head of a png file, which consists of chunks: length, kind, content and checksum. Chunks whose
// kind begins with a small letter are not needed, so they may be damaged.
Head readPng(std::string_view bytes) {
    PictureHead head;
    for (size_t place = 8; place + 12 <= bytes.size();) {
        const size_t length = number(bytes, place, 4, Order::HighFirst);
        if (length > bytes.size() - place - 12) return {};
        const std::string_view chunk = bytes.substr(place + 4, 4 + length), kind = chunk.substr(0, 4);
        const bool isNeeded = kind[0] >= 'A' && kind[0] <= 'Z';
        if (isNeeded && number(bytes, place + 8 + length, 4, Order::HighFirst) != checksum(chunk)) return {};
        if (kind == "IHDR") {
            constexpr uint32_t alphaFlag = 4;
            head.width = static_cast<int>(number(chunk, 4, 4, Order::HighFirst));
            head.height = static_cast<int>(number(chunk, 8, 4, Order::HighFirst));
            head.hasAlpha = number(chunk, 13, 1, Order::HighFirst) & alphaFlag;
        }
        if (kind == "tRNS") head.hasAlpha = true;
        if (kind == "IEND") return head;
        place += 12 + length;
    }
    return {};
}

// Reads the head of a jpeg file. It consists of segments, which begin with a marker and their length. The end
// marker is looked for first, because the decoder would fill the missing part of an incomplete file with
// grey.
Head readJpeg(std::string_view bytes) {
    if (bytes.rfind("\xFF\xD9") == std::string_view::npos) return {};
    for (size_t place = 2; place + 9 <= bytes.size();) {
        const uint32_t marker = number(bytes, place, 2, Order::HighFirst);
        const bool isFrame =
            marker >= 0xFFC0 && marker <= 0xFFCF && marker != 0xFFC4 && marker != 0xFFC8 && marker != 0xFFCC;
        if (isFrame) {
            return PictureHead{static_cast<int>(number(bytes, place + 7, 2, Order::HighFirst)),
                               static_cast<int>(number(bytes, place + 5, 2, Order::HighFirst))};
        }
        if (marker < 0xFF00) return {};
        const bool isFiller = marker == 0xFFFF;
        place += isFiller ? 1 : 2 + number(bytes, place + 2, 2, Order::HighFirst);
    }
    return {};
}

// Reads the head of a webp file, which has one of three forms: extended (VP8X), lossless (VP8L) or simple.
Head readWebp(std::string_view bytes) {
    if (number(bytes, 4, 4, Order::LowFirst) + size_t{8} > bytes.size()) return {};
    const auto read = [bytes](size_t place, int size) { return number(bytes, place, size, Order::LowFirst); };
    const std::string_view kind = bytes.substr(12, 4);
    if (kind == "VP8X") {
        return PictureHead{static_cast<int>(read(24, 3)) + 1, static_cast<int>(read(27, 3)) + 1,
                           (read(20, 1) & 0x10) != 0};
    }
    if (kind == "VP8L") {
        const uint32_t bits = read(21, 4);
        return PictureHead{static_cast<int>(bits & 0x3FFF) + 1, static_cast<int>(bits >> 14 & 0x3FFF) + 1,
                           (bits >> 28 & 1) != 0};
    }
    return PictureHead{static_cast<int>(read(26, 2) & 0x3FFF), static_cast<int>(read(28, 2) & 0x3FFF)};
}

}  // namespace

Head readPictureHead(std::string_view bytes) {
    Head head;
    if (bytes.starts_with("\x89PNG\r\n\x1A\n")) {
        head = readPng(bytes);
    } else if (bytes.starts_with("\xFF\xD8\xFF")) {
        head = readJpeg(bytes);
    } else if (bytes.starts_with("RIFF") && bytes.size() >= 30 && bytes.substr(8, 4) == "WEBP") {
        head = readWebp(bytes);
    }
    return head && head->width > 0 && head->height > 0 ? head : std::nullopt;
}

}  // namespace engine
