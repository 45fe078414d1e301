#pragma once
// Finds the places of nodes, moves nodes to other parents, and listens for touches. No node may be null.

#include <string>
#include <vector>

#include "engine/actions/Action.h"
#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/events/Listeners.h"
#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"

namespace qj::node {

// Returns the scene that the director is about to show. If there is none, returns the running scene.
engine::Scene* getVisualScene();

// ---- Places. With `world`, a place is counted from the lower left corner of the window, otherwise from that
// of the node's parent.

engine::Vec2 posInVisibleSize(float percentX, float percentY);
// Returns the node's bounding box. Its size is the same with and without `world`.
engine::Rect boundingBox(const engine::Node* node, bool world);
// Returns a point of the node's bounding box: {0, 0} is its lower left corner, {1, 1} the upper right one.
engine::Vec2 posAtNode(const engine::Node* node, engine::Vec2 share, bool world);
// Returns the point at these percentages of the node's size, in the node's own space.
engine::Vec2 posInNode(const engine::Node* node, engine::Vec2 percent);
engine::Vec2 nodePos2WorldPos(const engine::Node* node);
engine::Vec2 worldPos2NodeAnchor(const engine::Node* node, engine::Vec2 position);

// Returns the corners of the rectangle, counter-clockwise from the lower left one.
std::vector<engine::Vec2> vertsFromRect(const engine::Rect& rect);
// Returns the corners of the node's content in the world, counter-clockwise from the lower left one.
std::vector<engine::Vec2> contentVerts(const engine::Node* node);

// ---- Positions, parents and actions.

// Changes the anchor, but not where the node is drawn.
void adjustNodeAnchor(engine::Node* node, engine::Vec2 anchor);
void addNode2Center(engine::Node* parent, engine::Node* child, int z);
void adjustNode2Center(engine::Node* node);
// Moves the node to another parent; its actions go on.
void changeParentNode(engine::Node* node, engine::Node* parent);

bool hasHiddenParents(const engine::Node* node);
// Stops all actions of the node, then runs this one.
engine::Action* runActionNew(engine::Node* node, engine::Action* action);

// Draws the node's box and anchor, for debugging.
void debugDrawLayer(engine::Node* node, engine::ColorF color, const std::string& name);

// ---- Touches.

using TouchBegan = engine::Handler<bool(engine::Touch*, engine::Event*)>;
using TouchHandler = engine::Handler<void(engine::Touch*, engine::Event*)>;

bool isTouchedInNode(const engine::Node* node, const engine::Touch* touch);

// Adds a listener that gets touches before nodes behind this node do. With `swallow`, those nodes do not get
// the touches that `began` accepts. Each handler may be empty.
void addSingleTouchListener(engine::Node* node, TouchBegan began, TouchHandler moved, TouchHandler ended,
                            TouchHandler cancelled, bool swallow);

// Keeps touches from the nodes behind this node: all touches, or with `insideOnly` only those inside this
// node. The result of `began` is ignored.
void addSwallowTouchToNode(engine::Node* node, TouchBegan began, TouchHandler ended, bool insideOnly,
                           TouchHandler cancelled);

// Lets touches inside the node reach it, or blocks them. Blocking them twice has no further effect.
void setNodeUserEnable(engine::Node* node, bool enable);

}  // namespace qj::node
