#include "List.h"

#include <sstream>

namespace {

// Takes the choice of that number from each "{a|b}". False when there are no more.
bool choose(const std::string& line, size_t number, std::string& chosen) {
    chosen.clear();
    for (size_t at = 0;;) {
        const size_t begin = line.find('{', at), end = line.find('}', begin);
        chosen.append(line, at, begin - at);
        if (end == line.npos) return at > 0 || number == 0;
        std::istringstream choices(line.substr(begin + 1, end - begin - 1));
        std::string choice;
        for (size_t i = 0; i <= number; ++i)
            if (!std::getline(choices, choice, '|')) return false;
        chosen += choice;
        at = end + 1;
    }
}

}  // namespace

List::List(const std::string& file) {
    std::istringstream lines(readFile(file));
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        const std::string place = file + ":" + std::to_string(++number);
        std::string chosen;
        for (size_t choice = 0; choose(line, choice, chosen); ++choice) readLine(chosen, place);
    }
}

void List::readLine(const std::string& line, const std::string& place) {
    std::istringstream words(line);
    Entry entry;
    entry.place = place;
    if (!(words >> entry.name) || entry.name[0] == '#') return;
    words >> entry.source;
    if (entry.source == "=") {
        words >> entry.source;
        aliases.emplace_back(entry.name, entry.source);
        return;
    }
    for (std::string word; words >> word;) {
        const size_t equals = word.find('=');
        if (equals == word.npos) throw Mistake{place + ": no value in \"" + word + "\" of " + entry.name};
        entry.gaps[word.substr(0, equals)] = word.substr(equals + 1);
    }
    if (entry.source.empty()) throw Mistake{place + ": " + entry.name + " has no source"};
    entries.push_back(std::move(entry));
}
