#include "Classes/classic/player/GameAppController.h"

#include "Classes/dealing/DealingTools.h"
#include "engine/base/Clock.h"

using engine::Clock;

namespace GAC {

namespace {

// Returns how lucky the next deals should be after a break. `from` and `to` are in seconds since 1970.
int luckAfterPause(double from, double to) {
    const double hours = (to - from) / 3600;
    if (hours > 72) return 10;
    const auto day = [](double time) { return SS::localDayTo19000101(static_cast<int64_t>(time)); };
    if (day(to) > day(from)) return 6;
    return hours > 1 ? 4 : 0;
}

}  // namespace

void GameAppData::readData() {
    _time = getDoubleForKey("0", _time);
    _lucky = getIntegerForKey("1", _lucky);
    _luckyTaken = getBoolForKey("2", _luckyTaken);
}

void GameAppData::saveData() {
    _time = Clock::seconds();
    setDoubleForKey("0", _time);
    setIntegerForKey("1", _lucky);
    setBoolForKey("2", _luckyTaken);
    flush();
}

void GameAppData::setLucky(int value) {
    if (!_luckyTaken && value < _lucky) return;
    _lucky = value;
    _luckyTaken = false;
}

int GameAppData::takeLucky() {
    _luckyTaken = true;
    return _lucky;
}

GameAppController* GameAppController::getInstance() {
    // The controller is never deleted, because others may still use it while the program ends.
    static GameAppController& controller = *new GameAppController;
    return &controller;
}

GameAppController::GameAppController() {
    data.setMainDataKey("20240626_gameappdata", false);
    data.readData();
}

void GameAppController::applicationIsResume() {
    data.setLucky(luckAfterPause(data.getTime(), Clock::seconds()));
}

}  // namespace GAC
