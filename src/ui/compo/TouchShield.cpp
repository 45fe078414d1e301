/*
 * Puts a button in front of a node's content, found again by its name so that it is added only
 * once.
 */
#include "ui/compo/TouchShield.h"

#include "engine/scene/Director.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Scene.h"
#include "engine/services/Log.h"

using namespace engine;

namespace compo {

void addShield(Node* owner, const std::string& name, int z, ControlButton* (*createButton)()) {
    if (owner->getChildByName(name)) return;
    const bool isScene = dynamic_cast<Scene*>(owner);
    const bool isScreen = isScene || dynamic_cast<Layer*>(owner);
    const Size size = isScene ? Director::getInstance()->getWindowSize() : owner->getContentSize();

    ControlButton* const button = createButton();
    button->setAnchorPoint({0.5f, 0.5f});
    // A layer of 400 by 300 gets a button of 1200 by 900 centred at (200, 150), which reaches one
    // full layer size beyond each edge.
    button->setPreferredSize(size * (isScreen ? 3 : 1));
    button->setPosition(size.width / 2, size.height / 2);
    button->setZoomOnTouchDown(false);
    owner->addChild(button, z, name);
    owner->sortAllChildren();
}

// The same kind, owner and z give the same name, which is how addShield recognises an earlier
// shield.
std::string shieldName(const char* kind, const Node* owner, int z) {
    return format("%s::Shield_%p_%d", kind, static_cast<const void*>(owner), z);
}

}  // namespace compo
