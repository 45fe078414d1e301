/*
 * Counts a bomb down and shows its number, its warning and its end. The count also selects the way
 * the tile disappears: at 0 it explodes, otherwise it shrinks away if another explosion hit it, or
 * ends like its base class. The layer that shows the bomb may be null; the counting works without
 * it.
 */
#include "Classes/level/tiles/CTileBomb.h"

#include <algorithm>

#include "engine/actions/Calls.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Sequence.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/ccb.h"

using namespace engine;

CTileBomb::CTileBomb(CVexaBoardLv* board, const std::vector<Vec2>& cells, int type)
    : CTileMyBlock(board, cells, type),
      _bombLayer(qj::ccb::safeLoadFromCCB<QCoreLayer*>("boomlayer.lumora")) {
    if (_bombLayer) addChild(_bombLayer);
    showCount();
    play("come");
    QjCoreAudio::instance()->playEffect("bombCome.mp3");
}

bool CTileBomb::bombStepDec() {
    --_bombCount;
    showCount();
    if (_bombCount <= 3) play("warn");
    // Only the step that reaches exactly 0 explodes. From 5, four calls return false and the fifth
    // returns true.
    if (_bombCount != 0) return false;
    QjCoreAudio::instance()->playEffect("bombBomb.mp3");
    play("bomb");
    return true;
}

void CTileBomb::setPhase(int count) {
    // The count can only go down and never below 1: with 5 left, 9 gives 5 and 0 gives 1. Call it
    // before the bomb has exploded, since `clamp` needs an upper bound of at least 1.
    _bombCount = std::clamp(count, 1, _bombCount);
    showCount();
    if (_bombCount <= 3) play("warn");
}

void CTileBomb::showCount() {
    Node* const label = _bombLayer ? _bombLayer->getMember("label") : nullptr;
    if (!label) return;
    _bombLayer->setQjLableStr("label", std::to_string(_bombCount));
    if (_bombCount <= 3) label->setColor(Color3::red);
}

void CTileBomb::play(const std::string& timeline) {
    if (_bombLayer) _bombLayer->playAnimation(timeline);
}

void CTileBomb::on2dTileErase() {
    // Tested first, so a bomb that has counted down shows its own blast even if another explosion
    // hit it too.
    if (_bombCount == 0) return showBlast();
    if (_disappearByBombed) return shrinkAway();
    play("normal");
    CTileMyBlock::on2dTileErase();
}

// Lets the bomb fade in the light of its explosion, and removes the tile when the explosion has been shown.
// The explosion lies over the tiles around it, also over those that it takes along.
void CTileBomb::showBlast() {
    if (sprite) sprite->runAction(FadeOut::create(0.15f));
    setLocalZOrder(2 * overTiles);
    // Without a layer there is nothing to wait for, and the tile goes after a delay of 0.
    const float seconds = _bombLayer ? _bombLayer->getAnimationTime("bomb") : 0;
    runAction(Sequence::create(DelayTime::create(seconds), RemoveSelf::create()));
}
