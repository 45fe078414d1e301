#pragma once
// Work on the files of patches.

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/files/FileUtils.h"

namespace QXHotUpdate {

inline engine::FileUtils& files() {
    return *engine::FileUtils::getInstance();
}

// Does a name from outside, put behind a folder, lead to something in that folder?
bool leadsInside(const std::string& name);

// Patches lie side by side, so none may have a folder in another one's.
bool isPatchName(const std::string& name);

// The digest in lower-case digits. False for a missing file too.
bool _checkMD5(const std::string& path, const std::string& expected);

// Whether so much more can be written there and leave 32 MB of the disk for the player's progress.
bool hasRoomFor(uint64_t bytes, const std::string& path);

// Replaces files; makes no folders, so an archive that needs some fails. What is unpacked before a failure
// stays.
bool unzipFile(const std::string& zipPath, const std::string& folder);

// Makes the folder that the file lies in.
bool ensureDirectoryExists(const std::string& path);

// Paths behind the folder, as in "/a/b.json".
std::vector<std::string> filesBelow(const std::string& folder);

// An unfinished copy never bears the destination's name, not even after a power failure.
bool copyFile(const std::string& source, const std::string& destination);

// Moves everything, also into folders that both have, and removes the emptied folder. What was moved before a
// failure stays moved. A missing temp folder is no failure.
bool moveTempFilesToPatch(const std::filesystem::path& tempFolder, const std::filesystem::path& patchFolder);

}  // namespace QXHotUpdate
