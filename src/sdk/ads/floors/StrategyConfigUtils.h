#pragma once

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

// Reads the settings for the choice of prices from files in the folder "dynamic_ad", and downloads new files
// as an archive. Main thread only, except for the prices, `_sessionNum` and `isUserAllowATT`: algorithms also
// read these on other threads. `getAlgoDCParas` and `getAlgoRCParas` may throw when the files lack
// parameters.
class StrategyConfigUtils {
public:
    using Downloaded = std::function<void(bool ok)>;

    struct RCParas {
        float ecpmUnset = 0;  // the lowest price that may be asked for
        float ecpmAvg = 1526.0057f;
        int countryIndex = 30;
    };

    static StrategyConfigUtils* getInstance();

    StrategyConfigUtils();
    ~StrategyConfigUtils();

    // Reads the prices and the parameters of the algorithms. Call it before algorithms are made.
    void initConfigFile();
    // Forgets the parameters of the algorithms, but keeps the prices. Call it when all algorithms are made.
    void dropConfigCache();

    // Returns the network's prices, ascending. For an unknown network, returns the prices of "admob".
    const std::vector<float>& getPriceVector(const std::string& platform) const;
    // Returns the price at a position in the network's list, or 0 for an unknown network or position.
    float getPrice(const std::string& platform, int index) const;

    json11::Json::object getAlgoDCParas(const std::string& platform, AdShowType type) const;
    // Returns the parameters for the player's country. If the file does not list the country, returns the
    // parameters for all countries. If the file lacks the show type, returns the defaults.
    RCParas getAlgoRCParas(const std::string& platform, AdShowType type) const;
    std::string getConfigPath(const std::string& name) const;
    bool isAlgoRCAvailable() const;  // true when the files of all models exist

    // Looks for an archive that was downloaded earlier, by its MD5 digest. Returns true when it was found and
    // has been unpacked again.
    bool isDownLoadConfigExisting(const std::string& md5) const;
    // Downloads an archive and unpacks it if its digest is `md5`. Tells `downloaded` whether this worked.
    void startDownloadRCConfigFile(const std::string& url, const std::string& md5, Downloaded downloaded);

    // The version of the models' files, which may be newer than the models in use.
    int getModelConfigVersion() const;
    void setModelConfigVersion(int version);
    // The version of the models in use.
    int getModelCurVersion() const { return _curModelVersion; }
    void updateModelCurVersion() { _curModelVersion = getModelConfigVersion(); }

    // Stores the position if it is the highest that a ladder of this show type has reached in any run.
    void updateMaxFloor(AdShowType type, int index);
    // Returns the highest position that a ladder of this show type has ever reached.
    int getMaxFloor(AdShowType type) const { return _maxShowTypeOutputFloor.at(type); }

    bool isUserAllowATT() const;

    void onPause();
    void onResume();  // begins a new session after half an hour in the background

    std::atomic<int> _sessionNum;  // sessions since the installation; each start of the program begins one
    bool _isNewSession = false;    // a new session has begun since the program started

private:
    void readPrices();
    void dropOldDownload();
    bool finishDownload(const std::string& path, const std::string& md5) const;

    std::map<std::string, std::vector<float>> _prices;  // the prices of each network, ascending
    // Parameters of AlgoDataCollection and AlgoReleaseCandidate, by show type.
    json11::Json::object _dcParas, _rcParas;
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
