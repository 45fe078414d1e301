/*
 * Shows a menu entry as a single centred child picture whose frame depends on the state of the
 * entry. The setters for frames and states store their value and then call `updatePicture`, which
 * needs the child that `init` makes.
 */
#include "engine/widgets/MenuItemImage.h"

#include "engine/drawing/Sprite.h"

namespace engine {

MenuItemImage* MenuItemImage::create(SpriteFrame* normal, SpriteFrame* selected, SpriteFrame* disabled,
                                     Callback callback) {
    MenuItemImage* item = create();
    if (!item) return nullptr;
    item->setNormalSpriteFrame(normal);
    item->setSelectedSpriteFrame(selected);
    item->setDisabledSpriteFrame(disabled);
    item->setCallback(std::move(callback));
    return item;
}

MenuItemImage::MenuItemImage() = default;
MenuItemImage::~MenuItemImage() = default;

bool MenuItemImage::init() {
    setAnchorPoint({0.5f, 0.5f});
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
    picture_ = Sprite::create();
    if (!picture_) return false;
    addProtectedChild(picture_);
    return true;
}

void MenuItemImage::setNormalSpriteFrame(SpriteFrame* frame) {
    if (!frame) return;
    normal_ = frame;
    // The size must be set before the update, which centres the picture by it.
    setContentSize(frame->getOriginalSize());
    updatePicture();
}

void MenuItemImage::setSelectedSpriteFrame(SpriteFrame* frame) {
    if (!frame) return;
    selectedFrame_ = frame;
    updatePicture();
}

void MenuItemImage::setDisabledSpriteFrame(SpriteFrame* frame) {
    if (!frame) return;
    disabled_ = frame;
    updatePicture();
}

void MenuItemImage::setEnabled(bool enabled) {
    enabled_ = enabled;
    updatePicture();
}

void MenuItemImage::setSelected(bool selected) {
    selected_ = selected;
    updatePicture();
}

void MenuItemImage::activate() {
    if (enabled_) callback_(this);
}

void MenuItemImage::updatePicture() {
    // Disabled wins over selected: an entry that is both shows its disabled picture. A state
    // without a picture falls back to the normal one, so an entry with only a normal picture looks
    // the same in all states.
    SpriteFrame* frame = !enabled_ ? disabled_ : selected_ ? selectedFrame_ : normal_;
    picture_->setSpriteFrame(frame ? frame : normal_.get());
    picture_->setPosition(getContentSize().width / 2, getContentSize().height / 2);
}

}  // namespace engine
