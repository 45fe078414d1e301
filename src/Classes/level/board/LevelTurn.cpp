// What happens in a turn: a shape lands, full lines are cleared, the score and the goals are updated, and
// special tiles react.

#include <algorithm>
#include <cmath>
#include <set>

#include "Classes/level/LevelServices.h"
#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/skins/BlockBaseAni.h"
#include "Classes/level/skins/blockBaseSkin.h"
#include "Classes/level/tiles/CSameTileManger.h"
#include "Classes/level/tiles/CTileBallBox.h"
#include "Classes/level/tiles/CTileBomb.h"
#include "Classes/level/tiles/CTileCannon.h"
#include "Classes/level/tiles/CTileColorChange.h"
#include "Classes/level/tiles/CTileFlowerEat.h"
#include "engine/actions/Animate.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/base/Random.h"
#include "engine/drawing/AnimationCache.h"
#include "engine/events/Touch.h"
#include "engine/labels/Label.h"
#include "engine/scene/Director.h"
#include "ui/core/QCoreLayer.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/node.h"
#include "ui/qj/other.h"

using namespace engine;

namespace {

// The erase sound and disappearTileAt both wait for this time, so that they stay together.
constexpr float lightning = 0.7f;  // seconds until a line with two magnets begins to disappear

// Calls the visitor for each tile that `manger` lists, except tiles that the visitor has meanwhile taken off
// the board.
template <class Tile, class Visitor>
void forEachOf(const CSameTileManger* manger, const Visitor& visitor) {
    // Visitors may remove tiles, which changes the manager's list. The copy keeps the loop valid
    // and the tiles alive. When one bomb clears another that comes later in the copy, the search
    // below no longer finds it and skips it.
    const RefVector<CVexaTileLv*> tiles(manger->getTiles());
    for (CVexaTileLv* const tile : tiles)
        if (std::ranges::find(manger->getTiles(), tile) != manger->getTiles().end())
            visitor(static_cast<Tile*>(tile));
}

}  // namespace

// ---- Touches.

Node* CVexaBoardLv::slotNode(int slot) const {
    return _params.slotTouchNodes[slot];
}

// While a guide step is pending (the index is not -1), shapes stay put until `_guideStepReady` is
// set, which startGuide does after 1.8 seconds.
bool CVexaBoardLv::mayPickUp() const {
    const bool waitsForGuide = getNextShapeOpIdx() != -1 && !_guideStepReady;
    return !waitsForGuide && !finish && !over;
}

void CVexaBoardLv::onFingerDown(Touch* touch) {
    _gameLayer->playShouZhiTouchBegin(touch);
    getTheme().onPlayPutUpSound();
}

void CVexaBoardLv::onFingerUp() {
    _gameLayer->playShouZhiTouchEnd();
}

// Returns whether the touch picks up a shape. If not, the screen will not call onTouchEnded for this touch.
// So this function calls it at once, which shakes the touched tile.
bool CVexaBoardLv::onTouchBegan(Touch* touch) {
    if (CBoardNN::onTouchBegan(touch)) return true;
    // The test for dragging matters: during a drag, onTouchEnded would take the branch that lets
    // go of the held shape, although another touch holds it.
    if (!isDragging() && mayPickUp()) onTouchEnded(touch);
    return false;
}

void CVexaBoardLv::onTouchMoved(Touch* touch) {
    CBoardNN::onTouchMoved(touch);
    // (-1, -1) stands for no cell. The tip is hidden once there is a current cell, and onLetGo
    // brings it back if the shape does not land.
    if (getCurPt() != Vec2(-1, -1)) ctrlTipLayerVisible(false);
}

void CVexaBoardLv::onTouchEnded(Touch* touch) {
    if (isDragging()) return CBoardNN::onTouchEnded(touch);
    const Vec2 cell = touchAt(touch).first;
    CVexaTileLv* const tile = levelTileAt(cell);
    if (tile && !tile->getLock()) tile->tileShake(cell);  // only a tile that has landed can be touched
}

// ---- Where the held shape would land.

std::pair<bool, bool> CVexaBoardLv::isShapeCanPutAt2(const std::vector<Vec2>& offsets, Vec2 cell) const {
    // The first result tells whether all cells lie on the board, the second whether the shape can
    // also be put there. A shape over occupied cells gives {true, false}, which is enough for
    // colouring it but not for landing.
    const bool isNear = std::ranges::all_of(offsets, [&](Vec2 offset) { return beValidLoc(cell + offset); });
    return {isNear, isNear && isShapeCanPutAt(offsets, cell)};
}

