#include "List.h"

#include <sstream>

List::List(const std::string& file) {
    std::istringstream lines(readFile(file));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        Entry entry;
        if (!(words >> entry.name) || entry.name[0] == '#') continue;
        words >> entry.source;
        if (entry.source == "=") {
            words >> entry.source;
            aliases.emplace_back(entry.name, entry.source);
            continue;
        }
        for (std::string word; words >> word;) {
            const size_t equals = word.find('=');
            if (equals == word.npos) throw Mistake{file + ": no value in \"" + word + "\" of " + entry.name};
            entry.gaps[word.substr(0, equals)] = word.substr(equals + 1);
        }
        if (entry.source.empty()) throw Mistake{file + ": " + entry.name + " has no source"};
        entries.push_back(std::move(entry));
    }
}
