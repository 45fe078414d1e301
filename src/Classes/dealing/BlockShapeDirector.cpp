/*
 * Turns each request for shapes into a search and sees to it that at most one answer comes back.
 * `refreshBy` picks the search, `start` counts it, `taskFor` binds it to copies of the board and
 * the candidates, and `limitTimeTask` lets a worker thread race a timer. Whichever reaches
 * `answer` first ends the request, and `report` then updates the tallies and tells the delegate.
 * Template deals skip the thread and are reported at once. Board, candidates and level have to be
 * set before a request is made.
 */
#include "Classes/dealing/BlockShapeDirector.h"

#include <array>
#include <system_error>
#include <thread>
#include <utility>

#include "Classes/search/BlockAlgo.h"
#include "engine/scene/scheduler.h"
#include "engine/services/Log.h"

namespace {

// One key is enough, because a new request removes the timer of the one before it.
const std::string limitTimer = "limitTimeTask_key";

}  // namespace

std::shared_ptr<BlockShapeDirector> BlockShapeDirector::create() {
    // The director must be owned by a shared_ptr: `limitTimeTask` takes a weak pointer to it, and
    // `answer` calls shared_from_this, which throws for an object without such an owner.
    const auto director = std::make_shared<BlockShapeDirector>();
    director->init();
    director->onEnter();  // the timers of a node run only after `onEnter`
    return director;
}

BlockShapeDirector::~BlockShapeDirector() {
    // The worker thread is detached and may outlive the director. The stop request tells it to
    // give up; if it still delivers a result, the weak pointer is empty by then and the result is
    // discarded.
    running.request_stop();
}

void BlockShapeDirector::setBoardAndShapesGroup(const BoardGrid& cells, const ShapesGroup& group, int level) {
    board = cells;
    shapeGroup = group;
    // These point into the director's own copy, not into the argument, so they stay valid after
    // the caller's group is gone.
    candidateCells = &shapeGroup.cellLists;
    candidateWeights = &shapeGroup.weights;
    hardLevel = level;
}

int BlockShapeDirector::getHunLuanDu() const {
    // Works on an algo of its own, so a search that is still running is neither stopped nor
    // disturbed.
    BlockAlgo algo;
    algo.candidateCells = candidateCells;
    algo.init();
    algo.board = board;
    algo.refreshBoard();
    return algo.checkBoardInfo();
}

void BlockShapeDirector::isHasHighHitMatch(GameCallback callback) {
    const auto check = [](BlockAlgo& algo) {
        const MultHitCheck found = algo.checkDominantMultHit();
        SubThreadReturn result;
        result.solvable = result.hasHighHit = found.hasDominant;
        result.hasDominantHighHit = found.hasHighHit;
        result.usedTimeMs = SubThreadReturn::noTime;
        return result;
    };
    // Goes round `start`, so no tally changes. Like any other request, it displaces the one that
    // is still waiting.
    limitTimeTask(timeLimit, taskFor(check), std::move(callback));
}

// ---- The time limit

void BlockShapeDirector::limitTimeTask(int milliseconds, Task task, GameCallback callback) {
    dropRequest();
    waiting = std::move(callback);
    // The timer and the worker both carry this copy, by which `answer` recognizes whether their
    // request is still the present one.
    const int serial = taskSerial;

    // The delay grows with the time scale: 500 ms at scale 2 gives 1.0 second of scheduler time,
    // which a scheduler running at double speed covers in half a second.
    const float delay = engine::scheduler().getTimeScale() * static_cast<float>(milliseconds) / 1000;
    scheduleOnce(
        [this, serial](float) {
            SubThreadReturn late;
            late.usedTimeMs = SubThreadReturn::noTime;
            answer(serial, late);
        },
        delay, limitTimer);

    // A stop request cannot be taken back, so each request needs a fresh source. With the old one
    // the new task would find itself stopped from the beginning.
    running = std::stop_source();
    try {
        // The worker holds only a weak pointer, and it is locked on the main thread. Thus a
        // running search does not keep the director alive, and the director is not destroyed on
        // the worker.
        std::thread([director = weak_from_this(), serial, task = std::move(task),
                     stop = running.get_token()] {
            SubThreadReturn result = task(stop);
            engine::scheduler().runOnMainThread([director, serial, result = std::move(result)] {
                if (const auto waitingOne = director.lock()) waitingOne->answer(serial, result);
            });
        }).detach();
    } catch (const std::system_error& error) {
        // The search never starts: the request is answered without shapes when its time is over.
        engine::log("no thread for a search: %s", error.what());
    }
}