void CVexaBoardLv::shapePickedUp() {
    auto* const shape = static_cast<CVexaShapeLv*>(shapeInHand());
    if (!shape) return;
    const Vec2 cell = getPutTposOfShape(shape, tray->convertToWorldSpace(shape->getPosition())).cell;
    // The empty preview means that no line would clear: the shape has only been lifted and has no
    // landing yet.
    if (isShapeCanPutAt2(shape->getPosArr(), cell).first) shape->updateShapeColorCanPut({}, cell);
    CBoardNN::shapePickedUp();
}

// Runs in three cases. If a cell is off the board, the landing is hidden. If all are on it but no
// landing was found, the empty preview sets the tiles back to normal. Otherwise the lines are
// worked out as if the shape had landed.
void CVexaBoardLv::showLanding(TrayShape* held, const block3dSorbInfo& landing) {
    if (!isShapeCanPutAt2(landing.cells, landing.cell).first) return hideLanding();
    auto* const shape = static_cast<CVexaShapeLv*>(held);
    showGhost(shape, landing, landing.found);
    ErasePreview lines;
    if (landing.found) lines = getEraseStatic(landing.covered(), shape->getTypeArr());
    showClearing(lines, shape);
    shape->updateShapeColorCanPut(lines, landing.cell);
}

// Shows which tiles the held shape would clear: these tiles take the shape's colour.
void CVexaBoardLv::showClearing(const ErasePreview& lines, const CVexaShapeLv* shape) {
    forEachTile([&](Vec2 cell, CVexaTileLv* tile) {
        tile->setInitType(shape->getMainTileType());
        // Every tile gets a status on each call, so marks from an earlier preview vanish without a
        // separate reset.
        tile->chgStatus(lines.contains(cell) ? eTileLvCanErase : eTileLvNormal);
    });
}

// ---- Letting go of the shape.

void CVexaBoardLv::onLetGo(TrayShape* shape, bool lands, float /*seconds*/) {
    if (lands) return getTheme().onPlayPutDownSound();
    ctrlTipLayerVisible(true);
    shape->ctrlShapeCircleVisible(true, false);
}

// Carries out the player's turn. The placed cells and types are remembered first, because
// checkErases works from them. Points for placing are counted before the lines, and the game is
// stored last, when the cleared tiles are already off the board.
void CVexaBoardLv::placeShape(TrayShape* held, const block3dSorbInfo& landing) {
    _lastPutShapeId = held->getSlot();
    _lastPutTpos = landing.cell;
    _lastPutCells = landing.covered();
    const auto* const shape = static_cast<CVexaShapeLv*>(held);
    _lastPutTypes = shape->getTypeArr();
    const ErasePreview lines = getEraseStatic(_lastPutCells, _lastPutTypes);
    showClearing(lines, shape);  // the board may have changed since the preview was shown
    for (size_t i = 0; i < _lastPutCells.size(); ++i) {
        CVexaTileLv* const tile = createTile(_lastPutCells[i], _lastPutTypes[i], true);
        // showClearing ran before this tile existed, so the tile needs its mark here.
        if (tile && lines.contains(_lastPutCells[i])) tile->chgStatus(eTileLvCanErase);
        if (auto* const flower = dynamic_cast<CTileFlowerEat*>(tile)) flower->showGrown();
    }

    // One point for each cell: a shape of four cells brings 4 points, whether or not a line
    // clears.
    const int points = static_cast<int>(_lastPutCells.size());
    // With `true`, only the stored goals are lowered here. The goals on the screen are a separate
    // list.
    goalAchieved(eEleScore, points, true);
    addScoreKernal(points);
    _gameLayer->updateScore(points);
    _gameLayer->tmpHideTeachLayer();
    // Must come before checkErases. A bomb made here is already in its manager's list when
    // letTilesReact counts down, and a special tile that sets off now is still locked, so its cell
    // cannot complete a line.
    getAppearGoalElement(false);
    checkErases();
    saveWhenAppTerminate();
}

// ---- Clearing lines.

void CVexaBoardLv::checkErases() {
    const Cleared cleared = clearFullLines(_lastPutCells, _lastPutTypes);
    // Counts turns in a row, not lines: a turn that clears three lines adds 1, and a turn without
    // any sets it back to 0. Lines cleared by landTiles do not touch it.
    _comboCount = cleared.lines > 0 ? _comboCount + 1 : 0;
    // Special tiles react after the clearing, so a bomb that has just been cleared does not count
    // down any more.
    letTilesReact();
    endTurn(cleared.delay, cleared.lines);
}

