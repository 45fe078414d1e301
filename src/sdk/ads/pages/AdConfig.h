#pragma once

#include <string>

#include "json11/json11.hpp"
#include "sdk/core/AdSettings.h"

namespace ad {

// Chooses the ad configuration and the way of pricing, and asks for the player's consent to ads. Main thread
// only.
class AdConfig : public AdSettings {
public:
    static void initAdConfig();    // chooses the configuration when the SDK starts
    static void reloadAdConfig();  // chooses the configuration again, after new settings were fetched

    // ---- Consent. Ads start once the player has answered or need not be asked, or when the answer takes too
    // long.

    // Tells whether players in a country, such as "DE", must be asked for consent. They must in the European
    // Union and the United Kingdom.
    static bool isEUCountry(const std::string& country);
    static bool shouldShowGDPR();
    static void initGDPR();
    // Asks the player for consent once he has reached the level for it. If he need not be asked, lets the ads
    // start.
    static void autoCheckPrivacyBanner(int level);
    // Lets the ads start. Called when the player has answered the question about consent, or need not be
    // asked.
    static void updateGDPRConsentCallBack();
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
    // True when ads need not wait for the player's consent any longer: the player has answered, need not be
    // asked, or did not answer in time.
    inline static bool _privacyBannerChecked = false;
    // True when it has been decided whether to ask the player for consent.
    inline static bool _privacyBannerAutoShown = false;
};

}  // namespace ad
