#pragma once

#include "engine/base/Geometry.h"

namespace engine {
class Texture;
}

namespace KQV {

// Which part of its texture a particle shows, and where the edges of its quad are. The edges are given as
// distances from the particle's centre, where 1 means half the particle's size.
struct KQV_PARTICLEQUAD_VERTEX_INFO {
    float left = 1, right = 1, bottom = 1, top = 1;
    engine::Vec2 bottomLeft, bottomRight, topLeft, topRight;  // texture coordinates

    bool operator==(const KQV_PARTICLEQUAD_VERTEX_INFO&) const = default;

    static KQV_PARTICLEQUAD_VERTEX_INFO Create(const engine::Texture* texture, const engine::Rect& rect,
                                               bool rotated, engine::Vec2 offset, engine::Size untrimmedSize);
};

}  // namespace KQV
