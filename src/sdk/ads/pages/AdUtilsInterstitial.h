#pragma once
// Shows interstitials.

#include <set>
#include <string>
#include <vector>

#include "sdk/ads/pages/AdFullScreenUtils.h"

namespace ad {

// How a request ended.
struct InterstitialShowResult {
    enum Code {
        Closed = 1,
        NotInitialized = 2,
        PageDisabled = 3,
        LowMemory = 4,
        Refused = 5,  // an ad is on screen, or the page's conditions or the ad rules forbid it
        NotShown = 6,
        NoPage = 9,
        SwitchedOff = 10,
    };

    bool success = false;
    int code = 0;
    std::string message;
};

class AdUtilsInterstitial : public AdFullScreenUtils, public AdIntersitialShowListener {
public:
    using ShowCallback = engine::Handler<void(const InterstitialShowResult&)>;

    AdUtilsInterstitial() : AdFullScreenUtils(AdShowType::INTERSTITIAL) {}

    // Each request is answered once: at once when it is refused, else when the ad has closed or cannot be
    // shown.
    virtual void show(const std::string& page, const ShowCallback& callback);
    void cancelShowCallback() { _showCallback = nullptr; }

    virtual void disableAdPage(const std::string& page) { _disabledPages.insert(page); }  // for good
    virtual std::vector<std::string> getPageNames() const;

    void onIntersitialAdShown(AdAdapter* unit) override;
    void onIntersitialAdShowFailed(std::string message) override;
    void onIntersitialAdClosed(AdAdapter* unit) override;
    void onIntersitialAdClicked(AdAdapter* unit) override;

private:
    void _showInterstitial(const AdBiddable& biddable);
    bool _isAdPageDisabled(const std::string& page) const { return _disabledPages.count(page) > 0; }
    void setShowing(bool showing);
    void onAdLost() override { onIntersitialAdShowFailed("No answer"); }

    ShowCallback _showCallback;  // of the ad on screen
    std::set<std::string> _disabledPages;
};

}  // namespace ad
