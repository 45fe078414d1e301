#pragma once

#include <functional>
#include <map>
#include <memory>
#include <stop_token>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/dealing/BSBlockShapeStrategyDelegate.h"
#include "engine/scene/Node.h"

class BlockAlgo;

// Runs searches for the next three shapes, one at a time, on threads of their own, and answers on the main
// thread within a time limit. For the main thread only. A new request stops the search that still runs;
// whoever asked for that search gets no answer. A search uses the board and the candidates that were set when
// it was requested.
//
// The director is a node only because it needs a timer. It is never part of a scene.
class BlockShapeDirector : public engine::Node,
                           public BaseSolution,
                           public std::enable_shared_from_this<BlockShapeDirector> {
public:
    static std::shared_ptr<BlockShapeDirector> create();
    ~BlockShapeDirector() override;

    void setTimeLimit(int milliseconds) { timeLimit = milliseconds; }

    // The object that is told how each search has ended. The director does not keep this object alive.
    virtual std::shared_ptr<BSBlockShapeStrategyDelegate> getSSDelegate() const { return ssDelegate.lock(); }
    virtual void setSSDelegate(std::weak_ptr<BSBlockShapeStrategyDelegate> listener) {
        ssDelegate = std::move(listener);
    }

    void setBoardAndShapesGroup(const BoardGrid& cells, const ShapesGroup& group, int level);
    int getHardLevel() const { return hardLevel; }

    // Returns the chaos degree of the board: how badly the candidate shapes fit, from about 0 to 100.
    // Computes it at once, without a thread.
    int getHunLuanDu() const;

    // Finds out whether some candidate shape can complete three lines or more at once, and whether such lines
    // lie close together. The callback receives the answer; the delegate is not told.
    void isHasHighHitMatch(GameCallback callback);

    // Starts a search of this kind. The delegate is told how the search has ended: for Template and Template2
    // before this call returns, for all other kinds later.
    virtual void refreshBy(RefreshShapeType kind);

    void refreshByTemplate(bool fewerShapes);
    void refreshByShuangKuai();
    void refreshByGaoShuang();
    void refreshByBinSi();
    void refreshByBiSi();
    void refreshByBiHuo();
    void refreshByZhangKuai();
    void refreshByXianJing();
    void refreshByTianKuai_GaoTianChong();
    void refreshByTianKuai_GaoOuHe();
    void refreshByTianKuai_GaoOuHeWuTianChong();
    void refreshByTianKuai_Blast();
    void refreshByTianKuai_GaoOuHeWuXiaoChu();
    void refreshByTianKuai_BlastWuXiaoChu();
    void refreshByTianKuai_LowSkillGaoOuHe();

    // How many searches of one kind were started, how many found three shapes, and how many ran out of time.
    struct Tally {
        int started = 0;
        int solved = 0;
        int late = 0;
    };
    const std::map<RefreshShapeType, Tally>& getTallies() const { return tallies; }

    // Work for another thread. The stop token tells the task that nobody waits for its result any more.
    using Task = std::function<SubThreadReturn(std::stop_token)>;
    // Runs the task on a thread of its own. The callback receives the task's result, or a result without
    // shapes if the time limit is over first.
    virtual void limitTimeTask(int milliseconds, Task task, GameCallback callback);

    // Drops the present request: its search is told to stop, and its callback is not called.
    void dropRequest();

private:
    using Search = std::function<SubThreadReturn(BlockAlgo&)>;
    Task taskFor(Search search) const;
    void start(RefreshShapeType kind, std::function<AlgoSolution(BlockAlgo&)> search);
    void report(RefreshShapeType kind, const SubThreadReturn& result);
    void answer(int serial, const SubThreadReturn& result);

    std::weak_ptr<BSBlockShapeStrategyDelegate> ssDelegate;
    int taskSerial = 1;  // number of the newest request; answers to earlier requests are dropped
    int timeLimit = 0;   // time limit for each search, in milliseconds
    int hardLevel = 1;
    std::map<RefreshShapeType, Tally> tallies;
    ShapesGroup shapeGroup;
    GameCallback waiting;  // receives the answer to the newest request
    std::stop_source running;
};
