#include "Classes/level/tiles/CTileDice.h"

#include <algorithm>

#include "Classes/level/board/CVexaBoardLv.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/base/Random.h"
#include "ui/qj/node.h"

using namespace engine;

// The tag of the action by which the dice leaps to another cell or disappears.
constexpr int leaving = 1;

CTileDice::CTileDice(CVexaBoardLv* board, const std::vector<Vec2>& cells, int type)
    : CVexaTileLv(board, cells, type) {
    randomADice();
    if (sprite) sprite->setScale(CTileDice::getTileScale());
}

void CTileDice::randomADice() {
    CTileDice::setPhase(Random::integer(1, 6));
}

void CTileDice::setPhase(int face) {
    _diceFace = std::clamp(face, 1, 6);
    setSpriteImg("dice" + std::to_string(_diceFace) + ".png");
}

void CTileDice::moveTo(Vec2 newCell, int /*steps*/, const std::function<void()>& done) {
    constexpr float speed = 1000;
    moveToTposes(newCell);
    const Vec2 target = position(getCells(), eAnchorCenter);
    leave(Sequence::create(MoveTo::create(getPosition().distance(target) / speed, target),
                           CallFunc::create(done)));
}

void CTileDice::leave(Action* action) {
    stopActionByTag(leaving);
    action->setTag(leaving);
    runAction(action);
}

// Called when a line is cleared through the dice: counts the points and lets the dice leap or disappear. A
// line that is cleared through a leaping dice also gives points, and the dice begins its leap anew.
bool CTileDice::beatWhenErase(float delay) {
    const bool isComplete = _board->goalAchieved(eEleDice, _diceFace, true);
    _points += _diceFace;
    if (isComplete) {
        if (_isFlying) _board->dropOverCheckLock();
        disappearAni(
            delay, [this] { _board->goalAchieved(eEleDice, _points, false); }, UNKNOWN_DIR);
        return true;
    }
    if (!_isFlying) _board->addOverCheckLock();
    _isFlying = true;
    leave(Sequence::create(DelayTime::create(delay + 0.1f), CallFunc::create([this] { leap(); })));
    return false;
}

void CTileDice::leap() {
    _board->goalAchieved(eEleDice, _points, false);
    _points = 0;
    const Vec2 target = _board->getABlankTpos();
    if (!_board->getMap().beValidLoc(target)) return land();  // the board is full: the dice stays
    qj::node::changeParentNode(this, _effectLayer);
    _board->moveTile(this, target, 1, [this] { land(); });
}

void CTileDice::land() {
    _isFlying = false;
    randomADice();
    _board->dealDiceArrived(this);
}

void CTileDice::on2dTileErase() {
    leave(Sequence::create({DelayTime::create(_eraseDelay), ScaleTo::create(0.1f, 1.2f),
                            ScaleTo::create(0.2f, 0), CallFunc::create([this] { endErase(); })}));
}
