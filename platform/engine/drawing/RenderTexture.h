#pragma once
// Draws nodes into a texture.

#include "engine/base/Color.h"
#include "engine/drawing/GLOwner.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Texture.h"

namespace engine {

// Between `begin` and `end` nodes are visited by hand. Point (0, 0) is then the picture's lower left corner
// and the director's matrix the identity. Usable at any time, also inside another node's `draw`; passes may
// nest.
//
// When the graphics memory is lost the picture is transparent until it is drawn again. Who draws one only
// once is a `GLOwner` and does so in `restore`.
class RenderTexture : public Ref, private GLOwner {
public:
    // Whole points; sides below 1 become 1. There are always 24 bits of depth and 8 of stencil.
    static RenderTexture* create(int width, int height, PixelFormat format = PixelFormat::RGBA8888) {
        return createObject<RenderTexture>(width, height, format);
    }
    ~RenderTexture() override;
    bool init(int width, int height, PixelFormat format);

    void begin(ColorF color = {}, float depth = 1, int stencil = 0);

    // The picture is drawn when this returns.
    void end();

    // Its texture is premultiplied and outlives this object while someone holds it. Its first row is the
    // bottom one: whoever shows it flips it vertically.
    Sprite* getSprite() const { return sprite_; }

private:
    void restore(const GLMaker& make) override;

    RefPtr<Sprite> sprite_;
    unsigned frameBuffer_ = 0, depthStencil_ = 0;
    bool isComplete_ = false;
};

}  // namespace engine
