// Stores the game of a level, and begins a level from its file or from the stored game.

#include <algorithm>
#include <set>

#include "Classes/analysis/Score.h"
#include "Classes/level/LevelServices.h"
#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/tiles/CTileCover.h"
#include "_Lib/StoredNumbers.h"
#include "ui/qj/debug.h"

using engine::Vec2;
using json11::Json;

namespace {

std::vector<int> numbers(const Json& list) {
    std::vector<int> values;
    for (const Json& value : list.array_items()) values.push_back(value.int_value());
    return values;
}

// Returns {element type, column, row} of a stored tile or cover. Column and row are those of its first cell.
std::vector<int> elementOf(const Json& stored) {
    const Json& cell = stored["poses"][0];
    return {stored["value"].int_value(), cell["x"].int_value(), cell["y"].int_value()};
}

Vec2 cellOf(const std::vector<int>& element) {
    return {static_cast<float>(element[1]), static_cast<float>(element[2])};
}

}  // namespace

// ---- Storing.

void CVexaBoardLv::saveWhenAppTerminate() {
    if (!_lvlCfg.isGuideFile) _saveData(LevelServices::getGameProfileKey(), getStateData(), false);
}

void CVexaBoardLv::saveSoon() {
    scheduleOnce([this](float) { saveWhenAppTerminate(); }, 0, "saveSoon");
}

Json CVexaBoardLv::getStateData() const {
    Json::array goalKeys, goalValues, tiles, covers, dealt;
    for (const auto& [name, amount] : _lvlCfgState.goals) {
        goalKeys.emplace_back(name);
        goalValues.emplace_back(amount);
    }
    std::set<const CVexaTileLv*> written;
    forEachTile([&](Vec2, const CVexaTileLv* tile) {
        if (!written.insert(tile).second || tile->getValue() == getHiddenValue()) return;
        tiles.push_back(tile->serialize());
        if (const CTileCover* const cover = tile->getCoverTile()) covers.push_back(cover->serialize());
    });
    for (const CVexaShapeLv* const shape : getShapes())
        dealt.push_back(shape ? shape->serialize() : Json(-1));
    return Json::object{{"lvl", lvl},
                        {"lastScore", lastScore},
                        {"score", score},
                        {"armScore", armScore},
                        {"over", over && _endCounts},
                        {"finish", finish && _endCounts},
                        {"newRecord", newRecord},
                        {"step", step},
                        {"_wave", _wave},
                        {"_level", _level},
                        {"_levelList", _params.rootFile},
                        {"timeUsed", getTimeUsed()},
                        {"goalKeys", goalKeys},
                        {"goalValues", goalValues},
                        {"_board", tiles},
                        {"_shape", dealt},
                        {"covers", covers}};
}

// ---- Going on with a stored level.

bool CVexaBoardLv::isStateWanted(const Json& state) const {
    return !state.is_null() && !_params.replay && !_params.nextLevel && !state["finish"].bool_value() &&
           !state["over"].bool_value() && state["_level"].int_value() == _level &&
           (state["_levelList"].is_null() || state["_levelList"].string_value() == _params.rootFile);
}

bool CVexaBoardLv::hasSameGoals(const Json& state) const {
    return std::ranges::equal(state["goalKeys"].array_items(), _lvlCfg.goals, {}, &Json::string_value,
                              &std::pair<std::string, int>::first);
}

