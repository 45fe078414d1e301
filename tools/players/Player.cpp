/*
 * Plays games against the dealing layer without a screen and records what came of them. Each turn
 * of the loop in `play` requests three shapes, runs the main loop until the answer arrives, and
 * puts the shapes on the board one by one. The steps share `info`, which `lookAtBoard` has to
 * bring up to date before the shape system is told of it. Faults do not throw: they gather in a
 * list that `result` returns with the games.
 */
#include "players/Player.h"

#include <cxxabi.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <thread>
#include <typeinfo>
#include <utility>

#include "Classes/dealing/controllers/StrategyFactory.h"
#include "engine/base/Clock.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/UserStore.h"
#include "engine/scene/Director.h"
#include "engine/time/Scheduler.h"

namespace {

using namespace std::chrono;
using json11::Json;

// Total scores of the first five games. They differ so much that each way of dealing is chosen for some
// player.
constexpr int front5Scores[] = {0, 5, 500, 1000, 1500, 2500, 3500, 5000, 6000, 8000};

// The keys under which the dealing layer stores what it knows of a player.
constexpr const char *statsKey = "stats", *choiceKey = "choice", *stateKey = "state";

// Goes into `timeUsed` and also into the main loop, so three placed shapes count as 6 seconds
// without any real waiting.
constexpr int secondsForPlacement = 2;
constexpr int linesForLevel = 50;  // how many full lines win a level
constexpr auto patience = seconds(30);

bool isLevelMode(int strategyGroup) {
    return strategyGroup == 9996 || strategyGroup == 9997;
}

engine::Scheduler& mainLoop() {
    return *engine::Director::getInstance()->getScheduler();
}

engine::EventDispatcher& events() {
    return *engine::Director::getInstance()->getEventDispatcher();
}

// Runs frames until the condition holds. Returns false when that takes too long.
template <class Condition>
bool waitFor(Condition condition) {
    const auto start = steady_clock::now();
    for (auto last = start; !condition();) {
        std::this_thread::sleep_for(microseconds(200));
        const auto now = steady_clock::now();
        if (now - start > patience) return false;
        // Passes on the real time since the previous frame, so timers keep their normal speed
        // during the wait.
        mainLoop().update(duration<float>(now - last).count());
        last = now;
    }
    return true;
}

// Returns the name of a strategy's class. `shown` is what the debug display shows: the strategy's sub id or,
// where there is none, the compiler's name of the class.
std::string classOf(const std::string& shown, int strategyGroup) {
    std::string name = shown;
    // `atoi` gives 0 for text that does not begin with a number, and such text is kept as the
    // name.
    if (const int subId = std::atoi(shown.c_str())) {
        const auto strategy = SS::StrategyFactory::createStrategy(strategyGroup, subId);
        name = typeid(*strategy).name();
    }
    int status = 0;
    char* readable = abi::__cxa_demangle(name.c_str(), nullptr, nullptr, &status);
    if (readable) name = readable;
    std::free(readable);
    // Without a colon, `rfind` gives `npos`, and adding 1 wraps to 0, so the whole name remains.
    return name.substr(name.rfind(':') + 1);
}

}  // namespace

// Number 6 had the first launch today, number 7 had it 9 days ago. Because 7 and 10 share no
// divisor, the numbers 0 to 69 combine a first launch today with each of the ten scores: 6, 13 and
// 20 get 3500, 1000 and 0.
Player::Player(int strategyGroup, int number, std::shared_ptr<BlockShapeDirector> director)
    : strategyGroup(strategyGroup),
      days(number % 7 == 6 ? 0 : 2 + number),
      system(BlockShapeSystem::create(std::move(director))) {
    BlockShapeSystemSetupParams params;
    params.delegate = this;
    params.strategyGroupId = strategyGroup;
    params.weightFile = isLevelMode(strategyGroup) ? "ShapeGenTest_block3dlevel.csv" : "ShapeGenTest.csv";
    params.statsKey = statsKey;
    params.ctrlDataKey = choiceKey;
    params.strategyDataKey = stateKey;
    system->setup(params);
    system->setFront5Score(front5Scores[number % std::size(front5Scores)]);

    // Keeps the text before the first hyphen. Later events overwrite it, so `play` lists a game
    // under the strategy that was shown last.
    listener = events().addCustomListener("ShapeStrategyInfo", [this](engine::CustomEvent* event) {
        const std::string who = (*static_cast<Json*>(event->getUserData()))["debugstr1"].string_value();
        strategy = who.substr(0, who.find('-'));
    });
}

