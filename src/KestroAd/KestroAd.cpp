/*
 * Brings the house ads of one place from the server to the screen. takeReply turns the server's
 * answer into `adList`, stores it and starts the downloads; takeArchive unpacks an archive that
 * has arrived; the functions for files and icons then find the folder through findFolder. The
 * third field of an entry carries the state between these steps: an address means that the archive
 * is still needed, a plain name means an unpacked folder. Answers and downloads arrive later
 * through callbacks, when the list may be a different one, so positions are checked again on each
 * use.
 */
#include "KestroAd/KestroAd.h"

#include <algorithm>

#include "KestroAd/AdFolders.h"
#include "KestroAd/KestroAdController.h"
#include "engine/drawing/TextureCache.h"
#include "engine/files/FileUtils.h"
#include "json11/parseOrNull.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/Parts.h"
#include "sdk/net/KestroNet.h"
#include "storage/UrlEncodeHelper.h"

using engine::FileUtils;
using json11::Json;
using zubAnalytics::ZubGoogleAnalytics;

namespace {

constexpr int leastMemory = 2701;  // the least memory, in MB, with which a device asks for house ads
constexpr int retryDelay = 5;      // seconds before a failed request is repeated
constexpr int minutesADay = 1440;

const std::string interstitialScene = "ZubInterstitialAd.ccbi";

// Counts from 1 in spans of 24 hours since the first launch, not in calendar days: 1439 minutes
// give 0 + 1 = 1, and 1440 minutes give 1 + 1 = 2.
int launchDay() {
    return tool().getIntervalMinForFirstLaunch() / minutesADay + 1;
}

// The fields that the list request and the reports of views and clicks have in common.
// Json::object is a sorted map, so the order written here does not affect the text that is sent.
Json::object describePlayer(const std::string& placementId, const std::string& deviceId) {
    return {{"DeviceID", deviceId},
            {"country", platform().getCountryCode()},
            {"lan", tool().getCurrentLanguageCode()},
            {"launchDay", launchDay()},
            {"maxLevel", kept().getMaxLevel()},
            {"placementId", placementId}};
}

std::string describeEvent(const char* event, const std::string& placementId, const std::string& deviceId,
                          const std::string& adsId) {
    Json::object data = describePlayer(placementId, deviceId);
    data["adsId"] = adsId;
    data["cmd"] = event;
    // The JSON text is encrypted as a whole and then serves as the complete query.
    return tool().encrypt(Json(data).dump());
}

void report(NET_ACT act, const std::string& query) {
    constexpr int retries = 3;
    // The empty third argument is the callback: nobody waits for the answer to a report.
    KestroNet::getInstance()->sendHttp(act, query, {}, retries, retryDelay);
}

}  // namespace

KestroAd::KestroAd(const std::string& placementId) : placementId(placementId) {
    // Text that holds no JSON array leaves the list empty, because array_items() of any other
    // value is an empty array.
    adList = json11::parseOrNull(kept().getAdDataArrayString(placementId)).array_items();
}

// ---- The list of ads.

void KestroAd::requestAdArray(const std::string& id) {
    // Stored before the memory check, because showAd and clickAd need the id even when no new list
    // is requested.
    deviceId = id;
    const std::string request = getRequestAdUrl(placementId, platform().getScreenOrientation(), deviceId);
    if (platform().getTotalMemory() < leastMemory) return;
    // The callback keeps `this` until the answer comes, which works because places are never
    // destroyed.
    KestroNet::getInstance()->sendHttp(
        REPORT_HOUSE_AD_LIST, request, [this](const std::string& reply) { takeReply(reply); }, 1, retryDelay);
}

// Replaces the list of ads by the one in the server's reply; a list that cannot be read counts as empty. If
// the reply does not report success, the old list stays. Then downloads the ads that are still missing.
void KestroAd::takeReply(const std::string& text) {
    const Json reply = json11::parseOrNull(text);
    if (reply["status"].is_number() && reply["status"].number_value() == 1) {
        adList.clear();
        const Json ads = json11::parseOrNull(tool().decrypt(reply["data"].string_value()));
        if (ads.is_array()) {
            adList = makeEntries(ads);
            std::string ids;
            // Steps by two because each ad has two equal entries: the ids 5, 5, 7, 7 become
            // ",5,7".
            for (size_t i = 0; i < adList.size(); i += 2) ids += "," + adList[i][1].string_value();
            ZubGoogleAnalytics::getInstance()->onGetInternalAdConfig(placementId, ids);
        }
    }
    save();
    // Also runs when the old list has stayed, so archives that failed to arrive earlier get
    // another try.
    startDownloadTask();
}

