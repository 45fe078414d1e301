#pragma once
// Shows interstitials.

#include <set>
#include <string>
#include <vector>

#include "sdk/ads/AdShowUtils.h"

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

class AdUtilsInterstitial : public AdShowUtils, public AdIntersitialShowListener {
public:
    using ShowCallback = engine::Handler<void(const InterstitialShowResult&)>;

    AdUtilsInterstitial() : AdShowUtils(AdShowType::INTERSTITIAL) {}
    void init(const json11::Json& section);

    // A later request takes over the callback of one that is on screen.
    virtual void show(const std::string& page, const ShowCallback& callback);
    void cancelShowCallback() { _showCallback = nullptr; }

    virtual void disableAdPage(const std::string& page);  // for good
    virtual std::vector<std::string> getPageNames() const;

    float getMaxReadyPrice(const std::string& page) const;  // 0 when nothing is ready
    std::string getCurrentShowingPageName() const;          // "Unknown" before the first

    void onIntersitialAdShown(AdAdapter* unit) override;
    void onIntersitialAdShowFailed(std::string message) override;
    void onIntersitialAdClosed(AdAdapter* unit) override;
    void onIntersitialAdClicked(AdAdapter* unit) override;

private:
    void _showInterstitial(const AdBiddable& biddable, const ShowCallback& callback);
    bool _isAdPageDisabled(const std::string& page) const { return _disabledPages.count(page) > 0; }

    bool _isShowing = false;
    AdPages _pages;
    AdPage* _currentPage = nullptr;  // of the last show
    ShowCallback _showCallback;
    std::set<std::string> _disabledPages;
};

}  // namespace ad