Player::~Player() {
    // The listener's function holds `this`, so it must not outlive the player.
    events().removeListener(listener);
}

int Player::getFirstLaunchSec() {
    return static_cast<int>(engine::Clock::seconds()) - days * 86400;
}

bool Player::maxLevelGreaterThan(int /*level*/) {
    return days > 0;
}

void Player::forgetGames() {
    for (const char* key : {statsKey, choiceKey, stateKey}) engine::UserStore::getInstance()->remove(key);
}

void Player::play(int mostDeals) {
    board = {};
    lines = 0;
    milliseconds = 0;
    course.clear();
    info = sGameInfo();
    info.highScore = highScore;
    info.slotShapeIds = {-1, -1, -1};
    lookAtBoard();
    system->onLevelBegin(info);

    bool mayRelive = games.size() % 2 == 1;
    for (bool relive = false; info.wave < mostDeals && info.goalProgress < 100;) {
        requestShapes(relive);
        if (shapes.size() != 3) break;
        ++info.wave;
        relive = !placeShapes();
        // `exchange` runs only after a loss. If the game allows a second chance, the first loss
        // uses it up and the next request has `relive` set; otherwise the loss ends the game.
        if (relive && !std::exchange(mayRelive, false)) break;
    }
    system->onLevelEnd();
    games.push_back(Json::object{{"strategy", classOf(strategy, strategyGroup)},
                                 {"score", info.score},
                                 {"deals", info.wave},
                                 {"milliseconds", milliseconds},
                                 {"course", course}});
}

Json Player::result() const {
    Json::object searches;
    for (const auto& [kind, tally] : system->getTallies())
        searches[std::to_string(static_cast<int>(kind))] =
            Json::array{tally.started, tally.solved, tally.late};
    return Json::object{{"games", games}, {"searches", searches}, {"faults", faults}};
}

void Player::requestShapes(bool relive) {
    const auto start = steady_clock::now();
    const auto searchesBefore = system->getTallies();
    // `answers` is not emptied between games, so an index stays unique and a repeated answer
    // counts for its own request. The entry must exist before `refreshBy`, in case the callback
    // runs before that returns.
    const size_t request = answers.size();
    answers.push_back(0);
    shapes.clear();
    system->refreshBy(relive, [this, request](bool, const SubThreadReturn& result) {
        if (++answers[request] > 1) faults.push_back("a request was answered twice");
        shapes = result.shapeCells;
    });
    if (!waitFor([&] { return answers[request] > 0; })) {
        faults.push_back("a request was not answered");
    } else if (shapes.size() != 3) {
        faults.push_back("a request brought " + std::to_string(shapes.size()) + " shapes");
    }
    milliseconds += duration<double, std::milli>(steady_clock::now() - start).count();
    noteSearches(searchesBefore);
}

void Player::noteSearches(const std::map<RefreshShapeType, BlockShapeDirector::Tally>& before) {
    course += "  " + std::to_string(info.filledCount);
    for (const auto& [kind, tally] : system->getTallies()) {
        const auto known = before.find(kind);
        // A kind of search has run if its count of started ones grew, say from 4 to 5, or if it
        // had no tally before.
        if (known == before.end() || tally.started > known->second.started)
            course += ' ' + refreshTypeNames.at(static_cast<int>(kind));
    }
}

bool Player::placeShapes() {
    for (size_t left = shapes.size(); left > 0; --left) {
        const auto placement = board.choose(shapes, Temper::LooksAhead);
        if (!placement) return false;
        std::vector<engine::Vec2>& shape = shapes[placement->slot];
        info.score += static_cast<int>(shape.size());
        highScore = std::max(highScore, info.score);
        // The emptied shape keeps its slot, so the indexes of the others stay valid, and `choose`
        // skips it.
        shape.clear();
        board.place(*placement);

        info.placedSlot = placement->slot;
        info.linesCleared = placement->linesCleared;
        info.combo = info.linesCleared > 0 ? info.combo + 1 : 0;
        info.timeUsed += secondsForPlacement;
        mainLoop().update(secondsForPlacement);
        lines += info.linesCleared;
        lookAtBoard();
        system->dealPutShape(info);
    }
    return true;
}

void Player::lookAtBoard() {
    info.board = board.grid();
    info.filledCount = board.filledCount();
    info.emptyCount = 64 - info.filledCount;
    info.highScore = highScore;
    // Whole percents: 49 lines give 98, and 50 give 100, which ends the loop in `play`. 52 lines
    // would give 104 and are held at 100.
    if (isLevelMode(strategyGroup)) info.goalProgress = std::min(100 * lines / linesForLevel, 100);
}
