#pragma once

#include <vector>

#include "engine/drawing/TextureProtocol.h"
#include "engine/drawing/TrianglesCommand.h"
#include "engine/scene/Node.h"

namespace engine {

// Draws lines and filled shapes. They stay until `clear` is called; later ones cover earlier ones. Colours
// are given without premultiplied alpha. When the node is used as a stencil, fully transparent shapes count
// as well.
class DrawNode : public Node, public BlendProtocol {
public:
    static DrawNode* create(float lineWidth = 2) { return createObject<DrawNode>(lineWidth); }
    using Node::init;
    bool init(float lineWidth);

    // `drawLine`, `drawRect` and `drawOutline` draw lines of the width that was given to `create`. An outline
    // also joins its last point to its first.
    void drawLine(Vec2 from, Vec2 to, ColorF color);
    void drawRect(Vec2 corner, Vec2 opposite, ColorF color);
    void drawOutline(const std::vector<Vec2>& points, ColorF color);

    // Draws a line with round ends, 2 × radius wide.
    void drawSegment(Vec2 from, Vec2 to, float radius, ColorF color);

    void drawDot(Vec2 center, float radius, ColorF color);
    void drawSolidRect(Vec2 corner, Vec2 opposite, ColorF color);
    void drawTriangle(Vec2 a, Vec2 b, Vec2 c, ColorF color);
    void drawSolidPolygon(const std::vector<Vec2>& points, ColorF color);  // fills a convex polygon

    // Draws a filled convex polygon and its border. Half of the border lies inside the polygon's edge and
    // half outside. A width of 0 means no border.
    void drawPolygon(const std::vector<Vec2>& points, ColorF fill, float borderWidth, ColorF border);

    void clear();

    void setBlendFunc(BlendFunc blend) override { blend_ = blend; }
    BlendFunc getBlendFunc() const override { return blend_; }

    void draw(Renderer* renderer, const Mat4& transform, uint32_t flags) override;

protected:
    void updateColor() override { colorDirty_ = true; }

private:
    void addTriangle(Vec2 a, Vec2 b, Vec2 c, Color4 color);
    void addBorder(const std::vector<Vec2>& points, float width, Color4 color);
    void tint();

    float lineWidth_ = 2;
    BlendFunc blend_ = BlendFunc::straight;
    std::vector<Vertex> vertices_;  // the corners of the triangles, three for each
    std::vector<Color4> colors_;    // the colour of each triangle, without the node's colour and opacity
    bool colorDirty_ = false;
    std::vector<TrianglesCommand> commands_;
};

}  // namespace engine
