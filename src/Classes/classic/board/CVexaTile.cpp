/*
 * Draws one tile of the board, repaints it when its status or the colours change, and plays the
 * animation with which it leaves. disappearAni() picks that animation by effectStyle; each of them
 * waits for the delay, plays, calls `done` and then takes the tile off its parent. The burst also
 * borrows a node from g_efxPool and holds it in effect until endBurst() or the destructor gives it
 * back.
 */
#include "Classes/classic/board/CVexaTile.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <numbers>

#include "Classes/classic/board/CEffectPool.h"
#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/settings/CbCfg.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/base/Random.h"
#include "engine/particles/ParticleEmitter.h"
#include "ui/core/QCoreLayer.h"
#include "ui/qj/other.h"
#include "ui/qj/sprite.h"

using namespace engine;

namespace {

// The colours of the sparks: one for each colour of the shape that clears the tile.
constexpr ColorF palette[] = {
    {0xD3 / 255.f, 0x4E / 255.f, 0x21 / 255.f, 1}, {0xD3 / 255.f, 0x86 / 255.f, 0x21 / 255.f, 1},
    {0xDC / 255.f, 0xC8 / 255.f, 0x1E / 255.f, 1}, {0x8E / 255.f, 0xD3 / 255.f, 0x21 / 255.f, 1},
    {0x21 / 255.f, 0xCD / 255.f, 0xD3 / 255.f, 1}, {0x21 / 255.f, 0x79 / 255.f, 0xD3 / 255.f, 1},
    {0xA3 / 255.f, 0x21 / 255.f, 0xD3 / 255.f, 1}};

// By how much the speed of a falling tile grows in each frame, in points a frame.
constexpr float gravity = 1.5f;

}  // namespace

CVexaTile::CVexaTile(CVexaBoard* onBoard, Vec2 at, int color) {
    // Comes first because show() reaches the colours and pictures through the board.
    setPosAndBoard(at, onBoard);
    setValue(color);
    setCascadeOpacityEnabled(true);
    if (g_bCfg.customColor) {
        setSpriteImg(onBoard->getBkImage());
        show(std::to_string(color));
    } else {
        setSpriteImg(onBoard->getTileImg(std::to_string(color)));
    }
    setPosition(position(at, eAnchorCenter));
    setVisible(color != onBoard->getLayout().startTileValue);
    sprite->getTexture()->setNearest();
    sprite->setScale(0.5f);
}

CVexaTile::~CVexaTile() {
    // Covers a tile that is destroyed during its burst. After a finished burst effect is null, so
    // nothing is given back twice.
    if (effect) g_efxPool->giveBack(effect);
}

CVexaBoard* CVexaTile::vexaBoard() const {
    return static_cast<CVexaBoard*>(board);
}

void CVexaTile::show(const std::string& colorName) {
    if (g_bCfg.customColor) {
        qj::sprite::spSetColor4b(sprite, vexaBoard()->getTileColor(colorName));
    } else {
        qj::sprite::setSpriteU(sprite, vexaBoard()->getTileImg(colorName));
    }
}

void CVexaTile::updateColorCustom() {
    show(std::to_string(value));
}

void CVexaTile::chgStatus(eTileStatus newStatus) {
    if (status == newStatus) return;
    status = newStatus;
    // The status is stored even when state images are off; the tile then just keeps its own
    // colour.
    const bool stands = status == eTileSelected && g_bCfg.useStateImages;
    show(stands ? g_bCfg.tileStateSuffix["select"] : std::to_string(value));
}

// ---- Leaving the board.

FiniteAction* CVexaTile::leave(Done done) {
    return CallFunc::create([this, done = std::move(done)] {
        // Runs before the removal, which may destroy the tile and this callback with it.
        if (done) done();
        removeFromParent();
    });
}

void CVexaTile::disappearAni(float delay, Done done, eDir dir) {
    switch (g_bCfg.effectStyle) {
        case 0:
            return scaleRemoveAni(delay, std::move(done));
        case 1:
            return dropAndRemoveAni(delay, std::move(done), dir);
        case 2:
            return rotateRemoveAni(delay, std::move(done));
        case 3:
            return opacityRemoveAni(delay, std::move(done));
        case 4:
            return picsAndRemoveAni(delay, std::move(done));
        default:
            // Styles outside 0 to 4 start nothing: `done` is not called and the tile stays.
            return;
    }
}

void CVexaTile::scaleRemoveAni(float delay, Done done) {
    const float seconds = g_bCfg.eraseAniTime;
    runAction(Sequence::create({DelayTime::create(delay), ScaleTo::create(seconds / 3, 1.2f),
                                ScaleTo::create(seconds, 0.01f), leave(std::move(done))}));
}

void CVexaTile::rotateRemoveAni(float delay, Done done) {
    const float seconds = 2 * g_bCfg.eraseAniTime;
    FiniteAction* const shrink =
        Spawn::create(ScaleTo::create(seconds, 0.01f), RotateBy::create(seconds, 360));
    runAction(Sequence::create({DelayTime::create(delay), shrink, leave(std::move(done))}));
}

void CVexaTile::opacityRemoveAni(float delay, Done done) {
    // The fade runs on the sprite, but leave() captured the tile, so the whole tile is removed at
    // the end.
    sprite->runAction(Sequence::create(
        {DelayTime::create(delay), FadeOut::create(2 * g_bCfg.eraseAniTime), leave(std::move(done))}));
}

