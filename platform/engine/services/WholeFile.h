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

// Replaces a file's content, or makes the file. Writes to another file, then renames it: a process killed at
// any moment leaves the old file or the new one. With `waitForDisk` this also holds for a power failure.
// Several threads and processes may replace one file. A `size` above 0 fills the file up with zeros to that
// many bytes; if the disk has no room for them, the old file stays. The log tells when writing a file begins
// to fail and when it works again.
bool replaceWholeFile(const std::string& path, std::string_view content, bool waitForDisk = false,
                      size_t size = 0);

constexpr std::string_view damagedSuffix = ".damaged";

// Copies a damaged file to its name with `damagedSuffix` and logs a line. Call it before you replace the file
// by what could be read of it. An earlier copy is overwritten. An empty file is not copied, which counts as
// success. Returns false when copying fails.
bool keepDamagedFile(const std::string& path);

}  // namespace engine
