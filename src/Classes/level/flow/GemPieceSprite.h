#pragma once
// A piece that flies, falls and may bounce once, until it has left the screen at its lower edge.

#include "engine/actions/Animate.h"
#include "engine/base/Handler.h"
#include "engine/drawing/Sprite.h"

// A direction in degrees, counted from the right against the clock, and a length.
struct CVector {
    CVector() = default;
    CVector(float direction, float size) : angle(direction), length(size) {}
    explicit CVector(engine::Vec2 vector);  // the angle from 0 to 360
    engine::Vec2 toVec2() const;

    float angle = 0, length = 0;
};

class GemPieceSprite : public engine::Sprite {
public:
    static GemPieceSprite* create() { return engine::createObject<GemPieceSprite>(); }

    // Speed and gravity in points for each thirtieth of a second.
    void playMoveAni(CVector move, CVector gravityPull, engine::Handler<void()> onGone);
    void playFrameAni(engine::Animate* frames) { runAction(frames); }
    void cleanup() override;

    // ---- Steps of the movement.
    void updateDrop(float seconds);
    engine::Vec2 updatePos();

private:
    CVector velocity, gravity;
    bool noBounce = false;
    engine::Handler<void()> gone;
};
