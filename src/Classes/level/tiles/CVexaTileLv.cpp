/*
 * Holds what the board's tiles share: appearing, being erased, carrying a cover, and being drawn
 * by the board's skin. An erase starts in disappearAni, which stores the delay and the callback
 * and hands over to the virtual on2dTileErase. Overrides read _eraseDelay for their timing and can
 * finish through endErase, or through shrinkAway if only the picture should linger. A cover is a
 * child node that takes hits through dealCoverBeatWhenErase until it is gone.
 */
#include "Classes/level/tiles/CVexaTileLv.h"

#include <cassert>

#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/data/TileKind.h"
#include "Classes/level/skins/blockBaseSkin.h"
#include "Classes/level/tiles/CTileCover.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/node.h"

using namespace engine;

CVexaTileLv::CVexaTileLv(CVexaBoardLv* board, const std::vector<Vec2>& cells, int type)
    : _initType(type), _board(board), _effectLayer(board->getEffectLayer()) {
    assert(!cells.empty());
    setPosAndBoard(cells, board);
    setValue(type);
    setPosition(position(cells, eAnchorCenter));
    // A tile of the hidden type still holds its cells; it is only not drawn.
    setVisible(type != board->getHiddenValue());
}

json11::Json CVexaTileLv::serialize() const {
    json11::Json::object state = CEntityNN::serialize().object_items();
    // Phase 0 is left out of the saved state, so a missing entry stands for 0.
    if (const int phase = getPhase()) state["phase"] = phase;
    return state;
}

// ---- Coming onto the board, and leaving it.

float CVexaTileLv::addSelf(bool animated) {
    // The returned time tells the caller how long the tile grows: tileShowTime, or 0 if it appears
    // at full size.
    const CbCfgLv* const config = _block3dLevelConfig();
    setScale(animated ? config->tileShowScale : 1);
    if (animated) runAction(ScaleTo::create(config->tileShowTime, 1));
    _board->getGameLayer()->addChild(this);
    updateTileSplitShadow(eTileLvNormal);
    return animated ? config->tileShowTime : 0;
}

void CVexaTileLv::removeSelf() {
    removeFromParent();
}

void CVexaTileLv::disappearAni(float delay, const std::function<void()>& done, eDir /*dir*/) {
    _eraseDelay = delay;
    // Only stored here. endErase runs it, so an override that ends the erase in another way does
    // not.
    _eraseCallback = done;
    on2dTileErase();
}

void CVexaTileLv::endErase() {
    // Keeps the tile alive to the end of this method, because the callback may drop the last other
    // reference to it.
    const RefPtr<CVexaTileLv> kept = this;
    if (_eraseCallback) _eraseCallback();
    removeSelf();
}

void CVexaTileLv::shrinkAway() {
    if (sprite) {
        // The sprite moves up to the tile's parent, so it needs the tile's position there to stay
        // in place. It then shrinks on its own while the tile leaves at once.
        sprite->setPosition(getPosition());
        sprite->setLocalZOrder(-1);
        qj::node::changeParentNode(sprite, getParent());
        sprite->runAction(Sequence::create(
            {DelayTime::create(_eraseDelay), ScaleTo::create(0.15f, 0), RemoveSelf::create()}));
        // The sprite no longer belongs to the tile and removes itself later, so the pointer must
        // not outlive this step.
        sprite = nullptr;
    }
    removeSelf();
}

float CVexaTileLv::getShakeTime() const {
    return _block3dLevelConfig()->aniStepTime;
}

void CVexaTileLv::tileShake(Vec2 /*cell*/) {
    QjCoreAudio::instance()->playEffect("sound_play_moveWrong.mp3");
    // Takes 0.015 + 4 * 0.05 + 0.015 = 0.23 seconds and ends at scale 1 and rotation 0, the
    // resting pose.
    runAction(Sequence::create({ScaleTo::create(0.015f, 0.9f), RotateTo::create(0.05f, 20),
                                RotateTo::create(0.05f, 0), RotateTo::create(0.05f, -20),
                                RotateTo::create(0.05f, 0), ScaleTo::create(0.015f, 1)}));
}

// ---- The tile's cover.

void CVexaTileLv::addCoverTile(int coverType) {
    const TileKind* const kind = findTileKind(coverType);
    // Types that are unknown or have no cover leave the present cover untouched.
    if (!kind || !kind->makeCover) return;
    // A large tile may get a cover for each of its cells. Each new cover replaces the one before.
    if (_coverTile) _coverTile->removeFromParent();
    _coverTile = kind->makeCover(this, *kind);
    _coverTile->autorelease();
    addChild(_coverTile, 1);
}

bool CVexaTileLv::hasNoHPCoverTile() const {
    // A lid is made with 0 hit points, whereas a dome that still stands has at least 1.
    return _coverTile && _coverTile->getHP() == 0;
}

bool CVexaTileLv::dealCoverBeatWhenErase(int hits) {
    assert(_coverTile);
    const bool isGone = _coverTile->beatWhenErase(hits);
    // Must be cleared: a dome with 1 hit point that takes 1 hit ends at 0, and hasNoHPCoverTile
    // would then take it for a lid.
    if (isGone) _coverTile = nullptr;
    return isGone;
}

// ---- Looks.

bool CVexaTileLv::chgStatus(eTileStatusLv newStatus) {
    // Redraws only on a real change, and the result tells the caller whether there was one.
    if (newStatus == _status) return false;
    _status = newStatus;
    updateTileSplitShadow(newStatus);
    return true;
}

float CVexaTileLv::getTileScale() {
    return _board->getSkin().getTileScaleForBoard(getValue());
}

void CVexaTileLv::updateTileSplitShadow(eTileStatusLv shown) {
    // Special tiles bring their own pictures, so the skin draws only normal, gem and coloured
    // ones.
    if (!isNormalTile() || !sprite) return;
    const bool canErase = shown == eTileLvCanErase;
    const auto hasNeighbour = [this](Vec2 /*cell*/, eDir dir) {
        // Beside an edge or an empty cell there may be no tile, which counts as no neighbour.
        const CVexaTileLv* const neighbour = _board->levelTileAt(_board->getMap().tposAtTpos(getCell(), dir));
        return neighbour && neighbour->isNormalTile();
    };
    _board->getSkin().updateSplitShadow(
        sprite, _board->getTileImg(getCell(), canErase ? _initType : getValue(), shown), getCell(),
        hasNeighbour, canErase ? blockBaseSkin::CanErase : blockBaseSkin::Normal);
}

Vec2 CVexaTileLv::getSplitShdaowOffset(float scale) const {
    return _board->getSkin().getSplitShdaowOffsetByAnyMap(getCell(), scale);
}

bool CVexaTileLv::isNormalTile() const {
    const int type = getValue();
    return type == eEleNormal || isGem(type) || isColor(type);
}

bool CVexaTileLv::hasGoalUnfinished(int type) const {
    // Asks with true, the flag with which erases report an item at their start, so items still in
    // flight are already counted.
    return _board->hasGoalOfType(type) && _board->getNum2Goal(type, true) != 0;
}
