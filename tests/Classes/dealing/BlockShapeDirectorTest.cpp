/*
 * Checks how the director runs a dealing search beside the game and brings its answer back. A
 * request goes out with a time limit, and its answer arrives on the asking thread while the test
 * keeps that thread running, either in a callback or at the listener. The tests pin down that a
 * request is answered once at the most, that a newer request or the end of the director silences
 * an older one, and which board and candidates a search works with.
 */
#include "Classes/dealing/BlockShapeDirector.h"

#include <gtest/gtest.h>

#include <atomic>
#include <future>
#include <thread>

#include "Classes/dealing/Deals.h"

using namespace std::chrono_literals;

namespace {

// The time used serves as a name tag, so that the tests can tell which task has answered.
SubThreadReturn named(int number) {
    SubThreadReturn result;
    result.solvable = true;
    result.usedTimeMs = number;
    return result;
}

// Notes the answers of the requests that it is given to.
struct Answers {
    // The thread is noted when the callback is made, so this must be called on the test's own
    // thread. The callback points to this object, which has to live as long as an answer can come.
    GameCallback note() {
        return [this, here = std::this_thread::get_id()](bool solvable, const SubThreadReturn& result) {
            EXPECT_EQ(solvable, result.solvable);
            EXPECT_EQ(std::this_thread::get_id(), here);
            times.push_back(result.usedTimeMs);
        };
    }
    bool come(size_t count = 1) const {
        return runUntil([&] { return times.size() >= count; });
    }

    std::vector<int> times;
};

struct Report {
    SubThreadReturn result;
    RefreshShapeType kind;
    bool solvable;
};

// The test asks the director directly, so only the report of a result matters, and the other calls
// do nothing.
class Listener : public BSBlockShapeStrategyDelegate {
public:
    void initStartegy(int) override {}
    void calculateChukuai(GameCallback) override {}
    void reliveChukuai(GameCallback) override {}
    void chukuaiCallBack(const SubThreadReturn& result, RefreshShapeType kind, bool solvable) override {
        reports.push_back({result, kind, solvable});
    }
    std::vector<Report> reports;
};

class DirectorOfShapes : public testing::Test {
protected:
    DirectorOfShapes() {
        findShapes();
        templates.init("AllBlockShapes.json", "ShapeGenTest.csv");
        // A wide limit, so that a search on a slow machine is not cut off and reported as failed.
        director->setTimeLimit(5000);
        director->setSSDelegate(listener);
    }

    ShapeTemplateManager templates;
    const std::shared_ptr<Listener> listener = std::make_shared<Listener>();
    std::shared_ptr<BlockShapeDirector> director = BlockShapeDirector::create();
};

}  // namespace

TEST_F(DirectorOfShapes, ATaskAnswersOnceAndTheTimeLimitNoMore) {
    Answers answers;
    director->limitTimeTask(
        60000, [](std::stop_token) { return named(1); }, answers.note());
    // Even a task that is done at once does not answer inside the call, but only when this thread
    // runs on.
    EXPECT_TRUE(answers.times.empty());
    EXPECT_TRUE(answers.come());
    // One frame of 61 seconds jumps past the limit of 60. A timer still waiting would now add a
    // second answer.
    engine::Director::getInstance()->getScheduler()->update(61);
    EXPECT_EQ(answers.times, std::vector{1});
}

TEST_F(DirectorOfShapes, WhenTheTimeIsOverTheTaskIsToldAndItsAnswerDropped) {
    std::atomic<bool> told = false;
    Answers answers;
    const auto start = std::chrono::steady_clock::now();
    // The task ends only when it is asked to stop, so the test would not get past the wait for
    // told if the director merely ignored it.
    const auto task = [&told](std::stop_token stop) {
        while (!stop.stop_requested()) std::this_thread::sleep_for(1ms);
        told = true;
        return named(1);
    };
    director->limitTimeTask(100, task, answers.note());
    EXPECT_TRUE(answers.come());
    // The limit is 100 ms, and 5 ms are left for the roughness of the timers.
    EXPECT_GE(std::chrono::steady_clock::now() - start, 95ms);
    EXPECT_TRUE(runUntil([&] { return told.load(); }));
    // The task has returned its own answer by now or is about to. This leaves time for it to turn
    // up by mistake.
    runFor(50ms);
    EXPECT_EQ(answers.times, std::vector{SubThreadReturn::noTime});
}

TEST_F(DirectorOfShapes, OnlyTheNewestRequestIsAnswered) {
    Answers answers;
    std::promise<void> go;
    // Both tasks wait for the same signal, which a plain future would not allow.
    const std::shared_future<void> wait = go.get_future();
    const auto slow = [wait](std::stop_token) { return wait.wait(), named(1); };
    director->limitTimeTask(50, slow, answers.note());
    // The second request replaces the first while that one is still held up, so neither its time
    // limit nor its answer may be heard.
    director->limitTimeTask(
        5000, [wait](std::stop_token) { return wait.wait(), named(2); }, answers.note());
    runFor(100ms);  // the first one's time is over
    EXPECT_TRUE(answers.times.empty());
    // Both tasks are let go at once, and only the 2 of the newer one may arrive.
    go.set_value();
    EXPECT_TRUE(answers.come());
    runFor(50ms);
    EXPECT_EQ(answers.times, std::vector{2});
}

