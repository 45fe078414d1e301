/*
 * Replays a recorded game by driving the board from the log instead of from touches. The methods
 * share the cursor of `played`: deals, moves and relives are each taken by a different method,
 * which moves the cursor on by one. A move passes through `play`, `followPath`, `slide` and
 * `letGo`, whose callback asks for the next move, so the moves keep themselves going until
 * something else comes next in the log.
 */
#include "Classes/classic/replay/CVexaBoardPlayer.h"

#include <algorithm>
#include <cmath>

#include "_Lib/CGConst.h"
#include "_Lib/LibThen.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Looks.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/labels/Label.h"

using namespace engine;

namespace {

constexpr int slideTag = 1;
// How far shapes are lifted above the finger. Recorded points are those of lifted shapes, so the replay
// subtracts this height.
constexpr float liftHeight = 72;

}  // namespace

CVexaBoardPlayer::CVexaBoardPlayer(BoardScreen* onScreen, std::unique_ptr<Record> record, eLogMode use)
    : CVexaBoardRecord(onScreen, std::move(record), use) {
    scheduleOnce([this](float) { checkMoveShape(); }, 1 + g_const.playTick, "playStart");
}

void CVexaBoardPlayer::noteEnd() {
    // Must be called after the cursor has moved on. With 10 operations it becomes true at cursor
    // 9, when the operation with index 8 has been taken, and it stays true.
    nearEnd = nearEnd || played->cursor > getOperationCount() - 2;
}

// Returns the shapes of the next recorded deal, and writes "OK" above the score if they can all be placed,
// otherwise "NO". If no recorded deal comes next, the board deals as usual.
Deal CVexaBoardPlayer::getRefreshPatterns() {
    // Counts the deals that aren't in the log, too. `checkMoveShape` compares this with the number
    // of recorded deals.
    ++dealsAsked;
    const Deal patterns = takeDeal();
    if (patterns.empty()) return dealAsUsual();
    noteEnd();
    int solves = 0, eraseCount = 0, maxErase = 0;
    const bool fits = beShapePatternsCanSolve(patterns, &solves, &eraseCount, &maxErase, 0);
    screen->getScreenLayer()->setQjLableStr("lbGameScore", fits ? "OK" : "NO");
    return patterns;
}

void CVexaBoardPlayer::checkedGameWillOver() {
    const OpBase* const next = operationAt(played->cursor);
    if (nearEnd || !next || next->type != eOpRelive) return;
    // Moves on first, so that whatever `relives` reads from the log begins after this operation.
    ++played->cursor;
    noteEnd();
    relives();
    checkMoveShape();
}

void CVexaBoardPlayer::checkMoveShape() {
    const OpBase* const next = operationAt(played->cursor);
    // The replay also stops here at an operation that could not be read, because that is null like
    // the end of the log.
    if (!next || next->type != eOpMove) return;
    const OpMoveShapeParams& move = static_cast<const OpMoveShape*>(next)->params;
    TrayShape* const shape = shapes.at(move.shapeIndex);
    // The cursor stays where it is if the slot is empty, so a later call tries the same move
    // again.
    if (!shape) return;
    if (dealsAsked == played->dealCount) blinkTitle();
    ++played->cursor;
    noteEnd();
    play(move, shape);
}

void CVexaBoardPlayer::blinkTitle() const {
    Node* const title = screen->getScreenLayer()->getMember("lbGameScore");
    if (!title) return;
    std::vector<FiniteAction*> steps;
    // An even number of toggles leaves the title as visible as it was before. The blinking takes
    // 10 * 0.1 = 1 second.
    for (int i = 0; i < 10; ++i) {
        steps.push_back(ToggleVisibility::create());
        steps.push_back(DelayTime::create(0.1f));
    }
    title->runAction(Sequence::create(steps));
}

// Shows one recorded move. The steps of the animation refer to `move` later on, so `move` must live as long
// as the board.
void CVexaBoardPlayer::play(const OpMoveShapeParams& move, TrayShape* shape) {
    const auto isBusy = [this] { return busy; };
    // The cell's position belongs to the game layer, but the shape moves in the coordinates of its
    // parent.
    const Vec2 target = shape->getParent()->convertToNodeSpace(
        getGameLayer()->convertToWorldSpace(getShapePlayerPos(move.cell)));
    constexpr float longestWait = 5;
    LibThen(shape, "")
        .then(std::min(move.wait, longestWait))
        .then([this, &move, shape] {
            _shapeBeginMove(move.shapeIndex);
            followPath(move, shape);
            return 0.0f;
        })
        .then(false, isBusy)
        .then([this, shape, target] {
            // Set before the slide starts, because the next step of the chain waits on it. This
            // short slide brings the shape from the end of its path to the recorded cell.
            busy = true;
            slide(shape, target, 0.05f, true);
            return 0.0f;
        })
        .then(false, isBusy)
        .then([this, &move, shape] {
            letGo(shape, move.result != 0);
            return 0.0f;
        })
        .exe();
}

void CVexaBoardPlayer::followPath(const OpMoveShapeParams& move, TrayShape* shape) {
    // With an empty path no slide would ever clear the flag, and the chain in `play` would wait
    // forever.
    busy = !move.path.empty();
    int before = 0;
    for (size_t i = 0; i < move.path.size(); ++i) {
        const int time = move.times[i];
        const Vec2 point = move.path[i] - Vec2(0, liftHeight);
        // A slide starts at the time of its point and lasts as long as the gap before it: times of
        // 40 and 100 give slides of 0.04 and 0.06 seconds.
        const float seconds = static_cast<float>(std::abs(time - std::exchange(before, time))) / 1000;
        const bool last = i + 1 == move.path.size();
        LibThen(shape, "")
            .then(static_cast<float>(time) / 1000)
            .then([this, shape, point, seconds, last] {
                slide(shape, point, seconds, last);
                return 0.0f;
            })
            .exe();
    }
}

void CVexaBoardPlayer::slide(TrayShape* shape, Vec2 target, float seconds, bool last) {
    const auto follow = [this, shape, last](float share) {
        _shapeMoving(shape->getPosition());
        // Only the last slide ends the wait, since earlier ones may be cut off by their successors
        // before they are complete.
        if (last && share == 1) busy = false;
    };
    Action* const way =
        Spawn::create(MoveTo::create(seconds, target), FloatTween::create(seconds, 0, 1, follow));
    way->setTag(slideTag);
    // Two slides at once would both set the position. The tag makes sure that only the previous
    // slide is stopped, not other actions of the shape.
    shape->stopActionByTag(slideTag);
    shape->runAction(way);
}

void CVexaBoardPlayer::letGo(TrayShape* shape, bool put) {
    const auto next = [this] { checkMoveShape(); };
    hand.point = shape->getPosition();
    // `next` goes to whichever call takes the shape, so the replay continues whether the shape is
    // placed, is refused by the board or flew back in the recorded game.
    if (!put || !dealPutShape(shape, next)) _shapeMoveBack(shape, next);
}
