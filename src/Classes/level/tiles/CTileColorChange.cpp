/*
 * Gives a tile a new random colour after a short animation, and restores a known colour without
 * one. Both ways end in takeColor, which changes the goal type and the picture together so that
 * they cannot differ. switchStatus and setPhase both choose from _colorTypes, so that list must be
 * set before either is called.
 */
#include "Classes/level/tiles/CTileColorChange.h"

#include <algorithm>

#include "Classes/level/board/CVexaBoardLv.h"
#include "engine/actions/Animate.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Sequence.h"
#include "engine/base/Random.h"
#include "engine/drawing/AnimationCache.h"

using namespace engine;

CTileColorChange::CTileColorChange(CVexaBoardLv* board, const std::vector<Vec2>& cells, int type)
    : CTileMyBlock(board, cells, type),
      _changeSprite(Sprite::create()),
      _changeOnceAni(AnimationCache::getInstance()->find("ColorChangeOnce")),
      _changeRepeatAni(AnimationCache::getInstance()->find("ColorChangeRepeat")) {
    addChild(_changeSprite);
    _changeSprite->setScale(CTileColorChange::getTileScale());
    _changeSprite->runAction(Animate::create(_changeRepeatAni));
}

void CTileColorChange::switchStatus() {
    if (_colorTypes.empty()) return;  // the level names no colours
    // Ends the repeating animation and also drops a change that is still running, whose colour is
    // then never taken.
    _changeSprite->stopAllActions();
    // The colour is drawn only after the animation, so until then getPhase still returns the old
    // one.
    const auto takeAny = [this] {
        takeColor(Random::oneOf(_colorTypes));
        _board->saveSoon();
    };
    _changeSprite->runAction(Sequence::create(
        {Show::create(), Animate::create(_changeOnceAni), Hide::create(), CallFunc::create(takeAny)}));
}

void CTileColorChange::takeColor(int color) {
    _finishCellType = color;
    setSpriteImg(_board->getTileImg(getCell(), color, eTileLvNormal));
}

void CTileColorChange::setPhase(int color) {
    // A colour that is not in the list is ignored, and the tile keeps its present look.
    if (std::ranges::find(_colorTypes, color) == _colorTypes.end()) return;
    _changeSprite->stopAllActions();
    _changeSprite->setVisible(false);
    takeColor(color);
}
