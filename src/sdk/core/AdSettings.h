#pragma once
// Which ad configuration and which way of pricing this installation uses.

#include <string>

namespace ad {

enum class AdStrategyType { InHouse = 1, Model = 2 };

// `AdConfig` chooses them, on the main thread.
class AdSettings {
public:
    static std::string getAdConfigFileName() { return _adFileName; }
    static bool isAdmobMediation() { return _mediation == "amm"; }

    // Says so in a dialog when a file was made for another app.
    static void checkAdConfigPackageName(const std::string& packageInFile, const std::string& fileName);

    inline static std::string _mediation = "inhouse";
    inline static std::string _adFileName = "ad.json";
    inline static bool _isDynamic = false;        // lowest prices follow the market
    inline static std::string _nowAdStrategyStr;  // as in "dynamic_rc_3"
    inline static AdStrategyType _dyPricingAlgorithm = AdStrategyType::Model;
    inline static int _dyPricingAlgoRunType = 2;  // or 3
    inline static bool _useSpecialBind = false;
    inline static std::string _facebookAppId;
};

}  // namespace ad
