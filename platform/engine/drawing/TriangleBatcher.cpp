/*
 * Joins the triangles and quads of successive `add` calls in shared vertex and index arrays and
 * sends them to GL together. Both `add` methods first call `open`, which continues the last batch
 * or begins one, and then append indices that count from the batch's first vertex, and transformed
 * copies of the vertices. `flush` uploads both arrays once, makes one draw call for each batch in
 * the order of adding, and empties the arrays. Only the two GL buffers are kept for the next
 * round.
 */
#include "engine/drawing/TriangleBatcher.h"

#include <algorithm>
#include <cstring>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/Director.h"

namespace engine {

namespace {

constexpr size_t indexLimit = 65536;

const void* byteOffset(size_t bytes) {
    return reinterpret_cast<const void*>(bytes);
}

}  // namespace

void TriangleBatcher::add(const TriangleLook& look, const Triangles& triangles, const Mat4& transform) {
    // `open` must run before anything is appended, because it takes the start of a batch and the
    // returned number from the present sizes of the arrays.
    const uint16_t first = open(look, triangles.vertexCount, triangles.indexCount);
    for (int i = 0; i < triangles.indexCount; ++i)
        indices_.push_back(static_cast<uint16_t>(first + triangles.indices[i]));
    copyVertices(triangles.vertices, triangles.vertexCount, transform);
}

void TriangleBatcher::add(const TriangleLook& look, const Quad* quads, int count, const Mat4& transform) {
    // Quads beyond the limit are left out: 16384 quads have 65536 vertices, which is all that one
    // batch can address.
    count = std::min(count, maxQuadsInCommand);
    const uint16_t first = open(look, count * 4, count * 6);
    for (int quad = 0; quad < count; ++quad) {
        for (const int corner : {0, 1, 2, 3, 2, 1})
            indices_.push_back(static_cast<uint16_t>(first + quad * 4 + corner));
    }
    copyVertices(&quads->topLeft, count * 4, transform);
}

// Makes room in the last batch or begins a new one. Gives the number of the first new vertex in it.
uint16_t TriangleBatcher::open(const TriangleLook& look, int vertexCount, int indexCount) {
    const size_t base = batches_.empty() ? 0 : batches_.back().firstVertex;
    // With 65532 vertices since `base`, one more quad gives 65536 and still fits, its last vertex
    // being number 65535. The quad after that begins a new batch and counts from 0 again.
    const bool fits = vertices_.size() - base + static_cast<size_t>(vertexCount) <= indexLimit;
    const size_t first = fits ? base : vertices_.size();
    // A batch that begins only because the look differs keeps the old `firstVertex`, so `flush`
    // need not set the attributes again for it.
    if (!fits || batches_.empty() || batches_.back().look != look)
        batches_.push_back({look, first, indices_.size(), 0});
    batches_.back().indexCount += static_cast<size_t>(indexCount);
    return static_cast<uint16_t>(vertices_.size() - first);
}

void TriangleBatcher::copyVertices(const Vertex* vertices, int count, const Mat4& transform) {
    const size_t first = vertices_.size();
    vertices_.resize(first + static_cast<size_t>(count));
    DrawnVertex* drawn = vertices_.data() + first;
    for (int i = 0; i < count; ++i) {
        // Copies the leading 40 bytes of the vertex, which `DrawnVertex` mirrors, and then
        // overwrites the position. Since the transform is applied here, requests with different
        // transforms can share a batch.
        std::memcpy(static_cast<void*>(&drawn[i]), &vertices[i], sizeof(DrawnVertex));
        drawn[i].position = transform.transformPoint(vertices[i].position);
    }
}

void TriangleBatcher::pointAttributes(size_t firstVertex) {
    constexpr int stride = sizeof(DrawnVertex);
    // `glDrawElements` adds no offset to the indices, so the attributes themselves are moved to
    // the batch's first vertex. For vertex 65536 that is 65536 * 40 = 2621440 bytes into the bound
    // buffer.
    const size_t base = firstVertex * stride;
    glVertexAttribPointer(GLProgram::Position, 3, GL_FLOAT, GL_FALSE, stride, byteOffset(base));
    glVertexAttribPointer(GLProgram::Color, 4, GL_UNSIGNED_BYTE, GL_TRUE, stride,
                          byteOffset(base + offsetof(DrawnVertex, color)));
    glVertexAttribPointer(GLProgram::TexCoord, 2, GL_FLOAT, GL_FALSE, stride,
                          byteOffset(base + offsetof(DrawnVertex, texCoord)));
    glVertexAttribPointer(GLProgram::Extra, 4, GL_FLOAT, GL_FALSE, stride,
                          byteOffset(base + offsetof(DrawnVertex, extra)));
}

TriangleBatcher::Counts TriangleBatcher::flush() {
    if (batches_.empty()) return {};
    if (vertexBuffer_ == 0) {
        glGenBuffers(1, &vertexBuffer_);
        glGenBuffers(1, &indexBuffer_);
    }
    // The binding of the index buffer is part of the bound vertex array object, so this comes
    // before the buffers are bound.
    GLContext::bindVertexArray(0);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices_.size() * sizeof(DrawnVertex)),
                 vertices_.data(), GL_STREAM_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices_.size() * sizeof(uint16_t)),
                 indices_.data(), GL_STREAM_DRAW);

    Renderer* const renderer = Director::getInstance()->getRenderer();
    const GLProgramState* state = nullptr;
    for (const Batch& batch : batches_) {
        // The test for the first batch has to come first, as that one has no predecessor to
        // compare with.
        if (&batch == &batches_.front() || batch.firstVertex != (&batch - 1)->firstVertex)
            pointAttributes(batch.firstVertex);
        // The positions are transformed already, so the state gets a default matrix and not that
        // of a command.
        if (batch.look.state != state) batch.look.state->apply(Mat4());
        state = batch.look.state;
        glBindTexture(GL_TEXTURE_2D, batch.look.texture);
        renderer->applyBlendFunc(batch.look.blend);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.indexCount), GL_UNSIGNED_SHORT,
                       byteOffset(batch.firstIndex * sizeof(uint16_t)));
    }
    const Counts counts{static_cast<int>(batches_.size()), static_cast<int>(vertices_.size())};
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
    vertices_.clear();
    indices_.clear();
    batches_.clear();
    return counts;
}

}  // namespace engine
