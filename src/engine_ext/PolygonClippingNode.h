#pragma once

#include <string>
#include <vector>

#include "engine/drawing/ClippingNode.h"
#include "engine/drawing/DrawNode.h"

// Shows its children only inside a polygon of any shape, or only outside. Fewer than three corners enclose
// nothing.
class PolygonClippingNode : public engine::ClippingNode {
public:
    using Corners = std::vector<engine::Vec2>;

    static PolygonClippingNode* create() { return engine::createObject<PolygonClippingNode>(); }
    static PolygonClippingNode* createWithData(const Corners& corners, bool close, bool reverse);
    static PolygonClippingNode* createWithFile(const std::string& path);
    bool init() override;

    // Sets the polygon. The longer form has two more settings: `close` leaves out the last corner, which
    // repeats the first; `reverse` changes nothing, since the corners may go round either way.
    void setPolygonVerts(const Corners& corners) { setPolygonVerts(corners, false, false); }
    void setPolygonVerts(const Corners& corners, bool close, bool reverse);
    const Corners& getPolygonVerts() const { return corners_; }

    // Reads the polygon from a JSON file. "verts" is a list of corners, each a list of x and y. "close" and
    // "clockwise" are true or false and mean the same as `close` and `reverse` in setPolygonVerts. When one
    // of the three is missing, there is no polygon.
    void setPolygonFile(const std::string& path);
    // Returns the file that the polygon was read from; empty after setPolygonVerts.
    const std::string& getPolygonFile() const { return file_; }

    // Shows or hides a red line around the corners that setPolygonVerts was given last. A polygon from a file
    // gets no line.
    void setDebugVertsEnabled(bool enabled);
    bool getDebugVertsEnabled() const { return outline_; }

private:
    void cutTo(Corners corners, bool close);
    void drawOutline();

    Corners corners_;
    std::string file_;
    engine::RefPtr<engine::DrawNode> outline_;  // a child of this node while the outline is shown
};