// Shared by the player's turn and by tiles that fly in. `cells` are the newly filled ones, and
// only lines through them are looked at.
CVexaBoardLv::Cleared CVexaBoardLv::clearFullLines(const std::vector<Vec2>& cells,
                                                   const std::vector<int>& types) {
    const ErasePreview full = getEraseStatic(cells, types);
    // Leaving here also avoids a division by zero below, since no cell would be counted.
    if (full.lines.empty()) return {};
    Vec2 sum;
    float clearing = 0;
    for (const Vec2 cell : cells) {
        if (!full.contains(cell)) continue;
        sum += position(cell, eAnchorCenter);
        ++clearing;
    }
    // The mean of those new cells that lie in a cleared line. If two of three cells do, at x 100
    // and 140, the centre is at 120. dealMultiEraseAddCoin later uses the same point for its
    // coins.
    _eraseCentre = _tileLayer->convertToWorldSpace(sum * (1 / clearing));

    const Cleared cleared = eraseLines(full);
    if (hasGoalOfType(eEleNormal) && cleared.normalTiles > 0)
        play_achievedTargetGoalCount_ani(eEleNormal, cleared.normalTiles, _eraseCentre);
    _addScoreFlowLabel(_eraseCentre, scoreOfLines(cleared.lines), cleared.lines);
    const auto playSound = [this] { getTheme().onPlayEraseSound(); };
    // If all lines are magnet lines, nothing disappears before the lightning is over, so the sound
    // waits too. With at least one ordinary line it plays at once.
    if (std::ranges::all_of(full.lines, &EraseObj::magnetLine)) {
        runAction(Sequence::create(DelayTime::create(lightning), CallFunc::create(playSound)));
    } else {
        playSound();
    }
    return cleared;
}

// ---- Tiles disappear.

CVexaBoardLv::Cleared CVexaBoardLv::eraseLines(const ErasePreview& preview) {
    Cleared cleared{.lines = static_cast<int>(preview.lines.size())};
    for (const EraseObj& line : preview.lines) {
        if (line.magnetLine) playMagnetLine(line);
        // The set is new for each line. A large tile with two cells in one line is beaten once by
        // it, but two lines through the tile beat it twice.
        std::set<const CVexaTileLv*> hits;
        for (const auto& [cell, step] : line.lineCells) {
            if (CVexaTileLv* const tile = levelTileAt(cell)) {
                // Has to be counted before disappearTileAt takes the tile off. Where two lines
                // cross, the second finds no tile there, so the tile is not counted again.
                if (tile->getValue() == eEleNormal && !tile->hasCoverTile()) ++cleared.normalTiles;
                if (tile->getValue() == eEleBirdNest) tile->tileShake(cell);
            }
            // Keeps the longest delay of all cells, so that what follows can wait until the last
            // tile has begun to disappear.
            cleared.delay = std::max(cleared.delay, disappearTileAt(cell, step, line.magnetLine, hits));
        }
    }
    return cleared;
}

// Shows lightning between the first two magnets of the line.
void CVexaBoardLv::playMagnetLine(const EraseObj& line) {
    QjCoreAudio::instance()->playEFSound("flash.mp3", 100);
    // Needs at least two magnets, which `magnetLine` guarantees. Their order follows the walk, so
    // `way` may be negative.
    const Vec2 from = line.magnets[0], way = line.magnets[1] - from;
    // From (2, 5) to (6, 5) `way` is (4, 0), which makes 4 steps and five flashes, in columns 2 to
    // 6. Both magnets get one.
    const int steps = static_cast<int>(std::abs(way.x) + std::abs(way.y));
    for (int i = 0; i <= steps; ++i) {
        const Vec2 cell = from + way * (static_cast<float>(i) / static_cast<float>(steps));
        Node* const flash = playEfxAtTpos("shandian.lumora", "shandian", cell, true, nullptr);
        if (!flash) return;
        flash->setLocalZOrder(10);
        if (way.y != 0) flash->setRotation(90);
    }
}

