#pragma once
// A strategy that does what a test says, and the controller that deals by it.

#include <functional>
#include <memory>
#include <vector>

#include "Classes/dealing/BlockShapeStrategyCtrlBase.h"

class ScriptedStrategy : public SS::BlockShapeStrategyBase {
public:
    struct Script {
        std::function<void(ScriptedStrategy&)> deal = {};
        std::function<void(ScriptedStrategy&)> relive = {};
        std::function<void(ScriptedStrategy&)> afterFailure = {};
    };
    explicit ScriptedStrategy(Script script) : script_(std::move(script)) {}

    void onBeginGame() override {}
    void calculateChukuai() override { follow(script_.deal); }
    void reliveChukuai() override { follow(script_.relive); }
    void chukuaiCallBack(RefreshShapeType, bool solvable) override {
        heard.push_back(solvable);
        if (!solvable) follow(script_.afterFailure);
    }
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
    void follow(const std::function<void(ScriptedStrategy&)>& step) {
        if (step) step(*this);
    }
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
        strategy = std::make_shared<ScriptedStrategy>(std::move(script));
        strategy->controller = this;
        strategy->director = director;
    }
    using BlockShapeStrategyCtrlBase::comboBonusTable;
    using BlockShapeStrategyCtrlBase::lineScoreTable;

    std::shared_ptr<ScriptedStrategy> strategy;
};
