#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Handler.h"
#include "sdk/net/FileLoads.h"
#include "sdk/net/NetAct.h"

// Sends statistics and attribution reports, in the same way as `KestroNet` sends other reports. Unpacks the
// answers of the statistics server.
class GameToolNet {
public:
    using Callback = engine::Handler<void(const std::string&)>;

    static GameToolNet* getInstance();

    void sendHttp(NET_ACT act, const std::string& query, Callback callback, int retries, int delay);
    // Like `sendHttp`, but waits `delay` seconds before the first attempt, too.
    void sendHttpDyTime(NET_ACT act, const std::string& query, Callback callback, int retries, int delay);
    std::string getUrl(NET_ACT act) const;
    bool checkResponeDataStatus(NET_ACT act, const std::string& reply) const;
    // Loads `url` into the file `path`. The callback gets "DOWNLOAD_SCUESS" or "DOWNLOAD_FAIL".
    void downloadFile(const std::string& url, const std::string& path, Callback callback,
                      const std::string& unused);

    std::string randomString(int count) const;  // `count` random letters and digits
    int randomInt(int min, int max) const;      // from `min` to `max`, both included
    int randomIntEx(int min, int max) const;    // like `randomInt`, but quicker

    // Makes a text unreadable at a glance, as `KestroTool::encrypt` does.
    std::string encrypt(const std::string& text) const;
    std::string decrypt(const std::string& text) const;  // undoes `encrypt`

    // Packs a text with gzip. The text is cut at its first zero byte.
    std::string gzip(const std::string& text) const;
    // Like `gzip`, but returns the bytes in a vector.
    std::vector<uint8_t> zip(const std::string& text) const;
    std::string UnGzip(const std::string& bytes) const;  // undoes `gzip`

private:
    GameToolNet() = default;

    FileLoads loads;
};

// Unpacks gzip data in one step. Returns zlib's status: 1 if all unpacked bytes fitted into `target`.
int gzDecompress(const uint8_t* source, size_t sourceLength, uint8_t* target, size_t targetLength);
