#pragma once
// Buttons and texts that need no resources, and small questions about nodes.

#include <string>

#include "engine/base/Geometry.h"
#include "ui/compo/CompoButton.h"
#include "ui/compo/TouchListeners.h"
#include "ui/qj/node.h"
#include "ui/qj/sprite.h"

struct DebugWidgets {
    static engine::ControlButton* createDebugButton(const std::string& title, float fontSize);
    static void setRefEnable(engine::Node* widget, bool enable);  // a label turns red or grey

    // Keeps touches from what lies behind the node, or behind its children.
    enum ShieldPos : int { Top = 1, Bottom = 2 };
    static void addShield(engine::Node* node, int position);

    static engine::Size visualInSize(engine::Node* node, engine::Size size);  // shrinks the node to fit
    static bool isTouchInside(const engine::Touch* touch, const engine::Node* node);
    static bool hasVisibleParents(const engine::Node* node) { return !qj::node::hasHiddenParents(node); }
    static int getAllControlEvent() { return engine::Control::AllEvents; }

    static constexpr auto& setTitle = CompoButton::setTitle;
    static constexpr auto& setFontSize = CompoButton::setFontSize;
    static constexpr auto& setBackgroundPic = CompoButton::setBackground;
    static constexpr auto& cacheImage = CompoButton::cacheImage;
    static constexpr auto& getSpriteFrameU = qj::sprite::getSpriteFrameU;
    static constexpr auto& posInVisibleSize = qj::node::posInVisibleSize;
};
