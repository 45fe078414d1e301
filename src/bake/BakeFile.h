#pragma once
// Finds the animations within a bake file. BakeFile.proto describes these files.

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/files/Data.h"

struct BakeRange {
    int64_t offset = 0, length = 0;

    bool operator==(const BakeRange&) const = default;
};

using BakeIndex = std::map<std::string, BakeRange>;  // the keys are names of animations

// Reads where each animation lies in the file. Returns nothing when the file is damaged.
std::optional<BakeIndex> readBakeIndex(std::string_view file);

// Returns the bytes of the range, or nothing when the range goes beyond the file.
std::optional<std::string_view> cutRange(std::string_view file, BakeRange range);

// readBakeIndexPartially and readRangePartially read only a part of a file, through the app's Java side. They
// return nothing when that fails.
std::optional<BakeIndex> readBakeIndexPartially(const std::string& path);
engine::Data readRangePartially(const std::string& path, BakeRange range);
