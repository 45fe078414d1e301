/*
 * Applies one change to many nodes at once, starting from the component's owner. Tree operations
 * go through forTree, which includes the owner, or forEachBelow, which leaves it out; others loop
 * over the direct children or climb the parent chain. Titles, pictures, places and animation times
 * are handed on to helpers in compo, qj and LibThen. The value and pointer maps are the state kept
 * here, while nodes are looked up afresh in each call.
 */
#include "ui/compo/NodeOperations.h"

#include "_Lib/LibThen.h"
#include "engine/drawing/DrawNode.h"
#include "engine/drawing/Sprite.h"
#include "engine/events/Touch.h"
#include "engine/scene/Director.h"
#include "engine/widgets/ControlButton.h"
#include "ui/compo/ButtonLooks.h"
#include "ui/compo/TouchListeners.h"
#include "ui/qj/node.h"
#include "ui/qj/sprite.h"

using namespace engine;

// ---- Trees

static void forEachBelow(Node* node, const std::function<void(Node*)>& visitor) {
    // The same false is returned for each node, so a visitor has no say in how the walk goes on.
    node->forEachDescendant([&](Node* below) {
        visitor(below);
        return false;
    });
}

static void forTree(Node* node, const std::function<void(Node*)>& visitor) {
    visitor(node);
    forEachBelow(node, visitor);
}

void NodeOperations::setCascade(bool cascade) {
    forTree(getOwner(), [=](Node* node) { node->setCascadeOpacityEnabled(cascade); });
}

void NodeOperations::setOpacity(int opacity) {
    forTree(getOwner(), [=](Node* node) { node->setOpacity(opacity); });
}

void NodeOperations::setGlobalZOrder(int z) {
    forTree(getOwner(), [=](Node* node) { node->setGlobalZOrder(static_cast<float>(z)); });
}

// The owner is paused even if it is in the exceptions, which are compared only with the nodes
// below it.
void NodeOperations::pauseTree(const Nodes& except) {
    getOwner()->pause();
    forEachBelow(getOwner(), [&](Node* node) {
        if (!except.contains(node)) node->pause();
    });
}

// Resumes nodes whether or not pauseTree had paused them. A node that must stay paused has to be
// among the exceptions here, too.
void NodeOperations::resumeTree(const Nodes& except) {
    getOwner()->resume();
    forEachBelow(getOwner(), [&](Node* node) {
        if (!except.contains(node)) node->resume();
    });
}

void NodeOperations::modifyRGBRecurvely(bool modify) {
    forEachBelow(getOwner(), [=](Node* node) { node->setOpacityModifyRGB(modify); });
}

// An owner that is itself an emitter keeps its settings, since only nodes below it are visited.
void NodeOperations::setParticleRecurvely(ParticleEmitter::Mode mode,
                                          ParticleEmitter::PositionType positionType) {
    forEachBelow(getOwner(), [=](Node* node) {
        if (auto* const particles = dynamic_cast<ParticleEmitter*>(node)) {
            particles->emitterMode = mode;
            particles->positionType = positionType;
        }
    });
}

// ---- Direct children

static bool isDrawing(const Node* node) {
    return dynamic_cast<const DrawNode*>(node);
}

void NodeOperations::visualChild(bool visible) {
    // Loops over a copy of the list, so the loop stays valid even if showing or hiding a child
    // changes the owner's children.
    const RefVector<Node*> children = getOwner()->getChildren();
    for (Node* child : children) child->setVisible(visible);
}

void NodeOperations::unifyChildrenPosY(bool /*unused*/) {
    for (Node* child : getOwner()->getChildren()) {
        // Child positions count in the owner's space: an owner 80 high puts its children at y 40,
        // whatever its own position is.
        if (!isDrawing(child)) child->setPositionY(getOwner()->getContentSize().height / 2);
    }
}

void NodeOperations::unifyChildrenScale(float scale, bool /*unused*/) {
    for (Node* child : getOwner()->getChildren()) {
        if (!isDrawing(child)) child->setScale(scale);
    }
}

