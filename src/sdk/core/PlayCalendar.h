#pragma once
// Play time by day, kept from run to run.

#include <climits>
#include <utility>
#include <vector>

#include "json11/json11.hpp"

using NumberByDay = std::vector<json11::Json>;

// Adds zeros until the index exists.
void resizeVector(NumberByDay& days, int index);

NumberByDay readDays(const char* key);  // none when the stored text is damaged
void saveDays(const char* key, const NumberByDay& days);
int valueOn(const NumberByDay& days, int day);  // 0 for a day without a record

// Days are counted from 0. Times are seconds.
class PlayCalendar {
public:
    struct Keys {
        const char* days;
        const char* unsaved;  // today's play time, which the days in the store may lack
    };

    PlayCalendar(const Keys& keys, int today);

    void setToday(int day);
    void addPlayTime(int seconds);
    void save() const;

    // After a run that was killed.
    void takeOverUnsavedTime(int day);

    int getToday() const { return today; }
    bool has(int day) const { return day >= 0 && day < static_cast<int>(days.size()); }
    int timeOn(int day) const { return valueOn(days, day); }

    // Days with that much play. The day `end` is not looked at any more.
    int countDays(int seconds, int first = 0, int end = INT_MAX) const;

    // Both days included; -1 for days without a record.
    int countDaysBetween(int first, int last) const;
    int longestRunBetween(int first, int last, int seconds) const;

    // The last day with play before today, and its time; today's when there is none.
    std::pair<int, int> lastDayWithPlay() const;

    // A day's place among the active ones up to it: 0 the longest play, 100 the shortest.
    double rankOf(int day) const;

    static constexpr int activeDay = 600;

private:
    const Keys keys;
    int today;
    NumberByDay days;
};
