#pragma once

#include "engine/drawing/Vertex.h"

namespace engine {

class SpriteFrame;

// The picture of a particle. It is stretched to the particle's size, which includes the transparent border
// that a sheet has trimmed off.
struct ParticleFrame {
    // How far the picture's edges are from the particle's middle; 1 is half the particle's size.
    float left = 1, right = 1, bottom = 1, top = 1;

    Vec2 topLeft, bottomLeft, topRight, bottomRight;  // the picture's corners in the texture

    ParticleFrame() = default;
    explicit ParticleFrame(const SpriteFrame& frame);

    // Writes the quad of one particle. `rotation` is in degrees, clockwise.
    void write(Quad& quad, Vec2 center, Size size, float rotation, Color4 color, float depth = 0) const;
};

}  // namespace engine
