#pragma once
// The vertices that nodes hand to the renderer. GL programs read the first 40 bytes of each: position,
// colour, texture coordinate and `extra`.

#include <cstddef>
#include <cstdint>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"

namespace engine {

struct Vertex {
    Vec3 position;
    Color4 color;
    Vec2 texCoord;
    float extra[4] = {};
    float unused[12] = {};
};
static_assert(sizeof(Vertex) == 88 && offsetof(Vertex, color) == 12 && offsetof(Vertex, texCoord) == 16 &&
              offsetof(Vertex, extra) == 24);

struct Quad {
    Vertex topLeft, bottomLeft, topRight, bottomRight;
};
static_assert(sizeof(Quad) == 352);

// The most quads that 16-bit indices reach. The indices of quad q are 4q, 4q+1, 4q+2, 4q+3, 4q+2, 4q+1.
inline constexpr int maxQuadsInCommand = 16384;

struct Triangles {
    Vertex* vertices = nullptr;
    uint16_t* indices = nullptr;
    int vertexCount = 0;
    int indexCount = 0;
};

}  // namespace engine
