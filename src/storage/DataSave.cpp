#include "storage/DataSave.h"

#include <algorithm>
#include <future>

#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"
#include "engine/services/TaskPool.h"
#include "kvstore/KeyValueStore.h"
#include "storage/FolderArchive.h"
#include "storage/OldFiles.h"
#include "storage/SQLiteManager.h"
#include "storage/SpaceFolders.h"
#include "storage/SyncFolder.h"

using engine::FileUtils;
using engine::TaskPool;

namespace {

constexpr char defaultSpace[] = "pelmo_data_default";
constexpr char allSpacesKey[] = "__pelmodata__all_space__";
constexpr char convertedKey[] = "old_data_converted";

// Waits until all files that are being written in the background are complete.
void finishWrites() {
    std::promise<void> done;
    TaskPool::getInstance()->enqueue(TaskPool::Other, {}, nullptr, [&] { done.set_value(); });
    done.get_future().wait();
}

}  // namespace

// Tells the file layer which writable folders to use. Runs before the constructors of all static objects,
// because some of them read and write files.
[[gnu::constructor(200)]] static void routeFiles() {
    FileUtils::getInstance()->setFolderRouter([](FileUtils::Folder folder) {
        DataSave& data = *DataSave::getInstance();
        if (!data.isConverted()) return FileUtils::getInstance()->baseWritablePath();
        const bool sync = folder == FileUtils::Folder::Writable;
        return (sync ? data.SyncSpace() : data.InsyncSpace())->getWritablePath();
    });
}

DataSave* DataSave::getInstance() {
    static DataSave* const only = new DataSave;
    return only;
}

// Opens the default spaces. Must not ask for the writable folders, because the file layer makes this object
// to find out where they are.
DataSave::DataSave() {
    KeyValueStore::initialize(Utils::getRootDir(), engine::LogPriority::Info);
    recoverSyncFolder();
    _initializeDefaultSpaces();
    cleanDroppedFolders();
    converted_ = insync_.standard->getBoolForKey(convertedKey, false);
    config_ = DataSyncConfig(FileUtils::getInstance()->readText("data_sync_config.json"));
    tryConvertOldData(config_, false);
}

void DataSave::_initializeDefaultSpaces() {
    for (Kind* const kind : {&insync_, &sync_}) {
        const Space space = _tryInitSpace(*kind, defaultSpace, {});
        if (!kind->standard) kind->standard = space;  // set only once, because other threads read it
        space->addSearchPath(true);
    }
}

DataSave::Space DataSave::SyncSpace(const std::string& name, const std::string& cryptKey) {
    return name.empty() ? sync_.standard : _tryInitSpace(sync_, name, cryptKey);
}

DataSave::Space DataSave::InsyncSpace(const std::string& name, const std::string& cryptKey) {
    return name.empty() ? insync_.standard : _tryInitSpace(insync_, name, cryptKey);
}

DataSave::Space DataSave::_tryInitSpace(Kind& kind, const std::string& name, const std::string& cryptKey) {
    Space& space = kind.spaces[name];
    if (!space) space = std::make_shared<DataSaveSpace>(name, cryptKey, kind.sync);

    DataSaveSpace& standard = *kind.spaces.at(defaultSpace);
    std::vector<std::string> names = standard.getVectorForKey(allSpacesKey, {defaultSpace});
    if (std::ranges::find(names, name) == names.end()) {
        names.push_back(name);
        standard.setVectorForKey(allSpacesKey, names);
    }
    return space;
}

// ---- Data of older versions

void DataSave::tryConvertOldData(const DataSyncConfig& config, bool force) {
    if (force || (config.convertsOldData && !converted_)) _convertOldData(config);
}

void DataSave::_convertOldData(const DataSyncConfig& config) {
    if (converting_.exchange(true)) return;
    SQLiteManager::whileClosed([&] {
        DataSaveSpace& local = *insync_.standard;
        FileUtils& files = *FileUtils::getInstance();
        const std::string syncFolder = sync_.standard->getFilesFolder(), localFolder = local.getFilesFolder();
        const OldFiles old(files.baseWritablePath(), config, syncFolder, localFolder);
        // Either all old files move or none: if the disk has no room for all, and for the note that they have
        // moved, the game goes on in the old folder until the next start. But if an earlier start was killed
        // while it moved them, the rest must follow in any case, because the old folder is no longer whole.
        const bool hasBegun = holdsData(syncFolder) || holdsData(localFolder);
        converting_ =
            hasBegun || (local.setBoolForKey(convertedKey, converted_) && files.createFolder(syncFolder) &&
                         files.createFolder(localFolder) && old.makePlaces());
        if (!converting_) return;
        old.move();
        local.setBoolForKey(convertedKey, true);
        converted_ = true;
    });
}

bool DataSave::_checkOldKVNoNeedSync(const std::string& key) const {
    return config_.insyncKeys.contains(key);
}

DataSaveSpace& DataSave::spaceOfOldKey(const std::string& key) const {
    return _checkOldKVNoNeedSync(key) ? *insync_.standard : *sync_.standard;
}

bool DataSave::convertKVInt(const std::string& key, int value) {
    return spaceOfOldKey(key).setIntegerForKey(key, value);
}

bool DataSave::convertKVBool(const std::string& key, bool value) {
    return spaceOfOldKey(key).setBoolForKey(key, value);
}

bool DataSave::convertKVFloat(const std::string& key, float value) {
    return spaceOfOldKey(key).setFloatForKey(key, value);
}

bool DataSave::convertKVDouble(const std::string& key, double value) {
    return spaceOfOldKey(key).setDoubleForKey(key, value);
}

bool DataSave::convertKVString(const std::string& key, const std::string& value) {
    return spaceOfOldKey(key).setStringForKey(key, value);
}

// ---- The sync folder

std::string DataSave::getSyncDir() {
    return Utils::getSyncDir();
}

std::pair<bool, std::string> DataSave::getSyncData() {
    if (!converted_) return {};
    finishWrites();
    for (const auto& [name, space] : sync_.spaces) space->getMMKV()->flush();
    std::string archive;
    SQLiteManager::whileClosed([&] { archive = Utils::compress_folder_to_string(Utils::getSyncDir()); });
    return {!archive.empty(), archive};
}

bool DataSave::loadSyncData(const std::string& archive) {
    // Unpacks into another folder first and then renames it, so that the folder that waits for
    // `commitSyncData` is always complete. An archive without data would empty the sync spaces.
    FileUtils& files = *FileUtils::getInstance();
    const std::string waiting = Utils::getSyncTempDir(), unfinished = waiting + "~new";
    if (!files.removeFolder(waiting) || !files.removeFolder(unfinished)) return false;
    if (Utils::extract_zip_from_string(archive, unfinished) && holdsData(unfinished) &&
        files.renameFile(unfinished, waiting))
        return true;
    files.removeFolder(unfinished);
    return false;
}

bool DataSave::commitSyncData() {
    finishWrites();
    bool replaced = false;
    SQLiteManager::whileClosed([&] {
        for (const auto& [name, space] : sync_.spaces) space->close();
        replaced = replaceSyncFolder();
        // If the sync folder could neither be replaced nor restored, the spaces stay closed. Opening them
        // would make an empty folder, and the next start would then not restore the player's old folder.
        if (!FileUtils::getInstance()->folderExists(Utils::getSyncDir())) return;
        for (const auto& [name, space] : sync_.spaces) space->open();
    });
    if (!replaced) return false;
    for (const auto& [name, space] : sync_.spaces) _tryInitSpace(sync_, name, {});
    _initializeDefaultSpaces();
    cleanDroppedFolders();
    return true;
}
