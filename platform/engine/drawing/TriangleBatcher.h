#pragma once
// Gathers textured triangles in one buffer and draws neighbours that look alike in one call.

#include <cstdint>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/drawing/Vertex.h"

namespace engine {

class GLProgramState;
class Texture;

struct TriangleLook {
    unsigned texture = 0;  // GL name
    GLProgramState* state = nullptr;
    BlendFunc blend;

    bool operator==(const TriangleLook&) const = default;
};

class TriangleBatcher {
public:
    // Copies the vertices and moves the copies; what is handed in stays as it is.
    void add(const TriangleLook& look, const Triangles& triangles, const Mat4& transform);
    void add(const TriangleLook& look, const Quad* quads, int count, const Mat4& transform);

    bool isEmpty() const { return batches_.empty(); }

    // Draws everything and forgets it. Counts are those of the calls and vertices of this flush.
    struct Counts {
        int drawCalls = 0, vertices = 0;
    };
    Counts flush();

private:
    // The part of a vertex that GL programs read.
    struct DrawnVertex {
        Vec3 position;
        Color4 color;
        Vec2 texCoord;
        float extra[4];
    };
    static_assert(sizeof(DrawnVertex) == 40);

    struct Batch {
        TriangleLook look;
        size_t firstVertex;  // where the indices, of 16 bits, count from
        size_t firstIndex;
        size_t indexCount;
    };

    uint16_t open(const TriangleLook& look, int vertexCount, int indexCount);
    void copyVertices(const Vertex* vertices, int count, const Mat4& transform);
    static void pointAttributes(size_t firstVertex);

    std::vector<DrawnVertex> vertices_;
    std::vector<uint16_t> indices_;
    std::vector<Batch> batches_;
    unsigned vertexBuffer_ = 0, indexBuffer_ = 0;
};

}  // namespace engine
