#pragma once
// The places whose ads are icons: one icon on the game's screen, and a row of them at the end of a game.

#include <string>

#include "KestroAd/KestroAd.h"

// On the main thread. Until `init` there is no place, and nothing happens.
class KestroIconAdController {
public:
    static KestroIconAdController* getInstance();

    void init(const std::string& placementId);
    void firstRequestAd(const std::string& deviceId);  // the id is kept for later runs

    IconCcbiPathData getNextIconPath();  // of the next ad that has one, in a circle
    int getCurShowAdIndex() const { return curShowAdIndex; }
    KestroAd* getKestroAd() const { return kestroAd; }
    json11::Json getAdResData() const;

    // Of the present ad.
    void showAd() const;
    void clickAd() const;
    void closeAd() const {}

private:
    KestroIconAdController() = default;

    int curShowAdIndex = -1;
    KestroAd* kestroAd = nullptr;  // never destroyed
};

class KestroTableViewAdController {
public:
    static KestroTableViewAdController* getInstance();

    void init(const std::string& placementId);
    void firstRequestAd(const std::string& deviceId);
    KestroAd* getKestro() const { return kestroAd; }

private:
    KestroTableViewAdController() = default;

    KestroAd* kestroAd = nullptr;  // never destroyed
};