void BlockShapeDirector::dropRequest() {
    // A stop request does not recall a result that is already queued for the main thread. The new
    // number does, since `answer` ignores the old one.
    ++taskSerial;
    running.request_stop();
    unschedule(limitTimer);
    waiting = nullptr;
}

void BlockShapeDirector::answer(int serial, const SubThreadReturn& result) {
    // The first request gets number 2. If its timer answers first, the number moves on to 3, and
    // the worker's result, still marked 2, ends here.
    if (serial != taskSerial) return;
    // The callback may release the last outside owner, so this keeps the director alive until the
    // method returns.
    const auto kept = shared_from_this();
    // The callback is taken out before `dropRequest` clears it. The request is dropped before the
    // call, because the callback may make a new request, which dropping afterwards would cancel.
    const GameCallback callback = std::exchange(waiting, nullptr);
    dropRequest();
    callback(result.solvable, result);
}

// ---- Searches, by the kind of deal

BlockShapeDirector::Task BlockShapeDirector::taskFor(Search search) const {
    // The closure owns copies of the board and the group, and the algo points into those. The main
    // thread can therefore set a new board while the worker is still searching.
    return [board = board, group = shapeGroup, search = std::move(search)](std::stop_token stop) {
        BlockAlgo algo;
        algo.stopToken = std::move(stop);
        algo.candidateCells = &group.cellLists;
        algo.init();
        algo.board = board;
        algo.refreshBoard();
        SubThreadReturn result = search(algo);
        // The result takes its candidates along, since the director may already hold another group
        // when the answer arrives.
        result.candidates = group;
        return result;
    };
}

void BlockShapeDirector::start(RefreshShapeType kind, std::function<AlgoSolution(BlockAlgo&)> search) {
    ++tallies[kind].started;
    limitTimeTask(timeLimit, taskFor([search = std::move(search)](BlockAlgo& algo) {
                      return SubThreadReturn(search(algo));
                  }),
                  [this, kind](bool, const SubThreadReturn& result) { report(kind, result); });
}

void BlockShapeDirector::report(RefreshShapeType kind, const SubThreadReturn& result) {
    Tally& tally = tallies[kind];
    // Adds 1 for true. A search that was displaced by a newer request never gets here, so it
    // counts as started only.
    tally.solved += result.solvable;
    tally.late += result.usedTimeMs == SubThreadReturn::noTime;
    if (const auto listener = getSSDelegate()) listener->chukuaiCallBack(result, kind, result.solvable);
}

void BlockShapeDirector::refreshBy(RefreshShapeType kind) {
    switch (kind) {
        case RefreshShapeType::Template:
            return refreshByTemplate(false);
        case RefreshShapeType::Template2:
            return refreshByTemplate(true);
        case RefreshShapeType::ShuangKuai:
            return refreshByShuangKuai();
        case RefreshShapeType::GaoShuang:
            return refreshByGaoShuang();
        case RefreshShapeType::BinSi:
            return refreshByBinSi();
        case RefreshShapeType::BiSi:
            return refreshByBiSi();
        case RefreshShapeType::BiHuo:
            return refreshByBiHuo();
        case RefreshShapeType::ZhangKuai:
            return refreshByZhangKuai();
        case RefreshShapeType::XianJing:
            return refreshByXianJing();
        case RefreshShapeType::TianKuai_GaoTianChong:
            return refreshByTianKuai_GaoTianChong();
        case RefreshShapeType::TianKuai_GaoOuHe:
            return refreshByTianKuai_GaoOuHe();
        case RefreshShapeType::TianKuai_GaoOuHeWuTianChong:
            return refreshByTianKuai_GaoOuHeWuTianChong();
        case RefreshShapeType::TianKuai_Blast:
            return refreshByTianKuai_Blast();
        case RefreshShapeType::TianKuai_GaoOuHeWuXiaoChu:
            return refreshByTianKuai_GaoOuHeWuXiaoChu();
        case RefreshShapeType::TianKuai_BlastWuXiaoChu:
            return refreshByTianKuai_BlastWuXiaoChu();
        case RefreshShapeType::TianKuai_LowSkillGaoOuHe:
            return refreshByTianKuai_LowSkillGaoOuHe();
    }
}

