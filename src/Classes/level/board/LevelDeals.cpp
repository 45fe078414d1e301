// New shapes: from the level's list, from the dealing layer, or chosen by the board.

#include <algorithm>

#include "Classes/level/LevelServices.h"
#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/data/TileKind.h"
#include "Classes/level/skins/BlockBaseAni.h"
#include "Classes/level/tiles/CTileDice.h"
#include "Classes/map/VecSample.h"
#include "engine/base/Random.h"
#include "engine/services/Log.h"
#include "ui/compo/CompoTouch.h"

using namespace engine;

namespace {

// The element type for each colour of a shape, 1 to 6. Shapes of colour 2 get the same tiles
// as those of colour 6.
constexpr int colorTypes[] = {eEleNone,   eEleColor1, eEleColor6, eEleColor3,
                              eEleColor4, eEleColor5, eEleColor6};

int colorByTurn(size_t index) {
    return colorTypes[index % 6 + 1];
}

}  // namespace

// ---- Shapes in their slots.

void CVexaBoardLv::createShape(CVexaShapeLvParams params) {
    Node* const place = _params.slotTouchNodes.at(params.slot);
    const Size size = place->getContentSize();
    const Vec2 middle(size.width / 2, size.height / 2);
    CompoTouch::GetOrCreateFrom(place)->addTouchArea("TouchArea", [size, middle] {
        Node* const area = Node::create();
        area->setContentSize({1.7f * size.width, 2 * size.height});
        area->setAnchorPoint({0.5f, 0.6f});
        area->setPosition(middle);
        return area;
    });

    params.board = this;
    params.slotPosition = tray->convertToNodeSpace(place->convertToWorldSpace(middle));
    params.pickedScale = _layerScale;
    auto* const shape = new CVexaShapeLv(params);
    shape->autorelease();
    tray->addChild(shape, -1);
    shapes[params.slot] = shape;
    shape->ctrlShapeCircleVisible(true, false);
    shape->showCircleLater(0.6f);
    if (params.appearEffect) _gameLayer->playShapeAppearEfx(params.slot);
}

// Returns the cells of a shape. In a daily challenge, the shape's id is its position in the board's
// catalogue. In other levels, the id is the one that the dealing layer uses.
std::vector<Vec2> CVexaBoardLv::getPatternTposes(const std::vector<int>& shapeSpec) const {
    const int id = shapeSpec.at(1);
    if (!_gameLayer->fromDailyChallenge) return getServices().shapeSystem->getShapeTposesGlobal(id);
    const bool isPattern = id >= 0 && id < static_cast<int>(_patterns.size());
    return isPattern ? _patterns[id].cells : std::vector<Vec2>();
}

// ---- Shapes from the dealing layer.

// Deals the first shapes, or goes on with a stored level. If the stored level is already won, or none of its
// shapes fits, it ends once the player has seen the board.
void CVexaBoardLv::startDealing(bool isStored) {
    constexpr float entrance = 1.5f;  // seconds that the page takes to come in
    if (isStored) landStoredTiles();
    if (isStored && (finish || isStuck())) scheduleOnce(&CVexaBoardLv::goOn, entrance);
    if (finish) _gameLayer->onGoalsReached();
    _gameLayer->shapeSystemMsgLevelBegin();
    const bool waits = !finish && checkRefreshShapesByShapeSystem(false);
    if (!isStored && !waits) goOn(0);
}

bool CVexaBoardLv::checkRefreshShapesByShapeSystem(bool relive) {
    if (!shouldRefreshShape()) return false;
    if (isDieLeaving() && !relive) {
        schedule(&CVexaBoardLv::dealOnceLeft);
    } else {
        _gameLayer->requestShapeRefreshFromStrategy(relive);
    }
    return true;
}

// Returns whether a dice is about to leap. The dice may take the only cell where a new shape would fit, so
// the next deal waits until the dice has leapt. A dice in the air already holds its new cell, so no deal
// waits for it.
bool CVexaBoardLv::isDieLeaving() const {
    bool isLeaving = false;
    forEachTile([&isLeaving](Vec2, const CVexaTileLv* tile) {
        const auto* const die = dynamic_cast<const CTileDice*>(tile);
        isLeaving |= die && die->isLeaving();
    });
    return isLeaving;
}

void CVexaBoardLv::dealOnceLeft(float /*seconds*/) {
    if (isDieLeaving()) return;
    unschedule(&CVexaBoardLv::dealOnceLeft);
    if (finish || _hasEnded) return;
    _gameLayer->shapeSystemMsgLevelBegin();  // tells the dealing layer what the board is like now
    _gameLayer->requestShapeRefreshFromStrategy(false);
}

void CVexaBoardLv::onRelive() {
    over = _hasEnded = _endCounts = false;
    removeAllShapes();
    _gameLayer->shapeSystemMsgLevelBegin();  // tells the dealing layer what the board is like now
    checkRefreshShapesByShapeSystem(true);
    saveWhenAppTerminate();
}

void CVexaBoardLv::refreshShapes(const std::vector<int>& ids) {
    removeAllShapes();
    for (size_t slot = 0; slot < std::min(ids.size(), shapes.size()); ++slot) {
        const std::vector<int> spec = {-1, ids[slot]};
        const int color = getServices().shapeSystem->getShapeColorGlobal(ids[slot]);
        const int element = getAppearGoalElement();
        const TileKind* const kind = findTileKind(element);
        const int mainType = kind && kind->color ? kind->color : colorTypes[color];
        std::vector<int> types(getPatternTposes(spec).size(), mainType);
        if (types.empty()) continue;
        if (element) Random::oneOf(types) = element;
        createShape({.patternIdxArr = spec,
                     .tileTypeArr = types,
                     .slot = static_cast<int>(slot),
                     .mainTileType = mainType,
                     .appearEffect = true});
    }
    showNewShapes();
}

