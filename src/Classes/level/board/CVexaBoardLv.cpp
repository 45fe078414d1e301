// The board itself: construction, tiles, geometry, pictures.

#include "Classes/level/board/CVexaBoardLv.h"

#include <algorithm>

#include "Classes/level/LevelServices.h"
#include "Classes/level/data/CDataCenterLv.h"
#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/data/TileKind.h"
#include "Classes/level/data/block3dLevelHelper.h"
#include "Classes/level/skins/BlockBaseAni.h"
#include "Classes/level/skins/PerspectiveWindow.h"
#include "Classes/level/skins/blockBaseSkin.h"
#include "Classes/level/tiles/CSameTileManger.h"
#include "_Lib/LibBugly.h"
#include "_Lib/LibFile.h"
#include "ui/core/QCoreLayer.h"
#include "ui/qj/ccb.h"
#include "ui/qj/debug.h"
#include "ui/qj/sprite.h"

using namespace engine;
using json11::Json;

namespace {

const std::vector<patternItemLv>& patternsFor(const LevelScreen* screen) {
    return screen->isCatOrTecLevel ? _blockShapeslv()->patternsLv : _blockShapeslv()->patternsStyle;
}

}  // namespace

// ---- Construction.

CVexaBoardLv::CVexaBoardLv(const CVexaBoardLvParams& params)
    : _params(params),
      _gameLayer(params.gameLayer),
      _tileLayer(params.tileLayer),
      _flyLayer(params.flyLayer),
      _effectLayer(params.effectLayer),
      _level(params.levelId),
      _levelFileName(LibFile::removePathFast(params.levelFile)),
      _patterns(patternsFor(params.gameLayer)),
      armScore(getLevelScoreLv(1)) {
    schedule([this](float seconds) { _age += seconds; }, "age");
    LibBugly::logStr(_levelFileName);
    LibBugly::logTime("");
    const std::string key = LevelServices::getGameProfileKey();
    const Json state = _loadData(key, false);
    // Games are stored only in the level itself, not in its guide. A stored game therefore goes on without
    // the guide.
    if (isStateWanted(state)) _params.skipGuide = true;
    readLevel();
    scaleGoals();
    _lvlCfgState = _lvlCfgOrigin = _lvlCfg;
    initLayout();
    _tileManagers = createTileMangers(this);
    getServices().groupDelegate->onChangePattern(this);
    createLvlSpecies();
    _startTime = qj::debug::getuSecond();

    const bool goesOn = isStateWanted(state) && hasSameGoals(state);
    if (goesOn) {
        startFromStateData(state);
    } else {
        _deleteData(key, false);
    }
    startFromLvlData();
    if (goesOn) restorePhases(state);
    _highScore = _block3dLevelData()->getBestScore();
    scheduleOnce([this, goesOn](float) { startDealing(goesOn); }, 0, "WaitGameVcBoardPtrInit");
    startTishi();
    onLvlBegin();
    LibBugly::logTime("CVexaBoardLv");
}

CVexaBoardLv::~CVexaBoardLv() {
    leaveScreen();
}

void CVexaBoardLv::cleanup() {
    CBoardNN::cleanup();
    leaveScreen();
}

// Removes everything from the nodes that the board draws into. The next board may use these nodes before this
// board is destroyed. Tiles that still fly there would then call this board.
void CVexaBoardLv::leaveScreen() {
    if (_hasLeft) return;
    _hasLeft = true;
    removeAllShapes();
    removeAllTiles();
    for (const WeakPtr<Node>& layer : {_tileLayer, _flyLayer, _effectLayer})
        if (layer) layer->removeAllChildren();
}

