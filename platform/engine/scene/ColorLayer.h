#pragma once
// Layers that fill their content size with one colour or a gradient.

#include <array>

#include "engine/drawing/TextureProtocol.h"
#include "engine/drawing/TrianglesCommand.h"
#include "engine/drawing/Vertex.h"
#include "engine/scene/Layer.h"

namespace engine {

class ColorLayer : public Layer, public BlendProtocol {
public:
    // A layer that is created without a colour is black and fully transparent, until colour and opacity are
    // set.
    static ColorLayer* create() { return createObject<ColorLayer>(); }
    static ColorLayer* create(Color4 color) { return createObject<ColorLayer>(color); }
    static ColorLayer* create(Color4 color, float width, float height) {
        return createObject<ColorLayer>(color, width, height);
    }
    bool init() override { return init(Color4()); }
    bool init(Color4 color);
    bool init(Color4 color, float width, float height);

    void setBlendFunc(BlendFunc blend) override { blend_ = blend; }
    BlendFunc getBlendFunc() const override { return blend_; }

    void draw(Renderer* renderer, const Mat4& transform, uint32_t flags) override;

protected:
    // Returns the colour that a corner shows, not premultiplied. `corner` is (0, 0) at the lower left and (1,
    // 1) at the upper right.
    virtual Color4 cornerColor(Vec2 corner) const;

private:
    BlendFunc blend_ = BlendFunc::straight;
    std::array<Vertex, 4> vertices_;
    TrianglesCommand command_;
};

// A layer whose colour changes gradually from the start colour, which is the node's own, to the end colour.
class GradientLayer : public ColorLayer {
public:
    static GradientLayer* create() { return createObject<GradientLayer>(); }
    bool init() override { return ColorLayer::init(Color4(0, 0, 0, 255)); }

    void setStartColor(Color3 color) { setColor(color); }
    void setEndColor(Color3 color) { endColor_ = color; }

    // `setStartOpacity` and `setEndOpacity` set the opacity of the start colour and of the end colour. Both
    // are multiplied by the opacity of the layer.
    void setStartOpacity(int opacity) { startOpacity_ = static_cast<uint8_t>(opacity); }
    void setEndOpacity(int opacity) { endOpacity_ = static_cast<uint8_t>(opacity); }

    // Sets the direction from the start colour to the end colour. With (0, -1) the start colour is at the
    // top.
    void setVector(Vec2 direction) { direction_ = direction; }

protected:
    Color4 cornerColor(Vec2 corner) const override;

private:
    Color3 endColor_;
    uint8_t startOpacity_ = 255, endOpacity_ = 255;
    Vec2 direction_{0, -1};
};

}  // namespace engine
