#pragma once

#include <array>
#include <string>

#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/TrianglesCommand.h"
#include "engine/scene/Node.h"

namespace engine {

// Shows a picture whose edges keep their width when the node is stretched. The insets tell how wide the edges
// are, in points of the untrimmed picture; by default each is a third of the picture. When the node is
// smaller than two opposite insets together, both shrink in proportion. Setting a null picture changes
// nothing. Nor does setting a missing file, unless TextureCache has a substitute for it.
class NineSliceSprite : public Node {
public:
    // Makes a node without a picture.
    static NineSliceSprite* create() { return createObject<NineSliceSprite>(); }

    static NineSliceSprite* create(SpriteFrame* frame) { return createObject<NineSliceSprite>(frame); }
    static NineSliceSprite* create(const std::string& file) { return createObject<NineSliceSprite>(file); }
    static NineSliceSprite* createWithFrameName(const std::string& name);

    NineSliceSprite();

    // The `init` functions may be called again at any time. Those that take a picture also give the node the
    // size of the picture. They return false when the picture is missing.
    bool init() override { return true; }
    bool init(SpriteFrame* frame);
    bool init(const std::string& file);

    // Removes the picture. Size and insets stay.
    void reset() { frame_.reset(); }

    void setSpriteFrame(SpriteFrame* frame);  // replaces the picture; size and insets stay
    SpriteFrame* getSpriteFrame() const { return frame_; }

    void setPreferredSize(Size size) { setContentSize(size); }
    Size getPreferredSize() const { return getContentSize(); }
    void setContentSize(Size size) override;

    void setInsetLeft(float points) { setInset(Left, points); }
    void setInsetTop(float points) { setInset(Top, points); }
    void setInsetRight(float points) { setInset(Right, points); }
    void setInsetBottom(float points) { setInset(Bottom, points); }
    float getInsetLeft() const { return getInset(Left); }
    float getInsetTop() const { return getInset(Top); }
    float getInsetRight() const { return getInset(Right); }
    float getInsetBottom() const { return getInset(Bottom); }

    void draw(Renderer* renderer, const Mat4& transform, uint32_t flags) override;

protected:
    void updateColor() override { dirty_ = true; }

private:
    enum Side { Left, Top, Right, Bottom };

    void setInset(Side side, float points);
    float getInset(Side side) const;
    void updateVertices();

    RefPtr<SpriteFrame> frame_;
    // The inset of each `Side`. A negative one means a third of the picture.
    std::array<float, 4> insets_ = {-1, -1, -1, -1};
    bool dirty_ = true;
    std::array<Vertex, 16> vertices_;
    TrianglesCommand command_;
};

}  // namespace engine
