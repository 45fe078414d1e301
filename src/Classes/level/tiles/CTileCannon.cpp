/*
 * Lets a tile answer a cleared line by shooting a ball onto a free cell. beatWhenErase asks the
 * board for a cell, creates the ball there, then starts the recoil, the smoke and the flight. The
 * steps of the flight run as actions on the ball, and the last one reports the landing to the
 * board. _cannonState decides whether the cannon shoots and which resting animation follows the
 * others.
 */
#include "Classes/level/tiles/CTileCannon.h"

#include <algorithm>

#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/tiles/CTileBall.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/node.h"

using namespace engine;

CTileCannon::CTileCannon(CVexaBoardLv* board, const std::vector<Vec2>& cells, int type)
    : CVexaTileLv(board, cells, type),
      _cannonSpine(spine::SkeletonAnimation::create("cannon.json", "cannon.atlas", 0.8f)) {
    _cannonSpine->setAnimation(0, "normal_1", false);
    addChild(_cannonSpine);
}

void CTileCannon::play(const std::string& animation) {
    _cannonSpine->setAnimation(0, animation, false);
    _cannonSpine->addAnimation(0, "normal_" + std::to_string(_cannonState), false);
}

void CTileCannon::tileShake(Vec2 /*cell*/) {
    QjCoreAudio::instance()->playEffect("sound_play_moveWrong.mp3");
    play("tap_" + std::to_string(_cannonState));
}

void CTileCannon::setPhase(int state) {
    // Any value other than 2 means open: a phase of 0 or 7 gives state 1.
    _cannonState = state == 2 ? 2 : 1;
    _cannonSpine->setAnimation(0, "normal_" + std::to_string(_cannonState), false);
}

void CTileCannon::change2Close() {
    // A closed cannon ignores further calls, so the closing animation does not start over.
    if (_cannonState != 1) return;
    // Must be set before play, which reads the state for the resting animation: "1to2" is then
    // followed by "normal_2".
    _cannonState = 2;
    play("1to2");
    _board->saveSoon();
}

// The result is false on each path, because a shot does not take the cannon off the board.
bool CTileCannon::beatWhenErase(float delay) {
    if (_cannonState != 1 || _board->beCurBoardBallEnough()) return false;
    const Vec2 target = _board->getABlankTpos();
    auto* const ball = static_cast<CTileBall*>(_board->createTile(target, eEleBall, false));
    if (!ball) return false;  // the board is full

    const bool toTheRight = target.x > getCell().x;
    // The animations are named after the side to which the cannon recoils, not after the side to which it
    // shoots.
    const std::string shot = toTheRight ? "goal_left" : "goal_right";
    play(shot);
    showShot(shot);
    shoot(ball, delay, toTheRight);
    return false;
}

void CTileCannon::showShot(const std::string& animation) {
    auto* const smoke = spine::SkeletonAnimation::create("cannon2.skel", "cannon2.atlas", 1.0f);
    smoke->addAnimation(0, animation, false);
    Node* const holder = Node::create();
    holder->setPosition(getPosition());
    holder->addChild(smoke);
    _effectLayer->addChild(holder);
    holder->runAction(
        Sequence::create(DelayTime::create(smoke->getDuration(animation)), RemoveSelf::create()));
}

// Shoots the ball to its cell. The ball occupies the cell at once, but no line through the cell counts as
// full before the ball has landed.
void CTileCannon::shoot(CTileBall* ball, float delay, bool toTheRight) {
    // Taken before the wait, so the lock already counts during the delay and not only during the
    // flight.
    _board->addOverCheckLock();
    ball->setLock(true);
    // Must be read before the ball is moved to the cannon, since the jump has to end here.
    const Vec2 target = ball->getPosition();
    qj::node::changeParentNode(ball, _effectLayer);
    ball->setPosition(getPosition());
    ball->playInitAniFromCannon();

    const float farthest = Vec2(8, 8).length();
    // The time grows with the root of the distance, so near shots are not too quick to see. The
    // diagonal is about 11.3 cells long: a ball 4 cells away flies 0.7 * sqrt(4 / 11.3), about
    // 0.42 seconds, and one at the far end of the diagonal 0.7 seconds.
    const float seconds = std::min(1.0f, 0.7f * std::sqrt(ball->getCell().distance(getCell()) / farthest));
    constexpr float aim = 4.0f / 15;
    const auto launch = [ball, toTheRight] {
        ball->playLaunchAniFromCannon(toTheRight);
        QjCoreAudio::instance()->playEFSound("sound_candy_doughnutmaker_fly.mp3", 100);
    };
    // Captures the board instead of the cannon, so the landing does not depend on the cannon still
    // being there.
    const auto arrive = [ball, board = _board] {
        ball->playArriveAniFromCannon();
        ball->setLock(false);
        board->dealBallArrived(ball);
    };
    ball->runAction(Sequence::create({DelayTime::create(delay + aim), CallFunc::create(launch),
                                      JumpTo::create(seconds, target, 130, 1), CallFunc::create(arrive)}));
}
