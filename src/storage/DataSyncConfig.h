#pragma once
// Which of the player's data stay on this device, as told by "data_sync_config.json".

#include <set>
#include <string>
#include <vector>

struct DataSyncConfig {
    DataSyncConfig() = default;
    explicit DataSyncConfig(const std::string& json);

    bool convertsOldData = false;
    std::set<std::string> insyncFiles;         // paths of files that stay on this device
    std::vector<std::string> insyncPathParts;  // a file also stays if its path contains one of these texts
    std::set<std::string> insyncKeys;
};
