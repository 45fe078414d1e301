#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "json11/json11.hpp"

class KestroAd;

namespace ad {
class AdAdapter;
}

enum class KestroAdType { Interstitial = 0, MapIcon = 1, GameOverTableView = 2 };

// Opens house ads that fill the screen, and reports what becomes of them. Main thread only.
class ZubAdLayerController : public engine::Ref {
public:
    static ZubAdLayerController* getInstance();

    // ---- Requests to open an ad. The new ad replaces an ad that is open or about to open.

    void openCallbackAdLayer(const std::string& position);
    void openInterstitialAdLayer(KestroAdType type, KestroAd* place, int index, ad::AdAdapter* unit);
    void openIconAdLayer();
    void openTableViewAdLayer(int cell);

    // Replaces the present ad by the ad at `index` in the list of the same place, a moment later.
    void changeInterstitialAdIndexLayer(int index);

    KestroAd* getKestroAd() const { return kestroAd; }
    int getCurAdIndex() const { return curAdIndex; }

    void setIsZubInterstitialAdLayerWaitShow(bool wait) { waitShow = wait; }
    bool isZubInterstitialAdLayerWaitShow() const { return waitShow; }

    // ---- Steps of showing an ad.

    void open();
    void cacheAdRes();   // loads the ad's files and adds its folder to the search paths
    void removeAdRes();  // releases the ad's files and takes its folder out of the search paths

    // ---- Reports from the layer that shows the ad.

    void showInterstitial();
    void clickInterstitial();
    void closeInterstitial();
    void endSoon();  // called when the ad's scene was replaced; ends the ad in the next frame

private:
    ZubAdLayerController() = default;

    void end();
    void tellUnitClosed();
    void decodePictures() const;

    json11::Json adResData;  // the present ad's files, from `getAdResData`; null without an ad
    json11::Json shownAd;    // a copy of the present ad's entry, because the list may change
    std::string positionKey;
    bool waitShow = false;
    KestroAdType adType = KestroAdType::Interstitial;
    KestroAd* kestroAd = nullptr;      // the present ad's place; lives as long as the program
    ad::AdAdapter* adapter = nullptr;  // the ad unit that waits for the ad's end; null when none waits
    int curAdIndex = 0;
    bool isShown = false;  // whether the ad was reported as shown and not yet as closed
};
