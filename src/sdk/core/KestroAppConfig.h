#pragma once

#include <memory>
#include <set>
#include <sstream>
#include <string>
#include <vector>

// Reads the SDK's settings of this build from "app.txt" at the start, and keeps them. If a setting is missing
// or unreadable, its getter returns a default. Main thread only.
class KestroAppConfig {
public:
    static KestroAppConfig* getInstance();

    KestroAppConfig();
    ~KestroAppConfig();
    void init();

    // Replaces the settings by those of the "app.txt" that a hot update has brought, if there is a usable
    // one. Call this only after the hot update has read the address of its server. Otherwise a wrong address
    // in the new file would cut the player off from later updates.
    void takeUpdate();

    bool isUseAdSdk() const;
    std::string getAppType() const;

    // ---- Install attribution.

    bool isRequestGoogleS2S() const;
    // Returns the token for reports on installs to Google. Shows an error dialog if the setting is missing.
    std::string getGoogleS2SDeviceToken();
    // Returns the link id for reports on installs to Google. Shows an error dialog if the setting is missing.
    std::string getGoogleS2SLinkId();
    // Returns the first version of the app whose new players are tracked: the SDK looks for the ad that
    // brought them, and sends events about ad earnings. The first call stores the number, which never changes
    // later.
    int getAdSourceStartAppVersion();
    int getAdSourceStartUseEventAppVersion() { return getAdSourceStartAppVersion(); }

    // ---- Ads.

    std::string getADIDx8x16() const;
    float getBannerRefreshTime(const std::string& name) const;
    bool isRefreshFacebookAd() const;
    float getFacebookRefreshTime() const;  // the setting "refreshTime" of "FacebookBid", in seconds
    std::string getFirebaseProjectId() const;
    int getBindSpecialWaterfallRatio() const;
    std::string getAdmobBidHost() const;
    std::string getAdmobBidPath() const;
    std::set<int> getAdTestGroup() const;
    float getBannerMinPrice() const;
    float getInterstitialMinPrice() const;
    float getVideoMinPrice() const;
    float getFacebookInterstitialMinPrice() const;
    float useMinPriceThreshold() const;
    bool forceUseMinPrice() const;

    // ---- The remote event log.

    bool isLoggingOpen(bool defaultValue) const;
    std::string getLoggingProjectId() const;
    std::string getLoggingType() const;
    bool isLoggingFilterOrNot(bool defaultValue) const;
    std::string getLoggingTokenUrl() const;

    // ---- Consent.

    std::string getUsercentricsRulesetID() const;
    int getGDPRMinLevel() const;

    // ---- Other services.

    bool isInitSDK(const std::string& name) const;
    std::string getTiktokAppId() const;
    std::string getTiktokTTAppId() const;
    std::string getHotUpdateHost() const;

    // ---- Switches and other settings by name.

    bool isEventOpen(const std::string& name, bool defaultValue) const;
    bool isTestOpen(const std::string& name, bool defaultValue) const;
    int getTestInt(const std::string& name) const;
    std::string getTestString(const std::string& name) const;
    bool isSectionOpenBool(const std::string& section, const std::string& key) const;

    std::string getConfigStringValue(const std::string& section, const std::string& key,
                                     const std::string& defaultValue) const;
    bool getConfigBoolValue(const std::string& section, const std::string& key, bool defaultValue) const;
    double getConfigDoubleValue(const std::string& section, const std::string& key,
                                double defaultValue) const;
    long getConfigLongValue(const std::string& section, const std::string& key, long defaultValue) const;

private:
    struct Document;

    float getFloat(const std::string& section, const std::string& key, float defaultValue) const;

    std::unique_ptr<Document> document;
    std::string googleS2SToken;
    std::string googleS2SLinkId;
    int adSourceStartAppVersion = -1;
};

// Returns the value at the beginning of a text, or T() if the text begins with something else. An empty text
// gives `defaultValue`.
template <class T>
T string_to_type(const std::string& text, T defaultValue) {
    if (text.empty()) return defaultValue;
    T value{};
    std::istringstream(text) >> value;
    return value;
}

// Splits a text at `separator` and appends the value of each piece. A separator at the end adds no value.
template <class T>
void string2Vector(std::vector<T>& values, const std::string& text, char separator) {
    std::istringstream stream(text);
    for (std::string piece; std::getline(stream, piece, separator);) {
        values.push_back(string_to_type<T>(piece, T()));
    }
}
