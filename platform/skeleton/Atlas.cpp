/*
 * Reads an atlas file and turns each of its regions into a sprite frame. The textures of all pages
 * are loaded first, because regions refer to pages by position. Regions without a frame are logged
 * and skipped, and `init` still succeeds; it fails only if the file cannot be read as a JSON
 * object.
 */
#include "skeleton/Atlas.h"

#include "engine/base/Value.h"
#include "engine/drawing/LogOnce.h"
#include "engine/drawing/TextureCache.h"
#include "engine/files/FileUtils.h"
#include "skeleton/Json.h"

namespace skeleton {

namespace {

engine::ValueMap recordOf(const Json& region) {
    engine::ValueMap record;
    for (const char* const key : {"x", "y", "w", "h", "offsetX", "offsetY", "sourceW", "sourceH"}) {
        const Json& value = member(region, key);
        // A field that is missing or no number gets no entry at all, rather than one with 0.
        if (value.IsNumber()) record[key] = engine::Value(numberOf(value));
    }
    record["rotated"] = engine::Value(member(region, "rotated").IsTrue());
    return record;
}

}  // namespace

bool Atlas::init(const std::string& file) {
    const engine::Data data = engine::FileUtils::getInstance()->readBytes(file);
    const rapidjson::Document atlas = parseObject(data.view());
    if (atlas.IsNull()) {
        engine::logOnce((data.isNull() ? "No atlas " : "Damaged atlas ") + file);
        return false;
    }

    struct Page {
        std::string image;
        engine::Texture* texture;
    };
    std::vector<Page> pages;
    // A page whose texture fails to load keeps its place in the list; otherwise the regions of
    // later pages would get the wrong image.
    for (const Json& name : listOf(member(atlas, "pages"))) {
        // "a/b.json" gives "a/". Without a slash, `rfind` returns npos, npos + 1 wraps to 0, and
        // the folder is empty.
        const std::string image = file.substr(0, file.rfind('/') + 1) + textOf(name);
        pages.push_back({image, engine::TextureCache::getInstance()->load(image)});
    }
    for (const Json& region : listOf(member(atlas, "regions"))) {
        const std::string name = textOf(member(region, "name"));
        // Negative numbers count as page 0, and fractions are cut off: 1.9 means page 1.
        const auto page = static_cast<size_t>(std::max(0.0f, numberOf(member(region, "page"))));
        engine::SpriteFrame* frame = nullptr;
        if (page < pages.size() && pages[page].texture)
            frame = engine::SpriteFrame::create(pages[page].texture, recordOf(region));
        if (frame) {
            regions_.push_back({name, pages[page].image, frame});
        } else {
            engine::logOnce("Region " + name + " of atlas " + file + " has no picture");
        }
    }
    return true;
}

// Searches from the front, so the first of several regions with the same name wins. The pointer
// leads into `regions_` and is valid only as long as the atlas lives.
const AtlasRegion* Atlas::find(const std::string& name) const {
    for (const AtlasRegion& region : regions_) {
        if (region.name == name) return &region;
    }
    return nullptr;
}

}  // namespace skeleton
