/*
 * Walks the running scene's visible nodes to find buttons and texts, and converts positions to
 * world coordinates, so that points from different parents can be compared.
 */
#include "players/Screen.h"

#include "engine/labels/Label.h"

using namespace engine;

namespace screen {

Vec2 middleOf(const Node* node) {
    const Size size = node->getContentSize();
    return node->convertToWorldSpace({size.width / 2, size.height / 2});
}

Vec2 middleOver(const TrayBoard& board, Vec2 cell, const TrayShape& shape) {
    const Size size = shape.getContentSize();
    // Half the height is subtracted because y grows upwards and the middle lies below the top left
    // corner.
    const Vec2 middle = board.position(cell, eAnchorTopLeft) + Vec2(size.width / 2, -size.height / 2);
    return board.getGameLayer()->convertToWorldSpace(middle);
}

std::vector<Control*> buttons() {
    const Size size = Director::getInstance()->getWindowSize();
    std::vector<Control*> found = all<Control>();
    std::erase_if(found, [size](const Control* button) {
        const Vec2 at = middleOf(button);
        const bool isInside = at.x > 0 && at.y > 0 && at.x < size.width && at.y < size.height;
        // At a width of 640, buttons wider than 576 are left out.
        return !isInside || !button->isEnabled() || button->getContentSize().width > size.width * 0.9f;
    });
    return found;
}

std::vector<std::string> texts() {
    std::vector<std::string> found;
    for (const Label* label : all<Label>()) found.push_back(label->getString());
    return found;
}

const Node* findText(const std::string& beginning) {
    const Node* found = nullptr;
    // Does not stop at the first match: nodes come from back to front, so the last match is the
    // one in front.
    for (const Label* label : all<Label>())
        if (label->getString().starts_with(beginning)) found = label;
    return found;
}

}  // namespace screen
