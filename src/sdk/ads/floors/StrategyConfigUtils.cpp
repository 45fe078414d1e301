/*
 * Holds the price lists, algorithm parameters and model files used for ad pricing, plus a few
 * numbers kept between runs. The JSON files are looked up by relative name, so a downloaded copy
 * wins over the app's own. `initConfigFile` fills the maps that the getters read and
 * `dropConfigCache` empties the parameter maps, so parameters must be fetched between the two. A
 * download passes a digest check, is unpacked apart and then replaces the old folder; its
 * parameters are read at the next `initConfigFile`.
 */
#include "sdk/ads/floors/StrategyConfigUtils.h"

#include <algorithm>
#include <utility>

#include "_Lib/StoredNumbers.h"
#include "engine/files/Codecs.h"
#include "engine/files/FileUtils.h"
#include "engine/net/Downloader.h"
#include "engine/services/Log.h"
#include "sdk/ads/worth/AdWorthUtils.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/AdSettings.h"
#include "sdk/core/Parts.h"
#include "sdk/core/Unpack.h"

using engine::FileUtils;
using json11::Json;

namespace ad {

namespace {

constexpr char folder[] = "dynamic_ad/";
constexpr char archiveName[] = "rc_config.zip";
constexpr char sessionKey[] = "ad_strategy_v5_session_num";
constexpr char versionKey[] = "kestro_model_version";
constexpr char commonPlatform[] = "admob";
constexpr char allCountries[] = "All";
constexpr int sessionBreak = 1800;  // seconds in the background after which a new session begins

constexpr const char* modelFiles[] = {"config_rc.json", "xgb_banner_admob.txt", "xgb_inter_admob.txt",
                                      "xgb_inter_unity.txt", "xgb_inter_ironsource.txt"};

std::string maxFloorKey(AdShowType type) {
    return getAdshowTypeString(type) + "MaxOutputFloor";
}

std::string downloadFolder() {
    return FileUtils::getInstance()->writablePath() + folder;
}

std::string archivePath() {
    return downloadFolder() + archiveName;
}

// Unpacks the archive into a new folder, which then replaces the old one as a whole, so that files of two
// archives never mix.
bool install(const std::string& archive) {
    FileUtils& files = *FileUtils::getInstance();
    const std::string newFolder = files.writablePath() + "dynamic_ad_new/",
                      newArchive = newFolder + archiveName;
    files.removeFolder(newFolder);
    // The archive is moved first because it may lie in the download folder, which is deleted
    // below. If unpacking fails, the old folder is still in place, but the archive is deleted
    // along with the new folder.
    const bool isUnpacked =
        files.createFolder(newFolder) && files.renameFile(archive, newArchive) && unpackAll(newArchive);
    if (isUnpacked && files.removeFolder(downloadFolder()) && files.renameFile(newFolder, downloadFolder())) {
        return true;
    }
    files.removeFolder(newFolder);
    return false;
}

int getShippedVersion() {
    return static_cast<int>(appConfig().getConfigLongValue("DyPricing", "model_ver", 0));
}

std::string digestOf(const std::string& path) {
    return engine::md5Hex(FileUtils::getInstance()->readBytes(path).view());
}

Json::object readObject(const std::string& name) {
    std::string problem;
    const Json content = Json::parse(FileUtils::getInstance()->readText(folder + name), problem);
    if (!problem.empty()) {
        engine::log("something is wrong, please check config %s: %s", name.c_str(), problem.c_str());
    }
    // After a parse error `content` is null, and `object_items` then gives an empty object, so
    // callers see a file without entries.
    return content.object_items();
}

// Returns the network's entry. If the network has none, returns the entry of "admob".
const Json& entryOf(const Json& platforms, const std::string& platform) {
    const Json::object& entries = platforms.object_items();
    const auto found = entries.find(platform);
    return found == entries.end() ? entries.at(commonPlatform) : found->second;
}

}  // namespace

StrategyConfigUtils* StrategyConfigUtils::getInstance() {
    static auto* const only = new StrategyConfigUtils;
    return only;
}

// Reads what earlier runs have stored. Also adds a search path, so that downloaded files are found before
// those that came with the app.
StrategyConfigUtils::StrategyConfigUtils() : _sessionNum(storedCount(store().getInt(sessionKey)) + 1) {
    // Has to come before the version is read: with 5 stored and 7 shipped, it removes the folder
    // and stores 0, which `getModelConfigVersion` then turns into 7. With 7 stored, the download
    // stays.
    dropOldDownload();
    _curModelVersion = getModelConfigVersion();
    FileUtils::getInstance()->addSearchPath(FileUtils::getInstance()->writablePath(), true);
    for (const AdShowType type : {AdShowType::BANNER, AdShowType::INTERSTITIAL, AdShowType::VIDEO}) {
        _maxShowTypeOutputFloor[type] = platform().getIntForKey(maxFloorKey(type), 0);
    }
}

// Defined here because the header only declares `engine::Downloader`, and `std::unique_ptr` needs
// the complete type to delete it.
StrategyConfigUtils::~StrategyConfigUtils() = default;

// Removes the downloaded models when the app has brought newer ones.
void StrategyConfigUtils::dropOldDownload() {
    const int version = platform().getIntForKey(versionKey, 0);
    if (version == 0 || version >= getShippedVersion()) return;
    FileUtils::getInstance()->removeFolder(downloadFolder());
    setModelConfigVersion(0);
}

// Reads the settings. Also reads the version of the models, because newer models may have come since the
// program started.
void StrategyConfigUtils::initConfigFile() {
    updateModelCurVersion();
    readPrices();
    const bool isModelUsed = AdSettings::_dyPricingAlgorithm == AdStrategyType::Model;
    if (isModelUsed || AdSettings::_dyPricingAlgorithm == AdStrategyType::InHouse) {
        _dcParas = readObject("config_dc.json");
    }
    if (isModelUsed) _rcParas = readObject("config_rc.json");
}

// Adds the prices of new networks. The prices of known networks stay, because algorithms may be reading them.
void StrategyConfigUtils::readPrices() {
    for (const auto& [platform, entries] : readObject("config_channel_idx.json")) {
        std::vector<float> prices;
        for (const auto& [name, price] : entries.object_items()) {
            prices.push_back(static_cast<float>(price.number_value()));
        }
        // The entries come ordered by name as text, where "10" stands before "9", so the order by
        // price has to be made here.
        std::sort(prices.begin(), prices.end());
        // `emplace` leaves an existing entry alone and a `std::map` does not move its elements, so
        // references from `getPriceVector` stay valid. Empty lists are left out, so each stored
        // list has a lowest price.
        if (!prices.empty()) _prices.emplace(platform, std::move(prices));
    }
}

void StrategyConfigUtils::dropConfigCache() {
    _dcParas.clear();
    _rcParas.clear();
}

const std::vector<float>& StrategyConfigUtils::getPriceVector(const std::string& platform) const {
    const auto found = _prices.find(platform);
    QXASSERT(found != _prices.end(), "不存在平台，请检查配置文件");
    return found == _prices.end() ? _prices.at(commonPlatform) : found->second;
}

float StrategyConfigUtils::getPrice(const std::string& platform, int index) const {
    const auto found = _prices.find(platform);
    QXASSERT(found != _prices.end(), "不存在平台，请检查配置文件");
    if (found == _prices.end()) return 0;
    // `std::cmp_less` compares the signed index with the unsigned size without converting either.
    // With three prices, 0 to 2 are inside, while -1 and 3 are not.
    const bool isInside = index >= 0 && std::cmp_less(index, found->second.size());
    QXASSERT(isInside, "Idx超出范围！");
    return isInside ? found->second[static_cast<size_t>(index)] : 0;
}

// Returns a copy, which outlasts `dropConfigCache`. Once the cache is dropped, or if the show type
// is absent, `at` throws; there are no defaults here.
Json::object StrategyConfigUtils::getAlgoDCParas(const std::string& platform, AdShowType type) const {
    return entryOf(_dcParas.at(getAdshowTypeString(type)), platform).object_items();
}

StrategyConfigUtils::RCParas StrategyConfigUtils::getAlgoRCParas(const std::string& platform,
                                                                 AdShowType type) const {
    RCParas paras;
    const auto platforms = _rcParas.find(getAdshowTypeString(type));
    QXASSERT(platforms != _rcParas.end(), "没有广告类型！");
    if (platforms == _rcParas.end()) return paras;
    // The network is chosen before the country. A listed network without the player's country uses
    // its own "All" entry, not the country's entry under "admob".
    const Json::object& countries = entryOf(platforms->second, platform).object_items();
    const auto country = countries.find(AdWorthUtils::getInstance()->knownCountry());
    const Json::object& values =
        (country == countries.end() ? countries.at(allCountries) : country->second).object_items();
    // This value is required, and `at` throws without it. The two below are optional and keep the
    // defaults of `RCParas`.
    paras.ecpmUnset = static_cast<float>(values.at("ecpm_unset").number_value());
    if (values.contains("ecpm_avg")) paras.ecpmAvg = static_cast<float>(values.at("ecpm_avg").number_value());
    if (values.contains("country_index")) paras.countryIndex = values.at("country_index").int_value();
    return paras;
}

std::string StrategyConfigUtils::getConfigPath(const std::string& name) const {
    return FileUtils::getInstance()->fullPath(folder + name);
}

bool StrategyConfigUtils::isAlgoRCAvailable() const {
    // Taking each name as `std::string` lets `folder + name` join text; two C strings cannot be
    // added.
    return std::all_of(std::begin(modelFiles), std::end(modelFiles), [](const std::string& name) {
        return FileUtils::getInstance()->fileExists(folder + name);
    });
}

bool StrategyConfigUtils::isDownLoadConfigExisting(const std::string& md5) const {
    return FileUtils::getInstance()->fileExists(archivePath()) && digestOf(archivePath()) == md5 &&
           install(archivePath());
}

void StrategyConfigUtils::startDownloadRCConfigFile(const std::string& url, const std::string& md5,
                                                    Downloaded downloaded) {
    if (url.empty() || md5.empty()) return downloaded(false);
    _downloaded = std::move(downloaded);
    _downloader = std::make_unique<engine::Downloader>();
    _downloader->onSuccess = [this](const engine::DownloadTask& task) {
        const bool ok = finishDownload(task.path, task.identifier);
        std::exchange(_downloaded, nullptr)(ok);
    };
    _downloader->onError = [this](const engine::DownloadTask& task, int, int, const std::string&) {
        FileUtils::getInstance()->removeFile(task.path);
        std::exchange(_downloaded, nullptr)(false);
    };
    // The time in the name keeps the download from overwriting the installed archive. The digest
    // travels as the task's identifier and comes back in `onSuccess`.
    const std::string name = "rc_config_" + std::to_string(tool().getCurTimeSec());
    _downloader->createFileTask(url, downloadFolder() + name + ".zip", md5);
}

bool StrategyConfigUtils::finishDownload(const std::string& path, const std::string& md5) const {
    FileUtils& files = *FileUtils::getInstance();
    const bool ok = digestOf(path) == md5 && install(path);
    // After a successful `install` the file has already been moved away, so this matters for a
    // download that was refused, such as one with a wrong digest.
    files.removeFile(path);
    return ok;
}

int StrategyConfigUtils::getModelConfigVersion() const {
    const int version = platform().getIntForKey(versionKey, 0);
    return version != 0 ? version : getShippedVersion();
}

// Storing 0 makes the version shipped with the app count again. `finishDownload` stores no
// version; that is a separate call.
void StrategyConfigUtils::setModelConfigVersion(int version) {
    platform().setIntForKey(versionKey, version);
}

void StrategyConfigUtils::updateMaxFloor(AdShowType type, int index) {
    const auto found = _maxShowTypeOutputFloor.find(type);
    QXASSERT(found != _maxShowTypeOutputFloor.end(), "不存在的广告类型!");
    // The stored position only rises: with 4 stored, 3 and 4 change nothing, and 6 is written at
    // once.
    if (found == _maxShowTypeOutputFloor.end() || found->second >= index) return;
    found->second = index;
    platform().setIntForKey(maxFloorKey(type), index);
}

bool StrategyConfigUtils::isUserAllowATT() const {
    return platform().isIOSUserAllowATT();
}

void StrategyConfigUtils::onPause() {
    _lastPauseTimeStamp = tool().getCurTimeSec();
    store().setInt(sessionKey, _sessionNum);
}

void StrategyConfigUtils::onResume() {
    const int away = tool().getCurTimeSec() - _lastPauseTimeStamp;
    // A resume without an earlier pause is ignored. After 1799 seconds away the session continues;
    // after 1800 a new one begins, and its number is stored at once.
    if (_lastPauseTimeStamp == 0 || away < sessionBreak) return;
    _isNewSession = true;
    store().setInt(sessionKey, ++_sessionNum);
}

}  // namespace ad
