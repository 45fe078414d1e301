#pragma once
// When the game was installed, and every classic game that was finished since.

#include <future>
#include <map>
#include <string>
#include <vector>

#include "ui/qj/GrowingZip.h"

class CPlayerStat {
public:
    struct sLvlStat {
        int l = 0;                                           // the number of the game
        int d = 0;                                           // whole days since the installation
        int s = 0;                                           // score
        int n = 0;                                           // 1: the best so far
        int e1 = 0, e2 = 0, e3 = 0, e4 = 0, e5 = 0, e6 = 0;  // placements that cleared so many lines
        int pi = 0;  // milliseconds that a shape was in the hand, on average
        int ei = 0;  // milliseconds between placements that cleared lines, on average
        int tu = 0;  // seconds played

        std::map<std::string, int> toMap() const;
    };

    CPlayerStat();  // reads what is stored; a first start begins the record

    void finishOneLvl(const sLvlStat& game);
    void loadData();
    void saveData();

    std::string uuid;
    double installTime = 0;  // seconds since 1970
    std::string installVer;
    double guideInterval = 0;  // seconds from the installation to the end of the guide levels
    std::vector<sLvlStat> lvlstats;

private:
    qj::http::GrowingZip& packedGames();

    // The stored record up to its last game, so that the end of a game packs no other. The games that were
    // read are packed in the background.
    qj::http::GrowingZip packed;
    std::future<qj::http::GrowingZip> packing;
};

// In a namespace, since GLib has a function of this name: see g_log.
inline namespace globals {
inline CPlayerStat* g_stat = nullptr;  // start-up makes it
}
