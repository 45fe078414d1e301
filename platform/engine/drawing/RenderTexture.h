#pragma once

#include "engine/base/Color.h"
#include "engine/drawing/GLOwner.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Texture.h"

namespace engine {

// A texture that nodes can be drawn into: call their `visit` between `begin` and `end`, at any time, also
// inside another node's `draw` and while another RenderTexture is drawn. The lower left corner is (0, 0).
// When the graphics memory is lost, the picture becomes transparent: a class that draws it only once should
// be a `GLOwner` and draw it in `restore`.
class RenderTexture : public Ref, private GLOwner {
public:
    // Width and height are in points; values below 1 count as 1. The texture also has 24 bits of depth and 8
    // of stencil.
    static RenderTexture* create(int width, int height, PixelFormat format = PixelFormat::RGBA8888) {
        return createObject<RenderTexture>(width, height, format);
    }
    ~RenderTexture() override;
    bool init(int width, int height, PixelFormat format);

    void begin(ColorF color = {}, float depth = 1, int stencil = 0);

    // Draws everything that was visited since `begin`. The picture is complete when this function returns.
    void end();

    // Returns a sprite that shows the picture. The texture is premultiplied and may live longer than this
    // object. The first row of the texture is the bottom one, so the sprite must be flipped vertically.
    Sprite* getSprite() const { return sprite_; }

private:
    void restore(const GLMaker& make) override;

    RefPtr<Sprite> sprite_;
    unsigned frameBuffer_ = 0, depthStencil_ = 0;
    bool isComplete_ = false;
};

}  // namespace engine
