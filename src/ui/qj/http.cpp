/*
 * Posts form data to a server and hands the answer to one of two handlers, and converts texts
 * between plain, URL-encoded and packed forms. Packing runs zlib first and Base64 second;
 * unpacking reverses that order.
 */
#include "ui/qj/http.h"

#include <zlib.h>

#include <cstdio>
#include <iostream>
#include <memory>
#include <new>

#include "engine/files/Codecs.h"
#include "engine/net/HttpClient.h"
#include "storage/UrlEncodeHelper.h"

using namespace engine;

namespace qj::http {

void getStrFromServer(const std::string& address, const json11::Json& data, int action, TextHandler succeeded,
                      TextHandler failed) {
    // The handlers are captured by value, so they do not depend on this function's parameters
    // still existing. Exactly one of them is called per response.
    const auto takeAnswer = [succeeded, failed](const HttpResponse& response) {
        if (!response.succeeded()) return failed(response.errorText);
        std::cout << response.data << '\n';
        succeeded(response.data);
    };
    HttpClient::getInstance()->send(
        {.method = HttpRequest::Method::Post,
         .url = address,
         .headers = {"Content-Type: application/x-www-form-urlencoded"},
         .body = "act=" + std::to_string(action) + "&data=" + UrlEncode(data.dump())},
        takeAnswer);
}

std::string UrlEncode(const std::string& text) {
    return UrlEncodeHelper::url_encode(text);
}

std::string UrlDecode(const std::string& text) {
    return UrlEncodeHelper::url_decode(text);
}

unsigned char ToHexT(unsigned char value) {
    return static_cast<unsigned char>(ToHex(value));
}

unsigned char FromHexT(unsigned char digit) {
    return FromHex(digit);
}

std::string zipContentBase64(const std::string& text) {
    const uLong length = text.find('\0') == std::string::npos ? text.size() : text.find('\0');
    // The largest size that the compressed data can have, so the buffer is big enough for any
    // input of this length.
    uLongf size = compressBound(length);
    const std::unique_ptr<Bytef[]> packed(new (std::nothrow) Bytef[size]);
    if (!packed) {
        std::printf("no enough memory!\n");
        return {};
    }
    // `size` goes in as the room in the buffer and comes out as the number of bytes written, which
    // the Base64 step below relies on.
    if (compress(packed.get(), &size, reinterpret_cast<const Bytef*>(text.data()), length) != Z_OK) {
        std::printf("compress failed!\n");
        return {};
    }
    return base64Encode({reinterpret_cast<const char*>(packed.get()), size});
}

std::string unzipBase64Content(const std::string& text) {
    return inflate(base64Decode(text.c_str()).view()).takeText();
}

bool zipUnzipCheck(const std::string& text) {
    // False for a text with a zero byte inside, because packing stops there.
    return unzipBase64Content(zipContentBase64(text)) == text;
}

}  // namespace qj::http
