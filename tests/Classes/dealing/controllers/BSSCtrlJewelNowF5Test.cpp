/*
 * Begins levels with given front5 scores and checks which strategy the controller picks, what two
 * cleared lines then earn and whether tips are on. The score reaches the controller through the
 * data object, so that is prepared first. The choice also depends on the delegate's answer about
 * level 5, and a game past its first wave takes up its stored state instead.
 */
#include "Classes/dealing/controllers/BSSCtrlJewelNowF5.h"

#include <gtest/gtest.h>

#include <typeinfo>

#include "Classes/dealing/deals/DealStrategy10.h"
#include "Classes/dealing/deals/DealStrategyHqm.h"
#include "Classes/dealing/strategies/BlockShapeStrategyOriginWithC3W.h"
#include "Classes/dealing/strategies/GroupStrategies.h"
#include "engine/files/UserStore.h"

using namespace SS;

namespace {

struct Screen : BlockShapeDelegate {
    int getFirstLaunchSec() override { return 0; }
    bool maxLevelGreaterThan(int level) override { return pastLevel5 && level == 5; }
    bool pastLevel5 = true;
};

struct Jewel : BSSCtrlJewelNowF5 {
    Jewel(int variant, Screen& screen) : BSSCtrlJewelNowF5(variant) {
        // Members are built before this body runs, so data exists here; Jewel stays its owner and
        // passes a plain pointer.
        setDataFs(data.get());
        delegate = &screen;
    }
    // Begins a level.
    const BlockShapeStrategyBase& strategyFor(int front5Score, int wave = 0) {
        // The score must be in the data before the controller's onLevelBegin, which chooses by it.
        data->setFront5Score(front5Score);
        sGameInfo info;
        info.wave = wave;
        data->onLevelBegin(info);
        onLevelBegin(info);
        return *curStrategy;
    }
    int scoreOfTwoLines() {
        sGameInfo placement;
        placement.linesCleared = 2;
        return dealPutShape(placement);
    }
    std::unique_ptr<DataForSolution2> data = DataForSolution2::create("jewel test");
};

}  // namespace

TEST(BSSCtrlJewelNowF5, TheFront5ScoreChoosesTheStrategy) {
    struct Case {
        int variant, front5Score;
        const std::type_info& strategy;
        int subId;
    };
    // Scores sit at the edges of the bands: with variant 0, 3785 still gives sub id 26 while 3786
    // goes to DealStrategyHqm2.
    const Case cases[] = {
        {0, 3, typeid(BlockShapeStrategyC3), 0}, {0, 4, typeid(DealStrategy10), 21},
        {0, 14, typeid(DealStrategy10), 22},     {0, 785, typeid(DealStrategy10X), 23},
        {0, 1212, typeid(DealStrategy10X), 24},  {0, 1785, typeid(DealStrategy10X), 25},
        {0, 3785, typeid(DealStrategy10X), 26},  {0, 3786, typeid(DealStrategyHqm2), 0},
        {1, 2761, typeid(DealStrategy10), 22},   {1, 2762, typeid(DealStrategy10X), 23},
        {1, 3734, typeid(DealStrategy10X), 24},  {1, 4679, typeid(DealStrategy10X), 25},
        {1, 7067, typeid(DealStrategy10X), 26},  {1, 7068, typeid(DealStrategyHqm2), 0},
    };
    Screen screen;
    for (const Case& c : cases) {
        Jewel jewel(c.variant, screen);
        const BlockShapeStrategyBase& strategy = jewel.strategyFor(c.front5Score);
        EXPECT_EQ(typeid(strategy), c.strategy) << c.variant << ", " << c.front5Score;
        EXPECT_EQ(strategy.subId, c.subId) << c.variant << ", " << c.front5Score;
    }

    screen.pastLevel5 = false;
    // typeid evaluates its operand here because the type is polymorphic, and the temporary Jewel
    // lives until the full expression ends.
    EXPECT_EQ(typeid(Jewel(0, screen).strategyFor(5000)), typeid(BlockShapeStrategyOrigin));
    EXPECT_EQ(typeid(Jewel(1, screen).strategyFor(5000)), typeid(BlockShapeStrategyOriginWithC3W));
}

TEST(BSSCtrlJewelNowF5, TheScoringOfABandStays) {
    Screen screen;
    Jewel jewel(0, screen);
    jewel.strategyFor(3);
    EXPECT_EQ(jewel.scoreOfTwoLines(), 30);
    EXPECT_FALSE(jewel.getUseTip());
    jewel.strategyFor(4);
    EXPECT_EQ(jewel.scoreOfTwoLines(), 30);
    EXPECT_TRUE(jewel.getUseTip());
    jewel.strategyFor(785);
    // Going back to 3 turns tips off but keeps the 50 points that came with 785.
    jewel.strategyFor(3);
    EXPECT_EQ(jewel.scoreOfTwoLines(), 50);
    EXPECT_FALSE(jewel.getUseTip());
}

TEST(BSSCtrlJewelNowF5, AGameUnderWayGoesOn) {
    // The stored 24 wins over the 23 that a score of 785 would give, as wave 3 marks a game under
    // way.
    engine::UserStore::getInstance()->setText("BSSCtrlJewelNowF5", R"({"h8": 24})");
    Screen screen;
    EXPECT_EQ(Jewel(0, screen).strategyFor(785, 3).subId, 24);
}
