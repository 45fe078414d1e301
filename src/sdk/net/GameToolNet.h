#pragma once
// Sends statistics and attribution reports, and packs what they carry.

#include <cstdint>
#include <map>
#include <random>
#include <string>
#include <vector>

#include "engine/base/Handler.h"
#include "engine/net/Downloader.h"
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
                      const std::string& unused);

    std::string randomString(int count);  // letters and digits
    int randomInt(int min, int max);      // both ends possible
    int randomIntEx(int min, int max);

    // The form of `KestroTool::encrypt`.
    std::string encrypt(const std::string& text);
    std::string decrypt(const std::string& text) const;

    std::string gzip(const std::string& text) const;
    std::vector<uint8_t> zip(const std::string& text) const;
    std::string UnGzip(const std::string& bytes) const;

private:
    GameToolNet();

    std::minstd_rand generator;
    engine::Downloader downloader;
    std::map<std::string, Callback> downloadCallbacks;
    std::map<std::string, int> downloadUrls;
};

// Unpacks gzip data in one step and gives zlib's status: 1 when all of it fitted.
int gzDecompress(const uint8_t* source, size_t sourceLength, uint8_t* target, size_t targetLength);
