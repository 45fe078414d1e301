#include "ui/compo/CompoButton.h"

#include "engine/drawing/Image.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/events/EventDispatcher.h"
#include "engine/labels/Label.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "ui/compo/TouchShield.h"
#include "ui/qj/button.h"
#include "ui/qj/sprite.h"

using namespace engine;

bool CompoButton::init(Node* node) {
    Compo::init(node);
    if (auto* const button = dynamic_cast<ControlButton*>(getOwner())) {
        addTargetWithActionForControlEvents(button, this, &CompoButton::onClick);
        addTargetWithActionForControlEvents(button, this, &CompoButton::onEasyClick);
    }
    return true;
}

// The next button may be made at the same address; it must not wait for the clicks of this one.
void CompoButton::onRemove() {
    endHolds(getOwner());
    if (auto* const button = dynamic_cast<ControlButton*>(getOwner())) button->removeTarget(this);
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

static std::string shieldName(const Node* owner, int z) {
    return format("CompoButton::Shield_%p_%d", static_cast<const void*>(owner), z);
}

void CompoButton::addShield(int z) {
    compo::addShield(getOwner(), shieldName(getOwner(), z), z, createEmptyButton);
}

void CompoButton::removeShield(int z) {
    getOwner()->removeChild(shieldName(getOwner(), z));
}

ControlButton* CompoButton::addCoveringButton(bool swallow, int z) {
    ControlButton* const button = createEmptyButton();
    button->setPreferredSize(getOwner()->getContentSize());
    button->setAnchorPoint({});
    button->setSwallowTouches(swallow);
    getOwner()->addChild(button, z);
    return button;
}

ControlButton* CompoButton::addShieldButton(bool swallow, int z, Callback callback) {
    ControlButton* const button = addCoveringButton(swallow, z);
    GetOrCreateFrom(button)->easyClickHandler = std::move(callback);
    return button;
}

ControlButton* CompoButton::addCustomShieldButton(bool swallow, int z, Control::Function handler) {
    ControlButton* const button = addCoveringButton(swallow, z);
    GetOrCreateFrom(button)->setClick(std::move(handler));
    return button;
}

// ---- Looks

void CompoButton::setTitle(Ref* target, const std::string& title, bool resize) {
    if (auto* const button = dynamic_cast<ControlButton*>(target)) {
        qj::button::unifyTitle(button, title, resize);
    } else if (auto* const label = dynamic_cast<Label*>(target)) {
        label->setString(title);
        if (resize) label->setContentSize(label->getContentSize() * 1.2f);
    }
}

void CompoButton::setFontSize(Ref* target, float size) {
    auto* const button = dynamic_cast<ControlButton*>(target);
    auto* const label = button ? button->getTitleLabel() : dynamic_cast<Label*>(target);
    if (label) label->setSystemFontSize(size);
}

void CompoButton::setBackground(Ref* target, const std::string& normal, const std::string& highlighted,
                                const std::string& disabled, const std::string& selected) {
    auto* const button = dynamic_cast<ControlButton*>(target);
    if (!button) return;
    const auto set = [&](Control::State state, const std::string& name) {
        button->setBackgroundSpriteFrameForState(getSpriteFrameU(name.empty() ? normal : name), state);
    };
    set(Control::Normal, normal);
    set(Control::Highlighted, highlighted);
    set(Control::Disabled, disabled);
    set(Control::Selected, selected);
}

SpriteFrame* CompoButton::getSpriteFrameU(const std::string& name) {
    static const std::pair<const char*, Color4> plainPictures[] = {
        {"CompoButton::DebugButtonRed", {220, 60, 50, 255}},
        {"CompoButton::DebugButtonBlack", {0, 0, 0, 255}},
        {"CompoButton::DebugButtonGrey", {96, 96, 96, 255}},
        {"CompoButton::DebugButtonEmpty", {0, 0, 0, 0}},
    };
    for (const auto& [plainName, color] : plainPictures) cacheImage(plainName, {color, color, color, color});
    return qj::sprite::getSpriteFrameU(name);
}

void CompoButton::cacheImage(const std::string& name, const Pixels& pixels) {
    TextureCache* const textures = TextureCache::getInstance();
    if (textures->find(name)) return;
    Image image;
    image.init(2, 2, pixels.data(), false);
    SpriteFrameCache::getInstance()->add(SpriteFrame::create(textures->add(&image, name)), name);
}

ControlButton* CompoButton::createEmptyButton() {
    ControlButton* const button = ControlButton::create();
    setTitle(button, "", true);
    setBackground(button, "CompoButton::DebugButtonEmpty", "", "", "");
    button->setZoomOnTouchDown(false);
    return button;
}
