#pragma once

#include <set>
#include <string>
#include <vector>

#include "sdk/ads/pages/AdFullScreenUtils.h"

namespace ad {

// How a request for an interstitial ended.
struct InterstitialShowResult {
    enum Code {
        Closed = 1,
        NotInitialized = 2,
        PageDisabled = 3,
        LowMemory = 4,
        Refused = 5,  // an ad is on screen, or the page's conditions or the ad rules forbid ads
        NotShown = 6,
        NoPage = 9,
        SwitchedOff = 10,
    };

    bool success = false;
    int code = 0;
    std::string message;
};

// Shows interstitials.
class AdUtilsInterstitial : public AdFullScreenUtils, public AdIntersitialShowListener {
public:
    using ShowCallback = engine::Handler<void(const InterstitialShowResult&)>;

    AdUtilsInterstitial() : AdFullScreenUtils(AdShowType::INTERSTITIAL) {}

    // Shows an ad for the page. The callback runs once: immediately when the request is refused, otherwise
    // when the ad has closed or cannot be shown.
    virtual void show(const std::string& page, const ShowCallback& callback);
    void cancelShowCallback() { _showCallback = nullptr; }

    // Shows no more interstitials on this page until the program ends.
    virtual void disableAdPage(const std::string& page) { _disabledPages.insert(page); }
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

    ShowCallback _showCallback;  // called when the requested ad has closed or cannot be shown
    std::set<std::string> _disabledPages;
};

}  // namespace ad
