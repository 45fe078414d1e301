#include "ui/qj/progress.h"

using namespace engine;

namespace qj::progress {

namespace {

// Puts a progress display in the sprite's place. The sprite becomes the display's picture.
ProgressTimer* replace(Sprite* sprite, ProgressTimer::Type type) {
    ProgressTimer* const display = ProgressTimer::create(sprite);
    display->setType(type);
    display->setPosition(sprite->getPosition());
    sprite->getParent()->addChild(display);
    sprite->removeFromParent();
    return display;
}

}  // namespace

ProgressTimer* createProgressBar(Sprite* sprite, bool vertical) {
    ProgressTimer* const display = replace(sprite, ProgressTimer::Type::Bar);
    display->setMidpoint({0, 0});
    display->setBarChangeRate(vertical ? Vec2(0, 1) : Vec2(1, 0));
    return display;
}

ProgressTimer* createProgressRad(Sprite* sprite) {
    return replace(sprite, ProgressTimer::Type::Radial);
}

}  // namespace qj::progress
