/*
 * Lays a repeated picture over a shape made of triangles. The shape and the picture may arrive in
 * either order: each setter calls `layTiles`, which waits for both and then computes vertices
 * whose texture coordinates count tiles. The fragment shader turns these counts into places inside
 * the frame's region of the texture. `draw` uses only the finished `vertices_` and `indices_`,
 * which are kept apart from the shape as it was read.
 */
#include "engine_ext/TiledPolygonSprite.h"

#include <algorithm>
#include <limits>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/GLProgramCache.h"
#include "engine/drawing/LogOnce.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/FileUtils.h"
#include "engine_ext/FrameRegion.h"
#include "engine_ext/TriangleFile.pb.h"

using namespace engine;

namespace {

constexpr size_t cornerLimit = 65536;  // the most corners that indices of 16 bits can number

// `fract` keeps the part of a coordinate after the point, so 2.25 and 0.25 show the same place in
// the tile. The size and offset then map it into the frame's part of the texture.
const char* const tilesText = R"(
varying BEST_PRECISION vec2 v_texCoord;
uniform BEST_PRECISION vec2 u_texRectOffset;
uniform BEST_PRECISION vec2 u_texRectSize;
void main() {
    gl_FragColor = vec4(texture2D(u_texture, fract(v_texCoord) * u_texRectSize + u_texRectOffset).rgb, 1.0);
}
)";

GLProgram* tilesProgram() {
    constexpr const char* key = "tiles";
    GLProgramCache* const cache = GLProgramCache::getInstance();
    if (!cache->find(key)) cache->add(GLProgram::create(GLProgram::vertexTextNoModelView, tilesText), key);
    return cache->find(key);
}

}  // namespace

void TiledPolygonSprite::setPbvertsFile(const std::string& name) {
    if (name == file_) return;
    // The name is stored before reading because `readShape` takes it from `file_`. Setting the
    // same name again does not read the file again, even after a failure.
    file_ = name;
    corners_.clear();
    triangles_.clear();
    if (!FileUtils::getInstance()->fileExists(name)) {
        vertices_.clear();
        indices_.clear();
    } else if (readShape()) {
        layTiles();
    } else {
        logOnce("Damaged triangle file " + name);
    }
}

bool TiledPolygonSprite::readShape() {
    const Data content = FileUtils::getInstance()->readBytes(file_);
    PrototTriangle::TriangleInfo shape;
    if (content.isNull() || !shape.ParseFromArray(content.bytes(), static_cast<int>(content.size())))
        return false;
    // Two numbers make a corner, so 7 numbers give 3 corners and the last number is ignored.
    const size_t count = std::min(static_cast<size_t>(shape.vertexcoords_size()) / 2, cornerLimit);
    for (const int index : shape.vertexindex()) {
        // All indices are checked before anything is stored, so a failed read leaves `corners_`
        // and `triangles_` as empty as the caller made them.
        if (index < 0 || static_cast<size_t>(index) >= count) return false;
    }
    for (int i = 0; i < static_cast<int>(count); ++i)
        corners_.emplace_back(shape.vertexcoords(2 * i), shape.vertexcoords(2 * i + 1));
    triangles_.assign(shape.vertexindex().begin(), shape.vertexindex().end());
    // Drops an incomplete triangle at the end: 8 indices become 6.
    triangles_.resize(triangles_.size() / 3 * 3);
    return true;
}

void TiledPolygonSprite::setSpriteFrame(SpriteFrame* frame) {
    if (!frame) return;
    holdFrame(frame);
    if (tile_ && tile_->getTexture()->isSamePicture(*frame->getTexture())) return;
    tile_ = frame;
    frame->getTexture()->setParameters({.wrapS = GL_REPEAT, .wrapT = GL_REPEAT});
    layTiles();
}

// Covers the shape with tiles. Does nothing until there are both a shape and a picture.
void TiledPolygonSprite::layTiles() {
    if (!tile_ || corners_.empty()) return;
    const Size size = tile_->getOriginalSize();
    // The start values are extremes, so the first corner replaces both. The top is the largest y.
    float left = std::numeric_limits<float>::max(), top = std::numeric_limits<float>::lowest();
    for (const Vec2 corner : corners_) {
        left = std::min(left, corner.x);
        top = std::max(top, corner.y);
    }
    vertices_.clear();
    for (const Vec2 corner : corners_) {
        // With left 10, top 200 and a tile of 50 × 40, the corner (110, 120) gets (2, 2): two
        // tiles to the right and two down.
        const Vec2 place((corner.x - left) / size.width, (top - corner.y) / size.height);
        Vertex& vertex = vertices_.emplace_back();
        vertex.position = {corner.x, corner.y, 0};
        // For a rotated frame the axes swap: (2, 1) becomes (-1, 2). Negative numbers do no harm,
        // since `fract(-0.25)` is 0.75.
        vertex.texCoord = tile_->isRotated() ? Vec2(-place.y, place.x) : place;
    }
    indices_ = triangles_;
    if (!Node::getProgramState()) setProgramState(GLProgramState::create(tilesProgram()));
}

void TiledPolygonSprite::draw(Renderer* renderer, const Mat4& transform, uint32_t flags) {
    // Indices are filled only in `layTiles`, which needs a picture, so `tile_` is not null below
    // this line.
    if (indices_.empty()) return;
    stepMaterial(false);
    GLProgramState* const state = getProgramState();
    if (!state) return;

    // The renderer has already transformed the vertices when the shader gets them.
    state->setUniformMat4("u_modelview", Mat4());
    setTextureRegion(*state, *tile_);
    command_.init(getGlobalZOrder(), tile_->getTexture(), state, getBlendFunc(),
                  {vertices_.data(), indices_.data(), static_cast<int>(vertices_.size()),
                   static_cast<int>(indices_.size())},
                  transform, flags);
    // The renderer gets the address of the command, which is a member and so outlives this call.
    renderer->addCommand(&command_);
}
