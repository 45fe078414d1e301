#pragma once
// A picture as particles show it: stretched to their size, its trimmed border counted in.

#include "engine/drawing/Vertex.h"

namespace engine {

class SpriteFrame;

struct ParticleFrame {
    // From the particle's middle to the picture's edges, in halves of its size.
    float left = 1, right = 1, bottom = 1, top = 1;

    Vec2 topLeft, bottomLeft, topRight, bottomRight;  // in the texture

    ParticleFrame() = default;
    explicit ParticleFrame(const SpriteFrame& frame);

    // The rotation is in degrees, clockwise.
    void write(Quad& quad, Vec2 center, Size size, float rotation, Color4 color, float depth = 0) const;
};

}  // namespace engine
