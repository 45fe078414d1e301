/*
 * Turns the player's moves and the deals into operations of the record. A move starts with
 * `beginMove`, gathers points through `followMove` and becomes one operation in `endMove`, which
 * empties the path again. Points that come before the next `beginMove` are therefore ignored.
 */
#include "Classes/classic/board/BoardLog.h"

#include <algorithm>
#include <utility>

#include "ui/qj/debug.h"

using engine::Vec2;

BoardLog::BoardLog(Record begun) : record(std::move(begun)), lastOperation(qj::debug::getuSecond()) {}

void BoardLog::addDeal(const Deal& records) {
    OpShapeRefresh::Shapes shapes;
    for (const std::vector<int>& one : records) shapes.emplace_back(one.at(0), one.at(1));
    record.addAOp(std::make_unique<OpShapeRefresh>(std::move(shapes)));
}

int BoardLog::heldFor() const {
    // The milliseconds since the pick-up: never below 0, even if the clock was set back.
    return static_cast<int>(std::max<int64_t>(qj::debug::getuSecond() - pickUp, 0));
}

void BoardLog::beginMove(Vec2 position) {
    pickUp = qj::debug::getuSecond();
    path = {position};
    times = {0};
}

void BoardLog::followMove(Vec2 position) {
    constexpr float step = 20;
    // Drops points less than 20 from the last one kept, so slow dragging does not swell the log.
    if (path.empty() || path.back().distance(position) < step) return;
    path.push_back(position);
    times.push_back(heldFor());
}

int BoardLog::endMove(int slot, Vec2 cell, Vec2 position, bool placed) {
    const int held = heldFor();
    // The end point is kept however near it is to the last one, so the path ends where the shape
    // was released.
    path.push_back(position);
    times.push_back(held);
    record.addAOp(std::make_unique<OpMoveShape>(
        OpMoveShapeParams{.wait = static_cast<float>(pickUp - lastOperation) / 1000,
                          .shapeIndex = slot,
                          .cell = cell,
                          .duration = static_cast<float>(held) / 1000,
                          .result = placed,
                          .path = std::exchange(path, {}),
                          .times = std::exchange(times, {})}));
    // The next move's `wait` counts from here: a pick-up at 5000 held for 800 gives 5800, plus any
    // animation added later.
    lastOperation = pickUp + held;
    return held;
}
