/*
 * Helps with the geometry, the tree and the touches of scene nodes. Places are worked out from a
 * node's content size or bounding box and, where needed, converted between node and world
 * coordinates. The touch helpers build on one function that ties a listener to a node, and on a
 * hit test in the node's own coordinates. Helper children are found again by fixed tags, so
 * repeated calls do not pile them up.
 */
#include "ui/qj/node.h"

#include "engine/drawing/DrawNode.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/TouchArea.h"

using namespace engine;

namespace qj::node {

namespace {

constexpr int outlineTag = -887;
constexpr int touchBlockerTag = 8989;

Vec2 centreOf(const Node* node) {
    const Size size = node->getContentSize();
    return {size.width / 2, size.height / 2};
}

// Returns the part as a share of the whole; 0 when the whole is 0.
float shareOf(float part, float whole) {
    // A node without a size would otherwise cause a division by zero.
    return whole == 0 ? 0 : part / whole;
}

}  // namespace

Scene* getVisualScene() {
    const Director* const director = Director::getInstance();
    // During a scene change the scene that is about to run takes precedence over the one still
    // running.
    Scene* const pending = director->getPendingScene();
    return pending ? pending : director->getRunningScene();
}

// ---- Places

Vec2 posInVisibleSize(float percentX, float percentY) {
    const Size visible = Director::getInstance()->getWindowSize();
    return {visible.width * percentX / 100, visible.height * percentY / 100};
}

Rect boundingBox(const Node* node, bool world) {
    const Rect box = node->getBoundingBox();
    return {world ? node->convertToWorldSpace({}) : box.origin, box.size};
}

Vec2 posAtNode(const Node* node, Vec2 share, bool world) {
    const Rect box = boundingBox(node, world);
    // Shares run from 0 to 1, unlike the percentages of `posInNode`. A box of 100 by 40 at (10,
    // 20) with the share (0.5, 1) gives (60, 60).
    return box.origin + Vec2(box.size.width * share.x, box.size.height * share.y);
}

Vec2 posInNode(const Node* node, Vec2 percent) {
    const Size size = node->getContentSize();
    return {size.width * percent.x / 100, size.height * percent.y / 100};
}

Vec2 nodePos2WorldPos(const Node* node) {
    // A position is given in the parent's coordinates, so the node must have a parent.
    return node->getParent()->convertToWorldSpace(node->getPosition());
}

Vec2 worldPos2NodeAnchor(const Node* node, Vec2 position) {
    // The result is measured from the node's origin corner: the inner point (50, 20) in a node of
    // 200 by 100 gives (0.25, 0.2). Points outside the node give values below 0 or above 1.
    const Vec2 inside = node->convertToNodeSpace(position);
    const Size size = node->getContentSize();
    return {shareOf(inside.x, size.width), shareOf(inside.y, size.height)};
}

std::vector<Vec2> vertsFromRect(const Rect& rect) {
    // The corners go around the rectangle, so neighbours in the list share an edge.
    return {{rect.getMinX(), rect.getMinY()},
            {rect.getMaxX(), rect.getMinY()},
            {rect.getMaxX(), rect.getMaxY()},
            {rect.getMinX(), rect.getMaxY()}};
}

std::vector<Vec2> contentVerts(const Node* node) {
    std::vector<Vec2> corners = vertsFromRect({{}, node->getContentSize()});
    // Each corner is converted by itself, so the outline of a rotated node stays rotated instead
    // of growing into an upright box.
    for (Vec2& corner : corners) corner = node->convertToWorldSpace(corner);
    return corners;
}

// ---- Positions, parents and actions

void adjustNodeAnchor(Node* node, Vec2 anchor) {
    const Vec2 change = anchor - node->getAnchorPoint();
    node->setAnchorPoint(anchor);
    const Size size = node->getBoundingBox().size;
    // Makes up for the shift that the new anchor causes. For an unrotated node of 100 by 40, going
    // from anchor (0, 0) to (0.5, 0.5) moves the position by (50, 20), and the picture stays in
    // place. The bounding box is used because it includes the node's scale.
    node->setPosition(node->getPosition() + change * Vec2(size.width, size.height));
}

void addNode2Center(Node* parent, Node* child, int z) {
    child->setPosition(centreOf(parent));
    parent->addChild(child, z);
}

void adjustNode2Center(Node* node) {
    node->setPosition(centreOf(node->getParent()));
}

void changeParentNode(Node* node, Node* parent) {
    // Holds a reference while the node has no parent, as removal could otherwise destroy it before
    // it is added again.
    const RefPtr<Node> kept(node);
    const std::string name = node->getName();
    node->removeFromParent(false);
    parent->addChild(node, node->getLocalZOrder(), name);
}

bool hasHiddenParents(const Node* node) {
    // The node's own visibility does not count here.
    return !isShown(node->getParent());
}

Action* runActionNew(Node* node, Action* action) {
    // Ends every action on the node, also those started elsewhere.
    node->stopAllActions();
    return node->runAction(action);
}

void debugDrawLayer(Node* node, ColorF color, const std::string& name) {
    node->setCascadeOpacityEnabled(true);
    // Removes the outline of an earlier call, so that the new one replaces it.
    node->removeChild(outlineTag);
    const Size size = node->getContentSize();
    DrawNode* const outline = DrawNode::create(2);
    outline->drawRect({}, {size.width, size.height}, color);
    outline->drawDot(node->getAnchorPoint() * Vec2(size.width, size.height), 2, color);
    node->addChild(outline, 0, name);
    // The child is added by name, so its tag is set separately. The next call needs the tag to
    // find the outline.
    outline->setTag(outlineTag);
}

// ---- Touches

bool isTouchedInNode(const Node* node, const Touch* touch) {
    // The touch is converted into the node's own coordinates, so the plain rectangle from the
    // origin fits even when the node is scaled or rotated.
    return Rect({}, node->getContentSize()).containsPoint(node->convertTouchToNodeSpace(touch));
}

void addSingleTouchListener(Node* node, TouchBegan began, TouchHandler moved, TouchHandler ended,
                            TouchHandler cancelled, bool swallow) {
    TouchListener* const listener = TouchListener::create();
    listener->setSwallowTouches(swallow);
    listener->onTouchBegan = std::move(began);
    listener->onTouchMoved = std::move(moved);
    listener->onTouchEnded = std::move(ended);
    listener->onTouchCancelled = std::move(cancelled);
    Director::getInstance()->getEventDispatcher()->addListener(listener, node);
}

void addSwallowTouchToNode(Node* node, TouchBegan began, TouchHandler ended, bool insideOnly,
                           TouchHandler cancelled) {
    const auto claim = [node, began, insideOnly](Touch* touch, Event* event) {
        // Decided before `began` runs, so nothing that `began` does to the node can change the
        // answer. `began` is called for touches outside too, and its own return value is ignored.
        const bool claimed = !insideOnly || isTouchedInNode(node, touch);
        began(touch, event);
        return claimed;
    };
    addSingleTouchListener(node, claim, nullptr, std::move(ended), std::move(cancelled), true);
}

void setNodeUserEnable(Node* node, bool enable) {
    if (enable) {
        node->removeChild(touchBlockerTag);
    } else if (!node->getChildByTag(touchBlockerTag)) {
        // An invisible child takes the touches. It has no size of its own, so the hit test uses
        // the node's area. The check above keeps repeated disabling from adding a second one.
        Node* const blocker = Node::create();
        const auto claim = [node](Touch* touch, Event*) { return isTouchedInNode(node, touch); };
        addSingleTouchListener(blocker, claim, nullptr, nullptr, nullptr, true);
        node->addChild(blocker, 0, touchBlockerTag);
    }
}

}  // namespace qj::node
