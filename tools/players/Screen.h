#pragma once
// Finds what a player sees on the screen. Points are in design coordinates: 640 wide, y upwards.

#include <string>
#include <vector>

#include "Classes/board/TrayBoard.h"
#include "engine/scene/Director.h"
#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Control.h"

namespace screen {

template <class Kind>
void collect(engine::Node* node, std::vector<Kind*>& found) {
    if (!node || !node->isVisible()) return;
    if (auto* const one = dynamic_cast<Kind*>(node)) found.push_back(one);
    for (engine::Node* child : node->getChildren()) collect(child, found);
}

// Returns all visible nodes of a kind, from back to front.
template <class Kind>
std::vector<Kind*> all() {
    std::vector<Kind*> found;
    collect(engine::Director::getInstance()->getRunningScene(), found);
    return found;
}

// Returns the visible node of a kind that lies in front of the others of its kind, or null.
template <class Kind>
Kind* front() {
    const std::vector<Kind*> found = all<Kind>();
    return found.empty() ? nullptr : found.back();
}

engine::Vec2 middleOf(const engine::Node* node);

// Returns where the middle of a shape is when the top left of the shape's grid lies on this cell of the
// board.
engine::Vec2 middleOver(const TrayBoard& board, engine::Vec2 cell, const TrayShape& shape);

// Returns the buttons that a finger can press. Leaves out very wide buttons, which only keep touches from the
// nodes behind them.
std::vector<engine::Control*> buttons();

std::vector<std::string> texts();

// Returns the label whose text begins with `beginning`. If there are several, returns the one in front; if
// there is none, returns null.
const engine::Node* findText(const std::string& beginning);

}  // namespace screen
