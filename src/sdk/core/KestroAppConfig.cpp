/*
 * Answers queries for settings from an INI document held in memory. The first getInstance() loads
 * and checks the document, and takeUpdate() may later swap in another. Most getters hand a
 * section, a key and a default to one of the typed lookups at the end, which ask SimpleIni on each
 * call, so a swap takes effect at once. The two Google S2S values and the ad source version are
 * kept in members instead, and the version also goes to store(), so that it outlasts the run.
 */
#include "sdk/core/KestroAppConfig.h"

#define SI_IMPLEMENTATION
#define SI_NO_CONVERSION
#include <SimpleIni.h>

#include <utility>

#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"

using engine::FileUtils;

namespace {

// init() and takeUpdate() both compare the file's "version" with this number. The error message in
// init() names it too, so change them together.
constexpr long formatVersion = 3;
constexpr char unnamed[] = "";  // the settings above the first section header are in a section without a name
constexpr char adSourceVersionKey[] = "KestroAppConfig_adSourceFirstSaveVersion_no1";

}  // namespace

// Defined here so that SimpleIni stays out of the header. CSimpleIniA ignores case in section
// names and keys, so "isOpen" and "isopen" are one setting.
struct KestroAppConfig::Document {
    CSimpleIniA ini;
};

KestroAppConfig* KestroAppConfig::getInstance() {
    // The lambda runs once, and the object is never deleted. init() runs before `only` has a
    // value, so nothing that it calls may call getInstance().
    static auto* const only = [] {
        auto* const config = new KestroAppConfig;
        config->init();
        return config;
    }();
    return only;
}

KestroAppConfig::KestroAppConfig() : document(std::make_unique<Document>()) {}

// Must stay in this file, because unique_ptr can delete a Document only where the struct is
// complete.
KestroAppConfig::~KestroAppConfig() = default;

void KestroAppConfig::init() {
    const std::string text = FileUtils::getInstance()->readText("app.txt");
    QXASSERT(!text.empty(), "未能读取app.txt配置文件", AssertLevel::Stop);
    // LoadData() adds to what the document already holds. Without this, a second init() would mix
    // old and new settings.
    document->ini.Reset();
    const bool isParsed = document->ini.LoadData(text) >= 0;
    QXASSERT(isParsed, "解析app.txt有误", AssertLevel::Stop);
    QXASSERT(getConfigLongValue(unnamed, "version", 0) == formatVersion,
             "当前SDK需要版本号为3的配置文件，请查看文档", AssertLevel::Stop);
}

void KestroAppConfig::takeUpdate() {
    const std::string name = "app.txt";
    // Under "assets/" the file is still the one packed with the app, so there is nothing new to
    // take.
    if (FileUtils::getInstance()->fullPath(name).starts_with("assets/")) return;
    // The new document must be in place before the check, because getConfigLongValue() reads from
    // `document`. The old one waits in `before` and goes back if parsing fails or the version
    // differs. An empty text is refused too: its version is the default 0, not 3.
    auto before = std::exchange(document, std::make_unique<Document>());
    const bool isParsed = document->ini.LoadData(FileUtils::getInstance()->readText(name)) >= 0;
    if (isParsed && getConfigLongValue(unnamed, "version", 0) == formatVersion) return;
    document = std::move(before);
    engine::log("An update has brought an app.txt that cannot be used");
}

bool KestroAppConfig::isUseAdSdk() const {
    return getConfigBoolValue("ad", "isUseAdSdk", true);
}

std::string KestroAppConfig::getAppType() const {
    return getConfigStringValue("app", "type", "iaa");
}

bool KestroAppConfig::isRequestGoogleS2S() const {
    return getConfigBoolValue("gs2s", "isRequestGoogleS2S", false);
}

std::string KestroAppConfig::getGoogleS2SDeviceToken() {
    // Looks in the document only while the member is empty, so a token once found stays for the
    // run, even after takeUpdate().
    if (googleS2SToken.empty()) googleS2SToken = getConfigStringValue("gs2s", "googleS2SToken", "");
    QXASSERT(!googleS2SToken.empty(), "请在app.ini中配置google s2s的token", AssertLevel::Stop);
    return googleS2SToken;
}

