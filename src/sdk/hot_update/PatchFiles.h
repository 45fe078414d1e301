#pragma once
// Checks, unpacks, copies and moves the files of patches.

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/files/FileUtils.h"

namespace QXHotUpdate {

inline engine::FileUtils& files() {
    return *engine::FileUtils::getInstance();
}

// Returns whether a name from outside, appended to a folder, leads to something inside that folder.
bool leadsInside(const std::string& name);

// Returns whether a patch may have this name. The name must not contain "/", because the folders of patches
// lie side by side.
bool isPatchName(const std::string& name);

// Returns whether a file has this MD5 digest, given in lower-case hexadecimal digits. False for a missing
// file.
bool _checkMD5(const std::string& path, const std::string& expected);

// Returns whether the disk that holds `path` has room for `bytes` bytes and another 32 MB, which are kept
// free for the player's progress. Also returns true if the free room is not known.
bool hasRoomFor(uint64_t bytes, const std::string& path);

// Unpacks an archive and replaces older files. Fails if a folder for the files does not exist yet. Files that
// were unpacked before a failure stay.
bool unzipFile(const std::string& zipPath, const std::string& folder);

// Makes the folder in which the file `path` lies or will lie.
bool ensureDirectoryExists(const std::string& path);

// Returns the paths of all files below a folder, without the folder's own path, as in "/a/b.json".
std::vector<std::string> filesBelow(const std::string& folder);

// Copies a file. An unfinished copy never has the destination's name, not even after a power failure.
bool copyFile(const std::string& source, const std::string& destination);

// Moves everything from the temp folder to the patch folder, merges folders that both contain, and removes
// the emptied temp folder. If that fails midway, what was moved stays moved. A missing temp folder is no
// failure.
bool moveTempFilesToPatch(const std::filesystem::path& tempFolder, const std::filesystem::path& patchFolder);

}  // namespace QXHotUpdate
