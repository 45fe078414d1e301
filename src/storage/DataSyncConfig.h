#pragma once
// Which of the player's data stay on the device: "data_sync_config.json".

#include <set>
#include <string>
#include <vector>

struct DataSyncConfig {
    DataSyncConfig() = default;
    explicit DataSyncConfig(const std::string& json);

    bool convertsOldData = false;
    std::set<std::string> insyncFiles;         // whole paths below the writable folder
    std::vector<std::string> insyncPathParts;  // anywhere in such a path
    std::set<std::string> insyncKeys;
};
