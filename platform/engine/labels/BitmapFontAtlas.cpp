/*
 * Parses a text font description into glyphs and kernings, which labels then look up by character.
 * `init` goes through the file once, turning each line into a `FontLine` and acting on its tag.
 * Order in the file matters: a `char` line uses the baseline from `common` and the pictures from
 * `page`, so both must come before it. The page list is temporary; afterwards the glyphs
 * themselves hold their textures.
 */
#include "engine/labels/BitmapFontAtlas.h"

#include <cmath>
#include <cstdlib>
#include <map>
#include <sstream>

#include "engine/drawing/TextureCache.h"
#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"

namespace engine {

namespace {

uint64_t pairKey(char32_t left, char32_t right) {
    // The cast must come before the shift, since a 32-bit value cannot be shifted by 32. The order
    // of the pair counts: (65, 86) and (86, 65) give different keys.
    return static_cast<uint64_t>(left) << 32 | right;
}

// A line of the font file: a tag and its fields. Values with blanks stand in double quotes.
struct FontLine {
    std::string tag;
    std::map<std::string, std::string> fields;

    // Splits `page id=0 file="my font.png"` into the tag `page` and the fields `id` = `0` and
    // `file` = `my font.png`. Counting `\r` as a blank drops the end of Windows lines.
    explicit FontLine(const std::string& text) {
        size_t at = text.find_first_of(" \t\r");
        tag = text.substr(0, at);
        while ((at = text.find_first_not_of(" \t\r", at)) != text.npos) {
            const size_t equals = text.find('=', at);
            if (equals == text.npos) break;
            const bool quoted = text[equals + 1] == '"';
            // `quoted` counts as 1, which skips the opening quote here and the closing one below.
            const size_t begin = equals + 1 + quoted;
            const size_t end = text.find_first_of(quoted ? "\"" : " \t\r", begin);
            // If no end was found, the length is far too large, and `substr` cuts it to the rest
            // of the line.
            fields[text.substr(at, equals - at)] = text.substr(begin, end - begin);
            if (end == text.npos) break;
            at = end + quoted;
        }
    }
    float number(const char* key) const {
        const auto found = fields.find(key);
        const float value = found == fields.end() ? 0 : std::strtof(found->second.c_str(), nullptr);
        // `strtof` also accepts words such as `inf` and `nan`, which would spoil the layout, so
        // they count as 0.
        return std::isfinite(value) ? value : 0;
    }
    char32_t character(const char* key) const {
        const auto found = fields.find(key);
        // A missing field gives 0, so a `char` line without `page` uses page 0.
        return found == fields.end() ? 0
                                     : static_cast<char32_t>(std::strtol(found->second.c_str(), nullptr, 10));
    }
};

bool liesInside(const Rect& region, const Texture& texture) {
    // Negative sizes are tested separately: a region at x 10 with width -5 ends at 5 and would
    // pass the other tests.
    return region.getMinX() >= 0 && region.getMinY() >= 0 && region.size.width >= 0 &&
           region.size.height >= 0 && region.getMaxX() <= texture.getPixelsWide() &&
           region.getMaxY() <= texture.getPixelsHigh();
}

}  // namespace

bool BitmapFontAtlas::init(const std::string& file, Vec2 imageOffset) {
    const std::string path = FileUtils::getInstance()->fullPath(file);
    if (path.empty()) return false;

    // Pictures are looked for beside `file`, the name that the game uses, because a resource pack may have
    // changed the folder in `path`.
    const std::string folder = file.substr(0, file.rfind('/') + 1);

    std::map<char32_t, RefPtr<Texture>> pages;
    std::istringstream lines(FileUtils::getInstance()->readText(path));
    for (std::string text; std::getline(lines, text);) {
        const FontLine line(text);
        if (line.tag == "info") {
            // The size may be written as a negative number; only its amount counts.
            size_ = std::abs(line.number("size"));
        } else if (line.tag == "common") {
            lineHeight_ = line.number("lineHeight");
            ascent_ = line.number("base");
        } else if (line.tag == "page") {
            const auto picture = line.fields.find("file");
            if (picture == line.fields.end()) continue;
            pages[line.character("id")] = TextureCache::getInstance()->load(folder + picture->second);
        } else if (line.tag == "char") {
            Glyph glyph;
            glyph.region = Rect(line.number("x") + imageOffset.x, line.number("y") + imageOffset.y,
                                line.number("width"), line.number("height"));
            // `yoffset` runs down from the line's top, while `place` runs up from the baseline to
            // the picture's lower edge. With base 26, yoffset 6 and height 22, the edge is at 26 -
            // 6 - 22 = -2, two units below the baseline.
            glyph.place =
                Rect({line.number("xoffset"), ascent_ - line.number("yoffset") - glyph.region.size.height},
                     glyph.region.size);
            glyph.advance = line.number("xadvance");
            const auto page = pages.find(line.character("page"));
            // A glyph that fails these tests is kept without a texture. A blank of width 0 thus
            // draws nothing but still advances the pen.
            if (page != pages.end() && page->second && liesInside(glyph.region, *page->second) &&
                glyph.region.size.width > 0) {
                glyph.texture = page->second;
            }
            glyphs_[line.character("id")] = std::move(glyph);
        } else if (line.tag == "kerning") {
            kernings_[pairKey(line.character("first"), line.character("second"))] = line.number("amount");
        }
    }
    // `Label` divides by the size to get its scale, so a size of 0 must not get through.
    if (!(size_ > 0) || !(lineHeight_ > 0)) {
        log("Bitmap font %s has no size or line height", path.c_str());
        return false;
    }
    return true;
}

float BitmapFontAtlas::getKerning(char32_t left, char32_t right) {
    const auto found = kernings_.find(pairKey(left, right));
    return found == kernings_.end() ? 0 : found->second;
}

const Glyph& BitmapFontAtlas::getGlyph(char32_t character) {
    // The function returns a reference, so the empty glyph must outlive the call.
    static const Glyph nothing;
    const auto found = glyphs_.find(character);
    return found == glyphs_.end() ? nothing : found->second;
}

}  // namespace engine
