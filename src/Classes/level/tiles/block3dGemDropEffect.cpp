#include "Classes/level/tiles/block3dGemDropEffect.h"

#include <cmath>

#include "Classes/level/tiles/GemPieceSprite.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/base/Random.h"
#include "engine/drawing/AnimationCache.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "ui/qj/res.h"

using namespace engine;

namespace {

constexpr int colors = 8, variants = 10, frames = 30;

std::string getAnimationName(int color, int variant) {
    return "2024_2_26_gem_bomb" + std::to_string(color) + "_" + std::to_string(variant);
}

// Returns a vector with a random direction, and a random length between `shortest` and `longest`. Both are
// chosen before the vector is made, because compilers differ in which argument of a call they compute first.
Vec2 drawWay(float shortest, float longest) {
    const float length = Random::real(shortest, longest), angle = Random::real(0, 360);
    return CVector(angle, length).toVec2();
}

// Returns the speed at which a piece starts. Pieces move faster up or down than sideways, and pieces that fly
// steeply upwards are twice as fast.
CVector getStart() {
    const Vec2 direction = drawWay(0.96f, 1.8f);
    CVector start(Vec2(4.5f * direction.x, 7 * direction.y));
    if (start.angle > 60 && start.angle < 120) start.length *= 2;
    return start;
}

void launch(GemPieceSprite* piece, int color, const Handler<void()>& onGone) {
    const Vec2 place = drawWay(0, 9);
    piece->setVisible(true);
    piece->setPosition(std::trunc(place.x), std::trunc(place.y));
    const float scale = Random::real(0.3f, 1);
    piece->setScale(scale);
    piece->runAction(ScaleTo::create(0.5f, scale * Random::real(0.1f, 1)));

    Animation* const turning = block3dGemDropEffect::getBombEfx(color);
    turning->setDelay(Random::real(1.0f / 30, 1.0f / 24));
    piece->playFrameAni(Animate::create(turning));
    piece->playMoveAni(getStart(), {270, 3}, onGone);
}

}  // namespace

Node* block3dGemDropEffect::onCreateOne() {
    return Node::create();
}

void block3dGemDropEffect::onCache() {
    SpriteFrameCache::getInstance()->addSheet(onGetPlist());
    for (int color = 0; color < colors; ++color)
        for (int variant = 1; variant <= variants; ++variant)
            qj::res::cacheAnimationAni("orth" + std::to_string(color) + "_suikuai_%d.png", frames,
                                       Random::integer(0, frames - 1), 1, getAnimationName(color, variant),
                                       4294967294u);
}

void block3dGemDropEffect::onUnCache() {
    for (int color = 0; color < colors; ++color)
        for (int variant = 1; variant <= variants; ++variant)
            AnimationCache::getInstance()->remove(getAnimationName(color, variant));
}

Animation* block3dGemDropEffect::getBombEfx(int color) {
    return AnimationCache::getInstance()->find(getAnimationName(color, Random::integer(1, variants)));
}

void block3dGemDropEffect::onRun(const std::shared_ptr<block3dEffectRunParams>& params) {
    params->onBegin();
    for (Node* const piece : params->node->getChildren()) piece->setVisible(false);
    params->node->setPosition(params->position);
    params->node->scheduleOnce([params](float) { burst(params); },
                               static_cast<const block3dGemDropEffectRunParams&>(*params).delay,
                               "block3dGemDropEffect");
    params->parent->addChild(params->node);
}

// Lets the pieces of a gem fly. Pieces that the node still has from an earlier gem are used again.
void block3dGemDropEffect::burst(const std::shared_ptr<block3dEffectRunParams>& params) {
    const int count = Random::integer(6, 10);
    const auto flying = std::make_shared<int>(count);
    for (int i = 0; i < count; ++i) {
        const std::string name = "碎片" + std::to_string(i);
        auto* piece = dynamic_cast<GemPieceSprite*>(params->node->getChildByName(name));
        if (!piece) {
            piece = GemPieceSprite::create();
            params->node->addChild(piece, 0, name);
        }
        launch(piece, params->color, [params, flying] {
            if (--*flying == 0) params->onEnd();
        });
    }
}
