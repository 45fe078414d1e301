/*
 * Passes a control button's events to two replaceable handlers and lays transparent buttons over
 * the owner. The component registers itself twice for all events, so one event reaches both
 * handlers: clickHandler gets it raw, while easyClickHandler runs only through the rule click.
 * Each covering button is made empty first and then gets a component of its own, which holds its
 * handler.
 */
#include "ui/compo/CompoButton.h"

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "ui/compo/TouchShield.h"

using namespace engine;

bool CompoButton::init(Node* node) {
    Compo::init(node);
    // An owner that is not a control button gets no listeners, and init still returns true.
    if (auto* const button = dynamic_cast<ControlButton*>(getOwner())) {
        addTargetWithActionForControlEvents(button, this, &CompoButton::onClick);
        addTargetWithActionForControlEvents(button, this, &CompoButton::onEasyClick);
    }
    return true;
}

// Removes the listeners from the button and ends the pauses after its clicks. The names of the pauses
// contain the button's address, which a later button may get.
void CompoButton::onRemove() {
    endHolds(getOwner());
    if (auto* const button = dynamic_cast<ControlButton*>(getOwner())) button->removeTarget(this);
    // This listener is registered with the dispatcher, so removing the button's target does not
    // reach it.
    if (dragListener) Director::getInstance()->getEventDispatcher()->removeListener(dragListener);
}

void CompoButton::addTargetWithActionForControlEvents(Control* control, CompoButton* target,
                                                      void (CompoButton::*action)(Ref*, Control::EventType)) {
    control->addTarget(target, action, Control::AllEvents);
}

void CompoButton::onClick(Ref* sender, Control::EventType event) {
    clickHandler(sender, event);
}

void CompoButton::onEasyClick(Ref* sender, Control::EventType event) {
    click(sender, event, easyClickHandler);
}

// ---- Transparent buttons over the owner

void CompoButton::addShield(int z) {
    // The name depends on the owner and z, and removeShield builds it again to find the child. It
    // must therefore get the same z.
    compo::addShield(getOwner(), compo::shieldName("CompoButton", getOwner(), z), z, createEmptyButton);
}

void CompoButton::removeShield(int z) {
    getOwner()->removeChild(compo::shieldName("CompoButton", getOwner(), z));
}

ControlButton* CompoButton::addCoveringButton(bool swallow, int z) {
    ControlButton* const button = createEmptyButton();
    button->setPreferredSize(getOwner()->getContentSize());
    // With the anchor at 0,0 the button extends from the owner's origin. Its size is taken once,
    // so a later change of the owner's size does not reach it.
    button->setAnchorPoint({});
    button->setSwallowTouches(swallow);
    getOwner()->addChild(button, z);
    return button;
}

ControlButton* CompoButton::addShieldButton(bool swallow, int z, Callback callback) {
    ControlButton* const button = addCoveringButton(swallow, z);
    // The callback goes to the new button's own component, so the owner's handlers stay as they
    // are.
    GetOrCreateFrom(button)->easyClickHandler = std::move(callback);
    return button;
}

ControlButton* CompoButton::addCustomShieldButton(bool swallow, int z, Control::Function handler) {
    ControlButton* const button = addCoveringButton(swallow, z);
    GetOrCreateFrom(button)->setClick(std::move(handler));
    return button;
}

// ---- Looks

ControlButton* CompoButton::createEmptyButton() {
    ControlButton* const button = ControlButton::create();
    setTitle(button, "", true);
    setBackground(button, "CompoButton::DebugButtonEmpty", "", "", "");
    button->setZoomOnTouchDown(false);
    return button;
}
