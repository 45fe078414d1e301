/*
 * Moves a piece in steps of a thirtieth of a second. playMoveAni stores the movement and starts
 * the timer; updateDrop takes a step with updatePos, may bounce the piece, and below the screen
 * stops the timer and runs the callback.
 */
#include "Classes/level/flow/GemPieceSprite.h"

#include <cmath>
#include <numbers>

#include "engine/actions/Calls.h"
#include "engine/base/Random.h"

using namespace engine;

static constexpr float degree = std::numbers::pi_v<float> / 180;

CVector::CVector(Vec2 vector)
    : angle(std::atan2(vector.y, vector.x) / degree), length(std::hypot(vector.x, vector.y)) {
    // atan2 gives -180 to 180 degrees: straight down is -90 and becomes 270.
    if (angle < 0) angle += 360;
}

Vec2 CVector::toVec2() const {
    return Vec2(std::cos(angle * degree), std::sin(angle * degree)) * length;
}

void GemPieceSprite::playMoveAni(CVector move, CVector gravityPull, Handler<void()> onGone) {
    velocity = move;
    gravity = gravityPull;
    noBounce = Random::integer(1, 100) < 70;
    gone = std::move(onGone);
    schedule(&GemPieceSprite::updateDrop, 1.0f / 30);
}

// What a piece would tell at its end holds the node that it stands on.
void GemPieceSprite::cleanup() {
    Sprite::cleanup();
    gone = nullptr;
}

// Pieces stand on whole points.
Vec2 GemPieceSprite::updatePos() {
    constexpr float drag = 0.03f;
    velocity = CVector(velocity.toVec2() + gravity.toVec2());
    velocity.length *= 1 - drag;
    const Vec2 step = velocity.toVec2();
    // Only the step loses its fraction, not the velocity: at 2.7 points the piece moves 2, and the
    // speed stays exact.
    setPosition(getPosition() + Vec2(std::trunc(step.x), std::trunc(step.y)));
    return getPosition();
}

void GemPieceSprite::updateDrop(float /*seconds*/) {
    constexpr float bounceHeight = 300;
    const float height = getParent()->convertToWorldSpace(updatePos()).y;
    if (!noBounce && velocity.length > 1 && height < bounceHeight) {
        // Half a turn sends the piece back the way it came, at about half its speed.
        velocity.angle += 180;
        velocity.length *= Random::real(0.35f, 0.55f);
        updatePos();
        noBounce = true;
    }
    if (height >= 0) return;
    unschedule(&GemPieceSprite::updateDrop);
    runAction(CallFunc::create(gone));
}
