#include "sdk/core/KestroServerConfig.h"

#include "engine/files/FileUtils.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/AdSettings.h"
#include "sdk/core/Parts.h"
#include "sdk/core/TextFunctions.h"

using json11::Json;

namespace {

// Names of parameters in the ad configuration. All values are texts, even those that are numbers.
constexpr char levelStatisticsRate[] = "LSR";  // how many of 1000 players take part in level statistics
constexpr char gtStatisticsRate[] = "GTSR";
constexpr char mustUpdate[] = "IFU";
constexpr char forcedPackage[] = "FUTPN";
constexpr char newestVersion[] = "GV";
constexpr char newestPackage[] = "GVPN";

bool isDrawn(const std::string& rate) {
    return tool().randomInt(1, 1000) <= string2Int(rate);
}

}  // namespace

KestroServerConfig* KestroServerConfig::getInstance() {
    static auto* const only = new KestroServerConfig;
    return only;
}

void KestroServerConfig::init(int testValue) {
    adTestValue = testValue;
    const std::string fileName = ad::AdSettings::getAdConfigFileName();
    if (fileName.empty()) return;
    std::string text, problem;
    _readAdConfig(text);
    const Json config = Json::parse(text, problem);
    QXASSERT(problem.empty(), "配置文件读取错误(ad.json)", AssertLevel::Stop);
    if (problem.empty()) {
        adConfig = config;
        ad::AdSettings::checkAdConfigPackageName(adConfig["package"].string_value(), fileName);
    }
    readParameters(adConfig);

    if (kept().getLevelStatisticsUserState() == -1) {
        kept().setLevelStatisticsUser(isDrawn(getParametersForKey(levelStatisticsRate)));
    }
    if (kept().getGTStatisticsUserState() == -1) {
        kept().setGTStatisticsUser(isDrawn(getParametersForKey(gtStatisticsRate)));
    }
    forceUpdate();
}

std::string KestroServerConfig::getParametersForKey(const std::string& key) const {
    return parameters[key].string_value();
}

void KestroServerConfig::updateJsonParameters(const std::string& jsonText) {
    std::string problem;
    const Json config = Json::parse(jsonText, problem);
    if (!problem.empty()) return;
    readParameters(config);
    forceUpdate();
}

void KestroServerConfig::setServerConfig(const std::string& jsonText) const {
    kept().setServerConfig(jsonText);
}

std::string KestroServerConfig::getServerConfig() const {
    return kept().getServerConfig();
}

bool KestroServerConfig::isGameUpdatePrompt() const {
    return platform().getAppVersion() < string2Int(getParametersForKey(newestVersion)) &&
           platform().isNetworkAvailable();
}

void KestroServerConfig::gameUpdateToStore() const {
    const std::string packageName = getParametersForKey(newestPackage);
    platform().showUpdateGameDialog(packageName.empty() ? platform().getPackageName() : packageName, true);
}

void KestroServerConfig::_readAdConfig(std::string& text) const {
    text = engine::FileUtils::getInstance()->readText(ad::AdSettings::getAdConfigFileName());
}

// Reads the parameters, which the configuration holds as a text in JSON. If that text is missing or
// unreadable, the old parameters stay.
void KestroServerConfig::readParameters(const Json& config) {
    std::string problem;
    const Json read = Json::parse(config["parameters"].string_value(), problem);
    if (problem.empty()) parameters = read;
}

void KestroServerConfig::forceUpdate() const {
    const std::string packageName = getParametersForKey(forcedPackage);
    if (getParametersForKey(mustUpdate) == "1" && !packageName.empty()) {
        platform().forceUpdateGame(packageName);
    }
}
