/*
 * Keeps three sprites, a bar, its filled part and a ball, in line with one number. Changes of the
 * number, the size or the ball's picture lead to `updateLook`, which computes the layout anew from
 * the content size and the percentage. A touch passes `isTouchInside` and then reaches `dragTo`,
 * which turns its x position into a percentage, and the listener is called there and not in
 * `setPercent`.
 */
#include "engine/widgets/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/NineSliceSprite.h"
#include "engine/drawing/Sprite.h"
#include "engine/widgets/ScrollView.h"

namespace engine {

Slider::Slider() = default;
Slider::~Slider() = default;

bool Slider::init() {
    if (!Widget::init()) return false;
    barSprite_ = NineSliceSprite::create();
    progressSprite_ = NineSliceSprite::create();
    ballSprite_ = Sprite::create();
    if (!barSprite_ || !progressSprite_ || !ballSprite_) return false;
    // The filled part stays at the origin with its lower left corner, so a change of width makes
    // it grow to the right.
    progressSprite_->setAnchorPoint({0, 0});
    ballSprite_->setVisible(false);  // until it has a picture
    addProtectedChild(barSprite_);
    addProtectedChild(progressSprite_);
    addProtectedChild(ballSprite_);
    return true;
}

void Slider::loadBar(const std::string& path, PictureKind kind) {
    SpriteFrame* frame = loadPicture(path, kind);
    if (!frame) return barSprite_->reset();
    barSprite_->setSpriteFrame(frame);
    if (ignoreContentAdapt_) setContentSize(frame->getOriginalSize());
}

void Slider::loadProgressBar(const std::string& path, PictureKind kind) {
    SpriteFrame* frame = loadPicture(path, kind);
    frame ? progressSprite_->setSpriteFrame(frame) : progressSprite_->reset();
}

void Slider::loadBall(const std::string& path, PictureKind kind) {
    SpriteFrame* ball = loadPicture(path, kind);
    ballSprite_->setVisible(ball);
    ballSprite_->setSpriteFrame(ball);
    updateLook();
}

void Slider::setPercent(int percent) {
    percent_ = std::clamp(percent, 0, 100);
    updateLook();
}

void Slider::ignoreContentAdaptWithSize(bool ignore) {
    ignoreContentAdapt_ = ignore;
    const SpriteFrame* bar = barSprite_->getSpriteFrame();
    if (ignore && bar) setContentSize(bar->getOriginalSize());
}

void Slider::setContentSize(Size size) {
    // This can run before `init` has made the sprites, hence the null checks here and below. While
    // the bar's picture sets the size, the size passed in is dropped.
    const SpriteFrame* bar = barSprite_ ? barSprite_->getSpriteFrame() : nullptr;
    Widget::setContentSize(ignoreContentAdapt_ && bar ? bar->getOriginalSize() : size);
    if (ballSprite_) updateLook();
}

void Slider::updateLook() {
    const Size size = getContentSize();
    // A width of 200 at 25 percent gives 50: the filled part is 50 wide and the ball sits at x =
    // 50.
    const float end = size.width * static_cast<float>(percent_) / 100;
    barSprite_->setContentSize(size);
    barSprite_->setPosition(size.width / 2, size.height / 2);
    progressSprite_->setContentSize({end, size.height});

    ballSprite_->setPosition(end, size.height / 2);
    applyBright(barSprite_);
    applyBright(progressSprite_);
    applyBright(ballSprite_);
}

// ---- Dragging

bool Slider::isTouchInside(const Touch* touch) const {
    if (Widget::isTouchInside(touch)) return true;
    // The ball's box is in the slider's coordinates, so the touch is converted to them too.
    return ballSprite_->isVisible() && ScrollView::isShownAt(this, touch) &&
           ballSprite_->getBoundingBox().containsPoint(convertTouchToNodeSpace(touch));
}

bool Slider::onTouchBegan(Touch* touch, Event* event) {
    if (!Widget::onTouchBegan(touch, event)) return false;
    dragTo(touch);
    return true;
}

void Slider::onTouchMoved(Touch* touch, Event* event) {
    Widget::onTouchMoved(touch, event);
    dragTo(touch);
}

void Slider::dragTo(const Touch* touch) {
    const float width = getContentSize().width;
    // A width of 0 would make the division below fail.
    if (!takesTouches() || !(width > 0)) return;
    // On a bar 200 wide, x = 150 gives 75 percent, and x = 230 is clamped to 100.
    const float share = std::clamp(convertTouchToNodeSpace(touch).x / width, 0.f, 1.f);
    const int percent = static_cast<int>(std::lround(share * 100));
    if (percent == percent_) return;
    setPercent(percent);
    listener_(this, EventType::PercentChanged);
}

}  // namespace engine
