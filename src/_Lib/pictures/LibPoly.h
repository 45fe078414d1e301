#pragma once
// A set of polygons on whole points: grown, merged, drawn, and cut out of a shadow.

#include <polyclipping/clipper.hpp>

#include <memory>
#include <vector>

#include "_Lib/pictures/NodeBlur.h"
#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/drawing/DrawNode.h"

// Polygons may overlap and run either way round until they are merged. Parts of points are cut off.
class LibPoly : public NodeBlur {
public:
    using Path = ClipperLib::Path;
    using Paths = ClipperLib::Paths;
    using Nodes = std::vector<engine::Node*>;
    using Rects = std::vector<engine::Rect>;

    // ---- This set. Nodes count with their content's rectangle, as it stands in the world or in the parent.
    void push_back(const Nodes& nodes, bool inWorld);
    void push_back(const Rects& rects);
    void push_back(const Paths& more);
    void push_back(const std::shared_ptr<LibPoly>& other);

    // Grows, or shrinks for a distance below 0, and merges what touches.
    void expand(int distance, ClipperLib::JoinType join);
    std::shared_ptr<LibPoly> offset(engine::Vec2 way) const;  // moved
    engine::Rect getBoundingBox() const;
    const Paths& getPaths() const { return paths; }

    engine::DrawNode* drawSolidOn(engine::Node* node, engine::ColorF color) const;
    engine::DrawNode* createDrawNode(engine::ColorF color) const;  // merged

    // A picture of the whole window in one colour, with the polygons cut out of it.
    engine::Sprite* createPolyBlur(engine::Color4 color, bool blurred) const;

    // ---- Any polygons.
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

    // Grown with pointed corners. The lists are first grown together by the overall distance, which merges
    // them, then every outline for itself.
    static Paths polyToPoly(const Path& path, double distance);
    static Paths pathsToPoly(const Paths& paths, double perOutline, double overall);
    static Paths nodesToPoly(const Nodes& nodes, double perOutline, double overall, bool inWorld);
    static Paths rectsToPoly(const Rects& rects, double perOutline, double overall);

    // A hole is filled like any other polygon.
    static Paths trianglize(const Paths& paths);
    static engine::DrawNode* createDrawNode(const Paths& paths, engine::ColorF color);

    // These add to what they have drawn on the node before.
    static engine::DrawNode* draw(const Paths& paths, engine::Node* node);  // outlines
    static engine::DrawNode* drawSolid(const Paths& paths, engine::Node* node, engine::ColorF color);

    static bool isPointInPoly(engine::Vec2 point, const Path& path);  // edges included
    static std::vector<engine::Vec2> polyCenter(const Paths& paths);  // means of the corners

private:
    Paths paths;
};
