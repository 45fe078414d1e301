#pragma once
// Opens house ads that fill the screen, whoever asks for them, and tells everybody what becomes of them.

#include <string>

#include "engine/base/Ref.h"
#include "json11/json11.hpp"

class KestroAd;

namespace ad {
class AdAdapter;
}

enum class KestroAdType { Interstitial = 0, MapIcon = 1, GameOverTableView = 2 };

// On the main thread.
class ZubAdLayerController : public engine::Ref {
public:
    static ZubAdLayerController* getInstance();

    // Requests. Without an ad that can be shown nothing happens. Another ad that is shown, or is about to be,
    // ends.
    void openCallbackAdLayer(const std::string& position);
    void openInterstitialAdLayer(KestroAdType type, KestroAd* place, int index, ad::AdAdapter* unit);
    void openIconAdLayer();
    void openTableViewAdLayer(int cell);

    // Changes to another ad of the same place, a moment later.
    void changeInterstitialAdIndexLayer(int index);

    KestroAd* getKestroAd() const { return kestroAd; }
    int getCurAdIndex() const { return curAdIndex; }

    void setIsZubInterstitialAdLayerWaitShow(bool wait) { waitShow = wait; }
    bool isZubInterstitialAdLayerWaitShow() const { return waitShow; }

    // Steps of a show. The ad's folder is among the search paths while its pictures are in use.
    void open();
    void cacheAdRes();
    void removeAdRes();

    // What the layer reports.
    void showInterstitial();
    void clickInterstitial();
    void closeInterstitial();
    void endSoon();  // the layer has gone with its scene

private:
    ZubAdLayerController() = default;

    void end();
    void tellUnitClosed();
    void decodePictures() const;

    json11::Json adResData;  // of the ad on screen; null without one
    json11::Json shownAd;    // its entry; its place may have a new list by now
    std::string positionKey;
    bool waitShow = false;
    KestroAdType adType = KestroAdType::Interstitial;
    KestroAd* kestroAd = nullptr;      // lives as long as the program
    ad::AdAdapter* adapter = nullptr;  // the unit that asked, until it hears of the end; lives as long too
    int curAdIndex = 0;
    bool isShown = false;  // as far as the others know
};
