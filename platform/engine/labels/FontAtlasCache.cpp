#include "engine/labels/FontAtlasCache.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <tuple>
#include <utility>

#include "engine/base/RefMap.h"
#include "engine/files/FileUtils.h"
#include "engine/labels/BitmapFontAtlas.h"
#include "engine/labels/TextFontAtlas.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/services/Log.h"

namespace engine {

namespace {

struct Fonts {
    RefMap<std::pair<std::string, int>, TextFontAtlas*> texts;  // the atlases of text fonts, by path and size

    // The atlases of bitmap fonts, by path and image offset.
    RefMap<std::tuple<std::string, float, float>, BitmapFontAtlas*> bitmaps;

    std::set<std::string> missing;  // missing fonts that the log has already named

    Vec2 density;     // how many texels the picture of a glyph has for each point
    int edition = 0;  // a number that grows whenever glyphs must be drawn anew
};

Fonts& fonts() {
    static auto* const only = new Fonts;  // never destroyed: labels may be static objects
    return *only;
}

void reportMissing(const std::string& name) {
    if (fonts().missing.insert(name).second) log("Font %s cannot be loaded", name.c_str());
}

// Removes the atlas from a map. Returns false when the map does not hold this atlas.
template <class Map>
bool erase(Map& map, const FontAtlas* atlas) {
    for (const auto& [key, item] : map) {
        if (item.get() != atlas) continue;
        map.erase(std::decay_t<decltype(key)>(key));
        return true;
    }
    return false;
}

}  // namespace

// Checks the scale of the window. If it has changed, the glyphs of text fonts will be drawn anew, with one
// texel for each pixel that they cover in the window.
int FontAtlasCache::followWindow() {
    const GLView* view = Director::getInstance()->getView();
    const Vec2 density = view ? Vec2(view->getScaleX(), view->getScaleY()) : Vec2(1, 1);
    if (density == fonts().density) return fonts().edition;
    fonts().density = density;
    for (const auto& [key, atlas] : fonts().texts) atlas->setDensity(density.x);
    return ++fonts().edition;
}

FontAtlas* FontAtlasCache::getText(const std::string& fontName, float size, bool orDefault) {
    if (!(size > 0)) return nullptr;
    constexpr float largest = TextFontAtlas::largestDrawnSize;
    const int wholeSize = static_cast<int>(std::clamp(std::round(size), 1.f, largest));
    followWindow();
    std::string path = fontName.empty() ? "" : FileUtils::getInstance()->fullPath(fontName);
    if (!path.empty() && !FileUtils::getInstance()->fileExists(path)) path.clear();
    for (;;) {
        if (path.empty() && !orDefault) {
            reportMissing(fontName);
            return nullptr;
        }
        if (TextFontAtlas* known = fonts().texts.at({path, wholeSize})) return known;
        if (TextFontAtlas* atlas = TextFontAtlas::create(path, wholeSize, fonts().density.x)) {
            fonts().texts.insert({path, wholeSize}, atlas);
            return atlas;
        }
        if (path.empty()) return nullptr;
        path.clear();  // the file is no font, so the default font is tried next
    }
}

FontAtlas* FontAtlasCache::getBitmap(const std::string& file, Vec2 imageOffset) {
    if (FontAtlas* known = findBitmap(file, imageOffset)) return known;
    BitmapFontAtlas* atlas = file.empty() ? nullptr : BitmapFontAtlas::create(file, imageOffset);
    if (!atlas) {
        reportMissing(file);
        return nullptr;
    }
    fonts().bitmaps.insert({FileUtils::getInstance()->fullPath(file), imageOffset.x, imageOffset.y}, atlas);
    return atlas;
}

FontAtlas* FontAtlasCache::findBitmap(const std::string& file, Vec2 imageOffset) {
    return fonts().bitmaps.at({FileUtils::getInstance()->fullPath(file), imageOffset.x, imageOffset.y});
}

bool FontAtlasCache::release(FontAtlas* atlas) {
    if (!atlas || atlas->getReferenceCount() != 1) return false;
    return erase(fonts().bitmaps, atlas) || erase(fonts().texts, atlas);
}

}  // namespace engine
