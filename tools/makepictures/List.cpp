/*
 * Reads a list file into entries and aliases. The constructor takes the text line by line,
 * `choose` expands a line with braces into one line per choice, and `readLine` splits each result
 * at white space and stores it. All errors are thrown as a Mistake, most with file and line.
 */
#include "List.h"

#include <algorithm>
#include <set>
#include <sstream>

namespace {

// Copies the line to `chosen`, with one choice in place of each "{a|b}". `number` tells which choice, counted
// from 0. Returns false when there is no such choice.
bool choose(const std::string& line, size_t number, std::string& chosen) {
    chosen.clear();
    for (size_t at = 0;;) {
        const size_t begin = line.find('{', at), end = line.find('}', begin);
        chosen.append(line, at, begin - at);
        // A line without braces counts once, for number 0. A line with braces ends the caller's
        // loop above, when the choices run out: "tile{1|2}.png" gives two lines and fails for
        // number 2.
        if (end == line.npos) return at > 0 || number == 0;
        std::istringstream choices(line.substr(begin + 1, end - begin - 1));
        std::string choice;
        for (size_t i = 0; i <= number; ++i)
            if (!std::getline(choices, choice, '|')) return false;
        chosen += choice;
        at = end + 1;
    }
}

// Compares the number of bars in all pairs of braces. Without this test "{1|2|3} {a|b}" would lose
// its third choice silently, as `choose` stops at the shortest pair.
bool hasEqualChoices(const std::string& line) {
    std::set<std::ptrdiff_t> counts;
    for (size_t begin = 0, end = 0; (begin = line.find('{', end)) != line.npos;) {
        end = std::min(line.find('}', begin), line.size());
        counts.insert(std::count(line.data() + begin, line.data() + end, '|'));
    }
    return counts.size() < 2;
}

}  // namespace

List::List(const std::string& file) {
    std::istringstream lines(readFile(file));
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        const std::string place = file + ":" + std::to_string(++number);
        if (!line.starts_with('#') && !hasEqualChoices(line))
            throw Mistake{place + ": one {a|b} has more choices than another"};
        std::string chosen;
        for (size_t choice = 0; choose(line, choice, chosen); ++choice) readLine(chosen, place);
    }
    if (entries.empty()) throw Mistake{file + " has no pictures"};
    // Checked only after the last line, so an alias may stand before its picture. The target must
    // be an entry, not another alias.
    for (const auto& [alias, name] : aliases)
        if (std::ranges::find(entries, name, &Entry::name) == entries.end())
            throw Mistake{file + ": there is no picture " + name + " for " + alias};
}

void List::readLine(const std::string& line, const std::string& place) {
    std::istringstream words(line);
    Entry entry;
    entry.place = place;
    if (!(words >> entry.name) || entry.name[0] == '#') return;
    // The name is recorded before the line is known to be an alias, so entries and aliases cannot
    // share a name.
    if (!names_.insert(entry.name).second) throw Mistake{place + ": another picture is called " + entry.name};
    words >> entry.source;
    if (entry.source == "=") {
        words >> entry.source;
        aliases.emplace_back(entry.name, entry.source);
        return;
    }
    for (std::string word; words >> word;) {
        // Only the first "=" separates, so a value may itself contain one: "a=b=c" gives `a` the
        // value "b=c".
        const size_t equals = word.find('=');
        if (equals == word.npos) throw Mistake{place + ": no value in \"" + word + "\" of " + entry.name};
        if (!entry.gaps.emplace(word.substr(0, equals), word.substr(equals + 1)).second)
            throw Mistake{place + ": " + entry.name + " has " + word.substr(0, equals) + " twice"};
    }
    if (entry.source.empty()) throw Mistake{place + ": " + entry.name + " has no source"};
    entries.push_back(std::move(entry));
}
