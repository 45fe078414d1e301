#pragma once
// Chooses the ad configuration and the way of pricing, and asks for the player's consent to ads.

#include <string>

#include "json11/json11.hpp"
#include "sdk/core/AdSettings.h"

namespace ad {

// On the main thread.
class AdConfig : public AdSettings {
public:
    static void initAdConfig();    // at the SDK's start
    static void reloadAdConfig();  // takes over what was fetched since

    // Consent. Ads start once it has been dealt with, also where none is needed.
    static bool isEUCountry(const std::string& country);  // as in "DE"
    static bool shouldShowGDPR();
    static void initGDPR();
    static void autoCheckPrivacyBanner(int level);
    static void updateGDPRConsentCallBack();  // the player has answered
    static void manualShowGDPRBanner();

    static void setDebugMode(bool on);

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
