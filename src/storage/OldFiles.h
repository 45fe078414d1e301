#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "storage/DataSyncConfig.h"

// The files below `base`, where older versions of the game wrote them. They move into the folders of the
// default spaces, where they keep their paths. All three folders end in "/".
class OldFiles {
public:
    OldFiles(const std::string& base, const DataSyncConfig& config, const std::string& syncFolder,
             const std::string& insyncFolder);

    // Makes sure that the disk has room for the files at their new places: makes the folders and, for each
    // file, an empty one that it will replace. If one of these cannot be made, removes all empty files again
    // and returns false.
    bool makePlaces() const;
    // Moves the files. A file that cannot be moved stays, and the log says so.
    void move() const;

private:
    struct Move {
        std::filesystem::path from, to;
    };
    std::vector<Move> moves_;
};

// Tells whether a folder or its subfolders hold a file that is not empty.
bool holdsData(const std::string& folder);