void CVexaBoardLv::showNewShapes() {
    _gameLayer->onShapeAppear(getShapes());
    getTheme().onPlayShapeRefreshSound();
}

void CVexaBoardLv::onShapeRefreshEndByStrategy() {
    ++_wave;
    // If the dealing layer has dealt nothing, the board chooses the shapes itself. Otherwise the game would
    // stand still.
    if (!finish) checkRefreshShapesByNormal();
    if (!isScheduled(&CVexaBoardLv::checkGameOver)) scheduleOnce(&CVexaBoardLv::checkGameOver, 0);
    saveWhenAppTerminate();
}

// ---- Shapes from the level's list, or chosen by the board.

bool CVexaBoardLv::checkRefreshShapesByNormal() {
    if (!shouldRefreshShape()) return false;
    const std::vector<std::vector<int>> specs =
        _dealListIdx < _dealList.size() ? takeDealList() : getRefreshPatterns();
    _dealGoalElements.clear();
    for (size_t slot = 0; slot < specs.size(); ++slot) {
        std::vector<int> types(getPatternTposes(specs[slot]).size(), eEleNormal);
        if (types.empty()) continue;
        if (const int element = getAppearGoalElement(true)) {
            Random::oneOf(types) = element;
            ++_dealGoalElements[element];
        }
        createShape({.patternIdxArr = specs[slot],
                     .tileTypeArr = types,
                     .slot = static_cast<int>(slot),
                     .mainTileType = colorByTurn(slot),
                     .appearEffect = true});
    }
    showNewShapes();
    return true;
}

std::vector<std::vector<int>> CVexaBoardLv::takeDealList() {
    std::vector<std::vector<int>> specs;
    while (specs.size() < shapes.size() && _dealListIdx < _dealList.size())
        specs.push_back(_dealList[_dealListIdx++]);
    return specs;
}

// Chooses a shape for each slot at random, no shape twice. If any shape fits on the board, one that fits is
// among them.
std::vector<std::vector<int>> CVexaBoardLv::getRefreshPatterns() {
    const int known = _gameLayer->fromDailyChallenge ? static_cast<int>(_patterns.size())
                                                     : getServices().shapeSystem->getShapeCountGlobal();
    std::vector<std::vector<int>> pool;
    for (int id = 0; id < std::min(_species, known); ++id)
        // A damaged table may lack the shape.
        if (!getPatternTposes({-1, id}).empty()) pool.push_back({-1, id});
    std::ranges::shuffle(pool, Random::engine());
    const auto fitting = std::ranges::find_if(
        pool, [this](const auto& spec) { return isCanPutOfPosArr(getPatternTposes(spec)); });
    if (fitting != pool.end()) std::iter_swap(pool.begin(), fitting);
    pool.resize(std::min(pool.size(), shapes.size()));
    std::ranges::shuffle(pool, Random::engine());
    return pool;
}

// ---- Guide levels.

void CVexaBoardLv::dealGuideShapes() {
    if (_dealList.empty()) return;
    constexpr int first2 = 1, middle = 2;
    if (_lvlCfg.guideBlankMode == middle) {
        createGuideShpae(1, 0);
        _dealListIdx = 1;
        return;
    }
    const bool onlyTwo = _lvlCfg.guideBlankMode == first2;
    const size_t count = std::min(_dealList.size(), onlyTwo ? 2 : shapes.size());
    for (size_t i = 0; i < count; ++i) createGuideShpae(static_cast<int>(i), i);
    _dealListIdx = onlyTwo ? count : _dealList.size();
}

void CVexaBoardLv::createGuideShpae(int slot, size_t entry) {
    CbCfgLv* const config = _block3dLevelConfig();
    std::vector<int> types(getPatternTposes(_dealList[entry]).size(), eEleNormal);
    if (types.empty()) return;
    for (size_t i = 0; i < types.size(); ++i) {
        const auto element =
            _lvlCfg.guideCellElements.find("se_" + std::to_string(slot) + "_" + std::to_string(i));
        if (element != _lvlCfg.guideCellElements.end()) types[i] = config->eleNameTypes[element->second];
    }
    createShape({.patternIdxArr = _dealList[entry],
                 .tileTypeArr = types,
                 .slot = slot,
                 .mainTileType = colorByTurn(entry),
                 .appearEffect = true});
}

void CVexaBoardLv::onNextGuide(float delay) {
    scheduleOnce(
        [this](float) {
            if (!isGuiding() || getNextShapeOpIdx() == -1) return;
            gotoNextShapeOp();
            checkGuideStep();
            _gameLayer->onNextGuide();
        },
        delay, "checkGuideNext");
}

// Ends the guide if its next move is not possible, which happens when the level file is faulty.
void CVexaBoardLv::checkGuideStep() {
    const int slot = getNextShapeOpIdx();
    if (slot == -1) return;
    const bool isSlot = slot >= 0 && slot < std::ssize(shapes);
    const TrayShape* const shape = isSlot ? shapeIn(slot) : nullptr;
    if (shape && isShapeCanPutAt(shape->getCells(), getNextShapeArmTpos())) return;
    log("The guide of level %d cannot be followed", _level);
    guideSteps = {};
}

Vec2 CVexaBoardLv::getBlocksTopestWorldPos() const {
    const std::vector<Vec2> cells = posInfo().entityCells;
    const Vec2 top = position(cells.empty() ? Vec2() : cells.front(), eAnchorTop);
    return _tileLayer->convertToWorldSpace(top) + Vec2(0, 25);
}
