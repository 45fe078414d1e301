#include "engine/labels/TextFontAtlas.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <map>

#include "engine/files/FileUtils.h"
#include "engine/labels/GlyphPages.h"
#include "engine/services/Log.h"

namespace engine {

namespace {

// The default fonts, in the order in which a character is looked for. A character that none of them has is
// drawn as a box.
constexpr const char* defaultFonts[] = {
    "fonts/default.ttf",

    // Fonts of phones. The font with Chinese characters has different names on the phones of different
    // makers.
    "/system/fonts/Roboto-Regular.ttf",
    "/system/fonts/NotoSansCJK-Regular.ttc",
    "/system/fonts/SECCJK-Regular.ttc",
    "/system/fonts/DroidSansFallback.ttf",

    // Fonts of the desktop.
    "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc",
    "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc",
    "/usr/share/fonts/truetype/wqy/wqy-zenhei.ttc",
    "/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf",
    "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf",
};

// Returns the content of a font file. The content is never freed, because open fonts read from it at any
// time, and there are only a few font files.
const Data& fontFile(const std::string& name) {
    static auto* files = new std::map<std::string, Data>;
    const std::string path = FileUtils::getInstance()->fullPath(name);
    const auto known = files->find(path);
    if (known != files->end()) return known->second;
    return files->emplace(path, path.empty() ? Data() : FileUtils::getInstance()->readBytes(path))
        .first->second;
}

// Opens a font file. The system's font files are not loaded as a whole, because they have up to 20 MB and
// never change.
SDL_RWops* openFile(const std::string& name) {
    if (name.starts_with("/system/fonts/") || name.starts_with("/usr/share/fonts/"))
        return SDL_RWFromFile(name.c_str(), "rb");
    const Data& file = fontFile(name);
    return file.size() == 0 ? nullptr : SDL_RWFromConstMem(file.bytes(), static_cast<int>(file.size()));
}

TTF_Font* openAtSize(const std::string& name, int size) {
    if (!TTF_WasInit() && TTF_Init() != 0) return nullptr;
    SDL_RWops* const file = openFile(name);
    TTF_Font* const font = file ? TTF_OpenFontRW(file, 1, size) : nullptr;
    if (font) TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
    return font;
}

// The visible part of a drawn glyph. `left` and `top` count from the top left of the surface that SDL has
// drawn.
struct Ink {
    int left = 0, top = 0, width = 0, height = 0;
    std::vector<uint8_t> pixels;  // empty when nothing is visible
};

Ink drawInk(TTF_Font* font, char32_t character) {
    SDL_Surface* const drawn = TTF_RenderGlyph32_Blended(font, character, {255, 255, 255, 255});
    if (!drawn) return {};
    SDL_Surface* const surface = SDL_ConvertSurfaceFormat(drawn, SDL_PIXELFORMAT_RGBA32, 0);
    SDL_FreeSurface(drawn);
    if (!surface) return {};

    const auto alphaAt = [&](int x, int y) {
        return static_cast<const uint8_t*>(surface->pixels)[y * surface->pitch + 4 * x + 3];
    };
    int left = surface->w, right = 0, top = surface->h, bottom = 0;
    for (int y = 0; y < surface->h; ++y) {
        for (int x = 0; x < surface->w; ++x) {
            if (!alphaAt(x, y)) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = std::max(bottom, y + 1);
        }
    }
    Ink ink;
    if (left < right) {
        ink = {left, top, right - left, bottom - top, {}};
        ink.pixels.reserve(static_cast<size_t>(ink.width * ink.height) * 4);
        for (int y = top; y < bottom; ++y) {
            for (int x = left; x < right; ++x) ink.pixels.insert(ink.pixels.end(), 4, alphaAt(x, y));
        }
    }
    SDL_FreeSurface(surface);
    return ink;
}

}  // namespace

bool TextFontAtlas::init(const std::string& file, int size, float density) {
    size_ = static_cast<float>(size);
    setDensity(density);
    if (!(file.empty() ? openNextFont() : openFont(file))) {
        if (file.empty()) log("No font found for text");
        return false;
    }
    TTF_Font* const font = fonts_[0].measured;
    lineHeight_ = static_cast<float>(std::max(TTF_FontHeight(font), TTF_FontLineSkip(font)));
    ascent_ = static_cast<float>(TTF_FontAscent(font));
    return true;
}

void TextFontAtlas::setDensity(float density) {
    const float drawnSize = std::max(std::round(size_ * density), 1.0f);
    drawnSize_ = static_cast<int>(std::min(drawnSize, static_cast<float>(largestDrawnSize)));
    density_ = drawnSize > largestDrawnSize ? largestDrawnSize / size_ : density;
    for (const Font& font : fonts_) TTF_SetFontSize(font.drawn, drawnSize_);
    for (auto& [character, entry] : entries_) {
        entry.drawn = false;
        entry.glyph.texture = nullptr;
    }
}

TextFontAtlas::~TextFontAtlas() {
    for (const Font& font : fonts_) {
        TTF_CloseFont(font.measured);
        TTF_CloseFont(font.drawn);
    }
}

bool TextFontAtlas::openFont(const std::string& name) {
    TTF_Font* const measured = openAtSize(name, static_cast<int>(size_));
    TTF_Font* const drawn = measured ? openAtSize(name, drawnSize_) : nullptr;
    if (drawn) {
        fonts_.push_back({measured, drawn});
    } else if (measured) {
        TTF_CloseFont(measured);
    }
    return drawn;
}

bool TextFontAtlas::openNextFont() {
    while (nextDefault_ < std::size(defaultFonts)) {
        if (openFont(defaultFonts[nextDefault_++])) return true;
    }
    return false;
}

const TextFontAtlas::Font& TextFontAtlas::fontFor(char32_t character) {
    for (size_t i = 0; i < fonts_.size() || openNextFont(); ++i) {
        if (TTF_GlyphIsProvided32(fonts_[i].measured, character)) return fonts_[i];
    }
    return fonts_.back();
}

TextFontAtlas::Entry& TextFontAtlas::entry(char32_t character) {
    const auto [found, isNew] = entries_.try_emplace(character);
    Entry& entry = found->second;
    if (!isNew) return entry;
    entry.font = fontFor(character);
    int advance = 0;
    TTF_GlyphMetrics32(entry.font.measured, character, nullptr, nullptr, nullptr, nullptr, &advance);
    entry.glyph.advance = static_cast<float>(advance);
    return entry;
}

float TextFontAtlas::getAdvance(char32_t character) {
    return entry(character).glyph.advance;
}

float TextFontAtlas::getKerning(char32_t left, char32_t right) {
    TTF_Font* const font = entry(left).font.measured;
    if (font != entry(right).font.measured) return 0;
    return static_cast<float>(TTF_GetFontKerningSizeGlyphs32(font, left, right));
}

const Glyph& TextFontAtlas::getGlyph(char32_t character) {
    Entry& known = entry(character);
    if (!known.drawn) drawGlyph(character, known);
    return known.glyph;
}

void TextFontAtlas::drawGlyph(char32_t character, Entry& entry) {
    entry.drawn = true;
    TTF_Font* const font = entry.font.drawn;
    const Ink ink = drawInk(font, character);
    if (ink.pixels.empty()) return;
    const GlyphPages::Place place = GlyphPages::add(ink.width, ink.height, ink.pixels);

    // SDL moves a glyph right or down in the surface if it would otherwise reach beyond the left or upper
    // edge.
    int minX = 0, maxY = 0;
    TTF_GlyphMetrics32(font, character, &minX, nullptr, nullptr, &maxY, nullptr);
    const int originX = std::max(0, -minX);
    const int baseline = std::max(TTF_FontAscent(font), maxY);
    entry.glyph.texture = place.texture;
    entry.glyph.region = Rect(place.x, place.y, ink.width, ink.height);
    entry.glyph.place = Rect(Vec2(ink.left - originX, baseline - ink.top - ink.height) * (1 / density_),
                             entry.glyph.region.size * (1 / density_));
}

// Called when there is a new GL context. Draws all glyphs again, each at its old place in its texture,
// because labels still use these places.
void TextFontAtlas::restore(const GLMaker& /*make*/) {
    for (const auto& [character, entry] : entries_) {
        if (!entry.glyph.texture) continue;
        const Ink ink = drawInk(entry.font.drawn, character);
        const Vec2 place = entry.glyph.region.origin;
        entry.glyph.texture->update(static_cast<int>(place.x), static_cast<int>(place.y), ink.width,
                                    ink.height, ink.pixels.data());
    }
}

}  // namespace engine
