#pragma once
// What a player sees. Points are those of the design size: 640 wide, y up.

#include <string>
#include <vector>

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

// All visible nodes of a kind, the uppermost last.
template <class Kind>
std::vector<Kind*> all() {
    std::vector<Kind*> found;
    collect(engine::Director::getInstance()->getRunningScene(), found);
    return found;
}

engine::Vec2 middleOf(const engine::Node* node);

// Those that a finger finds; wide ones only keep touches from what lies below.
std::vector<engine::Control*> buttons();

std::vector<std::string> texts();

// The uppermost text that begins so; null when there is none.
const engine::Node* findText(const std::string& beginning);

}  // namespace screen
