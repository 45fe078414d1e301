/*
 * Tests the strategies that deal from a pool of shapes growing with the score. Game holds the game
 * info as plain fields that a test changes between deals, and AskingForPool records the requests,
 * including the group of shapes passed with them. The C3W variant first deals by the empty cells
 * and turns to the pool at wave 15, counting the score from that point. Its saved state has to
 * carry that starting score into a resumed game.
 */
#include <gtest/gtest.h>

#include <numeric>

#include "Classes/dealing/strategies/AskedFor.h"
#include "Classes/dealing/strategies/BlockShapeStrategyOriginWithC3W.h"
#include "engine/files/UserStore.h"

using namespace SS;

namespace {

// The game as a test wants it.
struct Game : DataForSolution2 {
    const sGameInfo& getGameInfo() const override { return info; }
    const sGameStrategyInfo& getGameStrategyInfo() const override { return analysis; }
    sGameInfo info;
    sGameStrategyInfo analysis;
};

template <class Strategy>
class AskingForPool : public Strategy {
public:
    // Replaces the table's own game data, so the game must outlive the strategy. onBeginGame() is
    // left to the test, which may need initWithDataKey() before it.
    AskingForPool(Table& table, Game& game) {
        table.controller.setDataFs(&game);
        this->controller = &table.controller;
    }
    std::string deal() {
        this->calculateChukuai();
        return asked;
    }
    std::string relive() {
        this->reliveChukuai();
        return asked;
    }
    std::string asked;
    ShapesGroup pool;

protected:
    ShapeSearch refreashByShapeType(RefreshShapeType kind, int templateId) override {
        asked = textOf(kind, templateId, this->getHardLevel());
        return {kind, {}, this->getHardLevel()};
    }
    ShapeSearch refreashByTypeAndShape(RefreshShapeType kind, ShapesGroup group, int level) override {
        EXPECT_EQ(level, 1);
        asked = textOf(kind, 0, level) + " of " + std::to_string(group.globalIds.size());
        // Copied before the group is moved into the result, since a moved-from group could be
        // empty.
        pool = group;
        return {kind, std::move(group), level};
    }
};

}  // namespace

TEST(BlockShapeStrategyOrigin, ThePoolGrowsWithTheScore) {
    Table table;
    Game game;
    AskingForPool<BlockShapeStrategyOrigin> strategy(table, game);
    strategy.onBeginGame();
    // Pairs of scores sit on both sides of a step: 80 still gives 8 shapes and 81 gives 9; 180
    // gives 9 and 181 gives 10.
    const std::pair<int, int> sizes[] = {
        {0, 8},     {80, 8},    {81, 9},    {180, 9},      {181, 10}, {500, 12},
        {1720, 16}, {2100, 17}, {2101, 18}, {1000000, 31}, {500, 31}};  // it never shrinks within a game
    for (const auto& [score, size] : sizes) {
        game.info.score = score;
        EXPECT_EQ(strategy.deal(), "Template2(0) of " + std::to_string(size)) << score;
    }
    EXPECT_EQ(strategy.pool.weights, std::vector(31, 10));
    EXPECT_EQ(strategy.pool.cellLists[7], table.templates.getShapeTposesGlobal(91));

    // A new game shrinks the pool again. The score is still 500, so it holds 12 shapes: the first
    // eight and four added ones.
    strategy.onBeginGame();
    strategy.deal();
    EXPECT_EQ(strategy.pool.globalIds, (std::vector{0, 3, 9, 5, 11, 28, 32, 91, 12, 1, 20, 2}));

    // Counted before relive(), which deals from a smaller pool and overwrites the recorded one.
    const auto small =
        std::ranges::count_if(strategy.pool.cellLists, [](const auto& cells) { return cells.size() <= 3; });
    EXPECT_EQ(strategy.relive(), "Template2(0) of " + std::to_string(small));
}

