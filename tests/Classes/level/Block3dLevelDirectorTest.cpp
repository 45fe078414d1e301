/*
 * Holds the level director to two promises: finishing a guide adds a mark to the stored record of
 * a level and keeps the rest of it, and a level's score stays out of the classic average. Both
 * tests work on shared singletons and the user store, so they depend on what was stored before.
 */
#include "Classes/level/Block3dLevelDirector.h"

#include <gtest/gtest.h>

#include "Classes/dealing/DataForSolution2.h"
#include "engine/files/UserStore.h"

using json11::Json;

TEST(Block3dLevelDirector, KeepsWhichGuidesWereFinished) {
    Block3dLevelDirector& director = *_block3dLevelDirector();
    director.clearData();
    const auto stored = [&] {
        Json levels;
        director.levelStore.getJson("CatVexaLevel", levels, nullptr);
        return levels.dump();
    };
    // Level 5 already has stars, and the loop finishes it twice, so a mark that replaced the
    // record would show.
    director.levelStore.setJson("CatVexaLevel", Json::object{{"5", Json::object{{"stars", 3}}}});
    for (const int level : {5, 12, 5}) director.finishGuide(level);
    // Keys are sorted as text, so "12" comes before "5".
    EXPECT_EQ(stored(), R"({"12": {"hasGuide": true}, "5": {"hasGuide": true, "stars": 3}})");

    engine::UserStore* const store = engine::UserStore::getInstance();
    store->setText(Block3dLevelDirector::getGameProfileKey(), "{}");
    director.clearData();
    EXPECT_EQ(stored(), "null");
    EXPECT_EQ(store->getText(Block3dLevelDirector::getGameProfileKey(), "missing"), "");
}

// How hard the classic game is depends on the scores that the player has reached there.
TEST(Block3dLevelDirector, LevelsDoNotCountAsClassicGames) {
    const auto average = [] {
        return DataForSolution2::create("2023_09_07_DataForSolution")->get10ScoreAverage();
    };
    const int before = average();
    sGameInfo info;
    // If this score were counted, it would pull the average up, as it lies 1000 above it.
    info.score = before + 1000;
    BlockShapeSystem& shapes = *_block3dLevelDirector()->shapeSystem;
    shapes.onLevelBegin(info);
    shapes.onLevelEnd();
    EXPECT_EQ(average(), before);
}
