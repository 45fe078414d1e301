/*
 * Sends one item to the goal when a line is cleared through the tile, as long as the goal needs
 * more. The item is reported twice: with true at once, so that the next line sees the new count,
 * and with false when the energy has landed.
 */
#include "Classes/level/tiles/CTileMail.h"

#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/tiles/flights.h"

using namespace engine;

// The tile is drawn as a normal one, with a device on top that collects energy.
CTileMail::CTileMail(CVexaBoardLv* board, const std::vector<Vec2>& cells, int type)
    : CTileBasic(board, cells, eEleNormal) {
    // The base is built as a normal tile for its looks. The real type is set afterwards, because
    // beatWhenErase uses the value as the goal's type.
    setValue(type);
    _collectorNode = flights::addScene("科技关卡版_收集物_闪电发生器.lumora", this);
    showState("常态");
}

void CTileMail::showState(const std::string& state) {
    if (_collectorNode) CompoZintra::runFunc(_collectorNode, "闪电能量收集器状态", {}, {{"状态", state}});
}

bool CTileMail::beatWhenErase(float /*delay*/) {
    CVexaBoardLv* const board = _board;
    const int type = getValue();
    if (board->getNum2Goal(type, true) <= 0) return false;
    const Vec2 goal = board->getGoalWorldPosition(type, {0, 0});
    board->goalAchieved(type, 1, true);
    showState("动画");

    Node* const energy = flights::addScene("科技关卡版_飞行收集物_闪电能量.lumora", _effectLayer);
    if (!energy) {
        // Without the flying scene nothing will land, so the second report is made here.
        board->goalAchieved(type, 1, false);
        return false;
    }
    energy->setPosition(flights::placeIn(_effectLayer, this));
    // Captures no tile, so the arrival does not depend on it.
    flights::whenNotified(energy, "收集物飞行结束", [board, type, energy] {
        flights::dismiss(energy);
        board->goalAchieved(type, 1, false);
    });
    CompoZintra::runFunc(energy, "闪电能量收集动画", {}, flights::target(goal));
    return false;
}
