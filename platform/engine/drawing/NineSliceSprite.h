#pragma once
// A picture stretched to any size: the corners keep theirs, edges stretch one way, the middle both.

#include <vector>

#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/TrianglesCommand.h"
#include "engine/scene/Node.h"

namespace engine {

// Insets are points of the untrimmed picture, a third of each side until set. Where the size is smaller than
// two insets together, these shrink in proportion.
class NineSliceSprite : public Node {
public:
    static NineSliceSprite* create() { return createObject<NineSliceSprite>(); }  // draws nothing yet
    static NineSliceSprite* create(SpriteFrame* frame) { return createObject<NineSliceSprite>(frame); }
    static NineSliceSprite* create(const std::string& file) { return createObject<NineSliceSprite>(file); }
    static NineSliceSprite* createWithFrameName(const std::string& name);

    NineSliceSprite();

    // Again at any time. False, and unchanged, when the picture cannot be had.
    bool init() override { return true; }
    bool init(SpriteFrame* frame);
    bool init(const std::string& file);

    // Draws nothing from now on; size and insets stay.
    void reset();

    void setSpriteFrame(SpriteFrame* frame);  // size and insets stay; null: unchanged
    SpriteFrame* getSpriteFrame() const { return frame_; }

    void setPreferredSize(Size size) { setContentSize(size); }
    Size getPreferredSize() const { return getContentSize(); }
    void setContentSize(Size size) override;

    void setInsetLeft(float points);
    void setInsetTop(float points);
    void setInsetRight(float points);
    void setInsetBottom(float points);
    float getInsetLeft() const;
    float getInsetTop() const;
    float getInsetRight() const;
    float getInsetBottom() const;

    void setOpacityModifyRGB(bool modify) override;
    bool isOpacityModifyRGB() const override { return opacityModifiesColor_; }

    void draw(Renderer* renderer, const Mat4& transform, uint32_t flags) override;

protected:
    void updateColor() override;

private:
    void updateVertices();

    RefPtr<SpriteFrame> frame_;
    float left_ = -1, top_ = -1, right_ = -1, bottom_ = -1;  // below 0: not set
    bool opacityModifiesColor_ = true;
    bool dirty_ = true;
    std::vector<Vertex> vertices_;
    std::vector<uint16_t> indices_;
    TrianglesCommand command_;
};

}  // namespace engine
