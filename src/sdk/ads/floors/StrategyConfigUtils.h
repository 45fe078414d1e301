#pragma once
// Everything that the choice of prices is configured with: files in the folder "dynamic_ad", which may be
// replaced by an archive from a server.

#include <atomic>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "json11/json11.hpp"
#include "sdk/core/AdType.h"

namespace engine {
class Downloader;
}

namespace ad {

// On the main thread, but for prices and the number of sessions, which the algorithms also read while they
// work. What stands in no file throws.
class StrategyConfigUtils {
public:
    using Downloaded = std::function<void(bool ok)>;

    struct RCParas {
        float ecpmUnset = 0;  // no price below it is asked for
        float ecpmAvg = 1526.0057f;
        int countryIndex = 30;
    };

    static StrategyConfigUtils* getInstance();

    StrategyConfigUtils();
    ~StrategyConfigUtils();

    void initConfigFile();   // before algorithms are made
    void dropConfigCache();  // once they are; prices stay

    const std::vector<float>& getPriceVector(const std::string& platform) const;  // ascending; else "admob"'s
    float getPrice(const std::string& platform, int index) const;                 // 0 for one not listed

    json11::Json::object getAlgoDCParas(const std::string& platform, AdShowType type) const;
    RCParas getAlgoRCParas(const std::string& platform, AdShowType type) const;  // for the player's country
    std::string getConfigPath(const std::string& name) const;
    bool isAlgoRCAvailable() const;  // are all models there?

    // The archive that a server offers, known by its MD5 digest.
    bool isDownLoadConfigExisting(const std::string& md5) const;  // unpacks it again
    void startDownloadRCConfigFile(const std::string& url, const std::string& md5, Downloaded downloaded);

    // Of the models: that of the files, and that of what is loaded.
    int getModelConfigVersion() const;
    void setModelConfigVersion(int version);
    int getModelCurVersion() const { return _curModelVersion; }
    void updateModelCurVersion() { _curModelVersion = getModelConfigVersion(); }

    // The highest position that was ever part of a ladder.
    void updateMaxFloor(AdShowType type, int index);
    int getMaxFloor(AdShowType type) const { return _maxShowTypeOutputFloor.at(type); }

    bool isUserAllowATT() const;

    // A new session begins with the program and after half an hour in the background.
    void onPause();
    void onResume();

    std::atomic<int> _sessionNum;
    bool _isNewSession = false;  // one began since the program started

private:
    void readPrices();
    void dropOldDownload();
    bool finishDownload(const std::string& path, const std::string& md5) const;

    std::map<std::string, std::vector<float>> _prices;  // by network
    json11::Json::object _dcParas, _rcParas;            // by the name of the show type
    std::map<AdShowType, int> _maxShowTypeOutputFloor;
    int _curModelVersion = 0;
    int _lastPauseTimeStamp = 0;  // seconds since 1970; 0 before the first pause

    std::unique_ptr<engine::Downloader> _downloader;
    Downloaded _downloaded;
};

inline StrategyConfigUtils& pricing() {
    return *StrategyConfigUtils::getInstance();
}

}  // namespace ad
