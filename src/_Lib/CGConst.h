#pragma once

#include <string>

// Names of custom events, and the server that ranks players.
struct CGConst {
    float playTick = 1.0f / 58;  // a replay makes its first move after 1 + `playTick` seconds

    std::string evtEnterBackground = "appEnterBackground";
    std::string evtEnterForeground = "appEnterForeground";
    std::string evtTodayRankGot = "todayRankGot";

    // The host of the server that ranks players, such as "example.com", and the paths of its pages. Without a
    // host there is no ranking.
    std::string rankServerBase, rankDayPath, rankLevelPath;
};

inline CGConst g_const;
