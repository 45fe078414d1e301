#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Scene.h"

// What the classic side hands over when it enters the level mode.
struct EnterBlock3dLevelParams {
    engine::Scene* scene = nullptr;  // the scene that the level mode's screen is added to

    std::string themeListFile;
    std::string levelListFile;

    // ---- Functions of the classic side, which the level mode calls. All must be set.

    std::function<void()> exitGameLayerFn;
    std::function<void()> playClassicFn;
    std::function<int()> classicLevelFn;
    // Returns the sum of the scores of the player's first five games, written as a text.
    std::function<std::string()> front5ScoreFn;
    std::function<bool()> privacyEnabledFn;
    std::function<void()> changePrivacyFn;

    int shapeStrategyType = 13;
    bool twoEntry = false;       // true: the home page also offers the levels, not only the classic game
    bool privacyButton = false;  // whether there is a button for the privacy settings
    int group = 0;
    float scoreGoalRate = 1;  // factor for the amounts of score goals
    float goalRate = 1;       // factor for the amounts of all goals except score goals

    std::string controlFile = "总控_科技关卡版.lumora";
    std::string levelPointFile = "科技关卡版_关卡点.lumora";
    std::string collectFile = "科技关卡版_收集物_宝石.lumora";
    std::string flyCollectFile = "科技关卡版_飞行收集物_宝石.lumora";
    bool singleRelive = true;
    std::string privacyUrl;
    std::string skinName;
    std::vector<std::string> preloadSheets = {"UI.plist", "pGame.plist"};
};