KestroAd::Entries KestroAd::makeEntries(const Json& ads) {
    Entries entries;
    for (const Json& ad : ads.array_items()) {
        const std::string& package = ad["productId"].string_value();
        // Must come before the test below: getInstalledAdArray reports installed games from this
        // record, although their ads get no entry.
        kept().addAdPackage(package);
        if (platform().isInstalledApp(package)) continue;
        const std::string& address = ad["Path"].string_value();
        const std::string folder = adNameOf(address);
        // An ad that is already unpacked gets its folder's name at once and is not downloaded
        // again. With a folder "a7" on disk, an address ending in "/a7.zip" becomes "a7".
        const Json entry =
            Json::array{package, ad["adsId"].string_value(), hasAdFolder(folder) ? folder : address};
        entries.insert(entries.end(), 2, entry);
    }
    return entries;
}

void KestroAd::save() const {
    kept().setAdDataArrayString(placementId, Json(adList).dump());
}

// `length` is the number of fields that the caller is going to read: 2 for package and id, 3 with
// the folder or address. The list may come from storage, so the entries are not assumed to be
// complete. The range is tested before the cast, which would turn a negative index into a huge
// one.
bool KestroAd::hasEntry(int index, size_t length) const {
    return index >= 0 && index < getAdMaxNum() &&
           adList[static_cast<size_t>(index)].array_items().size() >= length;
}

Json KestroAd::getAd(int index) const {
    return hasEntry(index, 2) ? adList[static_cast<size_t>(index)] : Json();
}

// False also for a position outside the list, so this alone does not prove that there is an ad to
// show.
bool KestroAd::isInstalled(int index) const {
    return hasEntry(index, 2) && platform().isInstalledApp(getAd(index)[0].string_value());
}

std::string KestroAd::getAdPlacementIdByMapIndex(int index) const {
    return hasEntry(index, 2) ? adList[static_cast<size_t>(index)][1].string_value() : "0";
}

std::string KestroAd::getAdPlacementIdSavedAll() const {
    if (adList.empty()) return "0";
    std::string ids;
    for (const Json& entry : adList) ids += "," + entry[1].string_value();
    return ids;
}

// ---- The ads' folders and pictures.

bool KestroAd::needsArchive(int index) const {
    // A valid folder name is never mistaken for an address, because isAdName rejects whatever
    // isPath accepts.
    return hasEntry(index, 3) && tool().isPath(adList[static_cast<size_t>(index)][2].string_value());
}

void KestroAd::setFolder(int index, const std::string& name) {
    const Json& entry = adList[static_cast<size_t>(index)];
    // A Json value cannot be changed in place, so the entry is built anew. The index must have
    // been checked with hasEntry before, as the callers do. The ad's second entry keeps its
    // address until findFolder is asked for it.
    adList[static_cast<size_t>(index)] = Json::array{entry[0], entry[1], name};
    save();
}

// Returns the name of the ad's folder, or an empty text while the ad is not downloaded. Also finds a folder
// that was downloaded for another entry of the list.
std::string KestroAd::findFolder(int index) {
    if (!hasEntry(index, 3)) return {};
    const std::string reference = adList[static_cast<size_t>(index)][2].string_value();
    // A stored name is returned without a look at the disk; getAdResData and getIconCcbiPath check
    // the files themselves.
    if (!needsArchive(index)) return isAdName(reference) ? reference : "";
    const std::string folder = adNameOf(reference);
    if (!hasAdFolder(folder)) return {};
    // Remembers the find, so that the second entry of an ad, for example, needs no archive once
    // the first one is unpacked.
    setFolder(index, folder);
    return folder;
}

