#pragma once
// What a target is to show, in order: textured triangles, of which neighbours that look alike are drawn in
// one call, and the functions of custom commands between them.

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/drawing/CustomCommand.h"
#include "engine/drawing/Vertex.h"

namespace engine {

class GLProgramState;
class Texture;

struct TriangleLook {
    const Texture* texture;
    GLProgramState* state;
    BlendFunc blend;
};

class DrawList {
public:
    // Copies the vertices and moves the copies; what is handed in stays as it is.
    void add(const TriangleLook& look, const Triangles& triangles, const Mat4& transform);
    void add(const TriangleLook& look, const Quad* quads, int count, const Mat4& transform);

    // The command lives until the list has been drawn.
    void add(const CustomCommand& command);

    // How long the list is. What was added behind a command can be taken back.
    struct Length {
        size_t vertices, indices, batches, calls;

        bool operator==(const Length&) const = default;
    };
    Length length() const { return {vertices_.size(), indices_.size(), batches_.size(), calls_.size()}; }
    void cut(const Length& length);

    // Whether both give the same picture. Textures, program states and commands of a list that was drawn
    // before may be gone.
    bool looksLike(const DrawList& drawn) const;

    struct Counts {
        int drawCalls = 0, vertices = 0;
    };
    Counts draw(const std::function<void(const CustomCommand&)>& run) const;

    double getArea(Size window) const;  // of all triangles within it; a guess for slanted ones at its edges

private:
    // The part of a vertex that GL programs read.
    struct DrawnVertex {
        Vec3 position;
        Color4 color;
        Vec2 texCoord;
        float extra[4];

        bool operator==(const DrawnVertex&) const = default;
    };
    static_assert(sizeof(DrawnVertex) == 40);

    struct Batch {
        unsigned texture;  // GL name
        GLProgramState* state;
        BlendFunc blend;
        uint64_t change;     // the last one of texture and state
        size_t firstVertex;  // where the indices, of 16 bits, count from
        size_t firstIndex;
        size_t indexCount;

        bool operator==(const Batch&) const = default;
    };
    struct Call {
        size_t place;  // the number of batches before it
        CustomCommand::Effect effect;
        const CustomCommand* command;
    };

    uint16_t open(const TriangleLook& look, int vertexCount, int indexCount);
    void copyVertices(const Vertex* vertices, int count, const Mat4& transform);
    void drawBatches(size_t first, size_t end) const;
    static void pointAttributes(size_t start);  // of the vertices in the buffer, in bytes

    std::vector<DrawnVertex> vertices_;
    std::vector<uint16_t> indices_;
    std::vector<Batch> batches_;
    std::vector<Call> calls_;
};

}  // namespace engine
