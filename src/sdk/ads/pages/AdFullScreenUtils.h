#pragma once
// What interstitials and videos have in common: named pages, one ad at a time, and what players do with it.

#include <string>

#include "sdk/ads/pages/AdShowUtils.h"

namespace ad {

class AdFullScreenUtils : public AdShowUtils {
public:
    void init(const json11::Json& section) { readSection(section, _pages); }

    float getMaxReadyPrice(const std::string& page) const;  // 0 when nothing is ready
    std::string getCurrentShowingPageName() const;          // "Unknown" before the first
    bool isShowing() const { return _isShowing; }           // or about to

protected:
    using AdShowUtils::AdShowUtils;

    void noteShown(const AdAdapter& unit);
    void noteClicked() const;
    void setCurrentPage(const AdPage& page) const;  // of the ad that comes
    bool noteValidClick() const;  // true when the player was away for the clicked ad long enough

    // From the request to the close. After a minute without a word the ad counts as gone. An ad of a network
    // stops the game's time, so it is only given up when the player is back. A house ad does not, but its
    // scene tells of its end for certain: once it is open, it stays as long as the player likes.
    void setShowing(bool showing);
    virtual void onAdLost() = 0;

    AdPages _pages;
    bool _isShowing = false;          // or starting
    AdAdapter* _askedUnit = nullptr;  // for the last ad
};

}  // namespace ad
