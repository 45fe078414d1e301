#pragma once

#include <map>
#include <string>

#include "KestroAd/KestroAd.h"

// A place for house ads that fill the screen. It shows its ads in turn.
class KestroInterstitialAd : public KestroAd {
public:
    using KestroAd::KestroAd;

    // Returns the files of the present ad (see `getAdResData`). If this ad cannot be shown or its game is
    // installed, goes on to the next ad. Returns null when no ad can be shown.
    json11::Json getValidAdResData();
    int getCurShowAdIndex() const { return curShowAdIndex; }

    void showAd() { KestroAd::showAd(curShowAdIndex); }
    void clickAd() { KestroAd::clickAd(curShowAdIndex); }
    void closeAd() override { goOn(); }

private:
    void goOn() { curShowAdIndex = curShowAdIndex + 1 < getAdMaxNum() ? curShowAdIndex + 1 : 0; }

    int curShowAdIndex = 0;
};

// Keeps the places for house ads that fill the screen. Each place belongs to a position in the game.
// Positions without a place of their own use the place of position "0". Main thread only.
class KestroAdController {
public:
    static KestroAdController* getInstance();

    // Makes a place for each position. The keys of `placementIds` are the positions, the values are the ids
    // of the places. There must be a position "0".
    void init(const std::map<std::string, std::string>& placementIds);
    void addAdInit(const std::string& position, const std::string& placementId);

    // Stores the device id for later runs, and asks the server for the ads of all places.
    void firstRequestAdMap(const std::string& deviceId);
    // Asks the server for the ads of all places, if the device id is known.
    void requestAdMap();

    // Returns the place of this position. If the position has none, returns the place of position "0", or
    // null if that place is missing, too.
    KestroInterstitialAd* getKestroInterstitialAd(const std::string& position) const;
    json11::Json getValidAdResData(const std::string& position) const;
    bool isHasAd(const std::string& position) const { return !getValidAdResData(position).is_null(); }

    void showAdForPosition(const std::string& position) const;
    void clickAdForPosition(const std::string& position) const;
    void closeAdForPosition(const std::string& position) const;

    // Returns the packages of those installed games that were ever in a list of house ads.
    std::vector<json11::Json> getInstalledAdArray() const;

private:
    KestroAdController() = default;

    // The place of each position; places are never destroyed.
    std::map<std::string, KestroInterstitialAd*> positions;
};
