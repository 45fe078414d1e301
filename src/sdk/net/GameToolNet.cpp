/*
 * Passes reports, downloads and text packing on to shared helpers. Reports are marked with
 * `NetClient::GameToolNet`, and the same mark serves to look up the address and to check an
 * answer, so a report listed for the other client has no address here.
 */
#include "sdk/net/GameToolNet.h"

#include <zlib.h>

#include "engine/files/Codecs.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextCodecs.h"
#include "sdk/net/Reports.h"

GameToolNet* GameToolNet::getInstance() {
    static auto* const only = new GameToolNet;
    return only;
}

void GameToolNet::sendHttp(NET_ACT act, const std::string& query, Callback callback, int retries, int delay) {
    // The `{}` leaves the body of the report unset, which keeps `sendReport` from making it a POST
    // request.
    sendReport({NetClient::GameToolNet, act, query, {}, callback, retries, delay});
}

void GameToolNet::sendHttpDyTime(NET_ACT act, const std::string& query, Callback callback, int retries,
                                 int delay) {
    sendReportLater({NetClient::GameToolNet, act, query, {}, callback, retries, delay});
}

std::string GameToolNet::getUrl(NET_ACT act) const {
    return netEndpoint(NetClient::GameToolNet, act).url;
}

// Any reply passes, even an empty one, if the report's row does not ask for a status check.
bool GameToolNet::checkResponeDataStatus(NET_ACT act, const std::string& reply) const {
    return isAnswerAccepted(NetClient::GameToolNet, act, reply);
}

void GameToolNet::downloadFile(const std::string& url, const std::string& path, Callback callback,
                               const std::string& /*unused*/) {
    loads.start(url, path, std::move(callback), false);
}

std::string GameToolNet::randomString(int count) const {
    constexpr char characters[] = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    std::string text;
    // The indexes 0 to 61 cover 26 + 26 + 10 = 62 characters. Index 62 would be the zero byte at
    // the end of the array.
    for (int i = 0; i < count; ++i) text += characters[randomInt(0, 61)];
    return text;
}

int GameToolNet::randomInt(int min, int max) const {
    return tool().randomInt(min, max);
}

int GameToolNet::randomIntEx(int min, int max) const {
    return tool().randomIntEx(min, max);
}

std::string GameToolNet::encrypt(const std::string& text) const {
    return scramble(text, [this] { return randomString(1)[0]; });
}

std::string GameToolNet::decrypt(const std::string& text) const {
    return unscramble(text);
}

std::string GameToolNet::gzip(const std::string& text) const {
    return gzipText(text);
}

std::vector<uint8_t> GameToolNet::zip(const std::string& text) const {
    const std::string packed = gzipText(text);
    // Packed data can contain zero bytes, so the copy goes by length and not by a terminator.
    return {packed.begin(), packed.end()};
}

std::string GameToolNet::UnGzip(const std::string& bytes) const {
    return engine::inflate(bytes).takeText();
}

int gzDecompress(const uint8_t* source, size_t sourceLength, uint8_t* target, size_t targetLength) {
    // 15 is zlib's largest window; adding 16 makes it expect a gzip header instead of a zlib one.
    constexpr int gzipWindow = 15 + 16;
    // Zeroed allocator fields make zlib use its default memory functions.
    z_stream stream{};
    stream.next_in = const_cast<Bytef*>(source);
    stream.avail_in = static_cast<uInt>(sourceLength);
    stream.next_out = target;
    stream.avail_out = static_cast<uInt>(targetLength);
    const int started = inflateInit2(&stream, gzipWindow);
    if (started != Z_OK) return started;
    // `Z_FINISH` asks for everything in this single call. The status is kept while `inflateEnd`
    // frees the stream, so the memory is released after a failure too.
    const int status = inflate(&stream, Z_FINISH);
    inflateEnd(&stream);
    return status;
}
