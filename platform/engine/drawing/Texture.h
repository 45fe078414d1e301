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

// GL numbers; linear and clamped to the edge by default.
struct TextureParameters {
    uint32_t minFilter = 0x2601, magFilter = 0x2601;
    uint32_t wrapS = 0x812F, wrapT = 0x812F;

    bool operator==(const TextureParameters&) const = default;
};

// After the loss of the graphics memory it is read from its file again. A picture from outside the package is
// kept packed for that. Who has overwritten parts of it is a `GLOwner` too, and does so again.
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

    // Rows of 4 bytes R G B A, the top one first. Null pixels leave the picture transparent.
    bool init(int width, int height, const void* pixels, bool premultiplied,
              PixelFormat format = PixelFormat::RGBA8888);

    // The pixels come when the texture is first drawn.
    bool init(const std::shared_ptr<LatePicture>& picture);

    // A white picture, for triangles of one colour. Never destroyed.
    static Texture* getWhite();

    // Gives the memory of a picture back that was loaded from a file. Drawing the texture reads that again.
    void letPixelsGo();

    // Overwrites a part; the rectangle lies inside the texture.
    void update(int x, int y, int width, int height, const void* pixels);

    // Whoever asks is going to draw it, so its pixels are brought now.
    unsigned getName() const {
        ensure();
        if (picture_) takePixels();
        return name_;
    }
    bool isSamePicture(const Texture& other) const { return name_ == other.name_; }
    const std::shared_ptr<LatePicture>& getAwaitedPicture() const { return picture_; }

    int getPixelsWide() const { return width_; }
    int getPixelsHigh() const { return height_; }
    Size getContentSize() const;  // points
    Size getContentSizeInPixels() const;
    bool hasPremultipliedAlpha() const { return premultiplied_; }

    // The full path it was loaded from; empty for others.
    const std::string& getPath() const { return path_; }
    void setPath(const std::string& path) { path_ = path; }

    // For every user of the texture. Repeat and mipmaps on a side that is no power of two are ignored unless
    // the context supports them.
    void setParameters(const TextureParameters& parameters);
    void setNearest();
    void generateMipmaps();

    // Grows whenever the picture or its parameters change. Who draws into the texture tells it.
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
    std::string packed_;                            // a picture from outside the package
    mutable std::shared_ptr<LatePicture> picture_;  // until its pixels are here
};

}  // namespace engine
