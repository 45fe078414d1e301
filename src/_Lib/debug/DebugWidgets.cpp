/*
 * Builds plain-coloured buttons on top of CompoButton and adds helpers that enable, shield, shrink
 * and hit-test nodes. Named pictures supply the colours, and both the debug buttons and the
 * shields are made from them by one function, a shield using the fully transparent one.
 */
#include "_Lib/debug/DebugWidgets.h"

#include <algorithm>
#include <climits>

#include "engine/labels/Label.h"
#include "ui/compo/TouchShield.h"

using namespace engine;

namespace {

constexpr const char* red = "LibDebug::DebugButtonRed";
constexpr const char* black = "LibDebug::DebugButtonBlack";
constexpr const char* grey = "LibDebug::DebugButtonGrey";
constexpr const char* empty = "LibDebug::DebugButtonEmpty";

// Makes a button in plain colours. The first call also makes the pictures for these colours.
ControlButton* createButton(const char* normal, const char* highlighted, const char* disabled) {
    static constexpr std::pair<const char*, Color4> pictures[] = {
        {red, {220, 60, 50, 255}}, {black, {0, 0, 0, 255}}, {grey, {96, 96, 96, 255}}, {empty, {0, 0, 0, 0}}};
    for (const auto& [name, color] : pictures) {
        DebugWidgets::cacheImage(name, {color, color, color, color});
    }
    ControlButton* button = ControlButton::create();
    DebugWidgets::setBackgroundPic(button, normal, highlighted, disabled, "");
    button->setZoomOnTouchDown(false);
    return button;
}

}  // namespace

ControlButton* DebugWidgets::createDebugButton(const std::string& title, float fontSize) {
    ControlButton* button = createButton(red, black, grey);
    setFontSize(button, fontSize);
    setTitle(button, title, true);
    return button;
}

// Widgets of other types, and null, are left as they are, because both casts then give null.
void DebugWidgets::setRefEnable(Node* widget, bool enable) {
    if (auto* button = dynamic_cast<ControlButton*>(widget)) {
        button->setEnabled(enable);
    } else if (auto* label = dynamic_cast<Label*>(widget)) {
        label->setTextColor(enable ? Color4::red : Color4::grey);
    }
}

void DebugWidgets::addShield(Node* node, int position) {
    const auto create = [] { return createButton(empty, "", ""); };
    // A position other than Top or Bottom adds no shield.
    if (position == Top) {
        compo::addShield(node, "ControlButton_TopShield_By_Qmt_2021_06_04", INT_MAX, create);
    } else if (position == Bottom) {
        compo::addShield(node, "ControlButton_BottomShield_By_Qmt_2021_06_04", INT_MIN, create);
    }
}

Size DebugWidgets::visualInSize(Node* node, Size size) {
    const Size own = node->getContentSize();
    // The side that exceeds its limit most sets the scale for both, so the proportions stay. A
    // node of 200 x 100 in a size of 100 x 100 gives max(2, 1) = 2, is scaled to 0.5 and returns
    // 100 x 50.
    const float factor = std::max(own.width / size.width, own.height / size.height);
    // The negation also makes a NaN factor, which 0 / 0 can give, leave here without scaling the
    // node.
    if (!(factor > 1)) return own;
    node->setScale(1 / factor);
    return own * (1 / factor);
}

bool DebugWidgets::isTouchInside(const Touch* touch, const Node* node) {
    return compo::isInBoundingBox(node, touch->getLocation());
}