void CVexaBoardLv::readLevel() {
    if (_gameLayer->fromDailyChallenge) {
        _lvlCfg = block3dLevelHelper::getLevelCfgLv(_level, true);
        // The goal for normal tiles grows by the number of cells in all shapes that the level deals.
        if (const int goal = getIdxOfGoal(eEleNormal); goal >= 0)
            for (const std::vector<int>& shape : _lvlCfg.dealList)
                _lvlCfg.goals[goal].second += static_cast<int>(getPatternTposes(shape).size());
    } else if (_gameLayer->isTecLevel && _gameLayer->themeAni) {
        const BlockBaseAni_LevelConfig level =
            _gameLayer->themeAni->onGetLevelConfig(_params.rootFile, _level);
        _lvlCfg.mapSize = level.size;
        _lvlCfg.blocks = level.tiles;
        _lvlCfg.blockParams = level.tileLists;
        _lvlCfg.goals = level.goals;
        _lvlCfg.covers = level.covers;
        _lvlCfg.blockColors = level.blockColors;
        _lvlCfg.randomTypes = level.randomTypes;
    } else if (_gameLayer->isTecLevel) {
        _lvlCfg = block3dLevelHelper::getLevelConfig(_params.levelFile, _params.skipGuide);
    } else if (_gameLayer->isCatOrTecLevel) {
        _lvlCfg = block3dLevelHelper::getCatLevelCfgLv("group148_catlevel", _level, _params.skipGuide);
    }
    // The most columns or rows that a board can have. If the level file is missing or damaged, the size may
    // be out of range: then the board gets the usual size.
    constexpr float most = 100;
    const auto [width, height] = _lvlCfg.mapSize;
    if (width < 1 || height < 1 || width > most || height > most) _lvlCfg.mapSize = sLvlCfgLv().mapSize;
}

void CVexaBoardLv::scaleGoals() {
    for (auto& [name, amount] : _lvlCfg.goals) {
        const float rate = name == "score" ? getServices().scoreGoalRate : getServices().goalRate;
        amount = std::max(1, static_cast<int>(rate * static_cast<float>(amount)));
    }
}

void CVexaBoardLv::initLayout() {
    _mapCfg.mapSz = _lvlCfg.mapSize;
    _mapCfg.tileSz = {74, 74};
    _mapCfg.defValue = -1;
    _mapCfg.startTileValue = -3;
    _mapCfg.containerSz = _tileLayer->getContentSize();
    _mapCfg.shapeSlotCount = _gameLayer->fromDailyChallenge ? 4 : 3;
    _mapCfg.patternCount = 51;
    _mapCfg.backgroundImage = "orthbk";
    _mapCfg.hintImage = "orthHint";
    _mapCfg.shadowImage = "orthShadow";
    _mapCfg.tileImage = "orth";
    _mapCfg.maxShapeSize = {5, 5};
    initWithMapCfg(_mapCfg);
    // The last `false` tells the base class not to empty the layer at the end, because leaveScreen does that.
    setGameLayer(_tileLayer, false, false);

    getSkin().setBoardSize(_mapCfg.mapSz);
    if (_params.boardBk) {
        qj::sprite::setSpriteU(_params.boardBk, getSkin().getBkImage());
        _params.boardBk->setScale(0.95f);
    }
    _layerScale = autoScaleGameLayer(1, 0);
    _flyLayer->setScale(_layerScale);
    _effectLayer->setScale(_layerScale);
    const CbCfgLv* const config = _block3dLevelConfig();
    initTray(_gameLayer, _params.shapeLayer, _mapCfg.shapeSlotCount,
             {config->shapeLiftTime, config->putMoveTime, config->shapeBackSpeed});
}

void CVexaBoardLv::createLvlSpecies() {
    _species = std::min(lvl + _mapCfg.patternCount, static_cast<int>(_patterns.size()));
}

void CVexaBoardLv::startTishi() {
    const CbCfgLv* const config = _block3dLevelConfig();
    if (config->autoHint) schedule(&CVexaBoardLv::autoTishi, static_cast<float>(config->autoHintInterval));
}

void CVexaBoardLv::onLvlBegin() {
    if (reportsLevel()) getServices().delegate->onEvent_blockStart(_level);
}

// ---- Time, score and other numbers of the game.

int CVexaBoardLv::getTimeUsed() const {
    return static_cast<int>(std::max<int64_t>(qj::debug::getuSecond() - _startTime, 0) / 1000);
}

