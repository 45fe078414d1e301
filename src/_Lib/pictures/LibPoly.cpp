/*
 * Turns rectangles into polygons with whole coordinates, grows and merges them with Clipper, and
 * makes drawings or a window-sized picture with holes from them. The member functions work on the
 * object's own `paths`, while the static ones take polygons as arguments and leave the object
 * alone. Growing goes through `grow`, and filling goes through `trianglize`, because the drawing
 * is given triangles. The picture is made by a sprite that keeps a copy of the polygons, so it can
 * be painted again without the original object.
 */
#include "_Lib/pictures/LibPoly.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <string>
#include <utility>

#include "engine/drawing/ClippingNode.h"
#include "engine/drawing/GLOwner.h"
#include "engine/drawing/Triangulation.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"

using namespace engine;
using ClipperLib::IntPoint;

namespace {

Vec2 toVec2(const IntPoint& point) {
    return {static_cast<float>(point.X), static_cast<float>(point.Y)};
}

// Lists the corners in order around the rectangle, as neighbours in a path are joined by an edge.
// `vecToPath` cuts off fractions, so a side from 0.5 to 10.7 becomes one from 0 to 10.
LibPoly::Path rectToPath(const Rect& rect) {
    return LibPoly::vecToPath({{rect.getMinX(), rect.getMinY()},
                               {rect.getMaxX(), rect.getMinY()},
                               {rect.getMaxX(), rect.getMaxY()},
                               {rect.getMinX(), rect.getMaxY()}});
}

LibPoly::Paths nodesToPaths(const LibPoly::Nodes& nodes, bool inWorld) {
    return LibPoly::convert(nodes, [inWorld](const Node* node) {
        // The result is an upright rectangle even for a turned node: a square of 10 by 10, turned
        // by 45 degrees around the origin at its centre, reaches from about -7.07 to 7.07 and is
        // stored as -7 to 7.
        const Mat4 place = inWorld ? node->getNodeToWorldTransform() : node->getNodeToParentTransform();
        return rectToPath(transformRect({{}, node->getContentSize()}, place));
    });
}

LibPoly::Paths scaled(LibPoly::Paths paths, double factor) {
    for (LibPoly::Path& path : paths) {
        // Rounds to the nearest whole number, where a plain cast would cut towards zero. On the
        // way back from 64ths, 100 is 1.56 points and becomes 2.
        for (IntPoint& point : path) point = {std::llround(point.X * factor), std::llround(point.Y * factor)};
    }
    return paths;
}

// Grows polygons and merges those that touch. Calculates in 64ths of a point: with whole points the corners
// would be so inexact that the edges between them bend.
LibPoly::Paths grow(const LibPoly::Paths& paths, ClipperLib::JoinType join, double distance) {
    constexpr double parts = 64;
    // The tolerance for round corners is a length, so it is scaled like the coordinates and the
    // distance. The 2 limits how far a pointed corner may reach, as a multiple of the distance. A
    // right angle needs only about 1.41 and stays pointed.
    ClipperLib::ClipperOffset offset(2, 0.25 * parts);
    offset.AddPaths(scaled(paths, parts), join, ClipperLib::etClosedPolygon);
    LibPoly::Paths grown;
    offset.Execute(grown, distance * parts);
    return scaled(std::move(grown), 1 / parts);
}

// Returns the drawing that the node has under this name. Adds a new one if there is none.
DrawNode* drawingOn(Node* node, const std::string& name) {
    // The cast also gives null for a child that has the name but is no `DrawNode`; a new drawing
    // is then added beside it.
    if (auto* drawing = dynamic_cast<DrawNode*>(node->getChildByName(name))) return drawing;
    DrawNode* drawing = DrawNode::create(2);
    drawing->setName(name);
    node->addChild(drawing);
    return drawing;
}

void fill(const LibPoly::Paths& paths, DrawNode* drawing, ColorF color) {
    for (const LibPoly::Path& triangle : LibPoly::trianglize(paths)) {
        drawing->drawTriangle(toVec2(triangle[0]), toVec2(triangle[1]), toVec2(triangle[2]), color);
    }
}

Sprite* paintShadow(const LibPoly& holes, Color4 color, bool blurred) {
    const Size window = Director::getInstance()->getWindowSize();
    // The drawing serves as the stencil. Inverting it makes the coloured layer appear everywhere
    // except on the polygons.
    ClippingNode* cover = ClippingNode::create(holes.createDrawNode(ColorF{1, 1, 1, 0}));
    cover->setInverted(true);
    cover->setContentSize(window);
    cover->addChild(ColorLayer::create(color, window.width, window.height));

    Sprite* sharp = Sprite::create();
    NodeBlur::takePicture(cover, window, PixelFormat::RGBA4444, sharp);
    return blurred ? NodeBlur::blur(sharp, {8, 8}, {8, 8}, {50, 50}, 0, true, {}) : sharp;
}

// A sprite that paints its picture again after a loss of the graphics memory.
class PaintedSprite : public Sprite, private GLOwner {
public:
    using Sprite::init;
    bool init(std::function<Sprite*()> painter) {
        // Must come before `ensure`, because `restore` calls `paint`, and calling an empty
        // function throws.
        paint = std::move(painter);
        setFlippedY(true);
        ensure();
        return true;
    }

private:
    // Takes only the texture from the newly painted sprite. This sprite stays the same object, so
    // its place in the scene is kept.
    void restore(const GLMaker& /*make*/) override { setTexture(paint()->getTexture()); }

