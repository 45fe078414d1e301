#include "KestroAd/AdFolders.h"

#include <algorithm>

#include "engine/files/FileUtils.h"
#include "sdk/core/Parts.h"
#include "sdk/core/Unpack.h"

using engine::FileUtils;

namespace {

constexpr uint64_t largestAd = 100 << 20;  // the most bytes that an ad may have after unpacking

// Tells whether the ad is on screen: only then is the ad's folder among the search paths.
bool isOnScreen(const std::string& name) {
    return std::ranges::count(FileUtils::getInstance()->searchPaths(), adPath(name) + "/") > 0;
}

}  // namespace

// Returns the name of the archive that an address leads to. Usually this is the file name before the query.
// If that file is no zip archive, the query may name one: then returns what follows the last slash of the
// whole address.
std::string adArchiveName(const std::string& address) {
    const std::string name = tool().getFileNameForPath(address.substr(0, address.find_first_of("?#")));
    return name.ends_with(".zip") ? name : tool().getFileNameForPath(address);
}

std::string adNameOf(const std::string& address) {
    return tool().getFileNameNoSuffix(adArchiveName(address));
}

std::string adPath(const std::string& name) {
    const std::string folder = FileUtils::getInstance()->insyncPath() + "house_ads/";
    FileUtils::getInstance()->createFolder(folder);
    return folder + name;
}

bool isAdName(const std::string& name) {
    return !name.empty() && name != "." && name != ".." && !tool().isPath(name);
}

bool isAdArchive(const std::string& address) {
    return adArchiveName(address).ends_with(".zip") && isAdName(adNameOf(address));
}

// Returns whether the ad is unpacked completely. An older version of the game unpacked ads in their place: if
// it was killed meanwhile, the archive still lies beside the half of a folder.
bool hasAdFolder(const std::string& name) {
    const FileUtils& files = *FileUtils::getInstance();
    return isAdName(name) && files.folderExists(adPath(name)) && !files.fileExists(adPath(name + ".zip"));
}

void removeAdFolder(const std::string& name) {
    if (isAdName(name) && !isOnScreen(name)) FileUtils::getInstance()->removeFolder(adPath(name));
}

bool unpackAd(const std::string& archiveName) {
    FileUtils& files = *FileUtils::getInstance();
    const std::string archive = adPath(archiveName), name = adNameOf(archiveName);
    const std::string newAds = files.insyncPath() + "house_ads_new/", newArchive = newAds + archiveName;
    files.removeFolder(newAds);  // a killed program may have left it
    const bool isUnpacked = files.createFolder(newAds) && files.renameFile(archive, newArchive) &&
                            unpackAll(newArchive, {}, {.below = name + "/", .mostBytes = largestAd}) &&
                            files.folderExists(newAds + name);
    // The old folder leaves in one step as well: no half of it stays if the program is killed.
    if (isUnpacked && !isOnScreen(name)) files.renameFile(adPath(name), newAds + name + ".old");
    const bool isInPlace = isUnpacked && files.renameFile(newAds + name, adPath(name));
    files.removeFile(archive);  // still there if it could not be moved
    files.removeFolder(newAds);
    return isInPlace;
}
