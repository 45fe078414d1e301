// The player's group with all that follows from it, and the colours of the board.

#include <gtest/gtest.h>

#include <map>
#include <set>

#include "Classes/classic/settings/CStyle.h"
#include "Classes/classic/settings/CbCfg.h"
#include "Classes/classic/settings/MapCfg.h"
#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/classic/settings/blockGroups.h"
#include "engine/files/UserStore.h"

using engine::Color4;
using engine::UserStore;

// Group 0 stands for a player without a group, so each round begins with a new player. The second
// assignGroup must return the first draw. If both groups are equally likely, 60 draws miss one of
// them with a chance of 2 to the power of -59.
TEST(blockGroups, ANewPlayerGetsAGroupForGood) {
    std::set<int> drawn;
    for (int player = 0; player < 60; ++player) {
        _blockGroups()->setGroupID(0);
        const int group = _blockGroups()->assignGroup();
        EXPECT_EQ(_blockGroups()->getGroupID(), group);
        EXPECT_EQ(_blockGroups()->assignGroup(), group);
        drawn.insert(group);
    }
    EXPECT_EQ(drawn, (std::set<int>{29, 30}));
}

// Saved games, settings and high scores of the old group go, while the statistics stay. The new
// group is stored at once, but the flags of the running program still follow group 29.
TEST(blockGroups, AnotherGroupBeginsAfresh) {
    UserStore* const store = UserStore::getInstance();
    const char* const forgotten[] = {"block_gamesave_blockothl8_modenormal", "block_gameCfg",
                                     "block_gamehighscore_blockothl8_modenormal",
                                     "2023_09_07_DataForSolution"};
    for (const char* key : forgotten) store->setText(key, "old");
    store->setText("block_statCfg", "kept");
    setCurrentGroup(29);
    _blockGroups()->clearDataAndSetGroup(7);
    for (const char* key : forgotten) EXPECT_EQ(store->getText(key), "") << key;
    EXPECT_EQ(store->getText("block_statCfg"), "kept");
    EXPECT_EQ(_blockGroups()->assignGroup(), 7);
    EXPECT_TRUE(_group29.isCurrent) << "until the next start";
}

TEST(CbCfg, FollowsTheGroup) {
    std::map<int, int> strategies;
    std::set<int> shapeSystem, levelsFirst, noReport;
    // The settings are computed anew from the current group, so it must be set before any of them
    // is asked.
    for (const int group :
         {1, 2, 3, 4, 5, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 99, 500}) {
        setCurrentGroup(group);
        strategies[group] = g_bCfg.getStategyGroupID();
        if (g_bCfg.useShapeSystem()) shapeSystem.insert(group);
        if (g_bCfg.useBlock3dLevel()) levelsFirst.insert(group);
        if (!g_bCfg.shouldSendCustomInt5()) noReport.insert(group);
    }
    EXPECT_EQ(strategies,
              (std::map<int, int>{{1, 11},   {2, 11},   {3, 11},   {4, 11},   {5, 5},   {13, 13},  {14, 14},
                                  {15, 14},  {16, 14},  {17, 17},  {18, 18},  {19, 13}, {20, 13},  {21, 21},
                                  {22, 13},  {23, 103}, {24, 104}, {25, 105}, {26, 13}, {27, 201}, {28, 202},
                                  {29, 203}, {30, 204}, {99, 11},  {500, 11}}));
    // The list has 25 groups. With 5 as the lowest and 30 as the highest, 1 to 4, 99 and 500 are
    // out, and the size of 19 says that all the others are in.
    EXPECT_EQ(shapeSystem.size(), 19u);
    EXPECT_EQ(*shapeSystem.begin(), 5);
    EXPECT_EQ(*shapeSystem.rbegin(), 30);
    EXPECT_EQ(levelsFirst, (std::set<int>{15, 16, 20, 21, 22}));
    EXPECT_EQ(noReport, (std::set<int>{2, 3, 4}));
}

// Every algorithm gets fresh settings, so no number of tries is carried over from the one before.
TEST(CbCfg, TestsTheDealsOfSomeAlgorithms) {
    std::map<int, int> tries;
    for (int algorithm = 1; algorithm <= 32; ++algorithm) {
        CbCfg settings;
        settings.setDealTests(algorithm);
        if (settings.dealSolveCheck) tries[algorithm] = settings.dealSolveTries;
    }
    EXPECT_EQ(tries, (std::map<int, int>{{2, 3}, {4, 3}, {30, 1}, {31, 1}}));
}

// A key that style 1 does not colour differently gives the colour of style 0, and an unknown key
// gives a dark grey instead of failing.
TEST(CStyle, LooksInTheStyleFirst) {
    EXPECT_EQ(g_style.getColor("g", 1), Color4(0x80, 0x80, 0x80, 255));
    EXPECT_EQ(g_style.getColor("5", 0), Color4(0x5c, 0xbe, 0xe4, 255));
    EXPECT_EQ(g_style.getColor("5", 1), g_style.getColor("5", 0));
    EXPECT_EQ(g_style.getColor("unknown", 0), Color4(0x44, 0x44, 0x44, 255));
}

// The mask lists the cells that are left out, so the free ones are the full rectangle less its
// size. A hexagon with five cells along each edge has 5+6+7+8+9+8+7+6+5 = 61.
TEST(MapCfg, LeavesTheCornersOfTheHexagonsFree) {
    std::vector<float> cells;
    for (const MapCfg& layout : g_mapCfg)
        cells.push_back(layout.mapSz.width * layout.mapSz.height -
                        static_cast<float>(layout.cellMask.size()));
    EXPECT_EQ(cells, (std::vector<float>{100, 100, 61, 64, 64}));
}
