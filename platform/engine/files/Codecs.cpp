/*
 * Turns bytes into digests, Base64 text or compressed data and back, with OpenSSL for MD5 and
 * Base64 encoding and zlib for compression. Base64 decoding is done by hand here, so that blanks
 * are skipped and wrong characters refused. The functions share no state. Both decoders return
 * null data on bad input, which callers can tell from a valid but empty result.
 */
#include "engine/files/Codecs.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <algorithm>

namespace engine {
namespace {

// Returns the six bits that a Base64 letter stands for; -1 for any other character.
int sixBitsOf(char letter) {
    if (letter >= 'A' && letter <= 'Z') return letter - 'A';
    if (letter >= 'a' && letter <= 'z') return letter - 'a' + 26;
    if (letter >= '0' && letter <= '9') return letter - '0' + 52;
    return letter == '+' ? 62 : letter == '/' ? 63 : -1;
}

}  // namespace

std::array<uint8_t, 16> md5(std::string_view bytes) {
    std::array<uint8_t, 16> digest{};
    EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_md5(), nullptr);
    return digest;
}

std::string md5Hex(std::string_view bytes) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string text;
    for (const uint8_t byte : md5(bytes)) {
        // The high half of the byte comes first: 0x3f gives "3f".
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}

std::string base64Encode(std::string_view bytes) {
    // OpenSSL also writes a zero byte behind the text. The string always has room for it there.
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), reinterpret_cast<const uint8_t*>(bytes.data()),
                    static_cast<int>(bytes.size()));
    return text;
}

Data base64Decode(std::string_view text) {
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t group = 0;
    size_t letters = 0, padding = 0;
    for (const char letter : text) {
        if (letter == ' ' || letter == '\t' || letter == '\r' || letter == '\n') continue;
        const int bits = letter == '=' ? 0 : sixBitsOf(letter);
        if (bits < 0 || (padding > 0 && letter != '=')) return {};
        padding += letter == '=';
        // Four letters fill the low 24 bits. Bits of earlier groups stay above them, and the casts
        // to char below cut them off.
        group = group << 6 | static_cast<uint32_t>(bits);
        if (++letters % 4 == 0) {
            bytes += static_cast<char>(group >> 16);
            bytes += static_cast<char>(group >> 8);
            bytes += static_cast<char>(group);
        }
    }
    // Each "=" was decoded as six zero bits, so every one stands for a byte too many at the end.
    // "TWE=" first gives "M", "a" and a zero byte; one padding sign then cuts it to "Ma".
    if (letters % 4 != 0 || padding > 2) return {};
    bytes.resize(bytes.size() - padding);
    return Data(std::move(bytes));
}

std::string deflate(std::string_view bytes) {
    // `compressBound` gives the largest size the result can have, so the buffer cannot be too
    // small. `compress2` then sets `size` to the length really used.
    uLongf size = compressBound(bytes.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
              bytes.size(), Z_BEST_SPEED);
    packed.resize(size);
    packed.shrink_to_fit();
    return packed;
}

Data inflate(std::string_view bytes) {
    constexpr size_t firstSize = 256 * 1024, largestSize = 256 * 1024 * 1024;
    // 15 allows the largest window, and 32 makes zlib tell the two formats apart by their header.
    constexpr int zlibOrGzip = 15 + 32;

    z_stream stream{};
    if (inflateInit2(&stream, zlibOrGzip) != Z_OK) return {};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());

    std::string content;
    int outcome = Z_OK;
    // `content` may grow to one byte above the limit, which shows that the data is too large.
    while (outcome == Z_OK && stream.total_out == content.size() && content.size() <= largestSize) {
        // The size runs 256 KiB, 512 KiB and so on up to 256 MiB, then one byte more. Growing may
        // move the text, so `next_out` is set anew each time.
        content.resize(std::clamp(2 * content.size(), firstSize, largestSize + 1));
        stream.next_out = reinterpret_cast<Bytef*>(content.data() + stream.total_out);
        stream.avail_out = static_cast<uInt>(content.size() - stream.total_out);
        outcome = ::inflate(&stream, Z_NO_FLUSH);
    }
    content.resize(stream.total_out);
    inflateEnd(&stream);
    // If the input ends too early, zlib leaves room in the buffer or reports an error; either ends
    // the loop without Z_STREAM_END.
    if (outcome != Z_STREAM_END || content.size() > largestSize) return {};
    return Data(std::move(content));
}

}  // namespace engine
