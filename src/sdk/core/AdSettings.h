#pragma once

#include <string>

namespace ad {

enum class AdStrategyType { InHouse = 1, Model = 2 };

// The ad configuration and the way of pricing that `AdConfig` has chosen for this installation. Main thread
// only.
class AdSettings {
public:
    static std::string getAdConfigFileName() { return _adFileName; }
    static bool isAdmobMediation() { return _mediation == "amm"; }

    // Shows an error dialog if the ad configuration was made for another app.
    static void checkAdConfigPackageName(const std::string& packageInFile, const std::string& fileName);

    inline static std::string _mediation = "inhouse";
    inline static std::string _adFileName = "ad.json";
    // Whether the lowest price that a network must pay for an ad follows the market.
    inline static bool _isDynamic = false;
    inline static std::string _nowAdStrategyStr;  // name of the pricing in reports, as in "dynamic_rc_3"
    inline static AdStrategyType _dyPricingAlgorithm = AdStrategyType::Model;
    // Tells AlgoReleaseCandidate how to choose its price steps. Each installation gets 2 or 3 at random, but
    // the remote configuration may set another number.
    inline static int _dyPricingAlgoRunType = 2;
    inline static bool _useSpecialBind = false;
    inline static std::string _facebookAppId;
};

}  // namespace ad