void KestroAd::startDownloadTask() {
    for (int i = 0; i < getAdMaxNum(); ++i) {
        // findFolder does more than test: it also rewrites entries whose folder is already there.
        // Only ads that are really missing go on.
        if (!needsArchive(i) || !findFolder(i).empty()) continue;
        const std::string address = adList[static_cast<size_t>(i)][2].string_value();
        // The address comes from the server and decides the file's name on disk, so it must name a
        // zip archive with a valid ad name.
        if (!isAdArchive(address)) continue;
        // The target is where unpackAd looks for the archive: an address ending in "/a7.zip?v=2"
        // is saved as "a7.zip" in the common folder.
        KestroNet::getInstance()->downloadFile(
            address, adPath(adArchiveName(address)),
            [this, i](const std::string& message) {
                // Compared letter by letter, so the spelling must stay as it is. After any other
                // message the entry keeps its address.
                if (message == "DOWNLOAD_SCUESS") takeArchive(i);
            },
            "");
    }
}

// Unpacks an archive that has been downloaded. The list may have changed since the download began, so the
// entry is checked again.
void KestroAd::takeArchive(int index) {
    if (!needsArchive(index) || !findFolder(index).empty()) return;
    const std::string address = adList[static_cast<size_t>(index)][2].string_value();
    // The address is that of the present entry. If another ad has taken this position, unpackAd
    // looks for that ad's archive, and fails if it is not there.
    if (!isAdArchive(address) || !unpackAd(adArchiveName(address))) return;
    // Only after unpacking has succeeded, so that the stored list does not name a folder that was
    // never put in place.
    setFolder(index, adNameOf(address));
    ZubGoogleAnalytics::getInstance()->onDownloadInternalAd(placementId, getAdPlacementIdByMapIndex(index));
}

Json KestroAd::getAdResData(int index) {
    const std::string folder = findFolder(index);
    if (folder.empty()) return {};
    Json::array sheets, jpgs, sounds, pngs;
    bool isComplete = false;
    for (const std::string& name : tool().getFilePathVector(adPath(folder))) {
        const std::string suffix = tool().getSuffix(name);
        // The icon's files are left to getIconCcbiPath.
        if (name.find("_adIcon") != name.npos) continue;
        if (suffix == "jpg") jpgs.emplace_back(name);
        if (suffix == "mp3") sounds.emplace_back(name);
        if (suffix == "plist") sheets.emplace_back(name);
        if (suffix == "png" && name.find("zubAdPng") == name.npos) pngs.emplace_back(name);
        // The scene file alone decides whether the ad is complete; an ad without sounds or jpg
        // pictures is fine.
        if (name == interstitialScene) isComplete = true;
    }
    // The five places are always filled, if need be with an empty array, so readers can rely on
    // the positions.
    if (isComplete) return Json::array{adPath(folder), sheets, jpgs, sounds, pngs};
    // The entry keeps the folder's name, so startDownloadTask passes over it. The address returns
    // with the next list that makeEntries builds.
    removeAdFolder(folder);
    return {};
}

IconCcbiPathData KestroAd::getIconCcbiPath(int index) {
    const std::string folder = findFolder(index);
    if (folder.empty()) return {};
    const std::string path = adPath(folder) + "/", icon = path + folder + "_adIcon";
    const auto exists = [](const std::string& file) { return FileUtils::getInstance()->fileExists(file); };
    // For a folder "a7" these are "a7_adIcon.ccbi", "a7_adIcon.plist" and the full-screen scene.
    // An ad without an icon therefore loses its folder below, even if its scene is there.
    if (exists(icon + ".ccbi") && exists(icon + ".plist") && exists(path + interstitialScene)) {
        return {icon + ".plist", icon + ".ccbi", index};
    }
    removeAdFolder(folder);
    return {};
}

void KestroAd::updateIconCcbiPathArray() {
    iconPathArray.clear();
    for (int i = 0; i < getAdMaxNum(); ++i) {
        const IconCcbiPathData icon = getIconCcbiPath(i);
        // Both entries of an ad lead to the same scene file, so the first position wins: the
        // folders a7, a7, b2, b2 give icons with the positions 0 and 2.
        const bool isKnown = std::ranges::any_of(iconPathArray, [&icon](const IconCcbiPathData& other) {
            return other.ccbiPath == icon.ccbiPath;
        });
        if (icon.adIndex != -1 && !isKnown) iconPathArray.push_back(icon);
    }
}

