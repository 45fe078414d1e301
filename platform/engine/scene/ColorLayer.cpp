/*
 * Draws a rectangle as two triangles whose corners get their colours from `cornerColor`. The plain
 * layer returns one colour for all corners, while the gradient layer mixes one for each. Positions
 * and colours are worked out again on each draw, so a new size, colour or opacity needs no further
 * call.
 */
#include "engine/scene/ColorLayer.h"

#include <cmath>

#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Texture.h"

namespace engine {

bool ColorLayer::init(Color4 color) {
    if (!Layer::init()) return false;
    setColor({color.r, color.g, color.b});
    setOpacity(color.a);
    return true;
}

bool ColorLayer::init(Color4 color, float width, float height) {
    if (!init(color)) return false;
    setContentSize({width, height});
    return true;
}

Color4 ColorLayer::cornerColor(Vec2) const {
    return Color4(getDisplayedColor(), getDisplayedOpacity());
}

void ColorLayer::draw(Renderer* renderer, const Mat4& transform, uint32_t flags) {
    // Both triangles share the edge from the lower left to the upper right corner.
    static uint16_t indices[] = {0, 1, 2, 3, 2, 1};
    static constexpr Vec2 corners[] = {{0, 1}, {0, 0}, {1, 1}, {1, 0}};
    const Size size = getContentSize();
    for (size_t i = 0; i < vertices_.size(); ++i) {
        vertices_[i].position = {corners[i].x * size.width, corners[i].y * size.height, 0};
        vertices_[i].color = cornerColor(corners[i]);
        vertices_[i].texCoord = corners[i];
    }
    command_.init(getGlobalZOrder(), Texture::getWhite(), getProgramState(), blend_,
                  {vertices_.data(), indices, 4, 6}, transform, flags);
    renderer->addCommand(&command_);
}

// Returns the colour that the gradient has in a corner. Along the direction of the gradient, the first corner
// has the start colour and the last one the end colour.
Color4 GradientLayer::cornerColor(Vec2 corner) const {
    // The largest value that the dot product below can reach, so `t` stays from 0 to 1. For (1, 1)
    // it is 2: the lower left corner gets 0, the upper left 0.5 and the upper right 1. Without a
    // direction, the start colour fills the layer.
    const float reach = std::abs(direction_.x) + std::abs(direction_.y);
    const Vec2 fromMiddle = corner * 2 - Vec2(1, 1);
    const float t = reach > 0 ? (1 + fromMiddle.dot(direction_) / reach) / 2 : 0;

    const Node* parent = getParent();
    const bool shaded = parent && parent->isCascadeColorEnabled();
    // The displayed colour already contains the parent's, but `endColor_` does not, so it is
    // shaded here: 200 under a shade of 128 gives 100.
    const Color3 shade = shaded ? parent->getDisplayedColor() : Color3::white;
    const Color3 start = getDisplayedColor();
    const auto mix = [t](int from, int to) {
        return static_cast<uint8_t>(std::lround(from + (to - from) * t));
    };
    return {mix(start.r, endColor_.r * shade.r / 255), mix(start.g, endColor_.g * shade.g / 255),
            mix(start.b, endColor_.b * shade.b / 255),
            static_cast<uint8_t>(mix(startOpacity_, endOpacity_) * getDisplayedOpacity() / 255)};
}

}  // namespace engine