// Deals with one cell of a cleared line or a blast, and returns when its end begins. `hits` holds
// the tiles already beaten, so that the other cells of a large tile do not beat it again.
float CVexaBoardLv::disappearTileAt(Vec2 cell, int step, bool magnetLine,
                                    std::set<const CVexaTileLv*>& hits) {
    // The wave runs outwards from the new cells. If the skin gives 0.05 seconds a tile, a cell at
    // step 3 waits 0.15 seconds, or 0.85 in a magnet line.
    const float delay =
        (magnetLine ? lightning : 0) + getSkin().getPerTileDisapperDeltaTime() * static_cast<float>(step);
    // Holds the tile, which is still used after removeTile.
    const RefPtr<CVexaTileLv> tile = levelTileAt(cell);
    if (!tile || tile->getLock()) return delay;  // a flying tile is cleared only after it has landed
    // Takes the tile off the board. Until its end has been shown, it lies below any other that comes there.
    const auto takeOff = [&] {
        const Size size = _mapCfg.mapSz;
        tile->setLocalZOrder(static_cast<int>(std::max(size.width, size.height)) - step);
        removeTile(tile);
    };
    // Comes before the test for a cover: if this beat removes the cover, the tile below is dealt
    // with in the same clearing.
    if (tile->hasNoHPCoverTile()) tile->dealCoverBeatWhenErase(1);
    if (tile->hasCoverTile()) {
        // A cover takes the beat in place of its tile. The tile stays on the board and loses its
        // mark.
        if (hits.insert(tile).second) tile->dealCoverBeatWhenErase(1);
        tile->chgStatus(eTileLvNormal);
    } else if (tile->canDisappearWhenErase()) {
        // The tile leaves the board at once and only its animation waits. Code that runs next
        // already sees the cell as empty.
        takeOff();
        if (tile->getValue() == eEleFlowerEat) manger<CTileFlowerEatManger>()->setCanEat(0);
        tile->disappearAni(delay, nullptr, UNKNOWN_DIR);
    } else if (hits.insert(tile).second && tile->beatWhenErase(delay)) {
        takeOff();
    }
    return delay;
}

// ---- Special tiles.

void CVexaBoardLv::letTilesReact() {
    forEachOf<CTileBallBox>(manger<CTileBallBoxManger>(), [](CTileBallBox* box) { box->switchStatus(); });
    // checkEatTile must run while the flag still tells whether a flower was cleared in this turn,
    // as disappearTileAt sets it to 0 then. Only afterwards is it set back to 1 for the next turn.
    manger<CTileFlowerEatManger>()->checkEatTile();
    manger<CTileFlowerEatManger>()->setCanEat(1);
    forEachOf<CTileColorChange>(manger<CTileColorChangeManger>(), [](CTileColorChange* tile) {
        if (!tile->hasCoverTile()) tile->switchStatus();
    });
    // A cover stops the countdown. The blast may remove other bombs of this list, which forEachOf
    // then skips.
    forEachOf<CTileBomb>(manger<CTileBombManger>(), [this](CTileBomb* bomb) {
        if (!bomb->hasCoverTile() && bomb->bombStepDec()) dealBombAtTpos(bomb->getCell());
    });
    // The placed shape may have brought the last ball that the goal needs: then the cannons close. If a ball
    // still flies, dealBallArrived closes the cannons when the ball lands.
    if (std::ranges::none_of(manger<CTileBallManger>()->getTiles(), &CVexaTileLv::getLock)) closeCannons();
}

void CVexaBoardLv::dealBombAtTpos(Vec2 cell) {
    std::vector<Vec2> cells = {cell};
    for (const Vec2 offset : getMap().getAroundTposesOffsetArr(cell, true))
        if (getMap().beValidLoc(cell + offset)) cells.push_back(cell + offset);
    // One set for the whole blast: a large tile with several cells in it is beaten once.
    std::set<const CVexaTileLv*> hits;
    for (const Vec2 one : cells) {
        // The mark must be set before the bomb disappears. Other bombs in the blast are cleared as
        // well, but not set off here.
        if (auto* const bomb = dynamic_cast<CTileBomb*>(levelTileAt(one))) bomb->setDisappearByBombed(true);
        disappearTileAt(one, 0, false, hits);
    }
}

bool CVexaBoardLv::changeANormalTileToBomb() {
    // The filter names the tiles to leave out, so only normal ones remain. If there are none, no
    // bomb comes.
    const auto isOther = [](const CEntity* tile) { return tile->getValue() != eEleNormal; };
    const std::vector<CEntity*> normal = tilesArr(true, isOther);
    if (normal.empty()) return false;
    const RefPtr<CEntity> tile = normal.front();
    // The cell must be free first, because createTile refuses a taken one. The node is detached by
    // hand, as no end is shown for it.
    removeTile(tile);
    tile->removeFromParent();
    createTile(tile->getCell(), eEleTimerBomb, false);
    return true;
}

