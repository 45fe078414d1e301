#pragma once

#include <string>

#include "sdk/ads/pages/AdShowUtils.h"

namespace ad {

// The common part of interstitials and videos: named pages, one ad at a time, and the player's clicks.
class AdFullScreenUtils : public AdShowUtils {
public:
    void init(const json11::Json& section) { readSection(section, _pages); }

    // Returns the price of the ad that the page would show now, or 0 if no ad is ready.
    float getMaxReadyPrice(const std::string& page) const;
    // Returns the page that showed the last ad of this show type, or "Unknown" before the first ad.
    std::string getCurrentShowingPageName() const;
    bool isShowing() const { return _isShowing; }  // true from the request of an ad until its end

protected:
    using AdShowUtils::AdShowUtils;

    void noteShown(const AdAdapter& unit);
    void noteClicked() const;
    void setCurrentPage(const AdPage& page) const;  // notes the page of the ad that is about to open
    // Counts the last click and returns true if the click was at least 5 seconds ago. Otherwise returns
    // false.
    bool noteValidClick() const;

    // Call this with true when an ad is requested, and with false when the ad has ended. An ad that does not
    // end within a minute of the game's time counts as lost. The game's time stands still while the ad of a
    // network covers the game. An open house ad never counts as lost.
    void setShowing(bool showing);
    virtual void onAdLost() = 0;

    AdPages _pages;
    bool _isShowing = false;          // true from the request of an ad until its end
    AdAdapter* _askedUnit = nullptr;  // the unit of the last requested ad; null when there was no ad
};

}  // namespace ad
