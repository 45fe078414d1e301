#pragma once

#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/base/Value.h"
#include "engine/drawing/Texture.h"

namespace engine {

// Tells where a picture lies in its texture. Sheets hold pictures without their transparent border; `offset`
// tells where the trimmed picture belongs in the untrimmed one. The texture may hold the picture turned
// clockwise by 90 degrees, but width and height are always those of the upright picture.
class SpriteFrame : public Ref {
public:
    // Makes a frame of the whole texture.
    static SpriteFrame* create(Texture* texture) { return createObject<SpriteFrame>(texture); }

    // Makes a frame of a part of the texture. `rect` is counted from the texture's top left.
    static SpriteFrame* create(Texture* texture, const Rect& rect) {
        return createObject<SpriteFrame>(texture, rect);
    }
    static SpriteFrame* create(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                               Size originalSize) {
        return createObject<SpriteFrame>(texture, rect, rotated, offset, originalSize);
    }
    static SpriteFrame* create(const std::string& file, const Rect& rect);

    // Makes a frame from its record in a sheet: "x", "y", "w" and "h" are counted from the texture's top
    // left; "rotated", "offsetX", "offsetY", "sourceW" and "sourceH" may be missing. Returns null when the
    // frame would lie outside the texture.
    static SpriteFrame* create(Texture* texture, const ValueMap& record);

    // Each `init` sets the texture and the part of it that is shown. Returns false if the texture is null.
    bool init(Texture* texture);
    bool init(Texture* texture, const Rect& rect);
    bool init(Texture* texture, const Rect& rect, bool rotated, Vec2 offset, Size originalSize);

    Texture* getTexture() const { return texture_; }
    const Rect& getRect() const { return rect_; }
    bool isRotated() const { return rotated_; }

    // Returns the vector from the centre of the untrimmed picture to the centre of the trimmed one, with y
    // up.
    Vec2 getOffset() const { return offset_; }
    Size getOriginalSize() const { return originalSize_; }

    // Returns where the trimmed picture lies in the untrimmed one, counted from the lower left corner.
    Rect getTrimmedRect() const;

    // Returns the texture coordinate of a place in the upright picture: (0, 0) is its lower left corner, (1,
    // 1) the upper right one.
    Vec2 getTexCoord(Vec2 place) const;

    // `getName` returns the name that the frame has in SpriteFrameCache, `getSheet` the name of the sheet
    // that it comes from. Both are empty for a frame that was never in the cache. A frame that was added to
    // the cache by itself has no sheet.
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
