#pragma once
// Sends the game's reports on levels and on the player.

#include <map>
#include <string>

namespace zubAnalytics {
class ZubGoogleAnalytics;
}

namespace gtuser2 {
class GTUser;
}

// ---- Services that events are sent to, set when the game starts. Events for a service that is null are not
// sent.

extern zubAnalytics::ZubGoogleAnalytics* g_rga;
extern gtuser2::GTUser* g_gt2;

// ---- Levels. `type` is the player's group.

void onEvent_eventLevel(int type, int level);
void onEvent_startLevel(const int& type, const int& level, const std::string& unused);
void onEvent_failLevel(const int& type, const int& level, const std::string& unused, const std::string& info);
void onEvent_finishLevel(const int& type, const int& level, const std::string& unused, std::string info,
                         int moves, int score, int star, int curLevelSkill, int skillLv);
void onEvent_replayLevel(const int& type, const int& level, const std::string& info);
void onEvent_quitLevel(const int& type, const int& level, const std::string& info);

// Reports the log of a recorded game.
void uploadReplay(int type, int level, const std::string& log, int step, int score);

int getPlayerDay();  // days since the first login; -1 on a day that is not tracked, 0 while `g_gt2` is null

// ---- Numbers that the game reports about the player. `note` explains a number in the log.

void onEvent_customInt(std::string note, int index, int value);
void onEvent_customInt3(std::string note, int value);
void onEvent_customInt4(std::string note, int value);
void onEvent_customInt5(std::string note, int value);
void onEvent_customInt6_25(std::string note, int index, int value);

// ---- Other reports.

void onEvent_appendDbgInfo(const std::string& info);
void onEvent_firebase(const std::string& name, const std::map<std::string, std::string>& parameters);

// Reports the score of a level, for a ranking.
void gVexaLevelScoreRport(int first, int second, const std::string& text);

// Returns the app's name, id and version for reports, as in "Blocks_game.blocks_1.2". Without `withId` the id
// is left out, as in "Blocks__1.2".
std::string getAppInfo(bool withId);
