#pragma once
// A picture in graphics memory.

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

// When the graphics memory is lost, the texture gets its picture again: from its file in the package, or from
// a compressed copy that it keeps of any other picture. What was written by `update` is lost. The class that
// wrote it should be a `GLOwner` and write it again in `restore`.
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

    // `pixels` has 4 bytes (R, G, B, A) for each pixel, the top row first. Null makes a transparent picture.
    bool init(int width, int height, const void* pixels, bool premultiplied,
              PixelFormat format = PixelFormat::RGBA8888);

    // The picture is decoded when the texture is first drawn.
    bool init(const std::shared_ptr<LatePicture>& picture);

    // Returns a white picture, for triangles of one colour. It is never destroyed. Null without a GL context.
    static Texture* getWhite();

    // Frees the graphics memory of a picture that was loaded from a file. The picture is decoded again when
    // the texture is next drawn.
    void letPixelsGo();

    // Overwrites a rectangle, in pixels from the top left. It must lie inside the texture.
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
    Size getContentSize() const;  // in points
    Size getContentSizeInPixels() const;
    bool hasPremultipliedAlpha() const { return premultiplied_; }

    // The full path of the file that the texture was loaded from. Empty for other textures.
    const std::string& getPath() const { return path_; }
    void setPath(const std::string& path) { path_ = path; }

    // These hold for all who use the texture. When a side is no power of two, repeating and mipmaps work only
    // if the GL context supports that.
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

    // A compressed copy of a picture that is not in the package. Empty for others.
    std::string packed_;

    mutable std::shared_ptr<LatePicture> picture_;  // null once its pixels are in the graphics memory
};

}  // namespace engine
