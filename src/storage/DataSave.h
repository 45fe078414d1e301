#pragma once

#include <atomic>
#include <map>
#include <memory>
#include <string>
#include <utility>

#include "storage/DataSaveSpace.h"
#include "storage/DataSyncConfig.h"

// Keeps the player's data in named spaces, each with typed values and a folder for files. Made at the first
// request for a writable folder, and never destroyed. Spaces may only be used on the main thread.
class DataSave {
public:
    static DataSave* getInstance();

    using Space = std::shared_ptr<DataSaveSpace>;

    // SyncSpace and InsyncSpace return the space of this name, and make it if it is new. An empty name means
    // the default space. A space that is already open keeps its `cryptKey`. Sync spaces can be carried to
    // another device; insync spaces stay on this one.
    Space SyncSpace(const std::string& name = {}, const std::string& cryptKey = {});
    Space InsyncSpace(const std::string& name = {}, const std::string& cryptKey = {});

    // Moves the files that older versions of the game left in the base writable folder into the default
    // spaces. Without `force`, this happens only once ever, and only if the configuration asks for it. With
    // `force`, it happens in any case, but only once in each run of the game. If the disk has no room for all
    // files, none moves, and `isConverted` stays false.
    void tryConvertOldData(const DataSyncConfig& config, bool force);
    bool isConverted() const { return converted_; }

    // The functions `convertKV…` take over a value that an older version of the game has stored. The value
    // goes into the default insync space if the configuration names `key`, or else into the default sync
    // space.
    bool convertKVInt(const std::string& key, int value);
    bool convertKVBool(const std::string& key, bool value);
    bool convertKVFloat(const std::string& key, float value);
    bool convertKVDouble(const std::string& key, double value);
    bool convertKVString(const std::string& key, const std::string& value);

    // Returns true and all sync spaces as one zip archive. If this fails, or if old data have not been
    // converted yet, returns false and an empty text. The archive does not contain the `UserStore`, which has
    // the player's scores and saved games.
    std::pair<bool, std::string> getSyncData();

    // loadSyncData unpacks an archive of `getSyncData` into a waiting folder. commitSyncData then replaces
    // the sync spaces by those in the waiting folder. If one of the two functions fails, the spaces are as
    // they were before. Open spaces stay valid. But an object that has read its values from a file, such as a
    // `DataDefault` or a `LibData`, keeps the old ones and may write them over the new file.
    bool loadSyncData(const std::string& archive);
    bool commitSyncData();

    static std::string getSyncDir();

private:
    // All open spaces of one kind, sync or insync, by name. The default space also stores the names of all
    // spaces of its kind that were ever made.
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
    std::atomic<bool> converting_ = false;  // true from the start of the conversion on, also after its end
};
