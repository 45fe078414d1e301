#pragma once
// What a picture file tells before it is decoded.

#include <optional>
#include <string_view>

namespace engine {

struct PictureHead {
    int width = 0, height = 0;
    bool hasAlpha = false;
};

// Of a png, jpeg or webp file, told by the content. None for anything else, and for files that are cut off or
// damaged.
std::optional<PictureHead> readPictureHead(std::string_view bytes);

}  // namespace engine
