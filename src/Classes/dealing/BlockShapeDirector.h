#pragma once
// Runs the searches for new shapes on threads of their own and answers on the main thread within a time
// limit. For the main thread.

#include <functional>
#include <map>
#include <memory>
#include <stop_token>

#include "Classes/analysis/BoardRecords.h"
#include "Classes/dealing/BSBlockShapeStrategyDelegate.h"
#include "engine/scene/Node.h"

class BlockAlgo;

// Each request takes the place of the one before: only the newest is answered, exactly once, and a search
// that nobody waits for any more is told to stop. A request searches the board and the candidates that were
// set when it was made.
//
// It is a node for its timer only and never part of a scene.
class BlockShapeDirector : public engine::Node,
                           public BaseSolution,
                           public std::enable_shared_from_this<BlockShapeDirector> {
public:
    static std::shared_ptr<BlockShapeDirector> create();
    ~BlockShapeDirector() override;

    void setTimeLimit(int milliseconds) { timeLimit = milliseconds; }

    // Hears how the searches end, for as long as it lives.
    virtual std::shared_ptr<BSBlockShapeStrategyDelegate> getSSDelegate() const { return ssDelegate.lock(); }
    virtual void setSSDelegate(std::weak_ptr<BSBlockShapeStrategyDelegate> listener) {
        ssDelegate = std::move(listener);
    }

    void setBoardAndShapesGroup(const BoardGrid& cells, const ShapesGroup& group, int level);
    int getHardLevel() const { return hardLevel; }

    // The chaos degree of the board, at once.
    int getHunLuanDu() const;

    // Whether some candidate can complete three lines or more at once. Answers the callback, not the
    // delegate.
    void isHasHighHitMatch(GameCallback callback);

    // Starts the search of this kind; the delegate is told. The template picks answer before the call
    // returns.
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

    // The searches that `refreshBy` has started, by kind, and what became of them.
    struct Tally {
        int started = 0;
        int solved = 0;
        int late = 0;
    };
    const std::map<RefreshShapeType, Tally>& getTallies() const { return tallies; }

    // Runs the task on a thread of its own. The callback receives its record, or an unsolvable one when the
    // limit is over first. The token tells the task that nobody waits any more.
    using Task = std::function<SubThreadReturn(std::stop_token)>;
    virtual void limitTimeTask(int milliseconds, Task task, GameCallback callback);

    // Nobody waits for the present request any more: it is not answered.
    void dropRequest();

private:
    using Search = std::function<SubThreadReturn(BlockAlgo&)>;
    Task taskFor(Search search) const;
    void start(RefreshShapeType kind, std::function<AlgoSolution(BlockAlgo&)> search);
    void report(RefreshShapeType kind, const SubThreadReturn& result);
    void answer(int serial, const SubThreadReturn& result);

    std::weak_ptr<BSBlockShapeStrategyDelegate> ssDelegate;
    int taskSerial = 1;  // of the newest request; an answer to any other is dropped
    int timeLimit = 0;   // milliseconds
    int hardLevel = 1;
    std::map<RefreshShapeType, Tally> tallies;
    ShapesGroup shapeGroup;
    GameCallback waiting;  // for the newest request's answer
    std::stop_source running;
};
