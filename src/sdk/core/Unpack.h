#pragma once

#include <cstdint>
#include <string>

#include "engine/files/ZipReader.h"

// Limits for archives that come from outside.
struct UnpackLimits {
    std::string below;  // only entries below this folder are unpacked, as in "folder/"; empty: all
    uint64_t mostBytes = engine::ZipReader::usualLimit;
};

// Unpacks an archive into the folder that it lies in, and replaces older files. Returns false when something
// fails, when an entry would leave that folder, or when the archive holds more than `limits` allow. Files
// that were unpacked before the failure stay.
bool unpackAll(const std::string& archivePath, const std::string& password = {},
               const UnpackLimits& limits = {});
