#pragma once
// Files that older versions of the game wrote straight into the base writable folder.

#include <string>

#include "storage/DataSyncConfig.h"

// Moves them into the folders of the default spaces, under the paths that they have below `base`. What cannot
// be moved stays, with a line in the log. Folders end in "/".
void moveOldFiles(const std::string& base, const DataSyncConfig& config, const std::string& syncFolder,
                  const std::string& insyncFolder);
