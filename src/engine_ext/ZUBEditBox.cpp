/*
 * Builds an edit box on a nine-slice background and lets that background be replaced later. The
 * inset functions pass straight through to the background sprite, so the box keeps no copy of the
 * insets.
 */
#include "engine_ext/ZUBEditBox.h"

#include "engine/drawing/NineSliceSprite.h"

using namespace engine;

bool ZUBEditBox::init() {
    return initWithSizeAndBackgroundSprite({100, 30}, {}, PictureKind::File);
}

bool ZUBEditBox::initWithSizeAndBackgroundSprite(Size size, const std::string& path, PictureKind kind) {
    // The base must receive the sprite first, because loadBackgroundTexture gets it back through
    // getBackgroundSprite.
    if (!EditBox::init(size, NineSliceSprite::create())) return false;
    loadBackgroundTexture(path, kind);
    return true;
}

void ZUBEditBox::loadBackgroundTexture(const std::string& path, PictureKind kind) {
    NineSliceSprite* background = getBackgroundSprite();
    background->reset();
    background->setSpriteFrame(loadPicture(path, kind));
    // Sets the size that the box already has, so a new picture does not resize the box.
    setContentSize(getContentSize());
}

void ZUBEditBox::setInsetLeft(float points) {
    getBackgroundSprite()->setInsetLeft(points);
}

void ZUBEditBox::setInsetTop(float points) {
    getBackgroundSprite()->setInsetTop(points);
}

void ZUBEditBox::setInsetRight(float points) {
    getBackgroundSprite()->setInsetRight(points);
}

void ZUBEditBox::setInsetBottom(float points) {
    getBackgroundSprite()->setInsetBottom(points);
}

float ZUBEditBox::getInsetLeft() const {
    return getBackgroundSprite()->getInsetLeft();
}

float ZUBEditBox::getInsetTop() const {
    return getBackgroundSprite()->getInsetTop();
}

float ZUBEditBox::getInsetRight() const {
    return getBackgroundSprite()->getInsetRight();
}

float ZUBEditBox::getInsetBottom() const {
    return getBackgroundSprite()->getInsetBottom();
}

// Makes the delegate only when the box has none. If the delegate is later set to null, the next
// call installs the same object again, with the handlers it already holds.
ZUBEditBoxDelegate* ZUBEditBox::getEvents() {
    if (!getDelegate()) {
        if (!events_) events_ = std::make_unique<ZUBEditBoxDelegate>();
        setDelegate(events_.get());
    }
    return getDelegate() == events_.get() ? events_.get() : nullptr;
}
