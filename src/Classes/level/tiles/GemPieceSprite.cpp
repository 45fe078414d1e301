#include "Classes/level/tiles/GemPieceSprite.h"

#include <cmath>

#include "engine/actions/Calls.h"
#include "engine/base/Random.h"
#include "ui/qj/res.h"

using namespace engine;

void GemPieceSprite::playMoveAni(CVector move, CVector gravityPull, Handler<void()> onGone) {
    velocity = move;
    gravity = gravityPull;
    noBounce = Random::integer(1, 100) < 70;
    gone = std::move(onGone);
    schedule(&GemPieceSprite::updateDrop, 1.0f / 30);
}

void GemPieceSprite::playFrameAni(const std::string& pattern, int count, int first, float delay) {
    playFrameAni(Animate::create(qj::res::createAnimation(pattern, count, first, delay, 4294967294u)));
}

// Called when the piece is removed, perhaps before it has left the screen. Drops the callback, which would
// otherwise keep the piece's parent alive.
void GemPieceSprite::cleanup() {
    Sprite::cleanup();
    gone = nullptr;
}

// Moves the piece by one step. Pieces always stand on whole points.
Vec2 GemPieceSprite::updatePos() {
    constexpr float drag = 0.03f;
    velocity = CVector(velocity.toVec2() + gravity.toVec2());
    velocity.length *= 1 - drag;
    const Vec2 step = velocity.toVec2();
    setPosition(getPosition() + Vec2(std::trunc(step.x), std::trunc(step.y)));
    return getPosition();
}

void GemPieceSprite::updateDrop(float /*seconds*/) {
    constexpr float bounceHeight = 300;
    const float height = getParent()->convertToWorldSpace(updatePos()).y;
    if (!noBounce && velocity.length > 1 && height < bounceHeight) {
        velocity.angle += 180;
        velocity.length *= Random::real(0.35f, 0.55f);
        updatePos();
        noBounce = true;
    }
    if (height >= 0) return;
    unschedule(&GemPieceSprite::updateDrop);
    runAction(CallFunc::create(gone));
}
