/*
 * Lets tests see what a strategy requests without running a search. Table supplies the controller,
 * the game data and a sheet of numbered templates; Asking derives from the strategy under test and
 * overrides its search function, noting each request there as text. A test sets the fields, calls
 * deal() or relive(), and may then report the outcome with hear(), which returns the follow-up
 * request. expectDeals does the first part for a whole table of boards.
 */
#pragma once
// Strategies that write down what they ask for, in place of searching.

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

#include "Classes/dealing/BlockShapeStrategyCtrlBase.h"
#include "Classes/dealing/Deals.h"
#include "Classes/dealing/strategies/BlockShapeStrategy.h"
#include "support/TextFile.h"

// Every template that strategies name, the weight of one-cell shapes telling which it is.
inline std::string numberedTemplates() {
    std::string text = "id,A\n";
    // Gives template 9 the row "9,9", so the weight leads back to the id. A strategy that names an
    // id above 27 needs more rows here.
    for (int id = 1; id <= 27; ++id) text += std::to_string(id) + "," + std::to_string(id) + "\n";
    return text;
}

// What a strategy needs around it.
struct Table {
    Table() {
        findShapes();
        templates.init("AllBlockShapes.json", weights.path);
        controller.setDataFs(data.get());
        controller.setShapeTemplate(&templates);
    }
    // Integer division turns the first weight back into the id: 72 / 8 = 9.
    int currentTemplate() const { return templates.getWeights().front() / 8; }

    // The controller keeps raw pointers to the data and the templates. Members are destroyed in
    // reverse order, so the controller, declared last, goes first.
    TextFile weights{numberedTemplates()};
    ShapeTemplateManager templates;
    std::unique_ptr<DataForSolution2> data = DataForSolution2::create("strategy test");
    SS::BlockShapeStrategyCtrlBase controller;
};

// As in "GaoShuang(15,3)"; the level stands only where the kind has one.
inline std::string textOf(RefreshShapeType kind, int templateId, int level) {
    // Indexed by the numeric value of the kind: the order must match the enum, and a new kind
    // needs its name at the same position.
    static const char* const names[] = {
        "Template", "Template2",        "ShuangKuai",     "GaoShuang",      "BinSi",   "BiSi",
        "BiHuo",    "ZhangKuai",        "XianJing",       "GaoTianChong",   "GaoOuHe", "GaoOuHeWuTianChong",
        "Blast",    "GaoOuHeWuXiaoChu", "BlastWuXiaoChu", "LowSkillGaoOuHe"};
    using enum RefreshShapeType;
    const bool hasLevel = kind == GaoShuang || kind == ZhangKuai || kind == XianJing;
    return std::string(names[static_cast<int>(kind)]) + "(" + std::to_string(templateId) +
           (hasLevel ? "," + std::to_string(level) : "") + ")";
}

// With the strategy's inner state laid open.
template <class Strategy>
class Asking : public Strategy {
public:
    // The table must outlive the strategy, which keeps a pointer to its controller.
    explicit Asking(Table& table, int subId = 0) {
        this->controller = &table.controller;
        this->subId = subId;
        // Comes before the assignments below, so that the values a test relies on win over those
        // of a new game.
        this->onBeginGame();
        this->gaoShuangRate = 0;  // no high hits unless a test wants them
        this->biSiRate = -100;    // nor death deals
        this->xianJingRate = -10000;
        this->emptyCells = 40;
        this->chaos = 50;
    }

    std::string deal() {
        this->calculateChukuai();
        return asked;
    }
    std::string relive() {
        this->reliveChukuai();
        return asked;
    }
    // What the strategy asks for when its search has ended so; nothing after a success.
    std::string hear(bool solvable) {
        // Cleared first, so that an empty result means no new request. deal() and relive() don't
        // clear it and would return the previous text if nothing were asked.
        asked.clear();
        this->chukuaiCallBack(static_cast<RefreshShapeType>(this->lastRefreshType), solvable);
        return asked;
    }

    std::string asked;

    using Strategy::bestScore;
    using Strategy::biSiBudget;
    using Strategy::biSiRate;
    using Strategy::bStatusLength;
    using Strategy::chaos;
    using Strategy::easyWaveLimit;
    using Strategy::emptyCells;
    using Strategy::extraParam1;
    using Strategy::gameSeconds;
    using Strategy::gaoShuangBudget;
    using Strategy::gaoShuangRate;
    using Strategy::getHardLevel;
    using Strategy::hasHighHit;
    using Strategy::levelProgress;
    using Strategy::levelReplays;
    using Strategy::loopCount;
    using Strategy::nextLoopWave;
    using Strategy::pendingBiSi;
    using Strategy::pendingGaoShuang;
    using Strategy::pendingXianJing;
    using Strategy::phaseTemplateId;
    using Strategy::score;
    using Strategy::scoreMilestones;
    using Strategy::status;
    using Strategy::statusDeals;
    using Strategy::statusNote;
    using Strategy::trapBudget;
    using Strategy::wave;
    using Strategy::xianJingHardLevel;
    using Strategy::xianJingRate;

protected:
    SS::ShapeSearch refreashByShapeType(RefreshShapeType kind, int templateId) override {
        // hear() reads this kind back to report the outcome, so a chain of failures always refers
        // to the latest request.
        this->lastRefreshType = static_cast<int>(kind);
        this->lastTemplateId = templateId;
        asked = textOf(kind, templateId, this->getHardLevel());
        return {kind, {}, this->getHardLevel()};
    }
};

// What is asked for in a status, on a board.
struct Deal {
    SS::BlockShapeStrategy::BSStatus status;
    int wave;
    int emptyCells;
    int chaos;
    std::string asked;
};

template <class Strategy>
void expectDeals(int subId, const std::vector<Deal>& deals) {
    Table table;
    for (const Deal& deal : deals) {
        // A new strategy for each row keeps budgets, counters and status from leaking into the
        // next one.
        Asking<Strategy> strategy(table, subId);
        strategy.status = deal.status;
        strategy.wave = deal.wave;
        strategy.emptyCells = deal.emptyCells;
        strategy.chaos = deal.chaos;
        EXPECT_EQ(strategy.deal(), deal.asked)
            << "sub id " << subId << ", status " << deal.status << ", wave " << deal.wave << ", "
            << deal.emptyCells << " empty cells, chaos " << deal.chaos;
    }
}