// With a width of 300 and the slots 1, 0, 2, each slot is 100 wide, and two children go to x 50
// and 250. Children beyond the last usable slot keep their place. Without slots the loop does not
// run, so the quotient is never used.
void NodeOperations::spreadOverSlots(const std::vector<Node*>& children, const std::vector<int>& slots) {
    const float slotWidth = getOwner()->getContentSize().width / static_cast<float>(slots.size());
    auto next = children.begin();
    for (size_t i = 0; i < slots.size() && next != children.end(); ++i) {
        if (slots[i] > 0) (*next++)->setPositionX(slotWidth * (static_cast<float>(i) + 0.5f));
    }
}

// ---- The owner's own look

void NodeOperations::setMaxWidthByScale(int width) {
    // The fraction is cut off, so 300.9 still fits a width of 300. An owner 400 wide gets the
    // scale 0.75 for that width; one that fits keeps the scale it has.
    const int present = static_cast<int>(getOwner()->getContentSize().width);
    if (present > width) getOwner()->setScale(static_cast<float>(width) / static_cast<float>(present));
}

void NodeOperations::setEnable(bool enabled) {
    if (auto* const button = dynamic_cast<ControlButton*>(getOwner())) button->setEnabled(enabled);
}

void NodeOperations::resetProgrameState() {
    if (auto* const sprite = dynamic_cast<Sprite*>(getOwner())) sprite->resetProgramState();
}

void NodeOperations::setTitle(const std::string& text, bool resize) {
    compo::setTitle(getOwner(), text, resize);
}

void NodeOperations::setFontSize(float size) {
    compo::setFontSize(getOwner(), size);
}

void NodeOperations::setPic(const std::string& name) {
    compo::setBackground(getOwner(), name, name, name, name);
}

SpriteFrame* NodeOperations::getSpriteFrameU(const std::string& name) {
    return qj::sprite::getSpriteFrameU(name);
}

// ---- Places

Vec2 NodeOperations::posInVisibleSize(float xPercent, float yPercent) {
    return qj::node::posInVisibleSize(xPercent, yPercent);
}

Vec2 NodeOperations::getPosByPercent(float xPercent, float yPercent) const {
    return qj::node::posInNode(getOwner(), {xPercent, yPercent});
}

Vec2 NodeOperations::getWorldCenter() const {
    return getOwner()->convertToNodeSpace(posInVisibleSize(50, 50));
}

bool NodeOperations::_isTouchInside(const Touch* touch) const {
    return _isPointInNode(touch->getLocation());
}

bool NodeOperations::_isPointInNode(Vec2 worldPoint) const {
    return compo::isInBoundingBox(getOwner(), worldPoint);
}

// ---- Relatives

std::vector<Node*> NodeOperations::getParentsArray() const {
    // Begins at the parent, so the owner is not in the list, and a node without a parent gives an
    // empty one.
    std::vector<Node*> parents;
    for (Node* node = getOwner()->getParent(); node; node = node->getParent()) parents.push_back(node);
    return parents;
}

// The set drops the nearest-first order; callers that need it must use getParentsArray.
NodeOperations::Nodes NodeOperations::getParents() const {
    const std::vector<Node*> parents = getParentsArray();
    return {parents.begin(), parents.end()};
}

// The result holds the owner, its siblings and every ancestor but the topmost. If A holds B, and B
// holds the owner and D, it is B, the owner and D.
NodeOperations::Nodes NodeOperations::getChilds() const {
    Nodes nodes;
    for (const Node* parent : getParentsArray()) {
        nodes.insert(parent->getChildren().begin(), parent->getChildren().end());
    }
    return nodes;
}

bool NodeOperations::_hasVisibleParents() const {
    return !qj::node::hasHiddenParents(getOwner());
}

// The climb begins at the owner itself, which therefore counts. For null the answer is false, as
// the loop ends before it compares a null pointer.
bool NodeOperations::isAncestor(const Node* node) const {
    for (const Node* above = getOwner(); above; above = above->getParent()) {
        if (above == node) return true;
    }
    return false;
}

// ---- Values and animations

std::string NodeOperations::getValue(const std::string& key, const std::string& fallback) const {
    // Uses find because operator[] would insert missing keys. A stored empty text is returned as
    // it is and does not lead to the fallback.
    const auto found = values.find(key);
    return found == values.end() ? fallback : found->second;
}

float NodeOperations::getAniTime(const std::string& name) const {
    return LibThen::getAniTime(getOwner(), name);
}
