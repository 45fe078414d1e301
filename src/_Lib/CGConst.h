#pragma once
// Names of custom events, and the server that ranks players.

#include <string>

struct CGConst {
    float playTick = 1.0f / 58;  // seconds, added to the one second before a replay begins

    std::string evtEnterBackground = "appEnterBackground";
    std::string evtEnterForeground = "appEnterForeground";
    std::string evtTodayRankGot = "todayRankGot";

    // The host that ranks players, such as "example.com", and its paths. Without a host there is no ranking.
    std::string rankServerBase, rankDayPath, rankLevelPath;
};

inline CGConst g_const;
