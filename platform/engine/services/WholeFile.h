#pragma once
// Reads and replaces whole files by their names on the disk.

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// None for what is missing, unreadable or no regular file.
std::optional<std::string> readWholeFile(const std::string& path);

// Ends the names of files that are still being written, or that a killed process has left behind.
constexpr std::string_view unfinishedSuffix = ".~new";

// Writes beside the target, then renames over it, so that a process killed at any moment leaves the old file
// or the new one. Several threads and processes may replace one file. The log tells when it begins to fail
// and when that is over. Waiting for the disk saves the old file from a power failure too. With a size,
// zeros fill the file up to it, and a disk without that much room leaves the old one.
bool replaceWholeFile(const std::string& path, std::string_view content, bool waitForDisk = false,
                      size_t size = 0);

constexpr std::string_view damagedSuffix = ".damaged";

// Copies it to its name with this suffix, in an earlier copy's place, before whoever has read what is whole
// of it replaces it. Writes a log line. False when there could be no copy.
bool keepDamagedFile(const std::string& path);

}  // namespace engine