Vec2 CVexaBoardLv::getABlankTpos() const {
    return randomBlankPos();
}

// ---- Tiles that fly onto the board.

void CVexaBoardLv::createASpecialTileToBlankPos() {
    const Vec2 cell = getABlankTpos();
    // The tile takes its cell before it flies, so nothing else can be put there meanwhile.
    CVexaTileLv* const tile = createTile(cell, eEleSpecialBlock, false);
    if (!tile) return;  // the board is full
    addOverCheckLock();
    QjCoreAudio::instance()->playEFSound("fly_tiles.mp3", -1);
    qj::node::changeParentNode(tile, _flyLayer);
    // While locked, the tile does not count towards a full line, cannot be cleared and does not
    // shake when touched.
    tile->setLock(true);
    const Size size = Director::getInstance()->getWindowSize();
    // Starts left of the window: at 1000 by 900 points this is (-200, 300).
    const Vec2 start = _tileLayer->convertToNodeSpace({-size.width / 5, size.height / 3});
    const Vec2 target = position(cell, eAnchorCenter);
    tile->setPosition(start);
    const auto arrive = [this, tile] {
        // Must be unlocked before the lines are checked, or disappearTileAt would leave this tile
        // in its cleared line.
        tile->setLock(false);
        dealTileArrivedAndCheckErase(tile);
    };
    constexpr float speed = 2000;
    // The speed is constant, so the time depends on the way: 1000 points take half a second.
    tile->runAction(
        Sequence::create(MoveTo::create(start.distance(target) / speed, target), CallFunc::create(arrive)));
}

void CVexaBoardLv::dealTileArrivedAndCheckErase(CVexaTileLv* tile) {
    qj::node::changeParentNode(tile, _tileLayer);
    // Lowered before landTiles calls waitForFlights, so that this tile no longer counts as flying.
    --_pendingFlights;
    const std::vector<Vec2> cells = tile->getCells();
    landTiles(cells, std::vector<int>(cells.size(), tile->getValue()));
    saveWhenAppTerminate();
}

// Clears the lines that landed tiles have made full. This is not a turn of the player: special tiles do not
// react, and `step` stays as it is.
void CVexaBoardLv::landTiles(const std::vector<Vec2>& cells, const std::vector<int>& types) {
    const Cleared cleared = clearFullLines(cells, types);
    // Clearing a flower sets this to 0, and letTilesReact, which sets it back in a turn, does not
    // run here.
    manger<CTileFlowerEatManger>()->setCanEat(1);
    showLandingSoon();
    waitForFlights();
    // Waits for the clearing to end, but leaves the flow alone if the check for the end of the
    // game is already scheduled.
    if (!isScheduled(&CVexaBoardLv::checkGameOver)) scheduleOnce(&CVexaBoardLv::goOn, cleared.delay);
}

void CVexaBoardLv::dealBallArrived(CVexaTileLv* ball) {
    dealTileArrivedAndCheckErase(ball);
    closeCannons();
}

void CVexaBoardLv::closeCannons() {
    if (beCurBoardBallEnough())
        forEachOf<CTileCannon>(manger<CTileCannonManger>(),
                               [](CTileCannon* cannon) { cannon->change2Close(); });
}

void CVexaBoardLv::dealDiceArrived(CVexaTileLv* dice) {
    QjCoreAudio::instance()->playEFSound("shaizifangT.mp3", -1);
    dealTileArrivedAndCheckErase(dice);
}

// Each ball box counts as one ball. With 5 balls left to collect, 3 balls and 2 boxes are enough.
// Without a ball goal the answer is false, so closeCannons does nothing.
bool CVexaBoardLv::beCurBoardBallEnough() const {
    const int goal = getIdxOfGoal(eEleBall);
    if (goal < 0) return false;
    return manger<CTileBallManger>()->getTileCnt() + manger<CTileBallBoxManger>()->getTileCnt() >=
           getNum2Goal(eEleBall, true);
}

void CVexaBoardLv::updateFlowerEatGoal() {
    const int goal = getIdxOfGoal(eEleFlowerEat);
    if (goal < 0) return;
    // Sets the goal to the number of flowers on the board, which may also raise it, unlike
    // goalAchieved. Both lists are written, so the screen and the stored game agree.
    for (sLvlCfgLv* const config : {&_lvlCfg, &_lvlCfgState})
        config->goals[goal].second = manger<CTileFlowerEatManger>()->getTileCnt();
    _gameLayer->updateGoalByIdx(goal);
}

