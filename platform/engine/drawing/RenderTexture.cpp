/*
 * Couples a texture with a frame buffer and a combined depth and stencil buffer. `restore` makes
 * the GL objects around the texture that the sprite holds. `begin` and `end` only bracket a
 * renderer pass, so they must be called in pairs; the drawing itself happens in `end`.
 */
#include "engine/drawing/RenderTexture.h"

#include <algorithm>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"

namespace engine {

RenderTexture::~RenderTexture() {
    if (!ownsNames()) return;
    glDeleteFramebuffers(1, &frameBuffer_);
    glDeleteRenderbuffers(1, &depthStencil_);
}

bool RenderTexture::init(int width, int height, PixelFormat format) {
    Texture* const texture =
        createObject<Texture>(std::max(width, 1), std::max(height, 1), nullptr, true, format);
    if (!texture) {
        log("A render texture cannot be %d x %d", width, height);
        return false;
    }
    // The sprite must exist before the GL objects are made, because `restore` takes the texture
    // from it.
    sprite_ = Sprite::create(texture);
    ensure();
    if (!isComplete_) log("The graphics driver cannot draw into a texture of %d x %d", width, height);
    return isComplete_;
}

void RenderTexture::restore(const GLMaker& make) {
    const Texture* const texture = sprite_->getTexture();
    int before = 0;
    // The current frame buffer is remembered and bound again at the end, so that making a texture
    // while something else is being drawn does not redirect that drawing.
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    frameBuffer_ = make.frameBuffer();
    depthStencil_ = make.renderBuffer();
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture->getName(), 0);
    glBindRenderbuffer(GL_RENDERBUFFER, depthStencil_);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8_OES, texture->getPixelsWide(),
                          texture->getPixelsHigh());
    // One buffer serves as both depth and stencil, since its format packs 24 and 8 bits together.
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depthStencil_);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depthStencil_);
    isComplete_ = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(before));
}

void RenderTexture::begin(ColorF color, float depth, int stencil) {
    const Texture* texture = sprite_->getTexture();
    Director* const director = Director::getInstance();
    director->getRenderer()->beginPass(frameBuffer_, texture->getContentSize(), color, depth, stencil);
    director->pushMatrix();
    // The identity matrix places visited nodes relative to the texture's corner, whatever node is
    // being visited around them.
    director->loadMatrix(Mat4());
}

void RenderTexture::end() {
    Director::getInstance()->popMatrix();
    Director::getInstance()->getRenderer()->endPass();
    sprite_->getTexture()->noteChange();
}

}  // namespace engine
