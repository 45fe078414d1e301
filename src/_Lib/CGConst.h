#pragma once
// Names of custom events, and where players are ranked.

#include <string>

struct CGConst {
    float playTick = 1.0f / 58;  // seconds between the steps of a recorded opponent

    std::string evtEnterBackground = "appEnterBackground";
    std::string evtEnterForeground = "appEnterForeground";
    std::string evtTodayRankGot = "todayRankGot";

    // The server is a host, as in "example.com". Without one there is no ranking.
    std::string rankServerBase, rankDayPath, rankLevelPath;
};

inline CGConst g_const;
