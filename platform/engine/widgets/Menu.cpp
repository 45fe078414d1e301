#include "engine/widgets/Menu.h"

#include "engine/widgets/TouchArea.h"

namespace engine {

bool Menu::init() {
    if (!Layer::init()) return false;
    listenToTouches(this);
    return true;
}

// Returns the front-most enabled entry under the finger, or null.
MenuItemImage* Menu::itemAt(const Touch* touch) const {
    const auto& children = getChildren().items();
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        auto* item = dynamic_cast<MenuItemImage*>(*child);
        if (item && item->isEnabled() && isTouchOn(item, touch)) return item;
    }
    return nullptr;
}

bool Menu::onTouchBegan(Touch* touch, Event* /*event*/) {
    if (pressed_ || !touch) return false;
    pressed_ = itemAt(touch);
    if (!pressed_) return false;
    pressed_->setSelected(true);
    return true;
}

// Highlights the entry under the finger, which may slide from one entry to another or leave the menu.
void Menu::onTouchMoved(Touch* touch, Event* /*event*/) {
    MenuItemImage* item = touch ? itemAt(touch) : nullptr;
    if (item == pressed_) return;
    if (pressed_) pressed_->setSelected(false);
    pressed_ = item;
    if (pressed_) pressed_->setSelected(true);
}

void Menu::onTouchEnded(Touch* /*touch*/, Event* /*event*/) {
    const RefPtr<MenuItemImage> item = std::move(pressed_);
    if (!item) return;
    item->setSelected(false);
    // While the finger was down, the item may have been removed, or its page closed.
    if (item->getParent() == this && isShown(item)) item->activate();
}

void Menu::onTouchCancelled(Touch* /*touch*/, Event* /*event*/) {
    if (pressed_) pressed_->setSelected(false);
    pressed_.reset();
}

void Menu::onExit() {
    onTouchCancelled(nullptr, nullptr);
    Layer::onExit();
}

}  // namespace engine
