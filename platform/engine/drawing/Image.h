#pragma once
// A picture in memory: 4 bytes R G B A a pixel, the top row first.

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/Ref.h"

struct SDL_Surface;

namespace engine {

// Every `init` gives false, and one log line, for broken data, an empty side and a side above the GL limit.
// Loader threads make images too: they construct one, initialise it and hand it over.
class Image : public Ref {
public:
    static Image* create(const std::string& file) { return createObject<Image>(file); }

    // png, jpeg or webp, told by the content. Colours of a file with an alpha channel are multiplied by
    // alpha.
    bool init(const std::string& file);
    bool init(const void* encoded, size_t size);

    bool init(int width, int height, const void* pixels, bool premultiplied);

    int getWidth() const { return width_; }
    int getHeight() const { return height_; }
    const uint8_t* getPixels() const;
    bool hasPremultipliedAlpha() const { return premultiplied_; }

    // As jpeg or png, by the suffix of the full path.
    bool save(const std::string& path) const;

private:
    bool decode(const void* encoded, size_t size, const std::string& name);

    int width_ = 0, height_ = 0;
    bool premultiplied_ = false;
    std::shared_ptr<SDL_Surface> surface_;  // its rows follow each other without a gap
};

}  // namespace engine
