/*
 * Shows a ball or gem on its tile and, when the tile is cleared, sends a copy of it to the goal
 * while the tile plays its own end. The goal is told twice, with true when the flight starts and
 * with false when it is over.
 */
#include "Classes/level/tiles/CTileBall.h"

#include "Classes/level/LevelServices.h"
#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/data/sceneNames.h"
#include "Classes/level/tiles/flights.h"
#include "_Lib/LibThen.h"
#include "ui/qj/node.h"

using namespace engine;

CTileBall::CTileBall(CVexaBoardLv* board, const std::vector<Vec2>& cells, int newValue, int imageType)
    : CTileBasic(board, cells, imageType), _color(imageType == eEleBall ? eEleNone : imageType) {
    // The base was built with the image type, which picked the tile's picture. From here on the
    // tile counts as the ball or gem itself, and `flyToGoal` uses this value for the goal.
    setValue(newValue);
    if (newValue != eEleBall) _gemName = sceneNameOf(newValue);
    _collectNode = flights::addScene(_board->getServices().params.collectFile, this);
    if (_collectNode) LibThen::playAni(_collectNode, _gemName, 0, false);
}

void CTileBall::on2dTileErase() {
    if (hasTecSkin()) {
        flyToGoal();
        blowUp({sprite, _collectNode}, shownColor(_color));
    } else {
        // Passes the flight along as a callback, so it starts after the erase delay, just before
        // the parts fade. In the technical theme it starts at once.
        burst({sprite, _collectNode}, _color, [this] { flyToGoal(); });
    }
}

void CTileBall::flyToGoal() {
    CVexaBoardLv* const board = _board;
    const int type = getValue();
    board->goalAchieved(type, 1, true);
    const Vec2 start = qj::node::nodePos2WorldPos(_collectNode ? _collectNode : this);
    const Vec2 end = board->getGoalWorldPosition(type, start);
    Node* const gem = CompoZintra::loadWithOneNotify(_board->getServices().params.flyCollectFile);
    if (!gem) {
        // Without a scene there is no arrival to wait for, so the second report follows
        // immediately.
        board->goalAchieved(type, 1, false);
        return;
    }
    gem->setPosition(_effectLayer->convertToNodeSpace(start));
    _effectLayer->addChild(gem, getLocalZOrder() + 100);
    // Captures the board and the type rather than the tile, which may be gone before the gem
    // lands.
    flights::whenNotified(gem, "收集物飞行结束", [board, type, gem] {
        flights::dismiss(gem);
        board->goalAchieved(type, 1, false);
    });
    CompoZintra::Texts texts = flights::target(end);
    texts["宝石类型"] = _gemName;
    texts["起点X"] = std::to_string(start.x);
    texts["起点Y"] = std::to_string(start.y);
    CompoZintra::runFunc(gem, "宝石收集动画", {}, texts);
}
