#pragma once
// What the classic mode tells about games, and asks about the player. Start-up connects it to the SDK; what
// is not connected does nothing.

#include <string>

#include "engine/base/Handler.h"

struct GameReports {
    using Handler3 = engine::Handler<void(const int& group, const int& level, const std::string& text)>;

    Handler3 onEvent_startLevel;
    engine::Handler<void(const int& group, const int& level, const std::string& text, std::string info,
                         int step, int score, int star, int skill, int skillLevel)>
        onEvent_finishLevel;
    engine::Handler<void(const std::string& text)> onEvent_appendDbgInfo;
    engine::Handler<void(std::string name, int key, int value)> onEvent_customInt;
    engine::Handler<void(std::string name, int value)> onEvent_customInt3, onEvent_customInt4;
    engine::Handler<void(std::string name, int slot, int value)> onEvent_customInt6_25;

    // The log of a recorded game.
    engine::Handler<void(int group, int level, const std::string& log, int step, int score)> uploadReplay;

    engine::Handler<int()> getTodayIndex;  // days since the first one
    engine::Handler<std::string()> getOpenUUid;
    engine::Handler<std::string()> getCurVersion;
};

inline GameReports g_reports;