void BlockShapeDirector::refreshByTemplate(bool fewerShapes) {
    ++tallies[RefreshShapeType::Template].started;
    // An earlier search must not answer after this deal, although this one needs neither thread
    // nor timer.
    dropRequest();
    BlockAlgo algo;
    algo.candidateCells = candidateCells;
    algo.candidateWeights = candidateWeights;
    algo.board = board;
    SubThreadReturn result(algo.createTemplateIndex(true, fewerShapes ? 1 : 2, false));
    result.candidates = shapeGroup;
    report(RefreshShapeType::Template, result);
}

void BlockShapeDirector::refreshByShuangKuai() {
    start(RefreshShapeType::ShuangKuai, [](BlockAlgo& algo) { return algo.createComboIndex(); });
}

void BlockShapeDirector::refreshByGaoShuang() {
    // The remainder keeps the sign of the level: 8 gives condition 2, while -1 gives -1, which is
    // replaced by 2.
    const int rest = hardLevel % 6;
    const MultHitCondition_type condition = rest < 0 ? 2 : rest;
    start(RefreshShapeType::GaoShuang,
          [condition](BlockAlgo& algo) { return algo.createMultHitIndex(condition); });
}

void BlockShapeDirector::refreshByBinSi() {
    start(RefreshShapeType::BinSi, [](BlockAlgo& algo) { return algo.createDyingIndex(); });
}

void BlockShapeDirector::refreshByBiSi() {
    start(RefreshShapeType::BiSi, [](BlockAlgo& algo) { return algo.createDeathIndex(); });
}

void BlockShapeDirector::refreshByBiHuo() {
    start(RefreshShapeType::BiHuo, [](BlockAlgo& algo) { return algo.createLivingIndex(); });
}

void BlockShapeDirector::refreshByZhangKuai() {
    // The table swaps the middle steps: level 6 has remainder 1 and gets condition 2, level 7 has
    // remainder 2 and gets condition 1. Negative remainders use the first entry.
    constexpr std::array<NoHitCondition_type, 5> conditions{0, 2, 1, 3, 4};
    const int rest = hardLevel % 5;
    const NoHitCondition_type condition = conditions[rest < 0 ? 0 : rest];
    start(RefreshShapeType::ZhangKuai,
          [condition](BlockAlgo& algo) { return algo.createNoHitIndex(condition); });
}

void BlockShapeDirector::refreshByXianJing() {
    // The trap number is computed when the request is made, so a later change of level does not
    // affect the running search. Level 13 gives trap 3.
    start(RefreshShapeType::XianJing,
          [trap = hardLevel % 5](BlockAlgo& algo) { return algo.createTrapIndex(trap); });
}

// The searches for shapes that fill the board have numbers, which GetFillingIndex::getFillingIndex lists.
// `createFillingIndex` runs the search with the given number.
void BlockShapeDirector::refreshByTianKuai_GaoTianChong() {
    start(RefreshShapeType::TianKuai_GaoTianChong,
          [](BlockAlgo& algo) { return algo.createFillingIndex(0); });
}

void BlockShapeDirector::refreshByTianKuai_GaoOuHe() {
    start(RefreshShapeType::TianKuai_GaoOuHe, [](BlockAlgo& algo) { return algo.createFillingIndex(6); });
}

void BlockShapeDirector::refreshByTianKuai_GaoOuHeWuTianChong() {
    start(RefreshShapeType::TianKuai_GaoOuHeWuTianChong,
          [](BlockAlgo& algo) { return algo.createFillingIndex(2); });
}

void BlockShapeDirector::refreshByTianKuai_Blast() {
    start(RefreshShapeType::TianKuai_Blast, [](BlockAlgo& algo) { return algo.createFillingIndex(5); });
}

void BlockShapeDirector::refreshByTianKuai_GaoOuHeWuXiaoChu() {
    start(RefreshShapeType::TianKuai_GaoOuHeWuXiaoChu,
          [](BlockAlgo& algo) { return algo.createFillingIndex(2); });
}

void BlockShapeDirector::refreshByTianKuai_BlastWuXiaoChu() {
    start(RefreshShapeType::TianKuai_BlastWuXiaoChu,
          [](BlockAlgo& algo) { return algo.createFillingIndex(4); });
}

void BlockShapeDirector::refreshByTianKuai_LowSkillGaoOuHe() {
    // The number alone selects the search. The kind decides which tally is counted and what the
    // delegate is told.
    start(RefreshShapeType::TianKuai_LowSkillGaoOuHe,
          [](BlockAlgo& algo) { return algo.createFillingIndex(11); });
}
