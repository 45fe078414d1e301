/*
 * Holds a GL texture whose pixels are either uploaded or still waiting in `picture_`. The `init`
 * functions go through `begin`, which checks and stores the size; then pixels are uploaded by
 * `fill` at once, or a file picture waits until `getName` calls `takePixels`. After a loss of
 * graphics memory, `restore` makes a new name and goes back to one of these two states. Code here
 * that needs the real pixels must therefore take the name from `getName`, not from `name_`.
 */
#include "engine/drawing/Texture.h"

#include <algorithm>
#include <vector>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/LatePicture.h"
#include "engine/files/Codecs.h"
#include "engine/services/Log.h"

namespace engine {

namespace {

bool isPowerOfTwo(int number) {
    // A power of two shares no bit with the number below it: 64 & 63 is 0, but 96 & 95 is 64.
    return (number & (number - 1)) == 0;
}

// Reduces each channel from 8 to 4 bits, rounded.
std::vector<uint16_t> to4Bits(const void* pixels, size_t count) {
    const auto* bytes = static_cast<const uint8_t*>(pixels);
    std::vector<uint16_t> result(count);
    for (uint16_t& pixel : result) {
        // Adding 127 before the division rounds to the nearest step: 128 gives 2047 / 255 = 8. The
        // shifts leave red in the highest 4 bits and alpha in the lowest, as
        // GL_UNSIGNED_SHORT_4_4_4_4 expects.
        for (int channel = 0; channel < 4; ++channel)
            pixel = static_cast<uint16_t>(pixel << 4 | (*bytes++ * 15 + 127) / 255);
    }
    return result;
}

}  // namespace

Texture::~Texture() {
    if (ownsNames()) glDeleteTextures(1, &name_);
}

bool Texture::init(const Image& image) {
    return init(image.getWidth(), image.getHeight(), image.getPixels(), image.hasPremultipliedAlpha());
}

bool Texture::init(int width, int height, const void* pixels, bool premultiplied, PixelFormat format) {
    if (!begin(width, height, premultiplied)) return false;
    format_ = format;
    const size_t size = static_cast<size_t>(width) * static_cast<size_t>(height) * 4;
    // The copy keeps 8 bits per channel even for RGBA4444, because `fill` does the reduction again
    // after a restore.
    packed_ = pixels ? deflate({static_cast<const char*>(pixels), size}) : "";
    fill(pixels);
    return true;
}

bool Texture::init(const std::shared_ptr<LatePicture>& picture) {
    const PictureHead& head = picture->getHead();
    if (!begin(head.width, head.height, head.hasAlpha)) return false;
    picture_ = picture;
    packed_ = picture->getContentToKeep();
    return true;
}

Texture* Texture::getWhite() {
    static Texture* white = nullptr;
    if (!white && GLContext::exists()) {
        const uint32_t pixels[4] = {~0u, ~0u, ~0u, ~0u};
        white = new Texture;
        white->init(2, 2, pixels, true);
    }
    return white;
}

bool Texture::begin(int width, int height, bool premultiplied) {
    const int limit = GLContext::maxTextureSize();
    // This check comes before any change, so a failed `init` leaves the earlier picture and size
    // as they were.
    if (!GLContext::exists() || width <= 0 || height <= 0 || width > limit || height > limit) return false;

    ensure();
    width_ = width;
    height_ = height;
    premultiplied_ = premultiplied;
    // `mayRepeat` reads the new size, so width and height must be set before this. Mipmaps from an
    // earlier picture stay on only if the new size allows them.
    mipmaps_ = mipmaps_ && mayRepeat();
    // A picture still waiting from an earlier `init` would otherwise overwrite the new pixels at
    // the next `getName`.
    picture_.reset();
    noteChange();
    return true;
}

void Texture::restore(const GLMaker& make) {
    name_ = make.texture();
    if (width_ == 0) return;  // `init` has not set a picture yet
    noteChange();
    // A picture that was already waiting is kept. Otherwise the file is opened again, and the kept
    // pixels are uploaded only if that gives nothing.
    if (!picture_) picture_ = openAgain();
    if (!picture_) fill(inflate(packed_).bytes());
}

// Opens the picture again. Returns null when the texture does not come from a file. Also returns null when
// the picture has another size than before, because sprite frames rely on the size.
std::shared_ptr<LatePicture> Texture::openAgain() const {
    if (path_.empty()) return nullptr;
    const auto picture = packed_.empty() ? LatePicture::open(path_) : LatePicture::open(path_, Data(packed_));
    const bool isSameSize =
        picture && picture->getHead().width == width_ && picture->getHead().height == height_;
    return isSameSize ? picture : nullptr;
}

void Texture::fill(const void* pixels) const {
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, name_);
    // Rows are packed without gaps. Three RGBA4444 pixels take 6 bytes, but GL's default alignment
    // of 4 would read 8 for each row but the last.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const size_t count = static_cast<size_t>(width_) * static_cast<size_t>(height_);
    // With null, GL would leave the contents undefined, so zeros are uploaded instead: 16 bytes
    // for a 2 x 2 texture.
    const std::vector<uint8_t> empty(pixels ? 0 : count * 4);
    if (!pixels) pixels = empty.data();
    if (format_ == PixelFormat::RGBA4444) {
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width_, height_, 0, GL_RGBA, GL_UNSIGNED_SHORT_4_4_4_4,
                     to4Bits(pixels, count).data());
    } else {
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    }
    if (mipmaps_) glGenerateMipmap(GL_TEXTURE_2D);
    applyParameters();
}

