#pragma once

#include <cstdint>
#include <string>

#include "engine/files/ZipReader.h"

// For archives that come from outside.
struct UnpackLimits {
    std::string below;  // other entries are left out: "folder/"
    uint64_t mostBytes = engine::ZipReader::usualLimit;
};

// Unpacks an archive into the folder that it lies in, over older files. False when something fails, when an
// entry would leave that folder, or when there is more than allowed; what was unpacked stays.
bool unpackAll(const std::string& archivePath, const std::string& password = {},
               const UnpackLimits& limits = {});
