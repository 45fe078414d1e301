#pragma once

#include <string>
#include <vector>

#include "json11/json11.hpp"

// The files of an ad's icon: a scene file (.ccbi) and its sprite sheet.
struct IconCcbiPathData {
    std::string plistPath;
    std::string ccbiPath;
    int adIndex = -1;  // the ad's position in the list of its KestroAd; -1 when there is no icon
};

// A place in the game that shows house ads, which promote the company's other games. A server sends the
// place's list of ads. Main thread only. A place is never destroyed, because answers of servers may come
// late.
//
// An entry of the list of ads is [package, ad id, address of the archive]. Once the archive is unpacked, the
// name of its folder replaces the address. Each ad has two entries, one after the other.
class KestroAd {
public:
    using Entries = std::vector<json11::Json>;

    // Reads the stored list of ads of this place.
    explicit KestroAd(const std::string& placementId);
    virtual ~KestroAd() = default;
    KestroAd(const KestroAd&) = delete;

    // Makes the entries of the list for `ads`, which have the form that the server sends. Leaves out ads for
    // installed games. Also stores the games of all these ads for `getInstalledAdArray`.
    static Entries makeEntries(const json11::Json& ads);

    void requestAdArray(const std::string& deviceId);
    void startDownloadTask();

    // Returns whether the game that the ad promotes is installed. Do not show an ad for an installed game.
    bool isInstalled(int index) const;

    // Returns the ad's files as [folder, sprite sheets, jpg pictures, sounds, png pictures], or null when the
    // ad cannot be shown. Removes the ad's folder if it is incomplete.
    json11::Json getAdResData(int index);

    // Returns the ad's icon. If the ad or its icon cannot be shown, returns an icon whose `adIndex` is -1,
    // and removes the ad's folder.
    IconCcbiPathData getIconCcbiPath(int index);
    void updateIconCcbiPathArray();
    // Returns the icons that `updateIconCcbiPathArray` has found. No icon is listed twice.
    std::vector<IconCcbiPathData> getIconCcbiPathArray() const { return iconPathArray; }

    // Updates the list of icons, and returns the icons of games that are not installed.
    std::vector<IconCcbiPathData> findOfferedIcons();

    // Loads the pictures of all icons in the background. Call it before icons are shown, so that no frame
    // waits for them.
    void decodeIcons();

    int getAdMaxNum() const { return static_cast<int>(adList.size()); }

    // Returns the entry at this position of the list, or null outside the list. While an ad is on screen,
    // keep its entry and not its position, because a new list may come meanwhile.
    json11::Json getAd(int index) const;
    // Returns the position that the icon's ad has in the present list; -1 when the list no longer has this
    // ad.
    int findAd(const IconCcbiPathData& icon);

    // ---- Reports to the server.

    void showAd(int index) { showAd(getAd(index)); }
    void showAd(const json11::Json& ad);
    // Reports a click, and opens the page of the ad's game in the app store.
    void clickAd(int index) { clickAd(getAd(index)); }
    void clickAd(const json11::Json& ad);
    virtual void closeAd() {}

    std::string getAdPlacementId() const { return placementId; }
    // Returns the id of the ad at `index`, or "0" outside the list.
    std::string getAdPlacementIdByMapIndex(int index) const;
    // Returns the ids of all entries, as in ",5,5,7,7"; "0" for an empty list.
    std::string getAdPlacementIdSavedAll() const;

    // ---- The texts that requests to the servers carry.

    std::string getRequestAdUrl(const std::string& placementId, const std::string& screen,
                                const std::string& deviceId) const;
    std::string getShowAdUrl(const std::string& placementId, const std::string& deviceId,
                             const std::string& adsId) const;
    std::string getClickAdUrl(const std::string& placementId, const std::string& deviceId,
                              const std::string& adsId) const;
    std::string getClickAdUrl_s2s(const std::string& productId, const std::string& placementId,
                                  const std::string& deviceId, const std::string& adsId) const;

private:
    void takeReply(const std::string& reply);
    void takeArchive(int index);
    bool hasEntry(int index, size_t length) const;
    bool needsArchive(int index) const;
    std::string findFolder(int index);
    void setFolder(int index, const std::string& name);
    void save() const;

    const std::string placementId;
    std::string deviceId;
    Entries adList;
    std::vector<IconCcbiPathData> iconPathArray;
};
