#pragma once

#include <future>
#include <map>
#include <string>
#include <vector>

#include "ui/qj/GrowingZip.h"

// Records when the app was installed, and every classic game that was finished since. The best score may come
// from a game that the player left, so CVexaBoard keeps it by itself: see its saveHighScore.
class CPlayerStat {
public:
    struct sLvlStat {
        int l = 0;                                           // the number of the game
        int d = 0;                                           // whole days since the installation
        int s = 0;                                           // score
        int n = 0;                                           // 1 if the score is the best so far
        int e1 = 0, e2 = 0, e3 = 0, e4 = 0, e5 = 0, e6 = 0;  // how many placements cleared 1 to 6 lines
        int pi = 0;  // milliseconds that a shape was in the hand, on average
        int ei = 0;  // milliseconds between placements that cleared lines, on average
        int tu = 0;  // seconds played, including the time in the background

        std::map<std::string, int> toMap() const;
    };

    CPlayerStat();  // reads the stored record, or begins a new one at the first start

    // Adds a finished game to the record and stores it.
    void finishOneLvl(const sLvlStat& game);
    void loadData();
    void saveData();

    std::string uuid;
    double installTime = 0;  // when the app was installed, in seconds since 1970
    std::string installVer;
    double guideInterval = 0;  // seconds from the installation to the end of the guide levels
    std::vector<sLvlStat> lvlstats;

private:
    qj::http::GrowingZip& packedGames();

    // The finished games, already packed. So at the end of a game only that game must be packed.
    qj::http::GrowingZip packed;
    // The stored games as soon as they are packed, which another thread begins when they have been read.
    std::future<qj::http::GrowingZip> packing;
};

// The namespace is needed because GLib has a function that is also called g_stat.
inline namespace globals {
inline CPlayerStat* g_stat = nullptr;  // the record of this player's games; made at start-up
}