TEST(BlockShapeStrategyOrigin, WhatADamagedSheetLacksIsNotDealt) {
    // The sheet claims 100 shapes but has data for one cell. Of the eight shapes a pool starts
    // with, one is left.
    const TextFile sheet(R"({"properties": {"shapeCnt": 100}, "layers": [{"name": "shapes", "data": [1]}]})");
    Table table;
    table.templates.init(sheet.path, table.weights.path);
    Game game;
    AskingForPool<BlockShapeStrategyOrigin> strategy(table, game);
    strategy.onBeginGame();
    EXPECT_EQ(strategy.deal(), "Template2(0) of 1");
}

TEST(BlockShapeStrategyOriginWithC3W, FifteenWavesGoByTheEmptyCells) {
    Table table;
    Game game;
    AskingForPool<BlockShapeStrategyOriginWithC3W> strategy(table, game);
    strategy.onBeginGame();
    const std::pair<int, const char*> requests[] = {
        {64, "Template(16)"}, {53, "Template(16)"}, {52, "Template(14)"}, {46, "Template(14)"},
        {45, "Blast(14)"},    {31, "Blast(14)"},    {30, "Blast(9)"}};
    for (const auto& [emptyCells, request] : requests) {
        game.info.emptyCount = emptyCells;
        EXPECT_EQ(strategy.deal(), request);
    }

    game.analysis.hasHighHit = 1;
    const auto highHits = [&](int wave) {
        game.info.wave = wave;
        int count = 0;
        // The comparison adds 1 for each high hit. Random isn't seeded here, so the bound of 70 in
        // 100 leaves room for chance.
        for (int i = 0; i < 100; ++i) count += strategy.deal() == "GaoShuang(15,3)";
        return count;
    };
    EXPECT_EQ(highHits(1), 0);
    EXPECT_GT(highHits(14), 70);
    EXPECT_EQ(strategy.relive(), "GaoOuHe(9)");
}

TEST(BlockShapeStrategyOriginWithC3W, ThenThePoolGrowsWithWhatIsScoredFromThereOn) {
    const std::string key = "c3w test";
    // The store outlasts a strategy, so state left under this key would otherwise be resumed.
    engine::UserStore::getInstance()->remove(key);
    Table table;
    Game game;
    AskingForPool<BlockShapeStrategyOriginWithC3W> strategy(table, game);
    strategy.initWithDataKey(key);
    strategy.onBeginGame();
    game.info.wave = 15;
    game.info.score = 900;
    EXPECT_EQ(strategy.deal(), "Template(0) of 12");
    game.info.wave = 16;
    // The count starts at the 900 of wave 15: 980 is 80 points on and adds nothing, 990 is 90
    // points on and adds the first shape.
    game.info.score = 980;
    EXPECT_EQ(strategy.deal(), "Template(0) of 12");
    game.info.score = 990;
    EXPECT_EQ(strategy.deal(), "Template(0) of 13");
    strategy.toBackground();

    // With the saved start of 900 this is 500 points, worth four more shapes than the first 12. If
    // the start were lost and taken anew at 1400, the pool would have 12.
    game.info.score = 900 + 500;
    AskingForPool<BlockShapeStrategyOriginWithC3W> resumed(table, game);
    resumed.initWithDataKey(key);
    resumed.onBeginGame();
    EXPECT_EQ(resumed.relive().substr(0, 12), "Template(0) ");
    EXPECT_EQ(resumed.deal(), "Template(0) of 16");
}

TEST(BlockShapeStrategyOriginWithC3W, ThePoolIsSmallAtFirstAfterAReliveOrARestartToo) {
    Table table;
    Game game;
    game.info.wave = 15;
    game.info.score = 5000;
    AskingForPool<BlockShapeStrategyOriginWithC3W> strategy(table, game);
    strategy.onBeginGame();
    // The revival is the first request in wave 15 and has to fix the starting score. Counted from
    // zero, 5000 points would give far more than 12 shapes.
    strategy.relive();
    game.info.wave = 16;
    EXPECT_EQ(strategy.deal(), "Template(0) of 12");
}
