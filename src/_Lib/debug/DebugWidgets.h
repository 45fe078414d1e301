#pragma once

#include <string>

#include "engine/base/Geometry.h"
#include "ui/compo/CompoButton.h"
#include "ui/compo/TouchListeners.h"
#include "ui/qj/node.h"
#include "ui/qj/sprite.h"

// Buttons that need no pictures from files, and small functions for nodes.
struct DebugWidgets {
    static engine::ControlButton* createDebugButton(const std::string& title, float fontSize);
    // Enables or disables a button. A label becomes red when enabled and grey when disabled.
    static void setRefEnable(engine::Node* widget, bool enable);

    enum ShieldPos : int { Top = 1, Bottom = 2 };
    // Adds an invisible button that keeps touches from what lies behind the node. At the position Top, the
    // button also keeps touches from the node's children.
    static void addShield(engine::Node* node, int position);

    // Shrinks a node that is larger than `size`, and returns the size that it then has.
    static engine::Size visualInSize(engine::Node* node, engine::Size size);
    static bool isTouchInside(const engine::Touch* touch, const engine::Node* node);
    static bool hasVisibleParents(const engine::Node* node) { return !qj::node::hasHiddenParents(node); }
    static int getAllControlEvent() { return engine::Control::AllEvents; }

    static constexpr auto& setTitle = CompoButton::setTitle;
    static constexpr auto& setFontSize = CompoButton::setFontSize;
    static constexpr auto& setBackgroundPic = CompoButton::setBackground;
    static constexpr auto& cacheImage = CompoButton::cacheImage;
    static constexpr auto& getSpriteFrameU = qj::sprite::getSpriteFrameU;
    static constexpr auto& posInVisibleSize = qj::node::posInVisibleSize;
    static constexpr auto& getVisualScene = qj::node::getVisualScene;
};
