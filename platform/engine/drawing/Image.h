#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/Ref.h"

struct SDL_Surface;

namespace engine {

// A picture in memory, with 4 bytes (R, G, B, A) for each pixel and the top row first. When the data is
// damaged, or a side is 0 or longer than GL allows, `init` returns false and logs the reason once. Loader
// threads may make images, too, but must use the constructor and `init` instead of `create`.
class Image : public Ref {
public:
    static Image* create(const std::string& file) { return createObject<Image>(file); }

    // Reads a png, jpeg or webp picture. The content decides which of these it is, not the file's name.
    // Colours of a picture with an alpha channel become premultiplied.
    bool init(const std::string& file);
    bool init(const void* encoded, size_t size);

    bool init(int width, int height, const void* pixels, bool premultiplied);

    int getWidth() const { return width_; }
    int getHeight() const { return height_; }
    const uint8_t* getPixels() const;
    bool hasPremultipliedAlpha() const { return premultiplied_; }

    // Writes the picture to this full path, as jpeg or png depending on the suffix.
    bool save(const std::string& path) const;

private:
    bool decode(const void* encoded, size_t size, const std::string& name);

    int width_ = 0, height_ = 0;
    bool premultiplied_ = false;
    std::shared_ptr<SDL_Surface> surface_;  // the pixels, without gaps between the rows
};

}  // namespace engine
