/*
 * Holds the player's record together with the state of the running game. Level begin and
 * placements replace the game state; placements also raise the best scores in the record, and the
 * level end counts the game and notes its final score. `boardAnalysis` leaves its findings in
 * `strategyInfo` before the deal goes on, and needs the director and the templates to be set.
 */
#include "Classes/dealing/DataForSolution2.h"

#include "Classes/dealing/DealingTools.h"
#include "Classes/dealing/StatInfo.h"

std::unique_ptr<DataForSolution2> DataForSolution2::create(const std::string& statsKey) {
    auto data = std::make_unique<DataForSolution2>();
    data->init(statsKey);
    return data;
}

void DataForSolution2::init(const std::string& statsKey) {
    store.setMainDataKey(statsKey, false);
    readStatInfo(store, statInfo);
}

void DataForSolution2::saveData() {
    writeStatInfo(store, statInfo);
}

void DataForSolution2::onLevelBegin(const sGameInfo& info) {
    gameInfo = info;
    strategyInfo.dealtShapeIds = gameInfo.slotShapeIds;
}

void DataForSolution2::dealPutShape(const sGameInfo& info) {
    // Must come before `gameInfo` is replaced, which still holds the board before this placement.
    strategyInfo.lastBoard = gameInfo.board;
    gameInfo = info;
    std::vector<int>& dealt = strategyInfo.dealtShapeIds;
    // Marks the slot as used: placing slot 1 of {4, 9, 17} leaves {4, -1, 17}. Slots outside the
    // list change nothing.
    if (gameInfo.placedSlot >= 0 && gameInfo.placedSlot < std::ssize(dealt)) dealt[gameInfo.placedSlot] = -1;

    const int today = SS::libTime_YMDID();
    // Comes first, so that the score is compared with the best of the new date after midnight.
    bool changed = turnToDate(statInfo, today);
    if (gameInfo.score > statInfo.bestScoreToday) {
        statInfo.bestScoreToday = gameInfo.score;
        changed = true;
    }
    // `|=` calls the function even if `changed` is already true; `||` would skip it.
    changed |= noteScoreOfDate(statInfo, today, gameInfo.score);
    if (changed) saveData();
}

void DataForSolution2::onLevelEnd() {
    ++statInfo.todaySessions;
    ++statInfo.sessionCount;
    noteFinalScore(statInfo, gameInfo.score);
    saveData();
}

int DataForSolution2::get10ScoreAverage() const {
    return averageFinalScore(statInfo);
}

void DataForSolution2::setFront5Score(int score) {
    statInfo.front5LevelTotalScore = score;
    saveData();
}

void DataForSolution2::boardAnalysis(std::function<void()> next) {
    director->setBoardAndShapesGroup(gameInfo.board, shapeTemplate->getAllTemplateSG(), 1);
    // Must be read before the next call replaces the whole template with the current one.
    strategyInfo.hunLuanDu = director->getHunLuanDu();
    director->setBoardAndShapesGroup(gameInfo.board, shapeTemplate->getTemplateSG(), 1);
    director->isHasHighHitMatch([this, next = std::move(next)](bool, const SubThreadReturn& result) {
        strategyInfo.hasHighHit = result.hasHighHit;
        strategyInfo.hasDominantHighHit = result.hasDominantHighHit;
        next();
    });
}
