/*
 * Draws a box from two sprites, one for the background and one for the cross, and flips its state
 * when a tap ends on it. The loaders, `setSelected` and a tap all lead to `updateLook`, which
 * picks the pictures from the state and needs the sprites that `init` creates. A tap also reaches
 * the listener, while other calls of `setSelected` do not.
 */
#include "engine/widgets/CheckBox.h"

#include "engine/drawing/Sprite.h"

namespace engine {

CheckBox::CheckBox() = default;
CheckBox::~CheckBox() = default;

bool CheckBox::init() {
    if (!Widget::init()) return false;
    backgroundSprite_ = Sprite::create();
    crossSprite_ = Sprite::create();
    if (!backgroundSprite_ || !crossSprite_) return false;
    addProtectedChild(backgroundSprite_);
    addProtectedChild(crossSprite_);
    updateLook();
    return true;
}

void CheckBox::loadBackground(const std::string& path, PictureKind kind) {
    background_ = loadPicture(path, kind);
    // Only this picture sets the size. If loading gives null, the old size stays.
    if (background_) setContentSize(background_->getOriginalSize());
    updateLook();
}

void CheckBox::loadBackgroundSelected(const std::string& path, PictureKind kind) {
    backgroundSelected_ = loadPicture(path, kind);
    updateLook();
}

void CheckBox::loadBackgroundDisabled(const std::string& path, PictureKind kind) {
    backgroundDisabled_ = loadPicture(path, kind);
    updateLook();
}

void CheckBox::loadFrontCross(const std::string& path, PictureKind kind) {
    cross_ = loadPicture(path, kind);
    updateLook();
}

void CheckBox::loadFrontCrossDisabled(const std::string& path, PictureKind kind) {
    crossDisabled_ = loadPicture(path, kind);
    updateLook();
}

void CheckBox::setSelected(bool selected) {
    selected_ = selected;
    updateLook();
}

void CheckBox::setContentSize(Size size) {
    Widget::setContentSize(size);
    // Before `init` has created the sprites, there is nothing to centre.
    if (!crossSprite_) return;
    backgroundSprite_->setPosition(size.width / 2, size.height / 2);
    crossSprite_->setPosition(size.width / 2, size.height / 2);
}

void CheckBox::updateLook() {
    // Disabled goes before selected: a disabled box with a cross asks for `backgroundDisabled_`
    // and, if that is null, gets `background_`, not `backgroundSelected_`.
    SpriteFrame* background = !isEnabled() ? backgroundDisabled_ : selected_ ? backgroundSelected_ : nullptr;
    SpriteFrame* cross = isEnabled() || !crossDisabled_ ? cross_ : crossDisabled_;
    if (!background) background = background_;
    backgroundSprite_->setVisible(background);
    backgroundSprite_->setSpriteFrame(background);
    crossSprite_->setVisible(cross && selected_);
    crossSprite_->setSpriteFrame(cross);
    applyBright(backgroundSprite_);
    applyBright(crossSprite_);
}

void CheckBox::onTouchEnded(Touch* touch, Event* event) {
    const bool tapped = takesTouches() && isTouchInside(touch);
    if (tapped) setSelected(!selected_);
    Widget::onTouchEnded(touch, event);
    if (tapped) listener_(this, selected_ ? EventType::Selected : EventType::Unselected);
}

}  // namespace engine
