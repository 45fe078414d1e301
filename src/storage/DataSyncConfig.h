#pragma once

#include <set>
#include <string>
#include <vector>

// Reads from "data_sync_config.json" which of the player's data stay on this device.
struct DataSyncConfig {
    DataSyncConfig() = default;
    explicit DataSyncConfig(const std::string& json);

    bool convertsOldData = false;
    std::set<std::string> insyncFiles;  // paths of files that stay on this device
    // Files whose paths contain one of these texts stay on this device, too.
    std::vector<std::string> insyncPathParts;
    std::set<std::string> insyncKeys;
};
