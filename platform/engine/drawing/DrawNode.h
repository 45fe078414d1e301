#pragma once
// Lines and filled shapes. Drawings add up, in order, until they are cleared.

#include <vector>

#include "engine/drawing/TextureProtocol.h"
#include "engine/drawing/TrianglesCommand.h"
#include "engine/scene/Node.h"

namespace engine {

// Colours are not premultiplied. A fully transparent colour still gives triangles, which count in a stencil.
class DrawNode : public Node, public BlendProtocol {
public:
    static DrawNode* create(float lineWidth = 2) { return createObject<DrawNode>(lineWidth); }
    using Node::init;
    bool init(float lineWidth);

    // Of the line width; the last two are closed.
    void drawLine(Vec2 from, Vec2 to, ColorF color);
    void drawRect(Vec2 corner, Vec2 opposite, ColorF color);
    void drawOutline(const std::vector<Vec2>& points, ColorF color);

    void drawSegment(Vec2 from, Vec2 to, float radius, ColorF color);  // a capsule of that half width
    void drawDot(Vec2 center, float radius, ColorF color);
    void drawSolidRect(Vec2 corner, Vec2 opposite, ColorF color);
    void drawTriangle(Vec2 a, Vec2 b, Vec2 c, ColorF color);
    void drawSolidPolygon(const std::vector<Vec2>& points, ColorF color);  // convex

    // Convex, with a closed border centred on the edge; width 0 leaves it out.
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
    std::vector<Vertex> vertices_;  // three a triangle
    std::vector<Color4> colors_;    // one a triangle, without the node's own colour and opacity
    bool colorDirty_ = false;
    std::vector<TrianglesCommand> commands_;
};

}  // namespace engine
