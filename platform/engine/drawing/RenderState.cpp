/*
 * Turns settings stored as text into GL state. Lookups begin in the object's own map and go
 * outward through `around_`, so an inner setting hides an outer one.
 */
#include "engine/drawing/RenderState.h"

#include <algorithm>
#include <cctype>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/Director.h"

namespace engine {

namespace {

void enable(GLenum what, bool on) {
    on ? glEnable(what) : glDisable(what);
}

}  // namespace

// `around_` is not copied: the copy belongs to no outer object until its owner sets one.
void RenderState::copyStates(const RenderState& other) {
    name_ = other.name_;
    states_ = other.states_;
}

std::string RenderState::find(const std::string& name, const std::string& fallback) const {
    const auto found = states_.find(name);
    if (found != states_.end()) return found->second;
    // The fallback is passed along and used only when the outermost object lacks the setting too.
    return around_ ? around_->find(name, fallback) : fallback;
}

void RenderState::bind() const {
    enable(GL_BLEND, find("blend", "true") == "true");
    // The renderer sets the blend function because it treats the alpha channel separately.
    Director::getInstance()->getRenderer()->applyBlendFunc(
        {blendFactor(find("blendSrc", "ONE")), blendFactor(find("blendDst", "ONE_MINUS_SRC_ALPHA"))});
    enable(GL_DEPTH_TEST, find("depthTest", "false") == "true");
    glDepthMask(find("depthWrite", "true") == "true");
    enable(GL_CULL_FACE, find("cullFace", "false") == "true");
}

uint32_t RenderState::blendFactor(std::string name) {
    static const std::map<std::string, uint32_t> factors = {
        {"ZERO", GL_ZERO},
        {"ONE", GL_ONE},
        {"SRC_COLOR", GL_SRC_COLOR},
        {"ONE_MINUS_SRC_COLOR", GL_ONE_MINUS_SRC_COLOR},
        {"SRC_ALPHA", GL_SRC_ALPHA},
        {"ONE_MINUS_SRC_ALPHA", GL_ONE_MINUS_SRC_ALPHA},
        {"DST_ALPHA", GL_DST_ALPHA},
        {"ONE_MINUS_DST_ALPHA", GL_ONE_MINUS_DST_ALPHA},
        {"DST_COLOR", GL_DST_COLOR},
        {"ONE_MINUS_DST_COLOR", GL_ONE_MINUS_DST_COLOR},
        {"SRC_ALPHA_SATURATE", GL_SRC_ALPHA_SATURATE},
    };
    // The conversion to unsigned char matters: toupper is undefined for negative values other than
    // EOF.
    std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::toupper(c); });
    const auto found = factors.find(name);
    return found == factors.end() ? GL_ONE : found->second;
}

}  // namespace engine