    std::function<Sprite*()> paint;
};

}  // namespace

// ---- Functions for the polygons of this object

void LibPoly::push_back(const Nodes& nodes, bool inWorld) {
    // Reads the nodes' places now; the stored polygons do not follow nodes that move later.
    push_back(nodesToPaths(nodes, inWorld));
}

void LibPoly::push_back(const Rects& rects) {
    push_back(convert(rects, rectToPath));
}

void LibPoly::push_back(const Paths& more) {
    const Paths added = more;  // a copy, because `more` may be `paths` itself
    paths.insert(paths.end(), added.begin(), added.end());
}

void LibPoly::push_back(const std::shared_ptr<LibPoly>& other) {
    push_back(other->paths);
}

void LibPoly::expand(int distance, ClipperLib::JoinType join) {
    // Replaces the polygons with the merged outlines, so their number and order can change.
    paths = grow(paths, join, distance);
}

std::shared_ptr<LibPoly> LibPoly::offset(Vec2 way) const {
    auto moved = std::make_shared<LibPoly>();
    // The way is cut to whole numbers too: (1.9, -1.9) moves the copy by (1, -1).
    moved->paths = offset(paths, vec2IntPoint(way));
    return moved;
}

Rect LibPoly::getBoundingBox() const {
    constexpr float far = 2147483648.0f;
    // Starts with the limits swapped, so that the first corner replaces both. Corners (2, 3) and
    // (8, 5) give the origin (2, 3) and the size 6 by 2. Without corners the start values remain,
    // so the result has meaning only if there are polygons.
    Vec2 low(far, far), high(-far, -far);
    for (const Path& path : paths) {
        for (const Vec2 point : convert(path, toVec2)) {
            low = {std::min(low.x, point.x), std::min(low.y, point.y)};
            high = {std::max(high.x, point.x), std::max(high.y, point.y)};
        }
    }
    return {low, Size(high - low)};
}

DrawNode* LibPoly::drawSolidOn(Node* node, ColorF color) const {
    return drawSolid(paths, node, color);
}

DrawNode* LibPoly::createDrawNode(ColorF color) const {
    // Growing by 1 turns a square of 10 by 10 into one of 12 by 12. The holes of `createPolyBlur`
    // are larger by the same amount.
    return createDrawNode(pathsToPoly(paths, 0, 1), color);
}

Sprite* LibPoly::createPolyBlur(Color4 color, bool blurred) const {
    // Captures a copy of this object, so a later `push_back` or `expand` does not change the
    // picture when it is painted again.
    Sprite* const shadow = createObject<PaintedSprite>(
        [holes = *this, color, blurred] { return paintShadow(holes, color, blurred); });
    const Size window = Director::getInstance()->getWindowSize();
    shadow->setPosition(window.width / 2, window.height / 2);
    return shadow;
}

