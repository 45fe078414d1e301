#pragma once

#include "Classes/map/MapTypes.h"
#include "engine/actions/Animate.h"
#include "engine/base/Handler.h"
#include "engine/drawing/Sprite.h"
#include "ui/qj/sprite.h"

// A piece of a burst gem. It flies, falls and may bounce once, until it has left the screen at the lower
// edge.
class GemPieceSprite : public engine::Sprite {
public:
    static GemPieceSprite* create() { return engine::createObject<GemPieceSprite>(); }

    // Lets the piece fly and fall. Speed and gravity are in points for each thirtieth of a second. `onGone`
    // is called when the piece has left the screen.
    void playMoveAni(CVector move, CVector gravityPull, engine::Handler<void()> onGone);
    void playFrameAni(engine::Animate* frames) { runAction(frames); }
    // Plays `count` frames again and again, beginning with number `first`. `pattern` is their name, with %d
    // in place of the number.
    void playFrameAni(const std::string& pattern, int count, int first, float delay);
    static constexpr auto& getSpriteFrameU = qj::sprite::getSpriteFrameU;
    void cleanup() override;

    // ---- Steps of the movement.

    void updateDrop(float seconds);
    engine::Vec2 updatePos();

private:
    CVector velocity, gravity;
    bool noBounce = false;
    engine::Handler<void()> gone;
};
