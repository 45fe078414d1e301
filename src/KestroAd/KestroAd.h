#pragma once
// One place for ads of the company's other games: the list that the server gives for it, and their pictures.

#include <string>
#include <vector>

#include "json11/json11.hpp"

// An ad's icon: a scene of the older kind and its sprite sheet.
struct IconCcbiPathData {
    std::string plistPath;
    std::string ccbiPath;
    int adIndex = -1;  // in the list of the place; -1: no icon
};

// On the main thread. A place lives as long as the program: answers of servers come late.
//
// An entry of the list is [package, ad id, address of the archive]. Once the archive is unpacked, its
// folder's name stands in place of the address. Each ad has two entries, one behind the other.
class KestroAd {
public:
    using Entries = std::vector<json11::Json>;

    explicit KestroAd(const std::string& placementId);  // with the list of earlier runs
    virtual ~KestroAd() = default;
    KestroAd(const KestroAd&) = delete;

    // Entries for what the server tells of ads. Those of installed games are left out.
    static Entries makeEntries(const json11::Json& ads);

    void requestAdArray(const std::string& deviceId);
    void startDownloadTask();

    // The player may have got the game since the list was made. Whoever chooses an ad passes over it.
    bool isInstalled(int index) const;

    // [folder, sprite sheets, jpg pictures, sounds, png pictures]; null for an ad that cannot be shown. An
    // incomplete folder is removed.
    json11::Json getAdResData(int index);

    IconCcbiPathData getIconCcbiPath(int index);  // the same for icons
    void updateIconCcbiPathArray();
    std::vector<IconCcbiPathData> getIconCcbiPathArray() const { return iconPathArray; }  // each icon once

    std::vector<IconCcbiPathData> findOfferedIcons();  // of games that the player has not got yet

    // For whoever is about to show the icons, so that no frame waits for their pictures.
    void decodeIcons();

    int getAdMaxNum() const { return static_cast<int>(adList.size()); }

    // A new list may come while an ad or an icon is on the screen. Whoever shows an ad keeps its entry; who
    // shows an icon asks where its ad stands: -1 when it has gone.
    json11::Json getAd(int index) const;  // null outside the list
    int findAd(const IconCcbiPathData& icon);

    // Reports. A click also opens the game's page in the store.
    void showAd(int index) { showAd(getAd(index)); }
    void showAd(const json11::Json& ad);
    void clickAd(int index) { clickAd(getAd(index)); }
    void clickAd(const json11::Json& ad);
    virtual void closeAd() {}

    std::string getAdPlacementId() const { return placementId; }
    std::string getAdPlacementIdByMapIndex(int index) const;  // of the ad; "0" outside the list
    std::string getAdPlacementIdSavedAll() const;             // ",5,5,7,7"; "0" for an empty list

    // What the servers are told.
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