// If each of the last three turns has cleared lines, turns one cell of the smallest dealt shape into a tile
// that changes its colour.
void CVexaBoardLv::checkCreateMagnet() {
    if (_comboCount < 3) return;
    CVexaShapeLv* smallest = nullptr;
    for (CVexaShapeLv* const shape : getShapes())
        if (shape && (!smallest || shape->getPosArr().size() < smallest->getPosArr().size()))
            smallest = shape;
    // Of equally small shapes the first is taken. Nothing happens if all slots are empty.
    if (smallest) smallest->createARandomElement(eEleColorChange);
}

// ---- Score.

void CVexaBoardLv::addScoreKernal(int add) {
    score += add;
    // Reaching the mark is not enough: with `armScore` 500, a score of 500 changes nothing, while
    // 501 raises the level. The old mark becomes `lastScore`.
    if (score > armScore) {
        lastScore = armScore;
        armScore = getLevelScoreLv(++lvl);
        createLvlSpecies();
    }
    if (score > _highScore) {
        _highScore = score;
        newRecord = true;
    }
    getServices().groupDelegate->onChangePattern(this);
}

// The score counts at once, but the screen shows it later, after a pause or when the label has
// faded. In a daily challenge only the score itself is counted.
void CVexaBoardLv::_addScoreFlowLabel(Vec2 worldPoint, int add, int lines) {
    addScoreKernal(add);
    // Read now, because the guide may have moved on by the time `show` runs.
    const bool scored = getNextShapeOpIdx() == -1;
    const auto show = [screen = _gameLayer, add, scored] {
        screen->updateScore(add);
        screen->playScorePluseAni(scored);
    };
    if (_gameLayer->fromDailyChallenge) return;
    goalAchieved(eEleScore, add, true);
    if (_gameLayer->isCatOrTecLevel) {
        const bool isGoal = hasGoalOfType(eEleScore);
        if (isGoal) runAction(Sequence::create(DelayTime::create(0.5f), CallFunc::create(show)));
        if (isGoal || _gameLayer->isTecLevel) _gameLayer->playEraseTip(worldPoint, lines);
        return;
    }
    Label* const label = Label::createWithBitmapFont("+" + std::to_string(add), "score.fnt");
    // Without the font there is no label to wait for, so the score is shown immediately.
    if (!label) return show();
    label->setAnchorPoint({0.5f, 0.5f});
    label->setPosition(worldPoint);
    _gameLayer->getScreenLayer()->addChild(label, 1000);
    label->runAction(Sequence::create({Spawn::create(MoveBy::create(0.8f, {0, 150}), FadeOut::create(0.8f)),
                                       CallFunc::create(show), RemoveSelf::create()}));
}

void CVexaBoardLv::dealMultiEraseAddCoin(int lines) {
    if (lines < 1 || (lines == 1 && !qj::other::happen(15, 2))) return;
    QCoreLayer* const screen = _gameLayer->getScreenLayer();
    const Node* const purse = screen->getMember("spCoin");
    if (!purse) return;
    const std::vector<int>& coins = _block3dLevelConfig()->multiEraseCoins;
    // More lines than the table has entries take the last one: with 5 entries, 7 lines use index
    // 4. The table must not be empty.
    const int count = coins[std::min(static_cast<size_t>(lines), coins.size() - 1)];
    // Relies on the centre that the latest clearFullLines has stored, so lines must have been
    // cleared before.
    const Vec2 way = qj::node::posAtNode(purse, {0.5f, 0.5f}, true) - _eraseCentre;
    const Animation* const turning = AnimationCache::getInstance()->find("coinAni");
    for (int i = 0; i < count; ++i) {
        Sprite* const coin = Sprite::create();
        if (turning) coin->runAction(Animate::create(turning));
        coin->setScale(0.7f);
        coin->setVisible(false);
        coin->setPosition(_eraseCentre);
        screen->addChild(coin);
        // Coins start 0.15 seconds apart, hidden until their turn, and fly for one second: the
        // third sets off at 0.45 and arrives at 1.45 seconds.
        coin->runAction(Sequence::create(
            {DelayTime::create(0.15f * static_cast<float>(i + 1)), ToggleVisibility::create(),
             Spawn::create(MoveBy::create(1, way), ScaleTo::create(1, 0.3f)),
             CallFunc::create([screen] { screen->playAnimation("in_gold"); }), RemoveSelf::create()}));
    }
}
