#pragma once

#include <optional>
#include <string_view>

namespace engine {

// What can be read of a picture file without decoding it.
struct PictureHead {
    int width = 0, height = 0;
    bool hasAlpha = false;
};

// Reads the head of a png, jpeg or webp file, whatever the file is called. Returns nothing for other formats.
// Also returns nothing when it notices that the file is cut off or damaged.
std::optional<PictureHead> readPictureHead(std::string_view bytes);

}  // namespace engine
