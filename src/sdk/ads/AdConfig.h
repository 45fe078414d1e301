#pragma once
// Which ad configuration and which way of pricing this installation uses, and the player's consent to ads.

#include <string>

#include "json11/json11.hpp"

namespace ad {

enum class AdStrategyType { InHouse = 1, Model = 2 };

// On the main thread.
class AdConfig {
public:
    static void initAdConfig();    // at the SDK's start
    static void reloadAdConfig();  // takes over what was fetched since

    static std::string getAdConfigFileName() { return _adFileName; }
    static bool isAdmobMediation() { return _mediation == "amm"; }

    // Says so in a dialog when a file was made for another app.
    static void checkAdConfigPackageName(const std::string& packageInFile, const std::string& fileName);

    // Consent. Ads start once it has been dealt with, also where none is needed.
    static bool isEUCountry(const std::string& country);  // as in "DE"
    static bool shouldShowGDPR();
    static void initGDPR();
    static void autoCheckPrivacyBanner(int level);
    static void updateGDPRConsentCallBack();  // the player has answered
    static void manualShowGDPRBanner();

    static void setDebugMode(bool on);

    inline static std::string _mediation = "inhouse";
    inline static std::string _adFileName = "ad.json";
    inline static bool _isDynamic = false;        // lowest prices follow the market
    inline static std::string _nowAdStrategyStr;  // as in "dynamic_rc_3"
    inline static AdStrategyType _dyPricingAlgorithm = AdStrategyType::Model;
    inline static int _dyPricingAlgoRunType = 2;  // or 3
    inline static bool _useSpecialBind = false;
    inline static std::string _facebookAppId;

private:
    struct Mediation {
        std::string name;
        std::string fileName;
        bool isDynamic = false;
    };

    static void _checkAdmobBidUseSpecialBind();
    static bool _loadMediationTypeFromRemoteConfig(Mediation& mediation);
    static void _loadMediationTypeFromAppConfig(Mediation& mediation);
    static void _loadAdStrategy();
    static void _setAlgrithmString();
    static void _fetchFinished();
    static void _sendMediationTypeUpdatedEvent();
    static void _updateAdLoadStrategy();
    static AdStrategyType _prepareDownload(const json11::Json& config);
    static void configDownloadCompletedCallback(int version, bool ok);
    static void finishUpdate();
    static void _sendUpdateEndEvent();

    inline static bool _isDownloading = false;
    inline static int _minBannerLevel = -1;
    inline static bool _privacyBannerChecked = false;    // consent is dealt with
    inline static bool _privacyBannerAutoShown = false;  // it was decided whether to ask for it
};

}  // namespace ad