std::vector<IconCcbiPathData> KestroAd::findOfferedIcons() {
    updateIconCcbiPathArray();
    // Works on a copy, so iconPathArray still contains the icons of installed games.
    std::vector<IconCcbiPathData> icons = iconPathArray;
    std::erase_if(icons, [this](const IconCcbiPathData& icon) { return isInstalled(icon.adIndex); });
    return icons;
}

// Loads the pictures of all icons in the background. Does not call `getIconCcbiPath`: that would remove the
// folder of an ad without an icon, and this ad may be about to open.
void KestroAd::decodeIcons() {
    for (int i = 0; i < getAdMaxNum(); ++i) {
        // While an ad is not downloaded, `folder` is empty and the path leads to "_adIcon.png"
        // directly in the common folder, where no ad keeps its files, so nothing is loaded.
        const std::string folder = findFolder(i), picture = adPath(folder) + "/" + folder + "_adIcon.png";
        if (FileUtils::getInstance()->fileExists(picture))
            engine::TextureCache::getInstance()->loadAsync(picture, nullptr);
    }
}

int KestroAd::findAd(const IconCcbiPathData& icon) {
    for (int i = 0; i < getAdMaxNum(); ++i) {
        // The path contains the ad's folder name and so identifies the ad even after its position
        // has changed. Pass an icon that was really found: an empty path would match the first
        // entry without an icon.
        if (getIconCcbiPath(i).ccbiPath == icon.ccbiPath) return i;
    }
    return -1;
}

// ---- Requests and reports to the server.

void KestroAd::showAd(const Json& ad) {
    if (ad.is_null()) return;
    report(REPORT_HOUSE_AD_SHOW, getShowAdUrl(placementId, deviceId, ad[1].string_value()));
}

void KestroAd::clickAd(const Json& ad) {
    if (ad.is_null()) return;
    const std::string &package = ad[0].string_value(), &adsId = ad[1].string_value();
    // The reports are sent before the store opens, because that can take the player out of the
    // game.
    report(REPORT_HOUSE_AD_CLICK, getClickAdUrl(placementId, deviceId, adsId));
    report(REPORT_HOUSE_AD_TRACKING, getClickAdUrl_s2s(package, placementId, deviceId, adsId));
    platform().showMarketForKestro(package);
}

std::string KestroAd::getRequestAdUrl(const std::string& placement, const std::string& screen,
                                      const std::string& device) const {
    constexpr int version = 2;
    Json::object data = describePlayer(placement, device);
    // Tells the server which advertised games are installed, including those that makeEntries has
    // left out of the list.
    data["adPLList"] = KestroAdController::getInstance()->getInstalledAdArray();
    data["screen"] = screen;
    data["sdkVersion"] = version;
    return tool().encrypt(Json(data).dump());
}

std::string KestroAd::getShowAdUrl(const std::string& placement, const std::string& device,
                                   const std::string& adsId) const {
    return describeEvent("Impressions", placement, device, adsId);
}

std::string KestroAd::getClickAdUrl(const std::string& placement, const std::string& device,
                                    const std::string& adsId) const {
    return describeEvent("Click", placement, device, adsId);
}

std::string KestroAd::getClickAdUrl_s2s(const std::string& productId, const std::string& placement,
                                        const std::string& device, const std::string& adsId) const {
    // Unlike the other texts, this one is a plain query in which only the device id is encrypted.
    // The fields appear in the order of this array.
    const std::pair<const char*, std::string> fields[] = {{"dd", tool().encrypt(device)},
                                                          {"placementId", placement},
                                                          {"adsId", adsId},
                                                          {"pn", productId},
                                                          {"lan", tool().getCurrentLanguageCode()},
                                                          {"country", platform().getCountryCode()},
                                                          {"launchDay", std::to_string(launchDay())},
                                                          {"maxLevel", std::to_string(kept().getMaxLevel())}};
    std::string query;
    for (const auto& [name, value] : fields) {
        // Values are encoded one by one, after encryption, so that a "&" or "=" inside a value
        // cannot split the query. The result begins like "dd=...&placementId=...".
        query += (query.empty() ? "" : "&") + std::string(name) + "=" + UrlEncodeHelper::url_encode(value);
    }
    return query;
}
