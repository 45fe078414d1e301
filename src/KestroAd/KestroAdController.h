#pragma once
// The places whose ads fill the screen.

#include <map>
#include <string>

#include "KestroAd/KestroAd.h"

// Goes through its ads, one at each show.
class KestroInterstitialAd : public KestroAd {
public:
    using KestroAd::KestroAd;

    // Of the present ad. One that cannot be shown is passed over.
    json11::Json getValidAdResData();
    int getCurShowAdIndex() const { return curShowAdIndex; }

    void showAd() { KestroAd::showAd(curShowAdIndex); }
    void clickAd() { KestroAd::clickAd(curShowAdIndex); }
    void closeAd() override { goOn(); }

private:
    void goOn() { curShowAdIndex = curShowAdIndex + 1 < getAdMaxNum() ? curShowAdIndex + 1 : 0; }

    int curShowAdIndex = 0;
};

// On the main thread. "0" stands in for positions that there are not.
class KestroAdController {
public:
    static KestroAdController* getInstance();

    void init(const std::map<std::string, std::string>& placementIds);  // by position
    void addAdInit(const std::string& position, const std::string& placementId);

    // Lists are asked for once the device id is known; it is kept for later runs.
    void firstRequestAdMap(const std::string& deviceId);
    void requestAdMap();

    KestroInterstitialAd* getKestroInterstitialAd(const std::string& position) const;  // or null
    json11::Json getValidAdResData(const std::string& position) const;
    bool isHasAd(const std::string& position) const { return !getValidAdResData(position).is_null(); }

    void showAdForPosition(const std::string& position) const;
    void clickAdForPosition(const std::string& position) const;
    void closeAdForPosition(const std::string& position) const;

    // Games that were advertised once and are installed now.
    std::vector<json11::Json> getInstalledAdArray() const;

private:
    KestroAdController() = default;

    std::map<std::string, KestroInterstitialAd*> positions;  // never destroyed
};
