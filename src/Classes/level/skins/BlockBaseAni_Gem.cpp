/*
 * Plays this theme's sounds, grows new shapes in and runs shake functions on the game page when
 * several lines are cleared. Those functions run on params.screenNode, so setParams must come
 * first.
 */
#include "Classes/level/skins/BlockBaseAni_Gem.h"

#include <algorithm>
#include <chrono>

#include "engine/actions/Ease.h"
#include "engine/actions/Moves.h"
#include "ui/compo/CompoZintra.h"
#include "ui/core/QjCoreAudio.h"

using namespace engine;

// Shows new shapes: they grow from almost nothing to their size.
void BlockBaseAni_Gem::onAppearByMove(const std::vector<Node*>& shapes) {
    for (Node* const shape : shapes) {
        if (!shape) continue;
        // Read before shrinking, since the animation has to end at this size.
        const float scale = shape->getScale();
        shape->setScale(0.01f);
        shape->setLocalZOrder(1);
        shape->runAction(EaseBackOut::create(ScaleTo::create(0.3f, scale)));
    }
}

void BlockBaseAni_Gem::onPlayEnterSound() {
    QjCoreAudio::instance()->playEffect("shiban.mp3");
}

void BlockBaseAni_Gem::onPlayEraseSound() {
    using namespace std::chrono;
    constexpr int64_t window = 20000;
    const int64_t now = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
    // The window runs from the clear that began it and is not extended by later ones. After a
    // start at 0 s with step 1, a clear at 19 s goes one step up, to at most _eraseSoundMax, and
    // one at 21 s plays "be1.mp3" again.
    if (now - _eraseSoundStart >= window) {
        _eraseSoundStart = now;
        _eraseSoundStep = 1;
    } else {
        _eraseSoundStep = std::min(_eraseSoundStep + 1, _eraseSoundMax);
    }
    QjCoreAudio::instance()->playEffect("be" + std::to_string(_eraseSoundStep) + ".mp3");
}

void BlockBaseAni_Gem::onPlayShapeRefreshSound() {
    QjCoreAudio::instance()->playEffect("appear.mp3");
}

void BlockBaseAni_Gem::onPlayPutUpSound() {
    QjCoreAudio::instance()->playEffect("put2.mp3");
}

void BlockBaseAni_Gem::onPlayPutDownSound() {
    QjCoreAudio::instance()->playEffect("put1.mp3");
}

void BlockBaseAni_Gem::onPlayEraseTip(Vec2 /*position*/, int lines) {
    // Two lines run only the second function; three or more run both.
    if (lines >= 3) CompoZintra::runFunc(params.screenNode, "树叶震动", {}, {});
    if (lines >= 2) CompoZintra::runFunc(params.screenNode, "屏幕震动", {}, {});
}
