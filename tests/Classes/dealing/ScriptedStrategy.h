/*
 * Lets a test decide by callbacks what a strategy deals, and records how each search ended. The
 * controller passes deal and relive requests to startDeal and hands outcomes to followSearch with
 * its current strategy; an unsolvable outcome can bring a further search from the script. A test
 * must call use() before it asks for a deal, since the strategy pointer is null until then.
 */
#pragma once
// A strategy that does what a test says, and the controller that deals by it.

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "Classes/dealing/BlockShapeStrategyCtrlBase.h"

class ScriptedStrategy : public SS::BlockShapeStrategyBase {
public:
    using Search = std::optional<SS::ShapeSearch>;
    using Step = std::function<SS::ShapeSearch(ScriptedStrategy&)>;
    // A step left empty yields no search.
    struct Script {
        Step deal = {};
        Step relive = {};
        Step afterFailure = {};
    };
    explicit ScriptedStrategy(Script script) : script_(std::move(script)) {}

    void onBeginGame() override {}
    Search calculateChukuai() override { return follow(script_.deal); }
    Search reliveChukuai() override { return follow(script_.relive); }
    Search chukuaiCallBack(RefreshShapeType, bool solvable) override {
        heard.push_back(solvable);
        // A solvable outcome ends the matter; otherwise the afterFailure step may supply another
        // search.
        return solvable ? Search() : follow(script_.afterFailure);
    }
    // Counts its calls under "saves"; with nothing stored there, the first call gives 1.
    void saveData() override { setInt("saves", getInt("saves", 0) + 1); }
    void updateBySaveData() override {}
    void updateTime(float seconds) override { time += seconds; }

    using BlockShapeStrategyBase::getHardLevel;
    using BlockShapeStrategyBase::refreashByTypeAndShape;
    using BlockShapeStrategyBase::refreshByBiSi;
    using BlockShapeStrategyBase::refreshByGaoShuang;
    using BlockShapeStrategyBase::refreshByTemplate;
    using BlockShapeStrategyBase::refreshByTianKuai_Blast;
    using BlockShapeStrategyBase::refreshByXianJing;
    using BlockShapeStrategyBase::refreshByZhangKuai;
    using BlockShapeStrategyBase::setMobanId;

    std::vector<bool> heard;  // how its searches ended
    float time = 0;

private:
    Search follow(const Step& step) { return step ? step(*this) : Search(); }
    const Script script_;
};

class ScriptedController : public SS::BlockShapeStrategyCtrlBase {
public:
    void calculateChukuai(GameCallback callback) override { startDeal(strategy, std::move(callback), false); }
    void reliveChukuai(GameCallback callback) override { startDeal(strategy, std::move(callback), true); }
    void chukuaiCallBack(const SubThreadReturn& result, RefreshShapeType kind, bool solvable) override {
        followSearch(strategy, result, kind, solvable);
    }
    void onLevelEnd() override { strategy.reset(); }

    void use(ScriptedStrategy::Script script) {
        // Each call replaces the strategy, so heard and time start afresh.
        strategy = std::make_shared<ScriptedStrategy>(std::move(script));
        strategy->controller = this;
    }
    using BlockShapeStrategyCtrlBase::comboBonusTable;
    using BlockShapeStrategyCtrlBase::lineScoreTable;

    std::shared_ptr<ScriptedStrategy> strategy;
};
