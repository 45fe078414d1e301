#pragma once

#include <string>

#include "sdk/ads/pages/AdShowUtils.h"

namespace ad {

// Keeps a banner on screen and replaces it by a new one from time to time.
class AdUtilsBanner : public AdShowUtils, public AdBannerShowListener {
public:
    AdUtilsBanner() : AdShowUtils(AdShowType::BANNER) {}
    // Starts the banners; `refreshTime` is in seconds.
    void init(const json11::Json& section, int refreshTime);

    virtual void visibleShow();  // called by the game: shows the banner, unless a full-screen ad hides it
    virtual void visibleHide();  // called by the game: hides the banner
    void _setShow();             // called when a full-screen ad has gone: the banner may be seen again
    void _setHide();             // called when a full-screen ad comes: hides the banner
    // Tells whether the banner may be seen now: neither the game nor a full-screen ad hides it.
    virtual bool isBannerVisible() const { return _isVisible && _isShowAllowed; }

    virtual void onLevelStartCheckIsShowOnlyInLevelReady();
    virtual void setRefreshFacebook(bool refresh);
    bool isRefreshFacebook() const { return _isRefreshFacebook; }

    // Returns the price of the banner that would be shown now, or 0 if none is ready. `page` is ignored.
    float getMaxReadyPrice(const std::string& page) const;

    void onBannerAdReadyToShow() override;
    void onBannerAdShown(AdAdapter* unit) override;
    void onBannerAdShowFailed(std::string /*message*/) override {}
    void onBannerAdClicked(AdAdapter* /*unit*/) override {}

private:
    void setScheduleAutoRefresh(float seconds);
    void resetScheduleAutoRefresh(float seconds);
    void refresh();
    void showAgain();
    void showFirst();
    void _showBanner(const AdBiddable& biddable);
    void _refreshBanner(const AdBiddable& biddable);
    void _sendOnAdShouldShow() const;

    engine::RefPtr<AdPage> _page;
    AdAdapter* _currentAdapter = nullptr;  // the unit of the present banner; not owned
    bool _isVisible = true;
    bool _isFirstShowPending = true;
    bool _isShowAllowed = true;
    int _scheduledRefreshTime = -1;
    int _refreshTime = 50;
    bool _isRefreshFacebook = false;
};

}  // namespace ad