int CVexaBoardLv::getBlankTileCount() const {
    return static_cast<int>(blankPosArr().size());
}

int CVexaBoardLv::getHighLvlFromHighScore() const {
    int level = 1;
    while (_highScore >= getLevelScoreLv(level)) ++level;
    return level;
}

float CVexaBoardLv::getLvlUpProgress() const {
    const int whole = armScore - lastScore;
    return whole ? static_cast<float>((score - lastScore) * 100 / whole) : 0;
}

sGameInfo CVexaBoardLv::getGameInfo() const {
    sGameInfo info;
    info.board = getMap().getGidLayer();
    info.score = score;
    info.wave = _wave;
    info.emptyCount = getBlankTileCount();
    info.filledCount = getBoardTileTotal() - info.emptyCount;
    info.timeUsed = getTimeUsed();
    info.highScore = _highScore;
    info.levelId = _level;
    info.goalProgress = getProgressTotal();
    for (const CVexaShapeLv* const shape : getShapes())
        info.slotShapeIds.push_back(shape ? shape->getPatternIdxArr().at(1) : -1);
    return info;
}

// ---- Tiles.

CVexaTileLv* CVexaBoardLv::createTile(Vec2 cell, int type, bool animated, const std::vector<int>& params) {
    const TileKind* const kind = findTileKind(type);
    if (!kind || !kind->make) return nullptr;

    // A large tile stands on 2 x 2 cells. `cell` is the lower left one.
    std::vector<Vec2> cells = {cell};
    if (kind->isLarge)
        for (const eDir dir : {eDirRight, eDirUp, eDirUpRight})
            cells.push_back(getMap().tposAtTpos(cell, dir));
    for (const Vec2 one : cells)
        if (!getMap().beValidLoc(one) || tileAt(one)) return nullptr;

    CVexaTileLv* const tile = kind->make({.board = this,
                                          .cells = cells,
                                          .type = kind->becomes ? kind->becomes : kind->type,
                                          .params = params,
                                          .level = _lvlCfg});
    tile->autorelease();
    insertTile(tile);
    tile->addSelf(animated);
    tile->setLocalZOrder(getTileZorder(cell));
    updateAroundTileSplitShadow(tile);
    return tile;
}

CVexaTileLv* CVexaBoardLv::createMyBlockTile(Vec2 cell, const std::string& elementName) {
    return createTile(cell, _block3dLevelConfig()->eleNameTypes[elementName], true);
}

void CVexaBoardLv::insertTile(CEntity* tile, Vec2 /*unused*/) {
    CBoardNN::insertTile(tile);
    if (CSameTileManger* const manger = mangerOf(tile->getValue()))
        manger->registerTile(static_cast<CVexaTileLv*>(tile));
    showLandingSoon();
}

void CVexaBoardLv::removeTile(CEntity* tile) {
    const engine::RefPtr<CEntity> kept = tile;
    CBoardNN::removeTile(tile);
    if (CSameTileManger* const manger = mangerOf(tile->getValue()))
        manger->removeTile(static_cast<CVexaTileLv*>(tile));
    showLandingSoon();
}

// Renews the preview of the held shape, because tiles have come, gone or landed. Waits for the next frame, so
// that one renewal is enough for all these tiles.
void CVexaBoardLv::showLandingSoon() {
    if (isDragging()) scheduleOnce([this](float) { showLandingAnew(); }, 0, "showLandingSoon");
}

CSameTileManger* CVexaBoardLv::mangerOf(int type) const {
    const auto found = _tileManagers.find(type);
    return found == _tileManagers.end() ? nullptr : found->second.get();
}

// Calls the visitor for each cell that holds a tile. It therefore meets a large tile once for each of the
// tile's cells.
void CVexaBoardLv::forEachTile(const std::function<void(Vec2 cell, CVexaTileLv* tile)>& visitor) const {
    const PosInfo info = posInfo();
    for (size_t i = 0; i < info.entities.size(); ++i)
        visitor(info.entityCells[i], static_cast<CVexaTileLv*>(info.entities[i]));
}

