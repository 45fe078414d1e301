#pragma once
// What the classic side hands over when it enters the level mode.

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Scene.h"

struct EnterBlock3dLevelParams {
    engine::Scene* scene = nullptr;  // gets the level mode's screen

    std::string themeListFile;
    std::string levelListFile;

    // ---- Into the classic mode. All must be set.
    std::function<void()> exitGameLayerFn;
    std::function<void()> playClassicFn;
    std::function<int()> classicLevelFn;
    std::function<std::string()> front5ScoreFn;  // a number
    std::function<bool()> privacyEnabledFn;
    std::function<void()> changePrivacyFn;

    int shapeStrategyType = 13;
    bool twoEntry = false;       // the home page leads into the classic game too
    bool privacyButton = false;  // it leads to the settings of consent
    int group = 0;
    float scoreGoalRate = 1;  // of score goals
    float goalRate = 1;       // of all others

    std::string controlFile = "总控_科技关卡版.lumora";
    std::string levelPointFile = "科技关卡版_关卡点.lumora";
    std::string collectFile = "科技关卡版_收集物_宝石.lumora";
    std::string flyCollectFile = "科技关卡版_飞行收集物_宝石.lumora";
    bool singleRelive = true;
    std::string privacyUrl;
    std::string skinName;
    std::vector<std::string> preloadSheets = {"UI.plist", "pGame.plist"};
};
