#pragma once
// A picture inside a texture, as a sprite shows it.

#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/base/Value.h"
#include "engine/drawing/Texture.h"

namespace engine {

// Sheets cut the transparent border off a picture: what is left lies at an offset in the untrimmed box. Width
// and height are those of the upright picture, also when it lies rotated, a quarter clockwise, in the
// texture.
class SpriteFrame : public Ref {
public:
    // The whole texture.
    static SpriteFrame* create(Texture* texture) { return createObject<SpriteFrame>(texture); }

    // Points. The last value is always 1 and unused.
    static SpriteFrame* create(Texture* texture, const Rect& rect, float unused = 1) {
        return createObject<SpriteFrame>(texture, rect, unused);
    }
    static SpriteFrame* create(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                               Size originalSize) {
        return createObject<SpriteFrame>(texture, rect, rotated, offset, originalSize);
    }
    static SpriteFrame* create(const std::string& file, const Rect& rect);

    // From a record of a sheet: "x", "y", "w", "h" in pixels from the texture's top left; "rotated",
    // "offsetX", "offsetY", "sourceW" and "sourceH" may be missing. Null when it lies outside the texture.
    static SpriteFrame* create(Texture* texture, const ValueMap& record);

    // Null texture: false.
    bool init(Texture* texture);
    bool init(Texture* texture, const Rect& rect, float unused = 1);
    bool init(Texture* texture, const Rect& rect, bool rotated, Vec2 offset, Size originalSize);

    Texture* getTexture() const { return texture_; }
    const Rect& getRect() const { return rect_; }
    Rect getRectInPixels() const;
    bool isRotated() const { return rotated_; }

    // From the centre of the untrimmed box to the centre of the picture, y up.
    Vec2 getOffset() const { return offset_; }
    Vec2 getOffsetInPixels() const;
    Size getOriginalSize() const { return originalSize_; }

    // Where the picture lies in the untrimmed box, from its lower left corner.
    Rect getTrimmedRect() const;

    // Texture coordinate of a place in the upright picture: (0, 0) is its lower left corner, (1, 1) the upper
    // right one.
    Vec2 getTexCoord(Vec2 place) const;

    // The name under which the cache holds it, and its sheet as given when that was added. Empty for others.
    const std::string& getName() const { return name_; }
    void setName(const std::string& name) { name_ = name; }
    const std::string& getSheet() const { return sheet_; }
    void setSheet(const std::string& sheet) { sheet_ = sheet; }

    const std::string& getTextureFile() const { return textureFile_; }
    void setTextureFile(const std::string& file) { textureFile_ = file; }

private:
    RefPtr<Texture> texture_;
    Rect rect_;
    bool rotated_ = false;
    Vec2 offset_;
    Size originalSize_;
    std::string name_, sheet_, textureFile_;
};

}  // namespace engine
