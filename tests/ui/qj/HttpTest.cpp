/*
 * Tests form posts against a local server, the encoding of form values, and the packing of texts
 * into base64. The post test sends a request, then runs frames until one of the two callbacks has
 * filled a shared string. The packing tests send texts there and back, and also unpack data made
 * directly with zlib.
 */
#include "ui/qj/http.h"

#include <gtest/gtest.h>
#include <zlib.h>

#include "engine/files/Codecs.h"
#include "platform/engine/net/Frames.h"
#include "platform/engine/net/TestServer.h"

using namespace qj::http;

TEST(Http, PostsAFormAndHandsOverTheAnswer) {
    TestServer server([](const std::string& request) {
        return request.starts_with("POST /ok ") ? answerOf("thanks") : answerOf("", "404 Not Found");
    });
    std::string heard;
    const auto send = [&](const std::string& path) {
        // Clears the last answer, or the wait below would end at once with the old text.
        heard.clear();
        getStrFromServer(
            server.address(path), json11::Json::object{{"k", "a b"}}, -1,
            [&](const std::string& text) { heard = "answer " + text; },
            [&](const std::string& text) { heard = "error " + text; });
        EXPECT_TRUE(runFramesUntil([&] { return !heard.empty(); }));
        return heard;
    };
    testing::internal::CaptureStdout();
    EXPECT_EQ(send("/ok"), "answer thanks");
    EXPECT_EQ(send("/missing"), "error HTTP 404");
    // Only the text of the successful answer is printed; the 404 adds nothing.
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "thanks\n");
    const std::string request = server.requests().front();
    EXPECT_NE(request.find("Content-Type: application/x-www-form-urlencoded\r\n"), request.npos);
    // The third argument becomes `act`, and the JSON text {"k": "a b"} becomes `data`, with its
    // spaces written as "+".
    EXPECT_TRUE(request.ends_with("\r\n\r\nact=-1&data=%7B%22k%22%3A+%22a+b%22%7D")) << request;
}

TEST(Http, EncodesFormValues) {
    EXPECT_EQ(UrlEncode("a b&c~\xe4"), "a+b%26c~%E4");
    EXPECT_EQ(UrlDecode("a+b%26c%4a"), "a b&cJ");
    // A percent sign without two hex digits after it stays as it is.
    EXPECT_EQ(UrlDecode("50%"), "50%");
    EXPECT_EQ(UrlDecode("50%2"), "50%2");
    EXPECT_EQ(ToHexT(11), 'B');
    EXPECT_EQ(FromHexT('b'), 11);
}

TEST(Http, PacksTexts) {
    for (const std::string& text : {std::string(), std::string("[1, 2]"), std::string(3000000, 'x')}) {
        EXPECT_TRUE(zipUnzipCheck(text));
    }
    // The length is given because a C string would end at the zero byte. A text with such a byte
    // does not survive the round trip.
    EXPECT_FALSE(zipUnzipCheck(std::string("a\0b", 3)));
    EXPECT_LT(zipContentBase64(std::string(10000, 'x')).size(), 100u);
    for (const char* bad : {"", "no base64!", "YWJj"}) EXPECT_EQ(unzipBase64Content(bad), "");

    z_stream stream{};
    std::string text = "gzip", packed(100, 0);
    // In zlib, 31 means the largest window, 15, plus 16 for a gzip header in place of the zlib
    // one.
    ASSERT_EQ(deflateInit2(&stream, 9, Z_DEFLATED, 31, 8, Z_DEFAULT_STRATEGY), Z_OK);
    stream.next_in = reinterpret_cast<Bytef*>(text.data()), stream.avail_in = text.size();
    stream.next_out = reinterpret_cast<Bytef*>(packed.data()), stream.avail_out = packed.size();
    ASSERT_EQ(deflate(&stream, Z_FINISH), Z_STREAM_END);
    // Cuts the buffer to the bytes written, so that its unused zeros are not encoded too.
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    EXPECT_EQ(unzipBase64Content(engine::base64Encode(packed)), "gzip");
}
