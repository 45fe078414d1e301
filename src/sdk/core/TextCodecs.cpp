/*
 * Turns texts into compressed, encoded or mixed-up forms and back. `scramble` chains the steps
 * gzip, Base64 for web addresses, swapping of neighbours and insertion of filler characters;
 * `unscramble` undoes them in reverse order and ends in `unpackText`. A change to a step on one
 * side needs the matching change on the other, or texts stored earlier become unreadable. Failures
 * to compress give an empty text, not an exception.
 */
#include "sdk/core/TextCodecs.h"

#include <zlib.h>

#include <algorithm>
#include <cstdio>
#include <memory>
#include <new>

#include "engine/files/Codecs.h"

namespace {

constexpr int gzipWindow = 15 + 16;  // tells zlib to use its largest window and a gzip header
constexpr size_t groupLength = 10;   // `scramble` inserts a character before each group of this length

using Buffer = std::unique_ptr<Bytef[]>;

// Returns null if memory runs out, so callers must test the buffer before they use it.
Buffer newBuffer(uLong size) {
    Buffer buffer(new (std::nothrow) Bytef[size]);
    if (!buffer) std::printf("no enough memory!\n");
    return buffer;
}

const Bytef* bytesOf(const std::string& text) {
    return reinterpret_cast<const Bytef*>(text.data());
}

std::string textOf(const Buffer& buffer, uLong size) {
    return {reinterpret_cast<const char*>(buffer.get()), size};
}

// Is its own inverse, so both directions use it. An odd last character stays in place: "abcde"
// becomes "badce" and then "abcde" again.
void swapNeighbours(std::string& text) {
    for (size_t i = 0; i + 1 < text.size(); i += 2) std::swap(text[i], text[i + 1]);
}

}  // namespace

std::string zlibText(const std::string& text) {
    uLongf size = compressBound(text.size());
    const Buffer packed = newBuffer(size);
    if (!packed) return {};
    // `size` goes in as the room in the buffer and comes back as the length of the packed data.
    if (compress(packed.get(), &size, bytesOf(text), text.size()) != Z_OK) {
        std::printf("compress failed!\n");
        return {};
    }
    return textOf(packed, size);
}

std::string gzipText(const std::string& text) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK) {
        return {};
    }
    stream.next_in = const_cast<Bytef*>(bytesOf(text));
    // `find` returns the largest `size_t` if there is no zero byte, and `min` then picks the full
    // length.
    stream.avail_in = static_cast<uInt>(std::min(text.find('\0'), text.size()));
    // The bound depends on the stream's settings, so it is asked for after `deflateInit2`. With
    // that much room, a single `deflate` call finishes the stream.
    stream.avail_out = static_cast<uInt>(deflateBound(&stream, stream.avail_in));
    const Buffer packed = newBuffer(stream.avail_out);
    stream.next_out = packed.get();
    // Without a buffer nothing is written, `total_out` stays 0 and the result is empty.
    // `deflateEnd` must run in either case to free zlib's state.
    if (packed) deflate(&stream, Z_FINISH);
    deflateEnd(&stream);
    return textOf(packed, stream.total_out);
}

std::string urlSafeBase64(const std::string& bytes) {
    std::string text = engine::base64Encode(bytes);
    std::replace(text.begin(), text.end(), '+', '-');
    std::replace(text.begin(), text.end(), '/', '_');
    return text;
}

std::string unpackText(std::string text) {
    // Usual Base64 contains neither "-" nor "_", so these replacements leave it unchanged.
    std::replace(text.begin(), text.end(), '-', '+');
    std::replace(text.begin(), text.end(), '_', '/');
    return engine::inflate(engine::base64Decode(text).view()).takeText();
}

std::string scramble(const std::string& text, const std::function<char()>& filler) {
    std::string packed = urlSafeBase64(gzipText(text));
    swapNeighbours(packed);
    std::string result;
    // Calls `filler` once for each group, also for a short last one: 25 characters get 3 fillers
    // and become 28.
    for (size_t i = 0; i < packed.size(); i += groupLength) {
        result += filler();
        result.append(packed, i, groupLength);
    }
    return result;
}

std::string unscramble(const std::string& text) {
    std::string packed;
    // Skips the fillers at 0, 11, 22 and so on, and copies the up to 10 characters after each.
    // They must be gone before the swap, because `scramble` swapped the text without them.
    for (size_t i = 1; i < text.size(); i += groupLength + 1) packed.append(text, i, groupLength);
    swapNeighbours(packed);
    return unpackText(packed);
}

std::string signUserAndTime(const std::string& user, const std::string& time, std::string marks) {
    // Makes the three accesses below valid: missing marks become spaces and surplus ones are cut
    // off. With marks "abc", user "7" and time "50", the digest is that of "a7b50c".
    marks.resize(3, ' ');
    return engine::md5Hex(marks[0] + user + marks[1] + time + marks[2]);
}