// ---- Functions for any polygons

IntPoint LibPoly::vec2IntPoint(Vec2 point) {
    return {static_cast<ClipperLib::cInt>(point.x), static_cast<ClipperLib::cInt>(point.y)};
}

LibPoly::Paths LibPoly::offset(Paths paths, IntPoint way) {
    for (Path& path : paths) {
        for (IntPoint& point : path) point = {point.X + way.X, point.Y + way.Y};
    }
    return paths;
}

// Returns a list because shrinking can split a polygon at a narrow place or leave nothing: a
// square of 10 by 10 vanishes at a distance of -6.
LibPoly::Paths LibPoly::polyToPoly(const Path& path, double distance) {
    return grow({path}, ClipperLib::jtMiter, distance);
}

LibPoly::Paths LibPoly::pathsToPoly(const Paths& paths, double perOutline, double overall) {
    Paths grown;
    // Take squares from 0 to 10 and from 11 to 21, with `overall` 1 and `perOutline` 2. They grow
    // to -1 to 11 and 10 to 22, overlap, and merge into -1 to 22. That outline then grows to -3 to
    // 24.
    for (const Path& outline : grow(paths, ClipperLib::jtMiter, overall)) {
        const Paths own = polyToPoly(outline, perOutline);
        grown.insert(grown.end(), own.begin(), own.end());
    }
    return grown;
}

LibPoly::Paths LibPoly::nodesToPoly(const Nodes& nodes, double perOutline, double overall, bool inWorld) {
    // Without `inWorld` the nodes should share a parent, or else their coordinates cannot be
    // compared when they are merged.
    return pathsToPoly(nodesToPaths(nodes, inWorld), perOutline, overall);
}

LibPoly::Paths LibPoly::rectsToPoly(const Rects& rects, double perOutline, double overall) {
    return pathsToPoly(convert(rects, rectToPath), perOutline, overall);
}

LibPoly::Paths LibPoly::trianglize(const Paths& paths) {
    Paths triangles;
    for (const Path& path : paths) {
        const Path corners = vecToPath(triangulate(convert(path, toVec2)));
        // Three corners in a row form one triangle, so the list's length must be a multiple of
        // three. A square gives six corners and thus two triangles.
        for (size_t i = 0; i < corners.size(); i += 3) {
            triangles.push_back({corners[i], corners[i + 1], corners[i + 2]});
        }
    }
    return triangles;
}

DrawNode* LibPoly::createDrawNode(const Paths& paths, ColorF color) {
    DrawNode* drawing = DrawNode::create(2);
    fill(paths, drawing, color);
    return drawing;
}

DrawNode* LibPoly::draw(const Paths& paths, Node* node) {
    // Has a different name from the drawing in `drawSolid`, so a node can hold outlines and filled
    // shapes as two separate children.
    DrawNode* drawing = drawingOn(node, "__LibPoly_DRAWNODE__");
    for (const Path& path : paths) drawing->drawPolygon(convert(path, toVec2), {}, 4, {1, 1, 1, 1});
    return drawing;
}

DrawNode* LibPoly::drawSolid(const Paths& paths, Node* node, ColorF color) {
    DrawNode* drawing = drawingOn(node, "__LibPoly_DRAWNODE_SOLID__");
    fill(paths, drawing, color);
    return drawing;
}

bool LibPoly::isPointInPoly(Vec2 point, const Path& path) {
    // Clipper returns 0 outside, 1 inside and -1 on the edge. The point loses its fractions first,
    // so (10.9, 5) counts as on the edge of a square from 0 to 10.
    return ClipperLib::PointInPolygon(vec2IntPoint(point), path) != 0;
}

std::vector<Vec2> LibPoly::polyCenter(const Paths& paths) {
    return convert(paths, [](const Path& path) {
        // A path needs at least one corner, because the sum is divided by their number. An extra
        // corner on an edge shifts the result: a square from 0 to 10 has its centre at (5, 5), but
        // with a further corner at (5, 0) it is (5, 4).
        Vec2 sum;
        for (const IntPoint& point : path) sum += toVec2(point);
        return sum * (1 / static_cast<float>(path.size()));
    });
}
