#pragma once

#include <GLES2/gl2.h>

#include "engine/base/Color.h"
#include "engine/drawing/Texture.h"

// Returns a point of a texture. Points are counted from the lower left corner of what a node was drawn into
// the texture with.
inline engine::Color4 pixelOf(const engine::Texture* texture, int x, int y) {
    unsigned frameBuffer = 0;
    engine::Color4 pixel;
    glGenFramebuffers(1, &frameBuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture->getName(), 0);
    glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glDeleteFramebuffers(1, &frameBuffer);
    return pixel;
}
