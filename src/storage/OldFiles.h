#pragma once

#include <string>

#include "storage/DataSyncConfig.h"

// Moves the files below `base`, where older versions of the game wrote them, into the folders of the default
// spaces, where they keep their paths. A file that cannot be moved stays, and the log says so. All three
// folders end in "/".
void moveOldFiles(const std::string& base, const DataSyncConfig& config, const std::string& syncFolder,
                  const std::string& insyncFolder);