// Decodes the picture that has not been decoded yet, and puts it into the graphics memory. A damaged picture
// becomes transparent.
void Texture::takePixels() const {
    // Emptying `picture_` first marks the pixels as taken, while the local pointer keeps the
    // picture alive until the upload is done.
    const std::shared_ptr<LatePicture> picture = std::exchange(picture_, nullptr);
    if (!GLContext::exists()) return;
    if (!picture->isDecoded()) log("A frame waits for picture %s", path_.c_str());
    const Image* const image = picture->decode();
    fill(image ? image->getPixels() : nullptr);
}

void Texture::letPixelsGo() {
    if (picture_ || mipmaps_ || !GLContext::exists()) return;
    picture_ = openAgain();
    // Without a picture to decode later, the pixels in graphics memory must stay.
    if (!picture_) return;
    noteChange();
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, name_);
    // One pixel replaces the full storage, so 1024 x 1024 pixels shrink from 4 MB to 4 bytes. The
    // name, `width_` and `height_` stay, so sprite frames remain valid.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
}

void Texture::update(int x, int y, int width, int height, const void* pixels) {
    // This uploads a waiting picture first; decoding it later would wipe out the rectangle.
    const unsigned name = getName();
    if (name == 0 || !GLContext::exists()) return;
    noteChange();
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

bool Texture::mayRepeat() const {
    return (isPowerOfTwo(width_) && isPowerOfTwo(height_)) || GLContext::hasExtension("GL_OES_texture_npot");
}

void Texture::setParameters(const TextureParameters& parameters) {
    if (parameters_ != parameters) noteChange();
    parameters_ = parameters;
    // While a picture waits, the parameters are only stored; `fill` applies them after the upload.
    if (!picture_) applyParameters();
}

// Hands filters and wrapping to GL. Filters that need mipmaps are replaced if there are none, because the
// texture would be black otherwise.
void Texture::applyParameters() const {
    if (name_ == 0 || !GLContext::exists()) return;
    // Only the copy is adapted. `parameters_` keeps the wanted filter, so GL_LINEAR_MIPMAP_LINEAR
    // acts as GL_LINEAR now and takes full effect after `generateMipmaps`.
    TextureParameters possible = parameters_;
    if (!mipmaps_) {
        const bool nearest = possible.minFilter == GL_NEAREST ||
                             possible.minFilter == GL_NEAREST_MIPMAP_NEAREST ||
                             possible.minFilter == GL_NEAREST_MIPMAP_LINEAR;
        possible.minFilter = nearest ? GL_NEAREST : GL_LINEAR;
    }
    if (!mayRepeat()) possible.wrapS = possible.wrapT = GL_CLAMP_TO_EDGE;
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, name_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, static_cast<int>(possible.minFilter));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, static_cast<int>(possible.magFilter));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, static_cast<int>(possible.wrapS));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, static_cast<int>(possible.wrapT));
}

void Texture::setNearest() {
    TextureParameters parameters = parameters_;
    parameters.minFilter = parameters.magFilter = GL_NEAREST;
    setParameters(parameters);
}

void Texture::generateMipmaps() {
    const unsigned name = getName();
    if (name == 0 || !GLContext::exists() || !mayRepeat()) return;
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, name);
    glGenerateMipmap(GL_TEXTURE_2D);
    noteChange();
    // This must be set before `applyParameters`, which would otherwise still replace mipmap
    // filters. It also makes `fill` build mipmaps again for later uploads.
    mipmaps_ = true;
    applyParameters();
}

}  // namespace engine
