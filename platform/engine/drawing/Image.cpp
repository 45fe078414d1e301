/*
 * Turns encoded pictures or raw pixels into an SDL surface with 4 bytes per pixel, and writes such
 * a surface back as png or jpeg. Both ways of loading encoded data meet in `decode`, which checks
 * the head, decodes, notes whether there is alpha, converts and then premultiplies. The order
 * matters, because the conversion gives every surface an alpha channel. The members are set there
 * only after all checks have passed, so a failed decoding leaves the image as it was.
 */
#include "engine/drawing/Image.h"

#include <SDL_image.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/LogOnce.h"
#include "engine/drawing/PictureHead.h"
#include "engine/files/FileUtils.h"

namespace engine {

namespace {

struct SurfaceDeleter {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, SurfaceDeleter>;

// Decodes a png, jpeg or webp picture. Returns null for incomplete pictures and for any other data.
Surface decodeSurface(const void* encoded, size_t size) {
    if (!readPictureHead({static_cast<const char*>(encoded), size})) return nullptr;
    // SDL_image is set up by the first caller; C++ makes other threads wait until a static local
    // is initialised.
    static const int decoders = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG | IMG_INIT_WEBP);
    (void)decoders;
    // The stream reads straight from `encoded` without copying it, so the bytes must stay alive
    // until decoding ends. The loaders below do not close the stream; its deleter does.
    const std::unique_ptr<SDL_RWops, int (*)(SDL_RWops*)> stream(
        SDL_RWFromConstMem(encoded, static_cast<int>(size)), SDL_RWclose);
    if (!stream) return nullptr;
    // The format tests put the stream back to where it was, so a loader can start at the
    // beginning. Data that is neither png nor webp goes to the jpeg loader, which returns null if
    // it cannot read it.
    if (IMG_isPNG(stream.get())) return Surface(IMG_LoadPNG_RW(stream.get()));
    if (IMG_isWEBP(stream.get())) return Surface(IMG_LoadWEBP_RW(stream.get()));
    return Surface(IMG_LoadJPG_RW(stream.get()));
}

// RGBA32 means the byte order R, G, B, A on any processor. Null passes through, and a surface that
// is converted is freed on return.
Surface toPlain(Surface surface) {
    if (!surface || surface->format->format == SDL_PIXELFORMAT_RGBA32) return surface;
    return Surface(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
}

size_t sizeOf(const SDL_Surface& surface) {
    return static_cast<size_t>(surface.pitch) * static_cast<size_t>(surface.h);
}

// Walks over the pixels as one run, which works because rows of 4-byte pixels have no gaps. Adding
// 127 rounds to the nearest value: colour 200 with alpha 128 gives (25600 + 127) / 255 = 100.
// Opaque pixels are skipped, as they would not change.
void multiplyByAlpha(SDL_Surface& surface) {
    auto* const pixels = static_cast<uint8_t*>(surface.pixels);
    for (size_t i = 0; i < sizeOf(surface); i += 4) {
        const int alpha = pixels[i + 3];
        for (size_t c = i; alpha < 255 && c < i + 3; ++c)
            pixels[c] = static_cast<uint8_t>((pixels[c] * alpha + 127) / 255);
    }
}

// Must see the surface as it was decoded. Transparency can also come from a colour key or from
// palette entries, without an alpha mask.
bool hasAlpha(SDL_Surface* surface) {
    if (SDL_HasColorKey(surface) || surface->format->Amask != 0) return true;
    const SDL_Palette* palette = surface->format->palette;
    return palette && std::any_of(palette->colors, palette->colors + palette->ncolors,
                                  [](const SDL_Color& color) { return color.a < 255; });
}

// Ignores case, so "A.PNG" ends with ".png". `end` must be zero-terminated, as literals are,
// because its length is not passed on.
bool endsWith(const std::string& text, std::string_view end) {
    return text.size() >= end.size() &&
           SDL_strcasecmp(text.c_str() + text.size() - end.size(), end.data()) == 0;
}

}  // namespace

bool Image::init(const std::string& file) {
    const Data bytes = FileUtils::getInstance()->readBytes(file);
    if (bytes.isNull()) {
        logOnce("There is no picture " + file);
        return false;
    }
    return decode(bytes.bytes(), bytes.size(), file);
}

bool Image::init(const void* encoded, size_t size) {
    return decode(encoded, size, "of " + std::to_string(size) + " bytes");
}

bool Image::decode(const void* encoded, size_t size, const std::string& name) {
    Surface decoded = decodeSurface(encoded, size);
    const bool premultiplied = decoded && hasAlpha(decoded.get());
    Surface plain = toPlain(std::move(decoded));
    const int limit = GLContext::maxTextureSize();
    if (!plain || plain->w <= 0 || plain->h <= 0 || plain->w > limit || plain->h > limit) {
        logOnce("Picture " + name + (plain ? " has a side that no texture can have" : " is damaged"));
        return false;
    }

    width_ = plain->w;
    height_ = plain->h;
    premultiplied_ = premultiplied;
    if (premultiplied_) multiplyByAlpha(*plain);
    surface_ = std::move(plain);
    return true;
}

// Copies width * height * 4 bytes from `pixels`, whose rows must follow each other without gaps.
// The colours are taken as they are; `premultiplied` only records what the caller says about them.
bool Image::init(int width, int height, const void* pixels, bool premultiplied) {
    const int limit = GLContext::maxTextureSize();
    if (width <= 0 || height <= 0 || width > limit || height > limit || !pixels) {
        logOnce("A picture cannot be " + std::to_string(width) + " x " + std::to_string(height));
        return false;
    }
    width_ = width;
    height_ = height;
    premultiplied_ = premultiplied;
    surface_ = Surface(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32));
    if (surface_) std::memcpy(surface_->pixels, pixels, sizeOf(*surface_));
    return surface_ != nullptr;
}

const uint8_t* Image::getPixels() const {
    return surface_ ? static_cast<const uint8_t*>(surface_->pixels) : nullptr;
}

// Writes the picture to a temporary file, which then replaces the file at `path`. In png files colours are
// not premultiplied. Jpeg files have no alpha, so there the colours stay premultiplied.
bool Image::save(const std::string& path) const {
    const bool jpeg = endsWith(path, ".jpg") || endsWith(path, ".jpeg");
    if (!surface_ || (!jpeg && !endsWith(path, ".png"))) return false;

    // Works on a copy, so that the image itself keeps its premultiplied colours.
    std::vector<uint8_t> straight(getPixels(), getPixels() + sizeOf(*surface_));
    for (size_t i = 0; premultiplied_ && !jpeg && i < straight.size(); i += 4) {
        const int alpha = straight[i + 3];
        // Undoes the premultiplication: colour 100 with alpha 128 becomes (25500 + 64) / 128 =
        // 199, so a former 200 may come back slightly changed. The limit of 255 is for colours
        // greater than their alpha, and alpha 0 is left out because it cannot be a divisor.
        for (size_t c = i; alpha > 0 && c < i + 3; ++c)
            straight[c] = static_cast<uint8_t>(std::min(255, (straight[c] * 255 + alpha / 2) / alpha));
    }
    // This surface only borrows the memory of `straight`, which therefore has to outlive it.
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(straight.data(), width_, height_, 32, width_ * 4,
                                                             SDL_PIXELFORMAT_RGBA32));
    const std::string unfinished = path + ".part";
    const bool written = surface && (jpeg ? IMG_SaveJPG(surface.get(), unfinished.c_str(), 90)
                                          : IMG_SavePNG(surface.get(), unfinished.c_str())) == 0;
    if (written && FileUtils::getInstance()->renameFile(unfinished, path)) return true;
    FileUtils::getInstance()->removeFile(unfinished);
    logOnce("Picture " + path + " cannot be written");
    return false;
}

}  // namespace engine
