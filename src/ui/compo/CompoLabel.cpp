/*
 * Rolls numbers on a label and builds debug labels that renew their text by themselves. A rolling
 * number is a tween action on the owner, and the label's text is the record of the last number
 * shown: the default start value and the test for a change are both read back from it. Debug
 * labels don't touch the component's own `label`; each is a new child of some parent and carries
 * its own timer.
 */
#include "ui/compo/CompoLabel.h"

#include <algorithm>
#include <climits>
#include <cstdlib>

#include "engine/actions/Calls.h"
#include "engine/scene/Director.h"
#include "ui/compo/ButtonLooks.h"
#include "ui/qj/node.h"

using namespace engine;

bool CompoLabel::init(Node* node) {
    Compo::init(node);
    // The cast gives null for a node of another class. The component still starts then, and both
    // versions of scrollLabel do nothing.
    label = dynamic_cast<Label*>(node);
    return true;
}

// Returns the number that the label shows. Text that does not start with a number counts as 0.
static int shownNumber(const Label* label) {
    return std::atoi(label->getString().c_str());
}

void CompoLabel::scrollLabel(int target, float seconds, Handler<void(int)> callback) {
    if (label) scrollLabel(shownNumber(label), target, seconds, std::move(callback));
}

void CompoLabel::scrollLabel(int start, int target, float seconds, Handler<void(int)> callback) {
    if (!label) return;
    const auto from = static_cast<float>(start), to = static_cast<float>(target);
    const auto show = [label = label, target, to, callback](float value) {
        // The last value is the target itself, because a float cannot hold every large number.
        const int number = value == to ? target : static_cast<int>(value);
        // The cast drops the fraction, so several frames can give the same number: rolling from 0
        // to 3, the values 1.2 and 1.9 both give 1. Only the first of them reaches the callback
        // and the label.
        if (number == shownNumber(label)) return;
        callback(number);
        label->setString(std::to_string(number));
    };
    label->runAction(FloatTween::create(seconds, from, to, show));
}

// ---- Debug labels

Label* CompoLabel::addDebugLabel(Vec2 percent, Vec2 anchor, TextFunction textFunction) {
    return addDebugLabel(getOwner(), percent, anchor, std::move(textFunction));
}

Label* CompoLabel::addDebugLabel(Node* parent, Vec2 percent, Vec2 anchor, TextFunction textFunction) {
    Label* const label = Label::create();
    label->setColor(Color3::red);
    label->setSystemFontSize(30);
    label->setPosition(qj::node::posInNode(parent, percent));
    label->setAnchorPoint(anchor);
    const auto refresh = [=](float) {
        // The new text must be set before the width is read below, or the scale would fit the text
        // of the frame before.
        setTitle(label, textFunction(label), false);
        const float room = Director::getInstance()->getWindowSize().width;
        // The divisor is at least the window's width, so the scale never goes above 1. With a
        // window 1000 wide, a text of 1250 gets 1000 / 1250 = 0.8, and a text of 600 gets 1000 /
        // 1000 = 1.
        label->setScale(room / std::max(room, label->getContentSize().width));
    };
    label->schedule(refresh, "CompoLabel::addDebugButton");
    parent->addChild(label, INT_MAX - 1);
    return label;
}

void CompoLabel::setTitle(Ref* target, const std::string& text, bool resize) {
    compo::setTitle(target, text, resize);
}
