#pragma once

#include <climits>
#include <utility>
#include <vector>

#include "json11/json11.hpp"

using NumberByDay = std::vector<json11::Json>;

// Appends zeros to `days` until it has a number at `index`.
void resizeVector(NumberByDay& days, int index);

NumberByDay readDays(const char* key);  // the numbers stored under `key`; none if their text is damaged
void saveDays(const char* key, const NumberByDay& days);
int valueOn(const NumberByDay& days, int day);  // the number stored for this day; 0 if there is none

// The play time on each day, kept from run to run. Days are counted from 0, times are in seconds.
class PlayCalendar {
public:
    struct Keys {
        const char* days;
        // Key under which today's play time is stored until `save` stores all days.
        const char* unsaved;
    };

    PlayCalendar(const Keys& keys, int today);

    void setToday(int day);
    void addPlayTime(int seconds);
    void save() const;

    // Restores the play time that the last run had not saved when it was killed. `day` is the day to which
    // that time belongs.
    void takeOverUnsavedTime(int day);

    int getToday() const { return today; }
    bool has(int day) const { return day >= 0 && day < static_cast<int>(days.size()); }
    int timeOn(int day) const { return valueOn(days, day); }

    // Returns how many of the days from `first` to the one before `end` have at least `seconds` of play.
    int countDays(int seconds, int first = 0, int end = INT_MAX) const;

    // Returns on how many days from `first` to `last` the game was played; -1 if not all these days are
    // recorded.
    int countDaysBetween(int first, int last) const;
    // Returns on how many days in a row, at most, the game was played for `seconds` or longer, from `first`
    // to `last`; -1 if not all these days are recorded.
    int longestRunBetween(int first, int last, int seconds) const;

    // Returns the last day with play before today, and its seconds of play. If there is none, returns today
    // and its seconds.
    std::pair<int, int> lastDayWithPlay() const;

    // Compares the play time of a day with that of earlier days. Returns 0 for the longest play and 100 for
    // the shortest. Only days with at least 10 minutes of play are compared; a day with less gets 100.
    double rankOf(int day) const;

    static constexpr int activeDay = 600;  // seconds of play that make a day active

private:
    const Keys keys;
    int today;
    NumberByDay days;
};
