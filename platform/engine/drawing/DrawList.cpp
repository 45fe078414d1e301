/*
 * Gathers triangles and custom commands in flat arrays and later draws them with one GL call per
 * batch. Adding triangles first calls `open`, which continues or starts a batch, and then appends
 * indices and transformed vertices. A custom command only records how many batches precede it, and
 * that place also keeps later triangles out of the earlier batch. `draw` walks these places and
 * uploads and draws the batches between them. `looksLike` compares the same arrays with those of
 * an earlier list.
 */
#include "engine/drawing/DrawList.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/GLOwner.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Texture.h"
#include "engine/scene/Director.h"

namespace engine {

namespace {

// A 16-bit index reaches the vertices 0 to 65535 counted from the start of its batch's range.
constexpr size_t indexLimit = 65536;

const void* byteOffset(size_t bytes) {
    return reinterpret_cast<const void*>(bytes);
}

// The GL buffers that all lists share. Each list fills them with its own content.
struct Buffers : GLOwner {
    unsigned vertices = 0, indices = 0;

    void restore(const GLMaker& make) override {
        vertices = make.buffer();
        indices = make.buffer();
    }
};

}  // namespace

void DrawList::add(const TriangleLook& look, const Triangles& triangles, const Mat4& transform) {
    // Must come before `copyVertices`, because `open` takes the present end of `vertices_` as the
    // place of the new vertices.
    const uint16_t first = open(look, triangles.vertexCount, triangles.indexCount);
    for (int i = 0; i < triangles.indexCount; ++i)
        indices_.push_back(static_cast<uint16_t>(first + triangles.indices[i]));
    copyVertices(triangles.vertices, triangles.vertexCount, transform);
}

void DrawList::add(const TriangleLook& look, const Quad* quads, int count, const Mat4& transform) {
    count = std::min(count, maxQuadsInCommand);
    const uint16_t first = open(look, count * 4, count * 6);
    for (int quad = 0; quad < count; ++quad) {
        // Two triangles that share the edge between corners 1 and 2. With `first` = 8, quad 2 gets
        // the indices 16, 17, 18 and 19, 18, 17.
        for (const int corner : {0, 1, 2, 3, 2, 1})
            indices_.push_back(static_cast<uint16_t>(first + quad * 4 + corner));
    }
    copyVertices(&quads->topLeft, count * 4, transform);
}

void DrawList::add(const CustomCommand& command) {
    calls_.push_back({batches_.size(), command.effect, &command});
}

void DrawList::cut(const Length& length) {
    // The index count of the last remaining batch is not reduced. The length must therefore come
    // from a moment after which no triangles joined that batch, such as just before a custom
    // command was added.
    vertices_.resize(length.vertices);
    indices_.resize(length.indices);
    batches_.resize(length.batches);
    calls_.resize(length.calls);
}

// Prepares the list for triangles with this look: they join the last batch if possible, and otherwise a new
// one. Returns the index that their first vertex gets.
uint16_t DrawList::open(const TriangleLook& look, int vertexCount, int indexCount) {
    // True if the list has no batch yet or none since the last custom command. Joining an older
    // batch would draw the triangles before that command.
    const bool startsAnew = batches_.size() == (calls_.empty() ? 0 : calls_.back().place);
    const size_t base = startsAnew ? vertices_.size() : batches_.back().firstVertex;
    // With base 0 and 65530 vertices present, 10 more would make 65540, so a new range starts at
    // vertex 65530 and its indices begin at 0 again. If only the look differs, the new batch keeps
    // the old base.
    const bool fits = vertices_.size() - base + static_cast<size_t>(vertexCount) <= indexLimit;
    const size_t first = fits ? base : vertices_.size();
    const auto looksAlike = [&look](const Batch& batch) {
        return batch.texture == look.texture->getName() && batch.state == look.state &&
               batch.blend == look.blend;
    };
    if (startsAnew || !fits || !looksAlike(batches_.back())) {
        // The newer of the two changes is stored, so `looksLike` notices when the texture or the
        // state has changed between two lists that are otherwise equal.
        const uint64_t change = std::max(look.texture->getLastChange(), look.state->getLastChange());
        batches_.push_back(
            {look.texture->getName(), look.state, look.blend, change, first, indices_.size(), 0});
    }
    batches_.back().indexCount += static_cast<size_t>(indexCount);
    return static_cast<uint16_t>(vertices_.size() - first);
}

void DrawList::copyVertices(const Vertex* vertices, int count, const Mat4& transform) {
    const size_t first = vertices_.size();
    vertices_.resize(first + static_cast<size_t>(count));
    DrawnVertex* drawn = vertices_.data() + first;
    for (int i = 0; i < count; ++i) {
        // Copies only the first 40 bytes of each vertex, so `Vertex` must begin with the same
        // fields in the same order as `DrawnVertex`. The position is then replaced by the
        // transformed one.
        std::memcpy(static_cast<void*>(&drawn[i]), &vertices[i], sizeof(DrawnVertex));
        drawn[i].position = transform.transformPoint(vertices[i].position);
    }
}

bool DrawList::looksLike(const DrawList& drawn) const {
    // Pointers to commands are not compared, and those to program states are compared but not
    // followed, as their objects may be gone. An unknown effect makes the lists differ even when
    // both have it.
    const auto sameCall = [](const Call& a, const Call& b) {
        return a.place == b.place && a.effect == b.effect && a.effect != CustomCommand::Effect::Unknown;
    };
    return batches_ == drawn.batches_ && indices_ == drawn.indices_ && vertices_ == drawn.vertices_ &&
           std::equal(calls_.begin(), calls_.end(), drawn.calls_.begin(), drawn.calls_.end(), sameCall);
}

DrawList::Counts DrawList::draw(const std::function<void(const CustomCommand&)>& run) const {
    size_t next = 0;
    for (const Call& call : calls_) {
        // With 6 batches and commands at the places 2, 2 and 5, this draws batches 0 and 1, then
        // nothing, then 2 to 4; the call after the loop draws batch 5.
        drawBatches(std::exchange(next, call.place), call.place);
        run(*call.command);
    }
    drawBatches(next, batches_.size());
    return {static_cast<int>(batches_.size()), static_cast<int>(vertices_.size())};
}

double DrawList::getArea(Size window) const {
    double area = 0;
    for (const Batch& batch : batches_) {
        for (size_t i = batch.firstIndex; i < batch.firstIndex + batch.indexCount; i += 3) {
            const auto corner = [&](size_t number) {
                const Vec3 place = vertices_[batch.firstVertex + indices_[i + number]].position;
                // Corners outside are moved to the window's edge. The triangle (0, 0), (10, 0),
                // (0, 10) has the area 50; in a window 5 wide it counts as 25, although 37.5 of it
                // is visible.
                return Vec2(std::clamp(place.x, 0.f, window.width), std::clamp(place.y, 0.f, window.height));
            };
            const Vec2 one = corner(1) - corner(0), other = corner(2) - corner(0);
            area += std::abs(one.x * other.y - one.y * other.x) / 2;
        }
    }
    return area;
}

// Draws the batches from `first` up to but not including `end`. Uploads only the vertices of these batches,
// because a custom command between two calls may draw another list, which overwrites the same buffers.
void DrawList::drawBatches(size_t first, size_t end) const {
    // Without this, two adjacent custom commands or an empty list would lead to reading a batch
    // that may not exist.
    if (first == end) return;
    static const auto& buffers = *new Buffers;
    buffers.ensure();
    const size_t firstVertex = batches_[first].firstVertex, firstIndex = batches_[first].firstIndex;
    // `end` is the place of a custom command or the end of the list. The batch after a command
    // always starts a new vertex range, so its `firstVertex` is where the vertices of this part
    // end.
    const size_t vertexEnd = end < batches_.size() ? batches_[end].firstVertex : vertices_.size();
    const size_t indexEnd = batches_[end - 1].firstIndex + batches_[end - 1].indexCount;
    // The element buffer binding belongs to the bound vertex array, so array 0 has to be bound
    // before the index buffer.
    GLContext::bindVertexArray(0);
    glBindBuffer(GL_ARRAY_BUFFER, buffers.vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>((vertexEnd - firstVertex) * sizeof(DrawnVertex)),
                 &vertices_[firstVertex], GL_STREAM_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers.indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>((indexEnd - firstIndex) * sizeof(uint16_t)),
                 &indices_[firstIndex], GL_STREAM_DRAW);

    Renderer* const renderer = Director::getInstance()->getRenderer();
    for (size_t i = first; i < end; ++i) {
        const Batch& batch = batches_[i];
        // Batches with the same base share the attribute pointers. The offset is relative to
        // `firstVertex`, because the buffer holds only this part of the list.
        if (i == first || batch.firstVertex != batches_[i - 1].firstVertex)
            pointAttributes((batch.firstVertex - firstVertex) * sizeof(DrawnVertex));
        // The matrix is the identity because the vertices were already transformed when they were
        // added.
        if (i == first || batch.state != batches_[i - 1].state) batch.state->apply(Mat4());
        glBindTexture(GL_TEXTURE_2D, batch.texture);
        if (batch.blend == BlendFunc{GL_ONE, GL_ZERO}) {
            glDisable(GL_BLEND);
        } else {
            glEnable(GL_BLEND);
            renderer->applyBlendFunc(batch.blend);
        }
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.indexCount), GL_UNSIGNED_SHORT,
                       byteOffset((batch.firstIndex - firstIndex) * sizeof(uint16_t)));
    }
    // Custom commands may run next and expect no bound buffers; blending is switched on again in
    // case the last batch was opaque.
    glEnable(GL_BLEND);
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
}

void DrawList::pointAttributes(size_t start) {
    constexpr int stride = sizeof(DrawnVertex);
    glVertexAttribPointer(GLProgram::Position, 3, GL_FLOAT, GL_FALSE, stride, byteOffset(start));
    // GL_TRUE scales the colour bytes to the range 0 to 1, so 255 becomes 1. For a start at vertex
    // 100, the positions begin at byte 4000 and the colours at 4012.
    glVertexAttribPointer(GLProgram::Color, 4, GL_UNSIGNED_BYTE, GL_TRUE, stride,
                          byteOffset(start + offsetof(DrawnVertex, color)));
    glVertexAttribPointer(GLProgram::TexCoord, 2, GL_FLOAT, GL_FALSE, stride,
                          byteOffset(start + offsetof(DrawnVertex, texCoord)));
    glVertexAttribPointer(GLProgram::Extra, 4, GL_FLOAT, GL_FALSE, stride,
                          byteOffset(start + offsetof(DrawnVertex, extra)));
}

}  // namespace engine
