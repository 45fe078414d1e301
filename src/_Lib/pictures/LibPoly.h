#pragma once

#include <polyclipping/clipper.hpp>

#include <memory>
#include <vector>

#include "_Lib/pictures/NodeBlur.h"
#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/drawing/DrawNode.h"

// A set of polygons. They can be grown, merged, drawn, and cut out of a picture that covers the window. The
// corners have whole coordinates; fractions are cut off. Until the polygons are merged, they may overlap, and
// their corners may be listed clockwise or counter-clockwise.
class LibPoly : public NodeBlur {
public:
    using Path = ClipperLib::Path;
    using Paths = ClipperLib::Paths;
    using Nodes = std::vector<engine::Node*>;
    using Rects = std::vector<engine::Rect>;

    // ---- Functions for the polygons of this object.

    // Adds the rectangles of nodes: with `inWorld` in world coordinates, otherwise in the coordinates of each
    // node's parent.
    void push_back(const Nodes& nodes, bool inWorld);
    void push_back(const Rects& rects);
    void push_back(const Paths& more);
    void push_back(const std::shared_ptr<LibPoly>& other);

    // Grows the polygons and merges those that touch. A negative distance shrinks them.
    void expand(int distance, ClipperLib::JoinType join);
    std::shared_ptr<LibPoly> offset(engine::Vec2 way) const;  // returns a copy that is moved by `way`
    engine::Rect getBoundingBox() const;
    const Paths& getPaths() const { return paths; }

    engine::DrawNode* drawSolidOn(engine::Node* node, engine::ColorF color) const;
    // Returns a drawing of the polygons, which are first grown by 1 and merged where they touch.
    engine::DrawNode* createDrawNode(engine::ColorF color) const;

    // Returns a picture of the window's size in one colour, with the polygons cut out of it. With `blurred`
    // their edges are soft.
    engine::Sprite* createPolyBlur(engine::Color4 color, bool blurred) const;

    // ---- Functions for any polygons.

    template <class Item, class Function>
    static auto convert(const std::vector<Item>& list, Function function) {
        std::vector<std::decay_t<decltype(function(list[0]))>> results;
        results.reserve(list.size());
        for (const Item& item : list) results.push_back(function(item));
        return results;
    }
    static ClipperLib::IntPoint vec2IntPoint(engine::Vec2 point);
    static Path vecToPath(const std::vector<engine::Vec2>& points) { return convert(points, vec2IntPoint); }
    static Paths vecToPaths(const std::vector<std::vector<engine::Vec2>>& lists) {
        return convert(lists, vecToPath);
    }
    static Paths offset(Paths paths, ClipperLib::IntPoint way);

    // Returns the polygon grown by `distance`. Its corners stay pointed.
    static Paths polyToPoly(const Path& path, double distance);
    // Grows the polygons by `overall` and merges those that touch. Then grows each remaining outline by
    // `perOutline`, without merging. Corners stay pointed. `nodesToPoly` and `rectsToPoly` do the same with
    // rectangles.
    static Paths pathsToPoly(const Paths& paths, double perOutline, double overall);
    static Paths nodesToPoly(const Nodes& nodes, double perOutline, double overall, bool inWorld);
    static Paths rectsToPoly(const Rects& rects, double perOutline, double overall);

    // Cuts polygons into triangles. A hole is treated like any other polygon, so it gets filled.
    static Paths trianglize(const Paths& paths);
    static engine::DrawNode* createDrawNode(const Paths& paths, engine::ColorF color);

    // Draws the outlines of polygons on a node. What was drawn there before stays.
    static engine::DrawNode* draw(const Paths& paths, engine::Node* node);
    // Draws filled polygons on a node. What was drawn there before stays.
    static engine::DrawNode* drawSolid(const Paths& paths, engine::Node* node, engine::ColorF color);

    // Returns whether a point is inside a polygon or on its edge.
    static bool isPointInPoly(engine::Vec2 point, const Path& path);
    // Returns the centre of each polygon: the mean of its corners.
    static std::vector<engine::Vec2> polyCenter(const Paths& paths);

private:
    Paths paths;
};
