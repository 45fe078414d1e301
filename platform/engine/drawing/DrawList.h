#pragma once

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

// Everything that is drawn into one target, in order: textured triangles, and the functions of custom
// commands between them. Successive triangles with the same texture, program state and blend function are
// drawn in one call.
class DrawList {
public:
    // Adds triangles or quads. The list copies their vertices and applies `transform` to the copies.
    void add(const TriangleLook& look, const Triangles& triangles, const Mat4& transform);
    void add(const TriangleLook& look, const Quad* quads, int count, const Mat4& transform);

    // Adds a custom command, which must live until the list has been drawn.
    void add(const CustomCommand& command);

    // The length of the list at some moment. `cut` shortens the list to such a length.
    struct Length {
        size_t vertices, indices, batches, calls;

        bool operator==(const Length&) const = default;
    };
    Length length() const { return {vertices_.size(), indices_.size(), batches_.size(), calls_.size()}; }
    void cut(const Length& length);

    // Returns true only if both lists surely give the same picture. `drawn` was drawn earlier; its textures,
    // program states and commands may have been destroyed since then.
    bool looksLike(const DrawList& drawn) const;

    struct Counts {
        int drawCalls = 0, vertices = 0;
    };
    Counts draw(const std::function<void(const CustomCommand&)>& run) const;

    // Returns the sum of the areas that the triangles cover inside the window, in square points. The sum is
    // an estimate if slanted triangles cross the window's edge.
    double getArea(Size window) const;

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
        unsigned texture;  // the GL name of the texture
        GLProgramState* state;
        BlendFunc blend;
        uint64_t change;     // number of the last change of texture or state; see ChangeNumber.h
        size_t firstVertex;  // the place in `vertices_` from which the indices count
        size_t firstIndex;
        size_t indexCount;

        bool operator==(const Batch&) const = default;
    };
    struct Call {
        size_t place;  // how many batches are drawn before the custom command
        CustomCommand::Effect effect;
        const CustomCommand* command;
    };

    uint16_t open(const TriangleLook& look, int vertexCount, int indexCount);
    void copyVertices(const Vertex* vertices, int count, const Mat4& transform);
    void drawBatches(size_t first, size_t end) const;

    // Tells GL where in the bound buffer the vertices start, in bytes.
    static void pointAttributes(size_t start);

    std::vector<DrawnVertex> vertices_;
    std::vector<uint16_t> indices_;
    std::vector<Batch> batches_;
    std::vector<Call> calls_;
};

}  // namespace engine
