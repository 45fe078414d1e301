/*
 * Passes opacity and colour to and from the node, and makes the instant changes of visibility and
 * parent. Those use `getTarget` without a test for null, so `update` must run between the start of
 * the action and its end.
 */
#include "engine/actions/Looks.h"

#include "engine/scene/Node.h"

namespace engine {

uint8_t FadeTo::read(const Node* node) {
    return node->getOpacity();
}
void FadeTo::write(Node* node, uint8_t opacity) {
    node->setOpacity(opacity);
}

Color3 TintTo::read(const Node* node) {
    return node->getColor();
}
void TintTo::write(Node* node, Color3 color) {
    node->setColor(color);
}

void Show::update(float) {
    getTarget()->setVisible(true);
}

void Hide::update(float) {
    getTarget()->setVisible(false);
}

void ToggleVisibility::update(float) {
    getTarget()->setVisible(!getTarget()->isVisible());
}

void RemoveSelf::update(float) {
    getTarget()->removeFromParent(cleanup_);
}

}  // namespace engine
