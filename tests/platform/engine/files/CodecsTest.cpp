/*
 * Checks digests and base64 against fixed texts, and inflate against data that zlib packs here.
 * Damaged or incomplete input must give null Data rather than a part of the content.
 */
#include "engine/files/Codecs.h"

#include <gtest/gtest.h>
#include <zlib.h>

using namespace engine;

namespace {

// The window bits of deflateInit2: 15 is the largest window with a zlib wrapper, and 16 more asks
// for a gzip wrapper.
enum Wrapping { Zlib = 15, Gzip = 15 + 16 };

std::string deflated(const std::string& bytes, Wrapping wrapping) {
    z_stream stream{};
    deflateInit2(&stream, 1, Z_DEFLATED, wrapping, 8, Z_DEFAULT_STRATEGY);
    // deflateBound gives room for the worst case, so a single deflate call with Z_FINISH completes
    // the stream; the string is then cut to what was written.
    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

}  // namespace

TEST(Codecs, Md5GivesTheKnownDigests) {
    EXPECT_EQ(md5Hex(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(md5Hex("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    EXPECT_EQ(md5("")[1], 0x1d);
}

TEST(Codecs, Base64GoesBothWays) {
    const std::pair<std::string, std::string> cases[] = {
        {"", ""},
        {"f", "Zg=="},
        {"fo", "Zm8="},
        {"foo", "Zm9v"},
        {"foob", "Zm9vYg=="},
        {"\xfb\xff\xbf", "+/+/"},
        {std::string(2, '\0'), "AAA="},
    };
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(base64Encode(bytes), text);
        EXPECT_EQ(base64Decode(text), Data(bytes)) << text;
    }
    // White space is skipped anywhere, even between the two padding signs.
    EXPECT_EQ(base64Decode("\n\tZm9v\r\n\tYg= =\n"), Data("foob"));
    // Refused are missing or excess padding, text after the padding, and characters outside the
    // alphabet.
    for (const char* text : {"Zg=", "Zg", "Z===", "====", "Zg==Zg==", "Zm9-", "Zm9v\x80"}) {
        EXPECT_TRUE(base64Decode(text).isNull()) << text;
    }
}

TEST(Codecs, InflateReadsZlibAndGzipWhole) {
    for (const size_t size : {size_t{0}, size_t{5}, size_t{256 * 1024}, size_t{3000000}}) {
        std::string bytes(size, '\0');
        for (size_t i = 0; i < size; ++i) bytes[i] = static_cast<char>(i * i >> 7);
        for (const Wrapping wrapping : {Zlib, Gzip}) {
            std::string packed = deflated(bytes, wrapping);
            EXPECT_TRUE(inflate(packed) == Data(bytes)) << size;
            EXPECT_TRUE(inflate(packed.substr(0, packed.size() - 1)).isNull()) << size;
            // A gzip stream ends with four bytes of check sum and four of length, a zlib stream
            // with the check sum alone, so this hits the first byte of the sum in both.
            packed[packed.size() - (wrapping == Gzip ? 8 : 4)] ^= 1;  // in the check sum
            EXPECT_TRUE(inflate(packed).isNull()) << size;
        }
    }
    EXPECT_TRUE(inflate("").isNull());
    EXPECT_TRUE(inflate("plain text").isNull());
}

TEST(Codecs, InflateStopsAbove256MiB) {
    // One byte above the limit, 268435457 in all, though the packed input is small.
    EXPECT_TRUE(inflate(deflated(std::string(256 * 1024 * 1024 + 1, 'a'), Gzip)).isNull());
}
