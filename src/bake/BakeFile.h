#pragma once
// Where the animations of a bake file lie in it, see BakeFile.proto.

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

using BakeIndex = std::map<std::string, BakeRange>;  // by animation

// Nothing when the file is damaged.
std::optional<BakeIndex> readBakeIndex(std::string_view file);

// Nothing when the range does not lie in the file.
std::optional<std::string_view> cutRange(std::string_view file, BakeRange range);

// The same from a file that is not in memory, through the app's Java side.
std::optional<BakeIndex> readBakeIndexPartially(const std::string& path);
engine::Data readRangePartially(const std::string& path, BakeRange range);
