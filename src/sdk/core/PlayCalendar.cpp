/*
 * Keeps the seconds of play for each day in a JSON array whose index is the day number, and
 * derives counts, runs and ranks from it. Added time goes to the array in memory and, as today's
 * total, to a separate key; `save` writes the whole array. After a run that was killed,
 * `takeOverUnsavedTime` brings that total back. Reads go through `valueOn`, which bounds damaged
 * numbers.
 */
#include "sdk/core/PlayCalendar.h"

#include <algorithm>

#include "_Lib/DayNumbers.h"
#include "json11/parseOrNull.h"
#include "sdk/core/Parts.h"

// Never shortens the list. With 2 numbers and index 3 it grows to 4; a negative index changes
// nothing.
void resizeVector(NumberByDay& days, int index) {
    if (index >= static_cast<int>(days.size())) days.resize(static_cast<size_t>(index) + 1, 0);
}

NumberByDay readDays(const char* key) {
    return json11::parseOrNull(store().getText(key)).array_items();
}

void saveDays(const char* key, const NumberByDay& days) {
    store().setText(key, json11::Json(days).dump());
}

// Returns the number stored for this day, but at most the seconds of a day, because stored data may be
// damaged.
int valueOn(const NumberByDay& days, int day) {
    if (day < 0 || day >= std::ssize(days)) return 0;
    return std::clamp(days[static_cast<size_t>(day)].int_value(), 0, secondsADay);
}

PlayCalendar::PlayCalendar(const Keys& keys, int today)
    : keys(keys), today(today), days(readDays(keys.days)) {
    resizeVector(days, today);
}

// The unsaved key has room for one day only. Call `save` before adding time on the new day, or a
// kill before the next `save` loses the old day's last play.
void PlayCalendar::setToday(int day) {
    today = day;
    resizeVector(days, today);
}

void PlayCalendar::addPlayTime(int seconds) {
    days[static_cast<size_t>(today)] = timeOn(today) + seconds;
    // Stores the whole total of today, not just the added seconds, so that `takeOverUnsavedTime`
    // can compare it with the saved total.
    store().setInt(keys.unsaved, timeOn(today));
}

void PlayCalendar::save() const {
    // The days must be stored before the key is cleared; a kill between the two steps then loses
    // nothing.
    saveDays(keys.days, days);
    store().setInt(keys.unsaved, 0);
}

void PlayCalendar::takeOverUnsavedTime(int day) {
    const int seconds = store().getInt(keys.unsaved);
    // Replaces the total instead of adding to it: 500 saved and 800 unsaved give 800. `day` must
    // be one for which `has` is true, because the write is not checked.
    if (seconds > timeOn(day)) days[static_cast<size_t>(day)] = seconds;
}

int PlayCalendar::countDays(int seconds, int first, int end) const {
    int count = 0;
    // Stops at the first day that is not recorded, which is why `end` may be INT_MAX.
    for (int day = first; day < end && has(day); ++day) count += timeOn(day) >= seconds;
    return count;
}

int PlayCalendar::countDaysBetween(int first, int last) const {
    if (first < 0 || last >= static_cast<int>(days.size())) return -1;
    return countDays(1, first, last + 1);
}

int PlayCalendar::longestRunBetween(int first, int last, int seconds) const {
    if (first < 0 || last >= static_cast<int>(days.size())) return -1;
    int longest = 0;
    for (int day = first, run = 0; day <= last; ++day) {
        // A day below `seconds` resets the run: 700, 650, 0, 900 with a limit of 600 give runs of
        // 1, 2, 0, 1, so the result is 2.
        run = timeOn(day) >= seconds ? run + 1 : 0;
        longest = std::max(longest, run);
    }
    return longest;
}

std::pair<int, int> PlayCalendar::lastDayWithPlay() const {
    for (int day = today - 1; day >= 0; --day) {
        if (timeOn(day) > 0) return {day, timeOn(day)};
    }
    return {today, timeOn(today)};
}

double PlayCalendar::rankOf(int day) const {
    const int seconds = timeOn(day);
    if (seconds < activeDay) return 100;
    const int longer = countDays(seconds + 1, 0, day + 1);
    // The day itself is not among its rivals, hence the -1. For day 3 of 900, 1200, 700, 800, two
    // days are longer and three others are active, which gives 66.7. The test for 0 also prevents
    // a division by zero when this is the only active day.
    return longer == 0 ? 0 : 100.0 * longer / (countDays(activeDay, 0, day + 1) - 1);
}
