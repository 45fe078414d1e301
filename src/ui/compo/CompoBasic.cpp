/*
 * Carries out operations on the component's owner, partly on the node alone and partly on the
 * whole tree below it. The functions for the screen build on each other: the content size is
 * transformed to world space, `getObb` makes its sides positive, and `getFitScreenOffset` compares
 * the result with the screen.
 */
#include "ui/compo/CompoBasic.h"

#include <algorithm>

#include "_Lib/LibThen.h"
#include "engine/drawing/DrawNode.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Director.h"
#include "ui/compo/CompoBasicColorScale.h"

using namespace engine;

void CompoBasic::playAni(const std::string& name, int track, bool loop) {
    LibThen::playAni(getOwner(), name, track, loop);
}

void CompoBasic::resetProgrameStateTree() {
    resetProgrameState();
    getOwner()->forEachDescendant([](Node* node) {
        GetOrCreateFrom(node)->resetProgrameState();
        return false;
    });
}

void CompoBasic::setGreyProgrameStateTree() {
    CompoBasicColorScale grey;
    grey.scale = {0.7126f, 0.0152f, 0.2722f};
    // One state is shared by all the sprites, so a later change to it would show on each of them.
    GLProgramState* const state = grey.state();
    const auto apply = [state](Node* node) {
        if (auto* const sprite = dynamic_cast<Sprite*>(node)) sprite->setProgramState(state);
        return false;
    };
    // The owner needs its own call, because the walk below visits only its descendants.
    apply(getOwner());
    getOwner()->forEachDescendant(apply);
}

void CompoBasic::unifyChildrenGapX(const std::vector<int>& slots) {
    std::vector<Node*> children = getOwner()->getChildren().items();
    // Removes the draw nodes from a copy of the list, so they remain children of the owner but
    // take up no slot.
    std::erase_if(children, [](const Node* child) { return dynamic_cast<const DrawNode*>(child); });
    spreadOverSlots(children, slots);
}

// Returns how far a range must move to lie between 0 and `screen`. If the range sticks out on both sides,
// returns the difference between the two overhangs.
static float fitOffset(float low, float high, float screen) {
    // If the range fits the screen, at most one term is above 0. On a screen of 100, the range -30
    // to 70 gives 30 - 0 = 30, and 50 to 120 gives 0 - 20 = -20.
    return std::max(0 - low, 0.0f) - std::max(high - screen, 0.0f);
}

void CompoBasic::getFitScreenOffset(Vec2& offset, Vec2& position, Size screen) const {
    if (screen == Size()) screen = Director::getInstance()->getWindowSize();
    const Rect box = getObb();
    offset = {fitOffset(box.getMinX(), box.getMaxX(), screen.width),
              fitOffset(box.getMinY(), box.getMaxY(), screen.height)};
    position = getRectCenter(box) + offset;
    // Only `position` changes to the parent's space; `offset` stays in world space.
    if (const Node* parent = getOwner()->getParent()) position = parent->convertToNodeSpace(position);
}

Rect CompoBasic::getBoundingBoxInWorld() const {
    // Counts the owner's content size only, so children that stick out of it are ignored.
    return transformRect(Rect({}, getOwner()->getContentSize()), getOwner()->getNodeToWorldTransform());
}

Rect CompoBasic::getObb(const Rect& rect) {
    // With a negative side, the origin is not the lower corner: x = 100 and a width of -40 give
    // the corner 60 and the width 40.
    const Vec2 corner(std::min(rect.getMinX(), rect.getMaxX()), std::min(rect.getMinY(), rect.getMaxY()));
    return {corner, {std::abs(rect.size.width), std::abs(rect.size.height)}};
}

void CompoBasic::centerNode(Node* node, bool anchorMiddle, bool ignoreAnchor) {
    if (anchorMiddle) node->setAnchorPoint({0.5f, 0.5f});
    node->setIgnoreAnchorPointForPosition(ignoreAnchor);
    // Without a parent, only the anchor settings change.
    if (const Node* parent = node->getParent()) {
        node->setPosition(parent->getContentSize().width / 2, parent->getContentSize().height / 2);
    }
}