TEST_F(DirectorOfShapes, NobodyIsAnsweredByADirectorThatIsGone) {
    Answers answers;
    std::promise<void> go;
    std::atomic<bool> done = false;
    const auto task = [&done, wait = go.get_future().share()](std::stop_token) {
        wait.wait();
        done = true;
        return named(1);
    };
    director->limitTimeTask(50, task, answers.note());
    // The director goes while its task still waits for the signal given in the next line. A
    // destructor that waited for the task would hang here for good.
    director.reset();
    go.set_value();
    // The task writes to a variable of this test, so the test must not end before that has
    // happened.
    EXPECT_TRUE(runUntil([&] { return done.load(); }));
    runFor(100ms);
    EXPECT_TRUE(answers.times.empty());
}

TEST_F(DirectorOfShapes, EveryKindIsAnsweredOnceWithTheCandidatesThatWereSearched) {
    for (const BoardGrid& board : {playedBoard(), boardOfHoles(), fullBoard()}) {
        for (int kind = 0; kind <= 15; ++kind) {
            SCOPED_TRACE(kind);
            listener->reports.clear();
            director->setBoardAndShapesGroup(board, templates.getAllTemplateSG(), 1);
            director->refreshBy(static_cast<RefreshShapeType>(kind));
            // Kinds 0 and 1 report inside the call, and the others only when the thread runs on.
            EXPECT_EQ(listener->reports.size(), kind < 2 ? 1 : 0);  // a template pick answers at once
            // The candidates are exchanged while the search may be running. The result must still
            // name the full set it was started with, so the director may not look at the new one.
            director->setBoardAndShapesGroup(board, templates.getShapesGroup(3), 1);

            ASSERT_TRUE(runUntil([&] { return !listener->reports.empty(); }));
            runFor(5ms);
            ASSERT_EQ(listener->reports.size(), 1);
            const auto& [result, reported, solvable] = listener->reports[0];
            // Kind 1 is reported as kind 0, and every other kind under its own number.
            EXPECT_EQ(static_cast<int>(reported), kind == 1 ? 0 : kind);
            EXPECT_EQ(solvable, result.solvable);
            EXPECT_EQ(solvable, result.shapeIndices.size() == 3);
            EXPECT_EQ(result.candidates.globalIds, templates.getAllTemplateSG().globalIds);
            if (kind < 2) {
                // A template pick fails only where nothing can be placed, on the full board. For
                // the searches no outcome is demanded.
                EXPECT_EQ(solvable, board != fullBoard());
            }
        }
    }
}

TEST_F(DirectorOfShapes, TheHardLevelChoosesTheSearchAndAnyIsTaken) {
    for (const RefreshShapeType kind :
         {RefreshShapeType::GaoShuang, RefreshShapeType::ZhangKuai, RefreshShapeType::XianJing}) {
        // On this board GaoShuang finds nothing at level 6 but does at -7 and 4. The other two
        // kinds only have to answer, whatever the level is.
        for (const int level : {6, -7, 4}) {
            listener->reports.clear();
            director->setBoardAndShapesGroup(playedBoard(), templates.getAllTemplateSG(), level);
            director->refreshBy(kind);
            ASSERT_TRUE(runUntil([&] { return !listener->reports.empty(); }));
            if (kind == RefreshShapeType::GaoShuang) {
                EXPECT_EQ(listener->reports[0].solvable, level != 6);
            }
        }
    }
}

TEST_F(DirectorOfShapes, WithoutCandidatesOrBoardNothingIsFound) {
    for (const BoardGrid& board : {playedBoard(), BoardGrid()}) {
        director->setBoardAndShapesGroup(board, {}, 1);
        // The result does not matter. The call has to cope with an empty board.
        director->getHunLuanDu();
        for (int kind = 0; kind <= 15; ++kind) {
            SCOPED_TRACE(kind);
            listener->reports.clear();
            director->refreshBy(static_cast<RefreshShapeType>(kind));
            ASSERT_TRUE(runUntil([&] { return !listener->reports.empty(); }));
            EXPECT_FALSE(listener->reports[0].solvable);
        }
    }
}

TEST_F(DirectorOfShapes, TheHighHitCheckAnswersTheCallbackAlone) {
    struct Case {
        const char* board;
        bool hit;
    };
    // In the second board the three lowest rows lack just their last cell, so one upright shape of
    // three can clear them together.
    for (const auto& [board, hit] :
         {Case{"......../......../......../......../......../......../......../........", false},
          Case{"......../......../......../......../......../#######./#######./#######.", true}}) {
        std::vector<SubThreadReturn> answers;
        director->setBoardAndShapesGroup(drawnBoard(board), templates.getAllTemplateSG(), 1);
        director->isHasHighHitMatch([&](bool, const SubThreadReturn& result) { answers.push_back(result); });
        ASSERT_TRUE(runUntil([&] { return !answers.empty(); }));
        EXPECT_EQ(answers[0].hasHighHit, hit);
        EXPECT_EQ(answers[0].hasDominantHighHit, hit);
        EXPECT_EQ(answers[0].solvable, hit);
        // This check reports noTime even though no limit has passed, so that value alone does not
        // prove a timeout.
        EXPECT_EQ(answers[0].usedTimeMs, SubThreadReturn::noTime);
    }
    EXPECT_TRUE(listener->reports.empty());
}
