/*
 * Clips children with a stencil that is built from the triangles of a polygon. Corners come from
 * the caller or from a JSON file, and both ways end in `cutTo`, which replaces the whole stencil.
 * The optional outline is a separate child, drawn from `corners_`, which only setPolygonVerts
 * fills.
 */
#include "engine_ext/PolygonClippingNode.h"

#include "engine/drawing/LogOnce.h"
#include "engine/drawing/Triangulation.h"
#include "engine/files/FileUtils.h"
#include "json11/json11.hpp"
#include "json11/parseOrNull.h"

using namespace engine;
using json11::Json;

namespace {

constexpr int outlineOrder = 9999;  // a z order that puts the outline over the other children

bool isPolygon(const Json& file) {
    if (!file["verts"].is_array() || !file["close"].is_bool() || !file["clockwise"].is_bool()) return false;
    for (const Json& corner : file["verts"].array_items()) {
        // In json11 an index outside the array gives a null value, so this test also rejects
        // corners with fewer than two entries.
        if (!corner[0].is_number() || !corner[1].is_number()) return false;
    }
    return true;
}

}  // namespace

PolygonClippingNode* PolygonClippingNode::createWithData(const Corners& corners, bool close, bool reverse) {
    PolygonClippingNode* const node = create();
    node->setPolygonVerts(corners, close, reverse);
    return node;
}

PolygonClippingNode* PolygonClippingNode::createWithFile(const std::string& path) {
    PolygonClippingNode* const node = create();
    node->setPolygonFile(path);
    return node;
}

// `cutTo` casts the stencil to DrawNode without a check, so the stencil has to be one.
bool PolygonClippingNode::init() {
    return ClippingNode::init(DrawNode::create());
}

void PolygonClippingNode::setPolygonVerts(const Corners& corners, bool close, bool /*reverse*/) {
    file_.clear();
    corners_ = corners;
    cutTo(corners, close);
    if (outline_) drawOutline();
}

void PolygonClippingNode::setPolygonFile(const std::string& path) {
    file_ = path;
    const Json file = json11::parseOrNull(FileUtils::getInstance()->readText(path));
    const bool valid = isPolygon(file);
    if (!valid) logOnce("There is no polygon in " + path);
    Corners corners;
    if (valid) {
        for (const Json& corner : file["verts"].array_items()) {
            corners.emplace_back(static_cast<float>(corner[0].number_value()),
                                 static_cast<float>(corner[1].number_value()));
        }
    }
    // Without a valid polygon the list is empty here, and `cutTo` then just clears the stencil.
    cutTo(std::move(corners), file["close"].bool_value());
}

void PolygonClippingNode::cutTo(Corners corners, bool close) {
    // A square given as five corners, the last equal to the first, goes on with four. Only this
    // copy gets shorter: `corners_` keeps all five.
    if (close && !corners.empty()) corners.pop_back();
    auto* const stencil = static_cast<DrawNode*>(getStencil());
    stencil->clear();
    const Corners triangles = triangulate(std::move(corners));
    for (size_t i = 0; i < triangles.size(); i += 3)
        stencil->drawTriangle(triangles[i], triangles[i + 1], triangles[i + 2], ColorF::green);
}

void PolygonClippingNode::setDebugVertsEnabled(bool enabled) {
    // Without this return, enabling twice would add a second outline and lose the pointer to the
    // first.
    if (enabled == getDebugVertsEnabled()) return;
    if (enabled) {
        outline_ = DrawNode::create();
        addChild(outline_, outlineOrder);
        drawOutline();
    } else {
        removeChild(outline_);
        outline_.reset();
    }
}

void PolygonClippingNode::drawOutline() {
    outline_->clear();
    outline_->drawOutline(corners_, ColorF::red);
}