void CVexaBoardLv::startFromStateData(const Json& state) {
    // The rules for elements that appear during the game are not stored: they are taken from the level.
    _lvlCfgState = {};
    _lvlCfgState.refreshAlg = _lvlCfgOrigin.refreshAlg;
    _lvlCfgState.elementTypes = _lvlCfgOrigin.elementTypes;
    _lvlCfgState.randomTypes = _lvlCfgOrigin.randomTypes;
    _lvlCfgState.blockColors = _lvlCfgOrigin.blockColors;

    const auto count = [&state](const char* key) { return storedCount(state[key].int_value()); };
    lvl = std::min(count("lvl"), mostLevel);
    lastScore = count("lastScore");
    score = count("score");
    armScore = count("armScore");
    newRecord = state["newRecord"].bool_value();
    step = count("step");
    _wave = count("_wave");
    _startTime -= static_cast<int64_t>(state["timeUsed"].int_value()) * 1000;

    // The amounts of the goals may have changed since the game was stored. What is left of a score goal is
    // counted anew from the stored score. Other goals keep what was left of them, but never more than the
    // level now asks for.
    for (size_t i = 0; i < _lvlCfgOrigin.goals.size(); ++i) {
        const auto& [name, whole] = _lvlCfgOrigin.goals[i];
        const int left = name == "score" ? whole - score : state["goalValues"][i].int_value();
        _lvlCfgState.goals.emplace_back(name, std::clamp(left, 0, whole));
    }
    for (const Json& tile : state["_board"].array_items()) {
        _lvlCfgState.blocks.push_back(elementOf(tile));
        _lvlCfgState.blockParams.push_back(numbers(tile["sublist"]));
    }
    for (const Json& cover : state["covers"].array_items()) _lvlCfgState.covers.push_back(elementOf(cover));
    _lvlCfg = _lvlCfgState;
    finish = !_lvlCfg.goals.empty() && checkGameFinished(true);

    getServices().groupDelegate->onChangePattern(this);
    for (size_t slot = 0; slot < shapes.size(); ++slot)
        restoreShape(static_cast<int>(slot), state["_shape"][slot]);
    _gameLayer->onShapeAppear(getShapes());
}

// Lands the tiles that were flying when the game was stored, and clears the lines that they make full. All
// other full lines were cleared before the game was stored.
void CVexaBoardLv::landStoredTiles() {
    std::vector<Vec2> cells;
    std::vector<int> types;
    forEachTile([&](Vec2 cell, const CVexaTileLv* tile) {
        const int type = tile->getValue();
        const bool canFly = type == eEleBall || type == eEleDice || type == eEleSpecialBlock;
        if (!canFly || tile->hasCoverTile()) return;
        if (!std::ranges::any_of(getEraseStatic({cell}, {type}).lines, &EraseObjLv::full)) return;
        cells.push_back(cell);
        types.push_back(type);
    });
    landTiles(cells, types);
    closeCannons();
    saveWhenAppTerminate();
}

// Gives the tiles their stored state back, such as the count of a bomb, which changes from turn to turn.
void CVexaBoardLv::restorePhases(const Json& state) const {
    for (const Json& stored : state["_board"].array_items()) {
        CVexaTileLv* const tile = levelTileAt(cellOf(elementOf(stored)));
        if (tile && stored["phase"].is_number()) tile->setPhase(stored["phase"].int_value());
    }
}

void CVexaBoardLv::restoreShape(int slot, const Json& stored) {
    const std::vector<int> pattern = numbers(stored["_patternIdxArr"]),
                           types = numbers(stored["_tileTypeArr"]);
    if (pattern.size() != 2 || types.empty() || types.size() != getPatternTposes(pattern).size()) return;
    createShape({.patternIdxArr = pattern,
                 .tileTypeArr = types,
                 .slot = slot,
                 .mainTileType = stored["_mainTileType"].int_value()});
}

// ---- Beginning a level.

void CVexaBoardLv::startFromLvlData() {
    _dealList = _lvlCfg.dealList;
    for (size_t i = 0; i < _lvlCfg.blocks.size(); ++i) {
        const std::vector<int>& block = _lvlCfg.blocks[i];
        const bool hasParams = i < _lvlCfg.blockParams.size();
        createTile(cellOf(block), block[0], false, hasParams ? _lvlCfg.blockParams[i] : std::vector<int>());
    }
    for (const std::vector<int>& cover : _lvlCfg.covers)
        if (CVexaTileLv* const tile = levelTileAt(cellOf(cover))) tile->addCoverTile(cover[0]);
    if (isGuiding()) startGuide();
}

void CVexaBoardLv::startGuide() {
    guideSteps = {.slots = _lvlCfg.guideOrder, .cells = _lvlCfg.guidePositions};
    dealGuideShapes();
    checkGuideStep();
    _gameLayer->onShapeAppear(getShapes());
    scheduleOnce(
        [this](float) {
            _gameLayer->onGuideStart();
            _guideStepReady = true;
        },
        1.8f, "guideStart");
}
