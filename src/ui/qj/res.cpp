/*
 * Builds animations from numbered pictures and puts animations, sprite sheets and textures into
 * the engine's caches. Sheets are loaded and removed under the same file name, so both calls need
 * the same `withExtension`. Textures load in the background, where a counting object lives just as
 * long as its callbacks.
 */
#include "ui/qj/res.h"

#include "engine/drawing/AnimationCache.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "ui/core/FillText.h"
#include "ui/qj/sprite.h"

using namespace engine;

namespace qj::res {

namespace {

std::string sheetOf(const std::string& name, bool withExtension) {
    return withExtension ? name : name + ".plist";
}

}  // namespace

// Makes an animation from numbered frames. Missing frames are left out.
Animation* createAnimation(const std::string& pattern, int count, int first, float delay, unsigned loops) {
    std::vector<SpriteFrame*> frames;
    for (int i = 0; i < count; ++i) {
        // Wraps the number into 0 to `count` - 1, also for a negative `first`: with 5 frames, 3
        // gives 3, 4, 0, 1, 2, and -1 starts at 4. The sum has 64 bits so that it cannot overflow.
        const int64_t number = ((int64_t{first} + i) % count + count) % count;
        frames.push_back(sprite::getSpriteFrameU(fillText(pattern, {number})));
    }
    return Animation::create(frames, delay, loops);
}

void cacheAnimationAni(const std::string& pattern, int count, int first, float delay, const std::string& name,
                       unsigned loops) {
    AnimationCache::getInstance()->add(createAnimation(pattern, count, first, delay, loops), name);
}

void cachePlists(const std::vector<std::string>& names, bool withExtension, const std::string& /*tag*/) {
    for (const std::string& name : names) {
        SpriteFrameCache::getInstance()->addSheet(sheetOf(name, withExtension));
    }
}

void unCachePlists(const std::vector<std::string>& names, bool withExtension, const std::string& /*tag*/) {
    for (const std::string& name : names) {
        SpriteFrameCache::getInstance()->removeSheet(sheetOf(name, withExtension));
    }
}

void CMultiTexturesLoader::preloadMultiTexturesAsync(const std::vector<std::string>& names,
                                                     Handler<void()> done, const std::string& suffix) {
    // Without names no callback would ever come to call `done`.
    if (names.empty()) return done();
    // Each callback holds a reference to the loader, which has no other lasting owner. The texture
    // is ignored, so a missing picture counts too.
    const auto ended = [loader = RefPtr<CMultiTexturesLoader>(this), all = names.size(), done](Texture*) {
        // The count is never set back, so a loader serves one list only.
        if (++loader->loaded == static_cast<int>(all)) done();
    };
    for (const std::string& name : names) TextureCache::getInstance()->loadAsync(name + suffix, ended);
}

void preloadMultiTexturesAsync(const std::vector<std::string>& names, Handler<void()> done,
                               const std::string& suffix) {
    CMultiTexturesLoader::create()->preloadMultiTexturesAsync(names, std::move(done), suffix);
}

}  // namespace qj::res