std::string KestroAppConfig::getGoogleS2SLinkId() {
    if (googleS2SLinkId.empty()) googleS2SLinkId = getConfigStringValue("gs2s", "googleS2SLinkId", "");
    QXASSERT(!googleS2SLinkId.empty(), "请在app.ini中配置google s2s的link id", AssertLevel::Stop);
    return googleS2SLinkId;
}

// Asks the member, store(), the setting and the app's own version in turn; -1 means not found.
// With no setting, a first call in version 120 stores 120, and version 121 still returns 120. A
// setting added later changes nothing, because store() is asked first.
int KestroAppConfig::getAdSourceStartAppVersion() {
    if (adSourceStartAppVersion != -1) return adSourceStartAppVersion;
    adSourceStartAppVersion = store().getInt(adSourceVersionKey, -1);
    if (adSourceStartAppVersion != -1) return adSourceStartAppVersion;

    adSourceStartAppVersion = static_cast<int>(getConfigLongValue(unnamed, "adSourceStartAppVersion", -1));
    if (adSourceStartAppVersion == -1) adSourceStartAppVersion = platform().getAppVersion();
    store().setInt(adSourceVersionKey, adSourceStartAppVersion);
    store().flush();
    return adSourceStartAppVersion;
}

std::string KestroAppConfig::getADIDx8x16() const {
    return getConfigStringValue("adidx8x16", "adIDStr", "");
}

float KestroAppConfig::getBannerRefreshTime(const std::string& name) const {
    return getFloat("banner_refresh_time", name, 50);
}

bool KestroAppConfig::isRefreshFacebookAd() const {
    return getConfigBoolValue("FacebookBid", "isRefreshFacebook", false);
}

float KestroAppConfig::getFacebookRefreshTime() const {
    return getFloat("FacebookBid", "refreshTime", 50);
}

std::string KestroAppConfig::getFirebaseProjectId() const {
    return getConfigStringValue("s2s_bidding", "firebase_project_id", "");
}

int KestroAppConfig::getBindSpecialWaterfallRatio() const {
    return static_cast<int>(getConfigLongValue("s2s_bidding", "bind_special_waterfall_ratio", 100));
}

std::string KestroAppConfig::getAdmobBidHost() const {
    return getConfigStringValue("s2s_bidding", "zub_server_host", "");
}

std::string KestroAppConfig::getAdmobBidPath() const {
    return getConfigStringValue("s2s_bidding", "s2s_bidding_path", "");
}

// The text "3,5,3" gives {3, 5}, and a missing setting gives an empty set. An empty piece counts
// as 0, so "1,,2" gives {0, 1, 2}.
std::set<int> KestroAppConfig::getAdTestGroup() const {
    std::vector<int> values;
    string2Vector(values, getConfigStringValue("ab_test", "group", ""), ',');
    return {values.begin(), values.end()};
}

float KestroAppConfig::getBannerMinPrice() const {
    return getFloat("min_price", "banner", 0);
}

float KestroAppConfig::getInterstitialMinPrice() const {
    return getFloat("min_price", "interstitial", 0);
}

float KestroAppConfig::getVideoMinPrice() const {
    return getFloat("min_price", "video", 0);
}

float KestroAppConfig::getFacebookInterstitialMinPrice() const {
    return getFloat("min_price", "facebook_interstitial", 0);
}

float KestroAppConfig::useMinPriceThreshold() const {
    return getFloat("min_price", "use_min_price_threshold", 0);
}

bool KestroAppConfig::forceUseMinPrice() const {
    return getConfigBoolValue("min_price", "force_use_min_price", false);
}

bool KestroAppConfig::isLoggingOpen(bool defaultValue) const {
    return getConfigBoolValue("ZubGoolgLog", "isOpen", defaultValue);
}

