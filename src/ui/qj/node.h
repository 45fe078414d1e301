#pragma once
// Places of nodes, moves between parents, and touches. No node may be null.

#include <string>
#include <vector>

#include "engine/actions/Action.h"
#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/events/Listeners.h"
#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"

namespace qj::node {

// The scene that is about to take over, else the running one.
engine::Scene* getVisualScene();

// ---- Places. `world`: counted from the window's corner, else from the parent's.
engine::Vec2 posInVisibleSize(float percentX, float percentY);
engine::Rect boundingBox(const engine::Node* node, bool world);  // the size is the same in both
engine::Vec2 posAtNode(const engine::Node* node, engine::Vec2 share, bool world);  // (0, 0) to (1, 1)
engine::Vec2 posInNode(const engine::Node* node, engine::Vec2 percent);            // in the node's own space
engine::Vec2 nodePos2WorldPos(const engine::Node* node);
engine::Vec2 worldPos2NodeAnchor(const engine::Node* node, engine::Vec2 position);

// Corners, counter-clockwise from the lower left one; those of the content in the world.
std::vector<engine::Vec2> vertsFromRect(const engine::Rect& rect);
std::vector<engine::Vec2> contentVerts(const engine::Node* node);

// ---- Moves.
void adjustNodeAnchor(engine::Node* node, engine::Vec2 anchor);  // the node stays where it is
void addNode2Center(engine::Node* parent, engine::Node* child, int z);
void adjustNode2Center(engine::Node* node);
void changeParentNode(engine::Node* node, engine::Node* parent);  // its actions go on

bool hasHiddenParents(const engine::Node* node);
engine::Action* runActionNew(engine::Node* node, engine::Action* action);  // in place of all others

// Shows the node's box and anchor.
void debugDrawLayer(engine::Node* node, engine::ColorF color, const std::string& name);

// ---- Touches.
using TouchBegan = engine::Handler<bool(engine::Touch*, engine::Event*)>;
using TouchHandler = engine::Handler<void(engine::Touch*, engine::Event*)>;

bool isTouchedInNode(const engine::Node* node, const engine::Touch* touch);

// Each handler may be empty.
void addSingleTouchListener(engine::Node* node, TouchBegan began, TouchHandler moved, TouchHandler ended,
                            TouchHandler cancelled, bool swallow);

// Keeps every touch, or those inside the node, from what lies below. The answer of `began` does not count.
void addSwallowTouchToNode(engine::Node* node, TouchBegan began, TouchHandler ended, bool insideOnly,
                           TouchHandler cancelled);

// Off: touches inside the node do not reach it. Switching twice is as good as once.
void setNodeUserEnable(engine::Node* node, bool enable);

}  // namespace qj::node
