#pragma once

#include <string>
#include <vector>

#include "engine/drawing/Sprite.h"

// Fills a shape with a picture that is repeated like tiles. The first tile starts at the top left corner of
// the box around the shape. A tile is as large as the untrimmed picture and always opaque. The node's colour
// and opacity have no effect.
class TiledPolygonSprite : public engine::Sprite {
public:
    static TiledPolygonSprite* create() { return engine::createObject<TiledPolygonSprite>(); }

    // Sets the shape from a file of triangles. When the file is missing, the sprite shows nothing. When the
    // file is damaged, the sprite keeps the shape that it had before.
    void setPbvertsFile(const std::string& name);
    const std::string& getPbvertsFile() const { return file_; }

    using Sprite::setSpriteFrame;
    // Sets the picture. The tiles do not change when the new picture is from the same texture as the old one.
    void setSpriteFrame(engine::SpriteFrame* frame) override;

    void draw(engine::Renderer* renderer, const engine::Mat4& transform, uint32_t flags) override;

private:
    bool readShape();
    void layTiles();

    std::string file_;
    std::vector<engine::Vec2> corners_;
    std::vector<uint16_t> triangles_;  // three indices in `corners_` for each triangle
    engine::RefPtr<engine::SpriteFrame> tile_;

    // The vertices that are drawn. They stay when a damaged file has emptied `corners_` and `triangles_`.
    std::vector<engine::Vertex> vertices_;
    std::vector<uint16_t> indices_;
    engine::TrianglesCommand command_;
};
