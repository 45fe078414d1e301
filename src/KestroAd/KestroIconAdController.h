#pragma once

#include <string>

#include "KestroAd/KestroAd.h"

// Chooses the ad whose icon is on the game's screen. Before `init` there are no ads, and calls do nothing.
// Main thread only.
class KestroIconAdController {
public:
    static KestroIconAdController* getInstance();

    void init(const std::string& placementId);
    // Stores the device id for later runs, and asks the server for the list of ads.
    void firstRequestAd(const std::string& deviceId);

    // Goes on to the next ad that has an icon and whose game is not installed, and returns this icon. After
    // the last ad comes the first. If there is no such ad, the `adIndex` of the result is -1.
    IconCcbiPathData getNextIconPath();
    int getCurShowAdIndex() const { return curShowAdIndex; }
    KestroAd* getKestroAd() const { return kestroAd; }
    json11::Json getAdResData() const;

    // ---- Reports about the present ad.

    void showAd() const;
    void clickAd() const;
    void closeAd() const {}

private:
    KestroIconAdController() = default;

    int curShowAdIndex = -1;
    KestroAd* kestroAd = nullptr;  // the place for the icon on the game's screen; never destroyed
};

// Keeps the place for the row of icons at the end of a game. Main thread only.
class KestroTableViewAdController {
public:
    static KestroTableViewAdController* getInstance();

    void init(const std::string& placementId);
    void firstRequestAd(const std::string& deviceId);
    KestroAd* getKestro() const { return kestroAd; }

private:
    KestroTableViewAdController() = default;

    KestroAd* kestroAd = nullptr;  // the place for the row of icons; never destroyed
};