void CVexaTile::dropAndRemoveAni(float delay, Done done, eDir dir) {
    // With eDirRight side is -1, and the start angle below becomes 60 to 80 degrees, up and to the
    // right. With side 1 it is 100 to 120 degrees, up and to the left.
    const bool left = dir == eDirRight || (dir == UNKNOWN_DIR && qj::other::happen(50, 2));
    const float side = left ? -1 : 1;
    const float growSeconds = g_bCfg.eraseAniTime / 3;
    // The random numbers are chosen before the call, since compilers differ in which argument they evaluate
    // first.
    const float shrinkSeconds = Random::real(0.8f, 1.2f), turnSeconds = Random::real(0.8f, 1.2f);
    FiniteAction* const tumble =
        Spawn::create(RotateBy::create(turnSeconds, -360 * side), ScaleTo::create(shrinkSeconds, 0.1f));
    // This sequence only grows, turns and shrinks the tile. The flight runs on a timer that starts
    // when the growing ends, and fall() removes the tile.
    runAction(Sequence::create({DelayTime::create(delay), ScaleTo::create(growSeconds, 1.4f), tumble}));

    const auto start = [this, side, done = std::move(done)](float) {
        dropAngle = side * static_cast<float>(Random::integer(10, 30)) + 90;
        dropSpeed = 24;
        schedule([this, done](float) { fall(done); }, "dropUpdate");
    };
    scheduleOnce(start, delay + growSeconds, "delayDrop");
}

// Moves the falling tile on by one frame. It flies up, turns over and drops out of the screen.
void CVexaTile::fall(const Done& done) {
    const float radians = dropAngle * std::numbers::pi_v<float> / 180;
    // Only the vertical part loses speed. From 24 points at 70 degrees the parts are about 8.2 and
    // 22.6 - 1.5 = 21.1, so the tile moves by (8, 21) and goes on at about 22.6 points and 68.7
    // degrees.
    const Vec2 speed(dropSpeed * std::cos(radians), dropSpeed * std::sin(radians) - gravity);
    dropSpeed = speed.length();
    dropAngle = std::atan2(speed.y, speed.x) * 180 / std::numbers::pi_v<float>;
    setPosition(getPosition() + Vec2(std::trunc(speed.x), std::trunc(speed.y)));
    if (getPositionY() >= -500) return;

    const Done call = done;  // a copy, since `done` is deleted with the timer
    unschedule("dropUpdate");
    if (call) call();
    removeFromParent();
}

void CVexaTile::picsAndRemoveAni(float delay, Done done) {
    // Clamped so that palette[color - 1] stays in range: 0 becomes 1 and 9 becomes 7. The colour
    // is read before the delay, so a shape placed meanwhile does not change it.
    const int color = std::clamp(vexaBoard()->getPlacedColor(), 1, static_cast<int>(std::size(palette)));
    const auto start = [this, color, done = std::move(done)] { burst(color, done); };
    runAction(Sequence::create(DelayTime::create(delay), CallFunc::create(start)));
}

void CVexaTile::burst(int color, const Done& done) {
    sprite->setVisible(false);
    effect = g_efxPool->getEffectLayer();
    auto* const layer = dynamic_cast<QCoreLayer*>(effect);
    const std::string timeline = "bomb" + std::to_string(color);
    // Without a usable layer or timeline no end callback would come, so the tile leaves at once
    // and `done` is still called.
    if (!layer || layer->getAnimationTime(timeline) == 0) return endBurst(done);

    if (const Node* const sparks = effect->getChildByTag(1)) {
        for (Node* const child : sparks->getChildren()) {
            auto* const particles = dynamic_cast<ParticleEmitter*>(child);
            if (!particles) continue;
            particles->startColor = palette[color - 1];
            particles->start();  // starts the sparks again: they have stopped if the effect was used before
        }
    }
    effect->setAnchorPoint({0.5f, 0.5f});
    effect->setPosition({});
    addChild(effect);
    // The pointer is weak because the tile may be gone before the timeline ends; its destructor
    // has then given the effect back.
    const auto ended = [tile = WeakPtr<CVexaTile>(this), done] {
        if (tile) tile->endBurst(done);
    };
    layer->playAnimation(timeline, ended);
}

void CVexaTile::endBurst(const Done& done) {
    // Keeps the tile alive until the end of this method, even if `done` drops the last other
    // reference.
    const RefPtr<CVexaTile> kept(this);
    const Done call = done;  // a copy, since `done` is deleted with the effect's callback
    if (effect) {
        // The effect is detached before it returns to the pool, so that its next user can add it
        // to another tile.
        effect->removeFromParent();
        g_efxPool->giveBack(effect);
        effect = nullptr;
    }
    if (call) call();
    removeFromParent();
}

// ---- Animations of tiles that stay on the board.

void CVexaTile::playDieAni(float seconds) {
    const std::string gray = g_bCfg.tileStateSuffix["gray"];
    if (g_bCfg.customColor) {
        const Color4 color = vexaBoard()->getTileColor(gray);
        // The tint starts after a wait of `seconds` and lasts as long again, so with 0.5 it ends
        // after 1 second.
        sprite->runAction(
            Sequence::create(DelayTime::create(seconds), TintTo::create(seconds, color.r, color.g, color.b)));
        return;
    }
    Sprite* const cover = qj::sprite::getSpriteU(vexaBoard()->getTileImg(gray));
    if (!cover) return;
    // The cover is a child of the tile, not of the sprite, so it does not inherit the sprite's
    // scale.
    cover->setScale(sprite->getScale());
    cover->setOpacity(0);
    addChild(cover);
    cover->runAction(FadeTo::create(seconds, 255));
}

float CVexaTile::getShakeTime() const {
    return g_bCfg.eraseAniTime;
}