void CVexaBoardLv::resetBoardTiles2Normal() {
    forEachTile([](Vec2, CVexaTileLv* tile) { tile->chgStatus(eTileLvNormal); });
}

// ---- Geometry.

bool CVexaBoardLv::beValidLoc(Vec2 cell) const {
    constexpr float beside = 4;
    const Size size = _mapCfg.mapSz;
    return cell.x >= -beside && cell.x < size.width + beside && cell.y >= -beside &&
           cell.y < size.height + beside;
}

// Moves the cell to the nearest one that lies on the board, or in the two rows above or below the board. `dx`
// and `dy` become the old column and row minus the new ones.
Vec2 CVexaBoardLv::getPosInBoardRge(Vec2& cell, int& dx, int& dy) const {
    const Vec2 inside = perspective::clampToWindowRows(cell, _mapCfg.mapSz);
    dx = static_cast<int>(cell.x - inside.x);
    dy = static_cast<int>(cell.y - inside.y);
    return cell = inside;
}

Vec2 CVexaBoardLv::bigMpTpos2Mp88(Vec2 cell) const {
    return perspective::toWindow(cell, _mapCfg.mapSz);
}

int CVexaBoardLv::getBoardTileValue(Vec2& cell) const {
    cell = bigMpTpos2Mp88(perspective::clampToBoard(cell, _mapCfg.mapSz));
    return perspective::pictureNumber(cell);
}

int CVexaBoardLv::getTileZorder(Vec2 cell) const {
    const int halfX = static_cast<int>(_mapCfg.mapSz.width * 0.5f);
    const int halfY = static_cast<int>(_mapCfg.mapSz.height * 0.5f);
    const auto fromEdge = [](float place, int half) {
        return static_cast<int>(place < static_cast<float>(half) ? place
                                                                 : static_cast<float>(2 * half - 1) - place);
    };
    return fromEdge(cell.y, halfY) * halfX + fromEdge(cell.x, halfX) + 10;
}

// ---- Pictures and effects.

BlockBaseAni& CVexaBoardLv::getTheme() const {
    static BlockBaseAni silent;
    return _gameLayer->themeAni ? *_gameLayer->themeAni : silent;
}

std::string CVexaBoardLv::getTileImg(Vec2 cell, int type, eTileStatusLv status) const {
    const std::string* const names[] = {&blockBaseSkin::Normal, &blockBaseSkin::CanErase,
                                        &blockBaseSkin::Grey};
    return getSkin().getBoardTileImageWithColor(cell, *names[status], type, 1);
}

std::string CVexaBoardLv::getTileImgShape(Vec2 cell, int type, eTileStatusLv status) const {
    return getTileImg(cell, type, status);
}

void CVexaBoardLv::updateAroundTileSplitShadow(const CVexaTileLv* tile) {
    if (!getSkin().is3D()) return;
    for (const Vec2 offset : getMap().getAroundTposesOffsetArr(tile->getCell(), true))
        if (CVexaTileLv* const neighbour = levelTileAt(tile->getCell() + offset))
            neighbour->updateTileSplitShadow(eTileLvNormal);
}

Node* CVexaBoardLv::playEfxAtTpos(const std::string& file, const std::string& animation, Vec2 cell,
                                  bool onEffectLayer, std::function<void()> done) {
    auto* const effect = qj::ccb::safeLoadFromCCB<QCoreLayer*>(file);
    if (!effect) {
        if (done) done();
        return nullptr;
    }
    effect->setPosition(position(cell, eAnchorCenter));
    (onEffectLayer ? _effectLayer : _flyLayer)->addChild(effect);
    effect->playAnimation(animation, [effect, done = std::move(done)] {
        effect->removeFromParent();
        if (done) done();
    });
    return effect;
}

void CVexaBoardLv::shakeAni(Vec2 cell, eDir dir, int strength) {
    shakeBeyond(cell, dir, _block3dLevelConfig()->shakeStagger * static_cast<float>(strength));
}
