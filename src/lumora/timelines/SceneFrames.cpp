// Finds the sprite frames of scene files, and looks them up again after sheets have changed.

#include "engine/base/EngineConfig.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "lumora/timelines/ZUBAnimationManager.h"

using namespace engine;

namespace lumora {

// Returns a frame of the whole picture. Uses `loadOwn` because the texture cache otherwise returns a
// substitute for a missing file.
static SpriteFrame* loadPicture(const std::string& path) {
    TextureCache* const cache = TextureCache::getInstance();
    Texture* const known = cache->find(path);
    SpriteFrame* const frame = SpriteFrame::create(known ? known : cache->loadOwn(path));
    // The frame is null if none could be made, and the caller must expect that.
    if (frame) frame->setTextureFile(path);
    return frame;
}

SpriteFrame* ZUBAnimationManager::getSpriteFrameByName(const std::string& frame, const std::string& sheet,
                                                       bool useDefault) const {
    SpriteFrameCache* const cache = SpriteFrameCache::getInstance();
    // The sheets set by `setReaderPlist` come first, so `sheet` is added only when they lack the
    // frame. An empty name skips the loading below and leaves just the default picture.
    SpriteFrame* found = cache->findIn(frame, plists_);
    if (!found && !frame.empty()) {
        if (sheet.empty() || EngineConfig::getIgnoreCCBPath()) {
            found = loadPicture(rootPath_ + frame);
        } else {
            cache->addSheet(rootPath_ + sheet);
            found = cache->findIn(frame, {rootPath_ + sheet});
        }
    }
    // The path of the default picture is used as it is, without `rootPath_` in front.
    return found || !useDefault ? found : loadPicture(EngineConfig::getDefaultEmptyPic());
}

// Replaces only the stored frames. The nodes are not touched here and get the new frames when a
// timeline next sets the property.
void ZUBAnimationManager::resetSpriteFrameOfAllChildrenAnimtion() {
    for (ZUBKeyframe* keyframe : displayFrames_) {
        // The keyframe's value holds the sheet at index 0 and the frame at index 1, the reverse of
        // the parameter order.
        const ValueVector& path = keyframe->getValue().asValueVector();
        keyframe->setObject(
            getSpriteFrameByName(valueAt(path, 1).asString(), valueAt(path, 0).asString(), true));
    }
    for (const auto& entry : animatedNodes_) {
        for (const auto& [property, path] : entry->frames) {
            // Another object may have been stored for this property since, or none. Only a sprite
            // frame is replaced.
            if (!dynamic_cast<SpriteFrame*>(entry->objects.at(property))) continue;
            SpriteFrame* const frame = getSpriteFrameByName(path.frame, path.sheet, true);
            // If even the default picture gives no frame, the old one stays.
            if (frame) entry->objects.insert(property, frame);
        }
    }
}

}  // namespace lumora
