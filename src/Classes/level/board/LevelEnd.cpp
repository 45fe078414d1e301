// Where dealt shapes fit, hints, and the end of a level.

#include <algorithm>

#include "Classes/level/LevelServices.h"
#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/data/CDataCenterLv.h"
#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/skins/blockBaseSkin.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Sequence.h"
#include "engine/base/Random.h"
#include "ui/qj/sprite.h"

using namespace engine;

// ---- Where shapes fit.

bool CVexaBoardLv::isCanPutOfPosArr(const std::vector<Vec2>& offsets) const {
    return forEachPlace(offsets, [](Vec2) { return true; });
}

std::vector<CVexaBoardLv::Placement> CVexaBoardLv::getPutInfoArr(bool all) const {
    std::vector<Placement> places;
    const auto note = [&](const CVexaShapeLv& shape) {
        return forEachPlace(shape.getPosArr(), [&](Vec2 cell) {
            places.push_back({shape.getPosArr(), cell});
            return !all && places.size() >= 2;
        });
    };
    for (const auto& shape : _shapes)
        if (shape && note(*shape)) break;
    return places;
}

std::map<int, int> CVexaBoardLv::getShapesCanPutInfo() const {
    std::map<int, int> fitting;
    for (const auto& shape : _shapes)
        if (shape && isCanPutOfPosArr(shape->getPosArr())) fitting[shape->getShapeIdx()] = 1;
    return fitting;
}

void CVexaBoardLv::checkShapesCanPut() {
    const std::map<int, int> fitting = getShapesCanPutInfo();
    for (const auto& shape : _shapes)
        if (shape) shape->setCanPut(fitting.contains(shape->getShapeIdx()));
}

// ---- Hints.

void CVexaBoardLv::showTipPoses(const Placement& place) {
    if (!_block3dLevelConfig()->showTipLayer) return;
    clearTipInfo();
    for (const Vec2 offset : place.offsets) {
        Sprite* const light = qj::sprite::getSpriteU(getSkin().getHintImage());
        if (!light) return;
        light->setPosition(position(place.cell + offset, eAnchorCenter));
        _tipLayer->addChild(light);
    }
    _tipLayer->setVisible(true);
}

bool CVexaBoardLv::showOnlyPlace() {
    const std::vector<Placement> places = getPutInfoArr(false);
    if (places.size() != 1) return false;
    showTipPoses(places.front());
    return true;
}

void CVexaBoardLv::clearTipInfo() {
    _tipLayer->removeAllChildren();
}

void CVexaBoardLv::ctrlTipLayerVisible(bool visible) {
    if (_block3dLevelConfig()->showTipLayer) _tipLayer->setVisible(visible);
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
    const auto dieLater = [](CVexaTileLv* tile, float delay) {
        tile->scheduleOnce([tile](float waited) { tile->playDieAni(waited); }, delay, "playDieAni");
    };
    const CbCfgLv* const config = _block3dLevelConfig();
    switch (config->overAniMode) {
        case 1: {  // the shapes turn black, one after the other
            float delay = 0;
            for (const auto& shape : _shapes) {
                if (!shape) continue;
                shape->runAction(Sequence::create(DelayTime::create(delay), TintTo::create(1, 0, 0, 0)));
                delay += 0.5f;
            }
            return;
        }
        case 2: {  // the tiles turn grey, line by line
            const int dir =
                config->overAniDir == -1 ? Random::integer(eDirUp, eDirDownRight) : config->overAniDir;
            constexpr float pause = 0.08f;
            int lineBefore = -1;
            float delay = -pause;
            const auto die = [&](Vec2, CEntity* tile, int line) {
                if (!tile) return false;
                if (line != lineBefore) delay += pause;
                lineBefore = line;
                dieLater(static_cast<CVexaTileLv*>(tile), delay);
                return false;
            };
            return eachTile(die, static_cast<eDir>(dir), false, true);
        }
        case 3:
            return forEachTile([](Vec2, CVexaTileLv* tile) { tile->playDieAni(1); });
        case 4: {  // the tiles turn grey in a random order, within a second
            const std::vector<CEntity*> tiles =
                tilesArr(true, [this](const CEntity* tile) { return tile->getValue() == getHiddenValue(); });
            for (size_t i = 0; i < tiles.size(); ++i)
                dieLater(static_cast<CVexaTileLv*>(tiles[i]),
                         static_cast<float>(i) / static_cast<float>(tiles.size()));
            return;
        }
        default:
            return;
    }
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
