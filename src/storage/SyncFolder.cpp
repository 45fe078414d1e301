#include "storage/SyncFolder.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <thread>

#include "engine/files/FileUtils.h"
#include "storage/SpaceFolders.h"

using engine::FileUtils;

namespace {

bool rename(const std::string& from, const std::string& to) {
    return FileUtils::getInstance()->renameFile(from, to);
}

std::string droppedFolder(int64_t number) {
    return Utils::getDropedDir() + "/" + std::to_string(number);
}

// Returns the number that is the name of the newest folder in `getDropedDir`, or 0 if there is none.
int64_t newestDropped() {
    int64_t newest = 0;
    for (const std::string& path : FileUtils::getInstance()->listFiles(Utils::getDropedDir())) {
        newest = std::max<int64_t>(newest, std::atoll(path.c_str() + Utils::getDropedDir().size() + 1));
    }
    return newest;
}

// Returns a name for a new folder in `getDropedDir`: a number that no older folder had, because an older
// folder may still be in the middle of its deletion.
int64_t newNumber() {
    using std::chrono::microseconds;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::max<int64_t>(newestDropped() + 1, std::chrono::duration_cast<microseconds>(now).count());
}

}  // namespace

bool replaceSyncFolder() {
    if (!FileUtils::getInstance()->folderExists(Utils::getSyncTempDir())) return false;
    const std::string dropped = droppedFolder(newNumber());
    if (!FileUtils::getInstance()->createFolder(Utils::getDropedDir())) return false;
    if (!rename(Utils::getSyncDir(), dropped)) return false;
    if (rename(Utils::getSyncTempDir(), Utils::getSyncDir())) return true;
    for (int i = 0; i < 3 && !rename(dropped, Utils::getSyncDir()); ++i) {
    }
    return false;
}

void recoverSyncFolder() {
    if (FileUtils::getInstance()->folderExists(Utils::getSyncDir())) return;
    if (const int64_t newest = newestDropped()) rename(droppedFolder(newest), Utils::getSyncDir());
}

void cleanDroppedFolders() {
    const std::vector<std::string> folders = FileUtils::getInstance()->listFiles(Utils::getDropedDir());
    if (folders.empty()) return;
    std::thread([folders] {
        for (const std::string& folder : folders) FileUtils::getInstance()->removeFolder(folder);
    }).detach();
}
