#pragma once
// The player's data in named spaces. Its default spaces are the folders that the file layer writes to.

#include <atomic>
#include <map>
#include <memory>
#include <string>
#include <utility>

#include "storage/DataSaveSpace.h"
#include "storage/DataSyncConfig.h"

// Made by the first request for a writable folder, and never destroyed. Spaces are for the main thread.
class DataSave {
public:
    static DataSave* getInstance();

    // The space of that name, made when it is new; the default one for an empty name. An open space keeps the
    // key that it was opened with.
    using Space = std::shared_ptr<DataSaveSpace>;
    Space SyncSpace(const std::string& name = {}, const std::string& cryptKey = {});
    Space InsyncSpace(const std::string& name = {}, const std::string& cryptKey = {});

    // Older versions wrote straight into the base writable folder. This moves their files into the default
    // spaces, once an installation, if the configuration asks for it or `force` is set. From then on the
    // writable folders are those of the spaces.
    void tryConvertOldData(const DataSyncConfig& config, bool force);
    bool isConverted() const { return converted_; }

    // One old value into the default space that it belongs to.
    bool convertKVInt(const std::string& key, int value);
    bool convertKVBool(const std::string& key, bool value);
    bool convertKVFloat(const std::string& key, float value);
    bool convertKVDouble(const std::string& key, double value);
    bool convertKVString(const std::string& key, const std::string& value);

    // All sync spaces as one zip archive. False before old data have been converted, and on failure.
    std::pair<bool, std::string> getSyncData();

    // Unpacks such an archive beside the sync spaces; `commitSyncData` then puts it in their place. Both
    // leave the spaces as they were when they fail. Spaces stay open through all of this.
    bool loadSyncData(const std::string& archive);
    bool commitSyncData();

    static std::string getSyncDir();

private:
    // The spaces that are open, by name. The names of all that were ever made stand in the default space.
    struct Kind {
        bool sync;
        std::map<std::string, Space> spaces = {};
        Space standard = {};
    };

    DataSave();

    Space _tryInitSpace(Kind& kind, const std::string& name, const std::string& cryptKey);
    void _initializeDefaultSpaces();
    void _convertOldData(const DataSyncConfig& config);
    bool _checkOldKVNoNeedSync(const std::string& key) const;
    DataSaveSpace& spaceOfOldKey(const std::string& key) const;

    Kind sync_{true};
    Kind insync_{false};
    DataSyncConfig config_;
    std::atomic<bool> converted_ = false;
    std::atomic<bool> converting_ = false;  // stays set once it is done
};
