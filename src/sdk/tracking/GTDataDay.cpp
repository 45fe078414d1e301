/*
 * Counts the events of one day and turns them into a line of text and back. Three separators are
 * nested: commas between the fields, "|" between the entries of a list, and "*" between the values
 * of an entry. `create` reads by position what `toJsonString` writes, so both must keep the same
 * order. The counters of placements are reached through `use`, which cleans the name and marks the
 * day as used.
 */
#include "sdk/tracking/GTDataDay.h"

#include <algorithm>

#include "_Lib/StoredNumbers.h"
#include "engine/services/Log.h"
#include "sdk/core/TextFunctions.h"

using engine::format;

namespace gtuser2 {

namespace {

using Parts = std::vector<std::string>;

// Eleven single values and three lists. If this number changes, days stored with the old number
// are read as unused.
constexpr size_t fieldCount = 14;
constexpr char emptyList[] = "N";

// Joins numbers into one text, with `mark` between them. This has to be quick: each time the tracker saves
// its data, it makes the texts of up to 730 days.
std::string joined(char mark, std::initializer_list<int> numbers) {
    std::string text;
    for (const int number : numbers) {
        // A number never gives an empty text, so `text` is empty only before the first one.
        if (!text.empty()) text += mark;
        text += std::to_string(number);
    }
    return text;
}

// Returns a list as a text such as "1*2*3|4*5*6", or "N" if it is empty. `write` returns the text of one
// entry.
template <class List, class Write>
std::string listText(const List& list, const Write& write) {
    std::string text;
    for (const auto& entry : list) {
        if (!text.empty()) text += '|';
        text += write(entry);
    }
    return text.empty() ? emptyList : text;
}

std::vector<Parts> readList(const std::string& text) {
    std::vector<Parts> entries;
    if (text == emptyList) return entries;
    for (const std::string& entry : split1(text, "|")) {
        if (!entry.empty()) entries.push_back(split1(entry, "*"));
    }
    return entries;
}

int number(const Parts& parts, size_t place) {
    // A missing value counts as 0: an entry of a placement with only five parts gets 0 `houseAds`.
    // Larger values are cut to `mostCounted`.
    return place < parts.size() ? std::min(string2Int(parts[place]), mostCounted) : 0;
}

}  // namespace

GTDataDay GTDataDay::create(const std::string& text) {
    GTDataDay day;
    const Parts fields = split1(text, ",");
    // The empty text of an unused day ends here as well and gives a day with default values.
    if (fields.size() != fieldCount) return day;
    day.isUsed = number(fields, 0) == 1;
    day.gameTime = number(fields, 1);
    day.useCount = number(fields, 2);
    day.startCount = number(fields, 3);
    day.winCount = number(fields, 4);
    day.failCount = number(fields, 5);
    day.replayCount = number(fields, 6);
    day.quitCount = number(fields, 7);
    day.paySum = string2Float(fields[8]);
    day.payCount = number(fields, 9);
    day.costGem = number(fields, 10);
    for (const Parts& entry : readList(fields[11])) {
        day.levels.push_back({number(entry, 0), number(entry, 1), number(entry, 2)});
    }
    for (const Parts& entry : readList(fields[12])) {
        // The values fill `Placement` in the order of its declaration. If a name occurs twice, the
        // later entry replaces the earlier one.
        day.placements[entry[0]] = {number(entry, 1), number(entry, 2), number(entry, 3), number(entry, 4),
                                    number(entry, 5)};
    }
    for (const Parts& entry : readList(fields[13])) {
        day.interruptedLevels.push_back({number(entry, 0), number(entry, 1)});
    }
    return day;
}

std::string GTDataDay::toJsonString() const {
    // Counts on a day without `loginGame` are lost here, because only the empty text is stored.
    if (!isUsed) return {};
    // A day with one use and nothing else becomes "1,0,1,0,0,0,0,0,0.000,0,0,N,N,N". The payments
    // keep three decimals.
    return joined(',', {1, gameTime, useCount, startCount, winCount, failCount, replayCount, quitCount}) +
           format(",%.3f,", paySum) + joined(',', {payCount, costGem}) + "," + _levelListToString() + "," +
           _placementMapToString() + "," + _interruptedLeveltoString();
}

std::string GTDataDay::_levelListToString() const {
    return listText(levels, [](const Level& entry) {
        // Level 7, won after 65 seconds, becomes "7*1*65".
        return joined('*', {entry.level, entry.finishState, entry.seconds});
    });
}

std::string GTDataDay::_placementMapToString() const {
    return listText(placements, [](const auto& entry) {
        const auto& [name, counts] = entry;
        // The name comes first, where `create` takes it as the key of the map.
        return name + "*" +
               joined('*', {counts.shouldDisplay, counts.netShouldDisplay, counts.displayed, counts.clicked,
                            counts.houseAds});
    });
}

std::string GTDataDay::_interruptedLeveltoString() const {
    return listText(interruptedLevels, [](const Interrupted& entry) {
        return joined('*', {entry.lastLevel, entry.finishState});
    });
}

GTDataDay& GTDataDay::loginGame() {
    isUsed = true;
    return *this;
}

void GTDataDay::shouldDisplayPlacement(const std::string& name) {
    ++use(name).shouldDisplay;
}

void GTDataDay::netShouldDisplayPlacement(const std::string& name) {
    ++use(name).netShouldDisplay;
}

void GTDataDay::cancelDisplayPlacement(const std::string& name) {
    int& count = use(name).shouldDisplay;
    // Keeps the count from going below 0 if nothing was noted before. The placement is still
    // entered, and the day counts as used.
    if (count > 0) --count;
}

void GTDataDay::hasDisplayPlacement(const std::string& name) {
    ++use(name).displayed;
}

void GTDataDay::clickPlacement(const std::string& name) {
    ++use(name).clicked;
}

void GTDataDay::kestroDisplayPlacement(const std::string& name) {
    ++use(name).houseAds;
}

std::string GTDataDay::_checkPlacementName(const std::string& name) {
    std::string clean = name;
    // A separator within a name would shift the values behind it when the day is read. Names that
    // differ only in these signs share one entry: "a*b" and "ab" are both counted under "ab".
    std::erase_if(clean, [](char sign) { return sign == '*' || sign == '|' || sign == ','; });
    return clean;
}

GTDataDay::Placement& GTDataDay::use(const std::string& name) {
    // A new name gets an entry with all counts at 0, so callers can count at once.
    return loginGame().placements[_checkPlacementName(name)];
}

}  // namespace gtuser2
