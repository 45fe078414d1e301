#pragma once
// Opens house ads that fill the screen, and reports what becomes of them.

#include <string>

#include "engine/base/Ref.h"
#include "json11/json11.hpp"

class KestroAd;

namespace ad {
class AdAdapter;
}

enum class KestroAdType { Interstitial = 0, MapIcon = 1, GameOverTableView = 2 };

// Opens house ads that fill the screen. Main thread only.
class ZubAdLayerController : public engine::Ref {
public:
    static ZubAdLayerController* getInstance();

    // ---- Requests to open an ad. They close an ad that is open or about to open. If the new ad cannot be
    // shown, no ad opens.

    void openCallbackAdLayer(const std::string& position);
    void openInterstitialAdLayer(KestroAdType type, KestroAd* place, int index, ad::AdAdapter* unit);
    void openIconAdLayer();
    void openTableViewAdLayer(int cell);

    // Shows another ad of the present place, a moment later.
    void changeInterstitialAdIndexLayer(int index);

    KestroAd* getKestroAd() const { return kestroAd; }
    int getCurAdIndex() const { return curAdIndex; }

    void setIsZubInterstitialAdLayerWaitShow(bool wait) { waitShow = wait; }
    bool isZubInterstitialAdLayerWaitShow() const { return waitShow; }

    // ---- Steps of a show.

    void open();
    void cacheAdRes();   // loads the ad's files and adds its folder to the search paths
    void removeAdRes();  // releases the ad's files and takes its folder out of the search paths

    // ---- Reports of the layer that shows the ad.

    void showInterstitial();
    void clickInterstitial();
    void closeInterstitial();
    void endSoon();  // ends the ad in the next frame, because its scene was replaced

private:
    ZubAdLayerController() = default;

    void end();
    void tellUnitClosed();
    void decodePictures() const;

    json11::Json adResData;  // the present ad's files, as `KestroAd` lists them; null without an ad
    json11::Json shownAd;    // a copy of the present ad's entry, because the list may change
    std::string positionKey;
    bool waitShow = false;
    KestroAdType adType = KestroAdType::Interstitial;
    KestroAd* kestroAd = nullptr;      // the present ad's place; lives as long as the program
    ad::AdAdapter* adapter = nullptr;  // the unit that waits for the ad's end; null when there is none
    int curAdIndex = 0;
    bool isShown = false;  // the ad was reported as shown, and not yet as closed
};
