#pragma once
// Sends statistics and attribution reports, and packs what they carry.

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Handler.h"
#include "sdk/net/FileLoads.h"
#include "sdk/net/NetAct.h"

// As `KestroNet`, for other reports; answers of the statistics server are unpacked.
class GameToolNet {
public:
    using Callback = engine::Handler<void(const std::string&)>;

    static GameToolNet* getInstance();

    void sendHttp(NET_ACT act, const std::string& query, Callback callback, int retries, int delay);
    void sendHttpDyTime(NET_ACT act, const std::string& query, Callback callback, int retries, int delay);
    std::string getUrl(NET_ACT act) const;
    bool checkResponeDataStatus(NET_ACT act, const std::string& reply) const;
    void downloadFile(const std::string& url, const std::string& path, Callback callback,
                      const std::string& unused);  // tells only how it ended

    std::string randomString(int count) const;  // letters and digits
    int randomInt(int min, int max) const;      // both ends possible
    int randomIntEx(int min, int max) const;

    // The form of `KestroTool::encrypt`.
    std::string encrypt(const std::string& text) const;
    std::string decrypt(const std::string& text) const;

    // A text ends at its first zero byte.
    std::string gzip(const std::string& text) const;
    std::vector<uint8_t> zip(const std::string& text) const;
    std::string UnGzip(const std::string& bytes) const;

private:
    GameToolNet() = default;

    FileLoads loads;
};

// Unpacks gzip data in one step and gives zlib's status: 1 when all of it fitted.
int gzDecompress(const uint8_t* source, size_t sourceLength, uint8_t* target, size_t targetLength);
