#pragma once
// How a picture lies on a particle.

#include "engine/base/Geometry.h"

namespace engine {
class Texture;
}

namespace KQV {

// The edges are distances from the particle's centre, in halves of its size. Rectangles and offsets for
// `Create` are in points.
struct KQV_PARTICLEQUAD_VERTEX_INFO {
    float left = 1, right = 1, bottom = 1, top = 1;
    engine::Vec2 bottomLeft, bottomRight, topLeft, topRight;  // texture coordinates

    bool operator==(const KQV_PARTICLEQUAD_VERTEX_INFO&) const = default;

    static KQV_PARTICLEQUAD_VERTEX_INFO Create(const engine::Texture* texture, const engine::Rect& rect,
                                               bool rotated, engine::Vec2 offset, engine::Size untrimmedSize);
};

}  // namespace KQV
