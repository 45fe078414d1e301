/*
 * Maps an upright, untrimmed picture to its place in a texture. The short `init` functions fill in
 * defaults and end in the longest one, which stores the values. Sprites then use `getTrimmedRect`
 * for corner positions and `getTexCoord` for the matching texture coordinates.
 */
#include "engine/drawing/SpriteFrame.h"

#include "engine/drawing/TextureCache.h"

namespace engine {

SpriteFrame* SpriteFrame::create(const std::string& file, const Rect& rect) {
    SpriteFrame* frame = create(TextureCache::getInstance()->load(file), rect);
    // Replaces the texture's own path, which `init` has stored, with the name that was asked for.
    if (frame) frame->textureFile_ = file;
    return frame;
}

SpriteFrame* SpriteFrame::create(Texture* texture, const ValueMap& record) {
    const auto number = [&record](const char* key, float missing = 0) {
        const Value& value = valueAt(record, key);
        return value.isNull() ? missing : value.asFloat();
    };
    const float width = number("w"), height = number("h");
    const bool rotated = valueAt(record, "rotated").asBool();
    // The area taken up in the sheet: a rotated picture of 30 by 20 covers 20 by 30 there.
    const Rect taken(number("x"), number("y"), rotated ? height : width, rotated ? width : height);
    const Size whole = texture->getContentSize();
    const bool inside = taken.getMinX() >= 0 && taken.getMinY() >= 0 && width >= 0 && height >= 0 &&
                        taken.getMaxX() <= whole.width && taken.getMaxY() <= whole.height;
    if (!inside) return nullptr;

    return create(texture, Rect(taken.origin, Size(width, height)), rotated,
                  Vec2(number("offsetX"), number("offsetY")),
                  Size(number("sourceW", width), number("sourceH", height)));
}

bool SpriteFrame::init(Texture* texture) {
    return texture && init(texture, Rect({}, texture->getContentSize()));
}

bool SpriteFrame::init(Texture* texture, const Rect& rect) {
    return init(texture, rect, false, {}, rect.size);
}

bool SpriteFrame::init(Texture* texture, const Rect& rect, bool rotated, Vec2 offset, Size originalSize) {
    if (!texture) return false;
    texture_ = texture;
    rect_ = rect;
    rotated_ = rotated;
    offset_ = offset;
    originalSize_ = originalSize;
    textureFile_ = texture->getPath();
    return true;
}

Rect SpriteFrame::getTrimmedRect() const {
    // The offset runs between centres: an original width of 100, a trimmed width of 30 and an
    // offset of -25 give a left edge of 35 - 25 = 10.
    return {{(originalSize_.width - rect_.size.width) / 2 + offset_.x,
             (originalSize_.height - rect_.size.height) / 2 + offset_.y},
            rect_.size};
}

Vec2 SpriteFrame::getTexCoord(Vec2 place) const {
    const Size texture = texture_->getContentSize();
    // Distance from the stored area's top left, with y down. For a rotated picture of 30 by 20,
    // the upright top left (0, 1) gives (20, 0), the stored top right.
    const Vec2 fromTop = rotated_ ? Vec2(place.y * rect_.size.height, place.x * rect_.size.width)
                                  : Vec2(place.x * rect_.size.width, (1 - place.y) * rect_.size.height);
    return {(rect_.origin.x + fromTop.x) / texture.width, (rect_.origin.y + fromTop.y) / texture.height};
}

}  // namespace engine
