// The log of a recorded game.

#include <iostream>

#include "Classes/classic/board/CVexaBoard.h"
#include "engine/files/UserStore.h"
#include "ui/qj/debug.h"
#include "ui/qj/http.h"

using engine::Vec2;

void CVexaBoard::recordPath(const CVexaShape* shape) {
    constexpr float step = 20;
    if (log.path.empty() || log.path.back().distance(shape->getPosition()) < step) return;
    log.path.push_back(shape->getPosition());
    log.times.push_back(static_cast<int>(qj::debug::getuSecond() - drag.touchBegan));
}

void CVexaBoard::recordShapeMove(const CVexaShape* shape, int result) {
    if (!log.recording || drag.point == Vec2(-1, -1)) return;
    const int64_t now = qj::debug::getuSecond();
    const auto held = static_cast<int>(now - drag.touchBegan);
    log.path.push_back(shape->getPosition());
    log.times.push_back(held);

    log.record->addAOp(std::make_unique<OpMoveShape>(
        OpMoveShapeParams{.wait = static_cast<float>(drag.touchBegan - log.lastOperation) / 1000,
                          .shapeIndex = drag.slot,
                          .cell = findLanding(shape, drag.point)->cell,
                          .duration = static_cast<float>(held) / 1000,
                          .result = result,
                          .path = std::exchange(log.path, {}),
                          .times = std::exchange(log.times, {})}));
    log.lastOperation = now;
    if (result == 0) return;
    game.putIntervalTotal += held;
    ++game.putCnt;
}

void CVexaBoard::recordDeal(const Deal& records) {
    if (!log.recording) return;
    OpShapeRefresh::Shapes shapes;
    for (const std::vector<int>& record : records) shapes.emplace_back(record.at(0), record.at(1));
    log.record->addAOp(std::make_unique<OpShapeRefresh>(std::move(shapes)));
}

void CVexaBoard::startLog(bool restart, const json11::Json& state) {
    log.lastOperation = qj::debug::getuSecond();
    log.record = std::make_unique<Record>();
    log.record->restart = restart;
    log.record->playerLevel = playerLevel;
    log.record->boardType = boardType;
    log.record->gameMode = gameMode;
    if (!restart && !state.is_null()) log.record->startState = state.dump();
    log.recording = true;
}

void CVexaBoard::saveRecordDataTest() const {
    if (!log.recording) return;
    const std::string text = log.record->serialize().dump();
    std::cout << "recordStr:\n " << text;
    engine::UserStore::getInstance()->setText("recordTest", qj::http::zipContentBase64(text));
}
