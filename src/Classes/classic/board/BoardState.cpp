// Stores and reads what outlives the board: its game, the high score and the log.

#include <algorithm>
#include <cmath>
#include <iostream>

#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/settings/CbCfg.h"
#include "_Lib/StoredNumbers.h"
#include "engine/base/Clock.h"
#include "engine/files/UserStore.h"
#include "engine/services/Log.h"
#include "ui/qj/http.h"

using engine::Vec2;
using json11::Json;

namespace {

int readUpTo(const Json& stored, int most = mostCounted) {
    return std::clamp(stored.int_value(), 0, most);
}

}  // namespace

Json CVexaBoard::getStateData() const {
    Json::array tiles, dealt;
    for (const CEntity* const tile : tilesArr())
        if (tile->getValue() != layout.startTileValue) tiles.push_back(tile->serialize());
    for (const CVexaShape* const shape : getShapes())
        dealt.push_back(shape ? Json(shape->getPattern()) : Json(-1));
    return Json::object{{"lvl", game.level},
                        {"lastScore", game.lastScore},
                        {"score", game.score},
                        {"armScore", game.armScore},
                        {"over", game.over && endCounts},
                        {"newRecord", game.newRecord},
                        {"recordPraised", game.recordPraised},
                        {"step", game.step + stepIsDue},
                        {"_board", tiles},
                        {"_shape", dealt},
                        {"timeUsed", getTimeUsed()},
                        {"eraseCnt", game.eraseCnt},
                        {"putIntervalTotal", game.putIntervalTotal},
                        {"putCnt", game.putCnt},
                        {"eraseIntervalTotal", game.eraseIntervalTotal},
                        {"_trashUsed", game.trashUsed},
                        {"_videoLooked", game.videoLooked},
                        {"_justVideoLooked", game.justVideoLooked},
                        {"_wave", game.wave},
                        {"_combo", game.combo},
                        {"_oneLevelEnterCount", game.enterCount},
                        {"_playerLevel", playerLevel}};
}

void CVexaBoard::saveWhenAppTerminate() {
    if (logMode != eLogModeNormal || hasLeft) return;
    // Whether the dealing layer deals once the game is opened again. Guide levels are not stored in that
    // case, because the dealing layer does not know their shapes.
    const bool isOthers = g_bCfg.useShapeSystem();
    if (isNormalMode() && guide.running && (getNextShapeOpIdx() != -1 || isOthers)) return;
    _saveData(gameKey, getStateData(), false);
}

// Reads a stored or recorded game. The data may be damaged or come from elsewhere: tiles and shapes that
// cannot be on this board are left out.
void CVexaBoard::startFromStateData(const Json& state) {
    game.level = readUpTo(state["lvl"], mostLevel);
    game.lastScore = readUpTo(state["lastScore"], mostScore);
    game.score = readUpTo(state["score"], mostScore);
    game.armScore = readUpTo(state["armScore"], mostScore);
    if (game.armScore <= game.lastScore) {
        game.lastScore = getLevelScore(game.level);
        game.armScore = getLevelScore(game.level + 1);
    }
    game.over = state["over"].bool_value();
    game.newRecord = state["newRecord"].bool_value();
    feedback.recordShown = game.recordPraised = state["recordPraised"].bool_value();
    game.step = readUpTo(state["step"]);
    game.wave = readUpTo(state["_wave"]);
    game.combo = readUpTo(state["_combo"]);
    game.enterCount = readUpTo(state["_oneLevelEnterCount"]);
    // When the player leaves a game, the number of the next game is stored. If the player then resumes the
    // old game, `playerLevel` is one too high and gets the old game's number back.
    if (const int own = state["_playerLevel"].int_value(); own > 0 && own == playerLevel - 1)
        playerLevel = own;
    game.trashUsed = readUpTo(state["_trashUsed"]);
    game.videoLooked = readUpTo(state["_videoLooked"]);
    game.justVideoLooked = state["_justVideoLooked"].int_value();

    int left = 0;
    for (const Json& tile : state["_board"].array_items()) {
        const Vec2 cell(static_cast<float>(tile["pos"]["x"].int_value()),
                        static_cast<float>(tile["pos"]["y"].int_value()));
        if (getMap().beValidLoc(cell) && isBlankAt(cell)) {
            createTile(cell, validTileValue(tile["value"].int_value()), false);
        } else {
            ++left;
        }
    }
    const Json::array& dealt = state["_shape"].array_items();
    for (size_t slot = 0; slot < dealt.size(); ++slot) {
        if (!dealt[slot].is_array()) continue;
        const std::vector<int> record = {dealt[slot][0].int_value(), dealt[slot][1].int_value()};
        if (slot < shapes.size() && dealt[slot][1].is_number() && isPattern(record)) {
            createShape(static_cast<int>(slot), record, -1);
        } else {
            ++left;
        }
    }
    if (left > 0) engine::log("saved board: %d tiles and shapes do not belong there", left);

    if (const Json& counts = state["eraseCnt"]; !counts.is_null()) {
        for (size_t i = 0; i < game.eraseCnt.size(); ++i) game.eraseCnt[i] = readUpTo(counts[i]);
        game.putIntervalTotal = state["putIntervalTotal"].int_value();
        game.putCnt = readUpTo(state["putCnt"]);
        game.eraseIntervalTotal = state["eraseIntervalTotal"].int_value();
    }
    startTime -= int64_t{1000} * readUpTo(state["timeUsed"]);
    if (g_bCfg.markUnplaceable) checkShapesCanPut();
}

// Reads the best game. Older versions of the program stored only its score.
void CVexaBoard::loadHighScore() {
    high = {.time = std::floor(engine::Clock::seconds())};
    const Json stored = _loadData(highScoreKey, false);
    if (stored.is_object()) {
        high.score = readUpTo(stored["highScore"], mostScore);
        high.time = stored["highScoreTime"].number_value();
        high.playTime = std::max(0.0, stored["time2HighScore"].number_value());
    } else {
        high.score = readUpTo(stored, mostScore);
    }
    high.score = std::max(high.score, game.score);  // the resumed game may have beaten the stored score
    high.level = getHighLvlFromHighScore();
}

// Stores the best score, and the time played since the player reached it. A new record sets this time to 0.
void CVexaBoard::saveHighScore() {
    if (game.newRecord) {
        high.playTime = 0;
        high.time = std::floor(engine::Clock::seconds());
    } else {
        high.playTime += getTimeUsed();
    }
    _saveData(highScoreKey,
              Json::object{
                  {"highScore", high.score}, {"highScoreTime", high.time}, {"time2HighScore", high.playTime}},
              false);
}

// ---- The log of a recorded game.

void CVexaBoard::startLog(bool restart, const Json& state) {
    Record begun;
    begun.restart = restart;
    begun.playerLevel = playerLevel;
    begun.boardType = boardType;
    begun.gameMode = gameMode;
    begun.startState = (restart ? Json() : state).dump();
    log.emplace(std::move(begun));
}

void CVexaBoard::saveRecordDataTest() const {
    if (!log) return;
    const std::string text = log->record.serialize().dump();
    std::cout << "recordStr:\n " << text;
    engine::UserStore::getInstance()->setText("recordTest", qj::http::zipContentBase64(text));
}
