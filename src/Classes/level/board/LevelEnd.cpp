// Hints, and the end of a level.

#include "Classes/level/LevelServices.h"
#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/data/CDataCenterLv.h"
#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/skins/blockBaseSkin.h"
#include "engine/base/Random.h"

using namespace engine;

// ---- Hints.

bool CVexaBoardLv::showOnlyPlace() {
    const std::vector<Placement> places = getPutInfoArr(false);
    if (places.size() != 1) return false;
    showTipPoses(places.front());
    return true;
}

bool CVexaBoardLv::showsTips() const {
    return _block3dLevelConfig()->showTipLayer != 0;
}

std::string CVexaBoardLv::getHintImage() const {
    return getSkin().getHintImage();
}

void CVexaBoardLv::autoTishi(float /*seconds*/) {
    const std::vector<Placement> places = getPutInfoArr(true);
    if (places.size() >= 2) showTipPoses(Random::oneOf(places));
}

// ---- The end of a turn, and of the level.

void CVexaBoardLv::waitForFlights() {
    constexpr float longestFlight = 3;
    unschedule(&CVexaBoardLv::goOn);  // the previous turn may have scheduled `goOn`
    unschedule(&CVexaBoardLv::decideEnd);
    _patience = longestFlight;
}

void CVexaBoardLv::endTurn(float delay, int lines) {
    waitForFlights();
    if (_gameLayer->isTecLevel && !_gameLayer->fromDailyChallenge) {
        sGameInfo info = getGameInfo();
        info.score -= scoreOfLines(lines);  // the dealing layer adds these points itself
        info.linesCleared = lines;
        info.placedSlot = _lastPutShapeId;
        info.putPos = _lastPutTpos;
        _gameLayer->shapeSystemMsgDealPutShape(info);
        onCheckEraseEndByShapeSystem(delay);
    } else if (_gameLayer->isCatOrTecLevel || _gameLayer->fromDailyChallenge) {
        onCheckEraseEndByNormal(delay, lines);
    }
    if (_block3dLevelConfig()->comboColorChange && _level >= 11) checkCreateMagnet();
}

// Ends a turn of a level in which the dealing layer does not choose the shapes. When all slots are empty, the
// next shapes come from the level's list. After the end of the list the board chooses them at random. A daily
// challenge gets no new shapes.
void CVexaBoardLv::onCheckEraseEndByNormal(float delay, int lines) {
    if (!_gameLayer->fromDailyChallenge) checkRefreshShapesByNormal();
    const float pause = lines > 0 ? _block3dLevelConfig()->aniStepTime : 0.1f;
    scheduleOnce(&CVexaBoardLv::checkGameOver, pause + delay);
}

void CVexaBoardLv::onCheckEraseEndByShapeSystem(float delay) {
    if (!finish) checkRefreshShapesByShapeSystem(false);
    scheduleOnce(&CVexaBoardLv::checkGameOver, delay);
}

void CVexaBoardLv::checkGameOver(float seconds) {
    ++step;
    if (!finish) onNextGuide(seconds);
    goOn(seconds);
    saveWhenAppTerminate();  // stores the game again, because `step` has changed
}

// Called when the cleared tiles have disappeared. Lets the player go on, even if something still flies.
void CVexaBoardLv::goOn(float /*seconds*/) {
    if (!finish) {
        if (!showOnlyPlace()) startTishi();
        checkShapesCanPut();
    }
    schedule(&CVexaBoardLv::decideEnd);
}

// Called in every frame after a turn until it is decided whether the level has ended. Waits for flying tiles
// and items, at most `_patience` seconds: an item may complete a goal, and a tile may fill a line. If the
// level is won, items that still fly after that time count as arrived.
void CVexaBoardLv::decideEnd(float seconds) {
    _patience -= seconds;
    const bool isAllThere = _pendingFlights == 0 && areStoredGoalsShown();
    if (!isAllThere && _patience > 0) return;
    unschedule(&CVexaBoardLv::decideEnd);
    if (_hasEnded) return;
    if (finish) showStoredGoals();
    over = !finish && isStuck();
    _hasEnded = finish || over;
    if (finish) {
        showSuccess();
    } else if (over && shouldRefreshShape()) {
        _gameLayer->openFailLayer(true);
    } else if (over) {
        gameOver();
    }
}

void CVexaBoardLv::arriveNow() {
    _patience = 0;
    decideEnd(0);
}

// Called when the player leaves the level. A defeat that has not been reported yet is dropped, and its page
// does not open any more.
void CVexaBoardLv::leave() {
    _hasEnded = true;
    over = over && _endCounts;
    unschedule("tilesAniDelay");
    unschedule("overDelay");
}

bool CVexaBoardLv::isStuck() const {
    // When all slots are empty, only a daily challenge is stuck: other levels deal new shapes.
    if (shouldRefreshShape()) return _gameLayer->fromDailyChallenge;
    return getPutInfoArr(false).empty();
}

void CVexaBoardLv::showSuccess() {
    if (_gameLayer->isCatOrTecLevel && _lvlCfg.isGuideFile) {
        _gameLayer->onStartByGuide();
    } else {
        _gameLayer->openSuccessLayer();
    }
}

void CVexaBoardLv::gameOver() {
    if (newRecord) _block3dLevelData()->setBestScore(_highScore);
    scheduleOnce([this](float) { openOver(0, "overDelay"); }, 0, "tilesAniDelay");
}

void CVexaBoardLv::openOver(float delay, const std::string& key) {
    scheduleOnce([this](float) { _gameLayer->openFailLayer(false); }, delay, key);
}

void CVexaBoardLv::playTilesOver() {
    const CbCfgLv* const config = _block3dLevelConfig();
    playTilesEnd(config->overAniMode, config->overAniDir, getHiddenValue());
}

// ---- Reports of how a level ended. Guide levels are not reported.

bool CVexaBoardLv::reportsLevel() const {
    return _gameLayer->isCatOrTecLevel && !_lvlCfg.isGuideFile;
}

void CVexaBoardLv::onLvlFinish() {
    if (_lvlCfg.isGuideFile) return;
    _gameLayer->shapeSystemMsgLevelEnd();
    getServices().delegate->onEvent_blockFinish(_level, step, score);
    countEnd();
}

void CVexaBoardLv::onLvlFailed() {
    if (reportsLevel()) {
        getServices().triggerReplayCount(_level);
        _gameLayer->shapeSystemMsgLevelEnd();
        getServices().delegate->onEvent_blockFail(_level);
    }
    countEnd();
}

void CVexaBoardLv::countEnd() {
    _endCounts = true;
    saveWhenAppTerminate();
}

void CVexaBoardLv::onLvlQuit() {
    if (!reportsLevel()) return;
    _gameLayer->shapeSystemMsgLevelEnd();
    getServices().delegate->onEvent_blockQuit(_level);
}

void CVexaBoardLv::onLvlReplay() {
    if (!reportsLevel()) return;
    _gameLayer->shapeSystemMsgLevelEnd();
    getServices().delegate->onEvent_blockReplay(_level);
}

void CVexaBoardLv::quickFinishForDebug() {
    for (const auto& [name, amount] : _lvlCfgOrigin.goals) {
        const int type = _block3dLevelConfig()->eleNameTypes[name];
        goalAchieved(type, amount, true);
        goalAchieved(type, amount, false);
    }
}
