#pragma once
// A node with a polygon that its children are to be cut to.

#include <string>
#include <vector>

#include "engine/scene/Node.h"

class PolygonClippingNode : public engine::Node {
public:
    static PolygonClippingNode* create() { return engine::createObject<PolygonClippingNode>(); }

    void setInverted(bool inverted) { inverted_ = inverted; }
    bool isInverted() const { return inverted_; }

    void setPolygonFile(const std::string& path) { file_ = path; }
    const std::string& getPolygonFile() const { return file_; }

    // The second form leaves the last corner out, or turns the order round, when it is told to.
    void setPolygonVerts(const std::vector<engine::Vec2>& corners) { setPolygonVerts(corners, false, false); }
    void setPolygonVerts(const std::vector<engine::Vec2>& corners, bool dropLast, bool reverse);
    const std::vector<engine::Vec2>& getPolygonVerts() const { return corners_; }

private:
    bool inverted_ = false;
    std::string file_;
    std::vector<engine::Vec2> corners_;
};