std::string KestroAppConfig::getLoggingProjectId() const {
    return getConfigStringValue("ZubGoolgLog", "project_id", "");
}

std::string KestroAppConfig::getLoggingType() const {
    return getConfigStringValue("ZubGoolgLog", "type", "");
}

bool KestroAppConfig::isLoggingFilterOrNot(bool defaultValue) const {
    return getConfigBoolValue("ZubGoolgLog", "FilterOrNot", defaultValue);
}

std::string KestroAppConfig::getLoggingTokenUrl() const {
    return getConfigStringValue("ZubGoolgLog", "token_url", "");
}

// Returns the id of this app's rules on the consent platform, or an empty text if the setting is missing.
// There is no default, because each app has its own account on the platform.
std::string KestroAppConfig::getUsercentricsRulesetID() const {
    return getConfigStringValue("GDPR", "ruleset_id", "");
}

int KestroAppConfig::getGDPRMinLevel() const {
    return static_cast<int>(getConfigLongValue("GDPR", "min_banner_show_level", 1));
}

bool KestroAppConfig::isInitSDK(const std::string& name) const {
    return getConfigBoolValue("init_sdk", name, false);
}

std::string KestroAppConfig::getTiktokAppId() const {
    return getConfigStringValue("init_sdk", "tiktok_app_id", "");
}

std::string KestroAppConfig::getTiktokTTAppId() const {
    return getConfigStringValue("init_sdk", "tiktok_tt_app_id", "");
}

std::string KestroAppConfig::getHotUpdateHost() const {
    return getConfigStringValue("hot_update", "host", "");
}

bool KestroAppConfig::isEventOpen(const std::string& name, bool defaultValue) const {
    return getConfigBoolValue("event_config", name, defaultValue);
}

bool KestroAppConfig::isTestOpen(const std::string& name, bool defaultValue) const {
    return getConfigBoolValue("is_test_open", name, defaultValue);
}

// Shares its section with isTestOpen() and getTestString(). For the value 2 this returns 2, while
// isTestOpen() returns its default, because SimpleIni does not take 2 for a truth value.
int KestroAppConfig::getTestInt(const std::string& name) const {
    return static_cast<int>(getConfigLongValue("is_test_open", name, 0));
}

std::string KestroAppConfig::getTestString(const std::string& name) const {
    return getConfigStringValue("is_test_open", name, "");
}

bool KestroAppConfig::isSectionOpenBool(const std::string& section, const std::string& key) const {
    return getConfigBoolValue(section, key, false);
}

// Returns a copy, which stays valid when takeUpdate() replaces the document. The default stands in
// only for a missing key: "type=" makes getAppType() return an empty text, not "iaa".
std::string KestroAppConfig::getConfigStringValue(const std::string& section, const std::string& key,
                                                  const std::string& defaultValue) const {
    return document->ini.GetValue(section.c_str(), key.c_str(), defaultValue.c_str());
}

// SimpleIni judges by the first letters: t, y, 1 and on mean true, f, n, 0 and of mean false.
// Other text gives the default.
bool KestroAppConfig::getConfigBoolValue(const std::string& section, const std::string& key,
                                         bool defaultValue) const {
    return document->ini.GetBoolValue(section.c_str(), key.c_str(), defaultValue);
}

double KestroAppConfig::getConfigDoubleValue(const std::string& section, const std::string& key,
                                             double defaultValue) const {
    return document->ini.GetDoubleValue(section.c_str(), key.c_str(), defaultValue);
}

// The whole value must be a number: "12x" gives the default, not 12.
long KestroAppConfig::getConfigLongValue(const std::string& section, const std::string& key,
                                         long defaultValue) const {
    return document->ini.GetLongValue(section.c_str(), key.c_str(), defaultValue);
}

float KestroAppConfig::getFloat(const std::string& section, const std::string& key,
                                float defaultValue) const {
    return static_cast<float>(getConfigDoubleValue(section, key, defaultValue));
}
