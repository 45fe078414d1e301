/*
 * Works out where a trimmed picture lies inside a particle and turns that into quads. The
 * constructor measures the frame once and keeps edge ratios and texture corners. `write` then
 * scales the ratios by the particle's size, turns the corners around the centre and moves them
 * there, so one object serves particles of different sizes.
 */
#include "engine/particles/ParticleFrame.h"

#include <cmath>
#include <numbers>

#include "engine/drawing/SpriteFrame.h"

namespace engine {

ParticleFrame::ParticleFrame(const SpriteFrame& frame)
    : topLeft(frame.getTexCoord({0, 1})),
      bottomLeft(frame.getTexCoord({0, 0})),
      topRight(frame.getTexCoord({1, 1})),
      bottomRight(frame.getTexCoord({1, 0})) {
    const Size box = frame.getOriginalSize();
    const Size picture = frame.getRect().size;
    const Vec2 offset = frame.getOffset();
    if (box.width > 0) {
        // With a box 100 wide, a picture 60 wide and an offset of 10, `left` is 0.4 and `right` is
        // 0.8. A box without width keeps the default of 1.
        left = (picture.width / 2 - offset.x) * 2 / box.width;
        right = (picture.width / 2 + offset.x) * 2 / box.width;
    }
    if (box.height > 0) {
        bottom = (picture.height / 2 - offset.y) * 2 / box.height;
        top = (picture.height / 2 + offset.y) * 2 / box.height;
    }
}

void ParticleFrame::write(Quad& quad, Vec2 center, Size size, float rotation, Color4 color,
                          float depth) const {
    // Negated because the formula below turns counterclockwise for positive angles.
    const float radians = -rotation * std::numbers::pi_v<float> / 180;
    const float cosine = std::cos(radians), sine = std::sin(radians);
    const auto set = [&](Vertex& vertex, float x, float y, Vec2 texCoord) {
        vertex.position = {center.x + x * cosine - y * sine, center.y + x * sine + y * cosine, depth};
        vertex.color = color;
        vertex.texCoord = texCoord;
    };
    const float x1 = -size.width / 2 * left, x2 = size.width / 2 * right;
    const float y1 = -size.height / 2 * bottom, y2 = size.height / 2 * top;
    set(quad.topLeft, x1, y2, topLeft);
    set(quad.bottomLeft, x1, y1, bottomLeft);
    set(quad.topRight, x2, y2, topRight);
    set(quad.bottomRight, x2, y1, bottomRight);
}

}  // namespace engine
