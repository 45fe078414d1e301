#pragma once
// Fills a shape with its picture, repeated like tiles.

#include <string>
#include <vector>

#include "engine/drawing/Sprite.h"

// The first tile starts at the top left corner of the box round the shape. A tile is as large as the
// untrimmed picture and always opaque; colour and opacity of the node do not count.
class TiledPolygonSprite : public engine::Sprite {
public:
    static TiledPolygonSprite* create() { return engine::createObject<TiledPolygonSprite>(); }

    // The shape: a file of triangles. A damaged one leaves what is shown, a missing one shows nothing.
    void setPbvertsFile(const std::string& name);
    const std::string& getPbvertsFile() const { return file_; }

    // The tiles stay as they are when the picture is another one of the same texture.
    using Sprite::setSpriteFrame;
    void setSpriteFrame(engine::SpriteFrame* frame) override;

    void draw(engine::Renderer* renderer, const engine::Mat4& transform, uint32_t flags) override;

private:
    bool readShape();
    void layTiles();

    std::string file_;
    std::vector<engine::Vec2> corners_;
    std::vector<uint16_t> triangles_;  // three corners each
    engine::RefPtr<engine::SpriteFrame> tile_;

    // As drawn: they stay when a damaged file has emptied the shape.
    std::vector<engine::Vertex> vertices_;
    std::vector<uint16_t> indices_;
    engine::TrianglesCommand command_;
};
