#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/drawing/ChangeNumber.h"
#include "engine/drawing/GLOwner.h"

namespace engine {

class Image;
class LatePicture;

enum class PixelFormat { RGBA8888, RGBA4444 };

// Filters and wrapping as GL numbers. The defaults are linear filters and clamping to the edge.
struct TextureParameters {
    uint32_t minFilter = 0x2601, magFilter = 0x2601;
    uint32_t wrapS = 0x812F, wrapT = 0x812F;

    bool operator==(const TextureParameters&) const = default;
};

// A picture in graphics memory. When this memory is lost, the texture gets its picture again, either from its
// file in the package or from a compressed copy that the texture keeps. Changes by `update` are lost: the
// class that made them should be a `GLOwner` and make them again in `restore`.
class Texture : public Ref, private GLOwner {
public:
    static Texture* create(const Image& image) { return createObject<Texture>(image); }
    static Texture* create(int width, int height, const void* pixels, bool premultiplied) {
        return createObject<Texture>(width, height, pixels, premultiplied);
    }
    static Texture* create(const std::shared_ptr<LatePicture>& picture) {
        return createObject<Texture>(picture);
    }
    ~Texture() override;

    bool init(const Image& image);

    // Makes a texture from 4 bytes (R, G, B, A) for each pixel, the top row first. If `pixels` is null, the
    // texture is transparent.
    bool init(int width, int height, const void* pixels, bool premultiplied,
              PixelFormat format = PixelFormat::RGBA8888);

    // Makes a texture whose picture is decoded only when the texture is first drawn.
    bool init(const std::shared_ptr<LatePicture>& picture);

    // Returns a white picture, for triangles of one colour. It is never destroyed. Null without a GL context.
    static Texture* getWhite();

    // Frees the graphics memory of a picture that was loaded from a file. The picture is decoded again when
    // the texture is next drawn. Does nothing for a texture with mipmaps.
    void letPixelsGo();

    // Overwrites a rectangle, given in pixels from the top left. The rectangle must lie inside the texture.
    void update(int x, int y, int width, int height, const void* pixels);

    // Returns the GL name for drawing. Pixels that are still missing are loaded first.
    unsigned getName() const {
        ensure();
        if (picture_) takePixels();
        return name_;
    }
    bool isSamePicture(const Texture& other) const { return name_ == other.name_; }
    const std::shared_ptr<LatePicture>& getAwaitedPicture() const { return picture_; }

    int getPixelsWide() const { return width_; }
    int getPixelsHigh() const { return height_; }
    Size getContentSize() const { return {static_cast<float>(width_), static_cast<float>(height_)}; }
    bool hasPremultipliedAlpha() const { return premultiplied_; }

    // The full path of the file that the texture was loaded from. Empty for other textures.
    const std::string& getPath() const { return path_; }
    void setPath(const std::string& path) { path_ = path; }

    // `setParameters`, `setNearest` and `generateMipmaps` change how the texture is filtered and repeated
    // wherever it is drawn. If a side is not a power of two, repeating and mipmaps work only where the GL
    // context supports this.
    void setParameters(const TextureParameters& parameters);
    void setNearest();
    void generateMipmaps();

    // Returns a number that grows whenever the picture or its parameters change. Code that draws into the
    // texture must call `noteChange`.
    uint64_t getLastChange() const { return lastChange_; }
    void noteChange() { lastChange_ = nextChangeNumber(); }

private:
    void restore(const GLMaker& make) override;
    std::shared_ptr<LatePicture> openAgain() const;
    bool begin(int width, int height, bool premultiplied);
    void fill(const void* pixels) const;
    void takePixels() const;
    void applyParameters() const;
    bool mayRepeat() const;

    unsigned name_ = 0;
    uint64_t lastChange_ = 0;
    int width_ = 0, height_ = 0;
    bool premultiplied_ = false;
    bool mipmaps_ = false;
    PixelFormat format_ = PixelFormat::RGBA8888;
    TextureParameters parameters_;
    std::string path_;

    // A compressed copy of the picture. Empty for a picture in the package, which can be read again.
    std::string packed_;

    mutable std::shared_ptr<LatePicture> picture_;  // the picture that is still to be decoded, or null
};

}  // namespace engine
