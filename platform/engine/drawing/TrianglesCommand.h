#pragma once
// Commands that draw textured triangles, or quads as two triangles each, with one program state and blend
// function.

#include "engine/drawing/RenderCommand.h"
#include "engine/drawing/Vertex.h"

namespace engine {

class GLProgramState;
class Texture;

// Draws textured triangles. The renderer applies `modelView` to a copy of the vertices. Without a texture or
// without indices nothing is drawn.
class TrianglesCommand : public RenderCommand {
public:
    TrianglesCommand() : RenderCommand(Type::Triangles) {}

    void init(float globalOrder, Texture* texture, GLProgramState* state, BlendFunc blend,
              const Triangles& triangles, const Mat4& modelView, uint32_t /*flags*/) {
        reset(globalOrder, modelView);
        texture_ = texture;
        state_ = state;
        blend_ = blend;
        triangles_ = triangles;
    }

    Texture* getTexture() const { return texture_; }
    GLProgramState* getProgramState() const { return state_; }
    BlendFunc getBlendFunc() const { return blend_; }
    const Triangles& getTriangles() const { return triangles_; }

private:
    Texture* texture_ = nullptr;
    GLProgramState* state_ = nullptr;
    BlendFunc blend_;
    Triangles triangles_;
};

class QuadCommand : public RenderCommand {
public:
    QuadCommand() : RenderCommand(Type::Quads) {}

    void init(float globalOrder, Texture* texture, GLProgramState* state, BlendFunc blend, Quad* quads,
              int count, const Mat4& modelView, uint32_t /*flags*/) {
        reset(globalOrder, modelView);
        texture_ = texture;
        state_ = state;
        blend_ = blend;
        quads_ = quads;
        count_ = count;
    }

    Texture* getTexture() const { return texture_; }
    GLProgramState* getProgramState() const { return state_; }
    BlendFunc getBlendFunc() const { return blend_; }
    Quad* getQuads() const { return quads_; }
    int getCount() const { return count_; }

private:
    Texture* texture_ = nullptr;
    GLProgramState* state_ = nullptr;
    BlendFunc blend_;
    Quad* quads_ = nullptr;
    int count_ = 0;
};

}  // namespace engine
