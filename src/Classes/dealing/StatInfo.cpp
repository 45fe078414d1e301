/*
 * Loads, updates and saves the player's record, which the caller owns. The functions that note a
 * score or turn the date change only the struct in memory; nothing reaches the store until
 * writeStatInfo runs.
 */
#include "Classes/dealing/StatInfo.h"

#include <algorithm>
#include <numeric>

namespace {

bool raise(int& best, int value) {
    if (value <= best) return false;
    best = value;
    return true;
}

}  // namespace

void readStatInfo(SS::DataDefault& store, sStatInfo& info) {
    info.todayID = store.getIntegerForKey("_todayID", 0);
    info.todaySessions = store.getIntegerForKey("_todaySessions", 0);
    info.bestScoreToday = store.getIntegerForKey("_bestScoreToday", 0);
    store.getMap_IntIntForKey("_weekBestScores", info.weekBestScores);
    // The week's best is not stored, so it is rebuilt from the dates.
    for (const auto& [date, best] : info.weekBestScores) raise(info.weekBest, best);
    store.getIntArrayForKey("_historyScoresStack", info.historyScoresStack);
    info.front5LevelTotalScore = store.getIntegerForKey("_front5LevelTotalScore", 0);
}

void writeStatInfo(SS::DataDefault& store, const sStatInfo& info) {
    store.setIntegerForKey("_todayID", info.todayID);
    store.setIntegerForKey("_todaySessions", info.todaySessions);
    store.setIntegerForKey("_bestScoreToday", info.bestScoreToday);
    store.setMap_IntIntForKey("_weekBestScores", info.weekBestScores);
    store.setIntArrayForKey("_historyScoresStack", info.historyScoresStack);
    store.setIntegerForKey("_front5LevelTotalScore", info.front5LevelTotalScore);
    store.flush();
}

bool turnToDate(sStatInfo& info, int date) {
    if (date == info.todayID) return false;
    info.todayID = date;
    info.todaySessions = 0;
    info.bestScoreToday = 0;
    return true;
}

bool noteScoreOfDate(sStatInfo& info, int date, int score) {
    constexpr size_t datesKept = 7;
    bool changed = raise(info.weekBestScores[date], score);
    if (info.weekBestScores.size() > datesKept) {
        // The map is sorted by date, and dates such as 20240626 sort by time, so the first entry
        // is the oldest.
        info.weekBestScores.erase(info.weekBestScores.begin());
        changed = true;
    }
    // The week's best can only rise here: it stays when the date that set it is dropped.
    for (const auto& [day, best] : info.weekBestScores) changed |= raise(info.weekBest, best);
    return changed;
}

void noteFinalScore(sStatInfo& info, int score) {
    constexpr size_t recentKept = 5, historyKept = 10;
    std::vector<int>& recent = info.recentScores;
    recent.insert(recent.begin(), score);
    // The minimum keeps a shorter list as it is; a plain resize to 5 would pad it with zeros.
    recent.resize(std::min(recent.size(), recentKept));

    std::vector<int>& history = info.historyScoresStack;
    history.push_back(score);
    if (history.size() > historyKept) history.erase(history.begin(), history.end() - historyKept);
}

int averageFinalScore(const sStatInfo& info) {
    const std::vector<int>& scores = info.historyScoresStack;
    if (scores.empty()) return 0;
    // The sum has 64 bits because ten large scores could overflow an int. The division drops the
    // fraction: 100 and 101 average 100.
    return static_cast<int>(std::accumulate(scores.begin(), scores.end(), int64_t{0}) / std::ssize(scores));
}
