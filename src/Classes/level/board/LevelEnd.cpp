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
    if (places.size() >= 2)
        showTipPoses(places[static_cast<size_t>(Random::integer(0, static_cast<int>(places.size()) - 1))]);
}

// ---- The end of a turn, and of the level.

void CVexaBoardLv::checkGameOver(float seconds) {
    if (over) {
        gameOver();
    } else if (!showOnlyPlace()) {
        startTishi();
    }
    checkShapesCanPut();
    ++step;
    onNextGuide(seconds);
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

// ---- Reports. Those of guide levels do not count.

bool CVexaBoardLv::reportsLevel() const {
    return _gameLayer->isCatOrTecLevel && !_lvlCfg.isGuideFile;
}

void CVexaBoardLv::onLvlFinish() {
    if (_lvlCfg.isGuideFile) return;
    _gameLayer->shapeSystemMsgLevelEnd();
    g_levelServices->delegate->onEvent_blockFinish(_level, step, score);
}

void CVexaBoardLv::onLvlFailed() {
    if (!reportsLevel()) return;
    g_levelServices->triggerReplayCount(_level);
    _gameLayer->shapeSystemMsgLevelEnd();
    g_levelServices->delegate->onEvent_blockFail(_level);
}

void CVexaBoardLv::onLvlQuit() {
    if (!reportsLevel()) return;
    _gameLayer->shapeSystemMsgLevelEnd();
    g_levelServices->delegate->onEvent_blockQuit(_level);
}

void CVexaBoardLv::onLvlReplay() {
    if (!reportsLevel()) return;
    _gameLayer->shapeSystemMsgLevelEnd();
    g_levelServices->delegate->onEvent_blockReplay(_level);
}

void CVexaBoardLv::quickFinishForDebug() {
    for (const auto& [name, amount] : _lvlCfgOrigin.goals) {
        const int type = _block3dLevelConfig()->eleNameTypes[name];
        goalAchieved(type, amount, true);
        goalAchieved(type, amount, false);
    }
}
