#pragma once
// Reads and replaces whole files by their names on the disk.

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Returns the content of a file, or nothing when it is missing, unreadable or no regular file.
std::optional<std::string> readWholeFile(const std::string& path);

// The names of unfinished files end in this: files that are still being written, or that a killed process has
// left behind.
constexpr std::string_view unfinishedSuffix = ".~new";

// Replaces a file's content, or makes the file. If the process is killed meanwhile, either the old content or
// the new one is there, never a part. With `waitForDisk` this also holds for a power failure. Several threads
// and processes may replace the same file. If `size` is above 0, zeros fill the file up to that many bytes.
// If the disk is too full for them, the old file stays.
bool replaceWholeFile(const std::string& path, std::string_view content, bool waitForDisk = false,
                      size_t size = 0);

constexpr std::string_view damagedSuffix = ".damaged";

// Keeps a copy of a damaged file beside it, with `damagedSuffix` added to its name. Call this before you
// overwrite the damaged file. A new copy replaces an earlier one. Returns false when copying fails. An empty
// file needs no copy: the function then returns true.
bool keepDamagedFile(const std::string& path);

}  // namespace engine
